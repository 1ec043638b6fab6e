export { LiveRemindersSwitch } from './LiveRemindersSwitch';
export { ReminderTimeSheet } from './ReminderTimeSheet';
export { useNotificationPromptStore } from './useNotificationPromptStore';
export { useNotificationPromptHold } from './usePromptHold';
export { type TrainingReminderProposal, useTrainingReminderProposal } from './useTrainingReminderProposal';
export { useTryShowNotificationPrompt } from './useTryShowNotificationPrompt';
