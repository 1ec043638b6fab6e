export { LiveDayView } from './LiveDayView';
export { RecordingSoonDay } from './RecordingSoonDay';
