export { hostOf } from './model/report';
export { lastSteps } from './sendFeedback';
export { openFeedbackForm, useFeedbackStore } from './useFeedbackStore';
