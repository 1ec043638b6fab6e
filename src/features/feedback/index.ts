export { openFeedbackForm } from './openFeedbackForm';
