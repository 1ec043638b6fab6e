export { AwardScreen } from './AwardScreen';
export { badgeMediaUrl } from './api';
export { BadgesScreen } from './BadgesScreen';
export { BadgesSummary } from './components/BadgesSummary';
