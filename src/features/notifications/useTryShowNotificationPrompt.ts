import type { PromptVariant } from './useNotificationPromptStore';

export type PromptTrigger = 'moment' | 'any' | PromptVariant;

const never = (_trigger: PromptTrigger) => {};

/** Gives the function that offers the permission prompt; it does nothing until reminders are built. */
export const useTryShowNotificationPrompt = () => never;
