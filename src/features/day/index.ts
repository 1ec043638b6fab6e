export { type CompletionResult, useCompleteTraining } from './useCompleteTraining';
