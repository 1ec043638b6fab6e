import type { PromptRecord, PromptVariant } from '../useNotificationPromptStore';

const DAY_MS = 24 * 60 * 60_000;
/** A user who has dismissed the prompt is asked once more after this time. */
const REASK_MS = 7 * DAY_MS;
/** After this time, the trigger `any` also shows the prompt to users who were never asked. */
const DEADLINE_MS = 14 * DAY_MS;

const VARIANTS = ['A', 'B', 'C', 'D'] as const;

/**
 * A moment at which the app may ask the user to allow notifications. `moment` is for all users, and "A" to "D" are only
 * for the users of that variant. `any` is for users who should have been asked before.
 */
export type PromptTrigger = 'moment' | 'any' | PromptVariant;

/** What the server has stored about the notification prompt of one user. */
export type ExperimentRecord = {
  variant: PromptVariant;
  createdAt: string | null;
  shownAt: string | null;
  shownTrigger: string | null;
  seenAt: string | null;
  convertedAt: string | null;
  outcome: 'granted' | 'denied' | 'dismissed' | 'already_granted' | null;
  reaskCount: number;
};

/**
 * What is known about the prompts of one user. `row` comes from the server, and is missing if the server can't be
 * reached. `local` was stored on this device.
 */
export type PromptHistory = { row?: ExperimentRecord; local: PromptRecord; now: number };

export const pickPushPermissionVariant = (random = Math.random): PromptVariant =>
  VARIANTS[Math.floor(random() * VARIANTS.length)] ?? 'D';

export const getVariant = ({ row, local }: PromptHistory) => row?.variant ?? local.localVariant;

const isOlder = (time: string | null, age: number, now: number) => time !== null && now - Date.parse(time) > age;

/** A user who has dismissed the prompt can be asked again. */
const isResolved = ({ row }: PromptHistory) => Boolean(row?.outcome) && row?.outcome !== 'dismissed';

export const hasAsked = ({ row, local }: PromptHistory) => Boolean(row?.shownAt ?? local.askedAt);

const isReaskDue = ({ row, local, now }: PromptHistory) =>
  row
    ? row.outcome === 'dismissed' && row.reaskCount === 0 && isOlder(row.shownAt, REASK_MS, now)
    : local.reaskedAt === null && isOlder(local.askedAt, REASK_MS, now);

const isPastTriggerDeadline = ({ row, local, now }: PromptHistory) =>
  row?.createdAt ? isOlder(row.createdAt, DEADLINE_MS, now) : !row && local.localVariant !== null;

/** Returns true if the app should show the prompt at this trigger. */
export function shouldAsk(trigger: PromptTrigger, history: PromptHistory): boolean {
  const variant = getVariant(history);
  if (!variant || isResolved(history) || (hasAsked(history) && !isReaskDue(history))) return false;
  if (trigger === 'any') return isReaskDue(history) || isPastTriggerDeadline(history);
  return trigger === 'moment' || trigger === variant;
}
