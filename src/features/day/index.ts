export { keepUnsaved, readUnsaved } from './unsavedTrainings';
export { type CompletionResult, useCompleteTraining } from './useCompleteTraining';
export { useRewardToastStore } from './useRewardToastStore';
