export { LiveRemindersSwitch } from './LiveRemindersSwitch';
export { ReminderTimeSheet } from './ReminderTimeSheet';
export { useNotificationPromptStore } from './useNotificationPromptStore';
export { useNotificationPromptHold } from './usePromptHold';
export { useScreenInFront } from './useScreenInFront';
export { type TrainingReminderProposal, useTrainingReminderProposal } from './useTrainingReminderProposal';
export { useTryShowNotificationPrompt } from './useTryShowNotificationPrompt';
