import type { PromptRecord, PromptVariant } from '../useNotificationPromptStore';

const DAY = 24 * 60 * 60_000;
/** Who has put the question off is asked once more after this time. */
const REASK_MS = 7 * DAY;
/** From then on any occasion will do. */
const DEADLINE_MS = 14 * DAY;

const VARIANTS = ['A', 'B', 'C', 'D'] as const;

/** An occasion to ask for the permission: one for everybody, or that of one variant alone. */
export type PromptTrigger = 'moment' | 'any' | PromptVariant;

/** How the question about notifications went for one user, as the server keeps it. */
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

/** All that is known of one user; `row` is missing while the server cannot be reached. */
export type AskedSoFar = { row?: ExperimentRecord; local: PromptRecord; now: number };

export const pickPushPermissionVariant = (random = Math.random): PromptVariant =>
  VARIANTS[Math.floor(random() * VARIANTS.length)] ?? 'D';

export const variantOf = ({ row, local }: AskedSoFar) => row?.variant ?? local.localVariant;

const isOlder = (time: string | null, age: number, now: number) => time !== null && now - Date.parse(time) > age;

/** "Not now" is no answer yet. */
const isResolved = ({ row }: AskedSoFar) => Boolean(row?.outcome) && row?.outcome !== 'dismissed';

export const hasAsked = ({ row, local }: AskedSoFar) => Boolean(row?.shownAt ?? local.askedAt);

const isReaskDue = ({ row, local, now }: AskedSoFar) =>
  row
    ? row.outcome === 'dismissed' && row.reaskCount === 0 && isOlder(row.shownAt, REASK_MS, now)
    : local.reaskedAt === null && isOlder(local.askedAt, REASK_MS, now);

const isPastTriggerDeadline = ({ row, local, now }: AskedSoFar) =>
  row?.createdAt ? isOlder(row.createdAt, DEADLINE_MS, now) : !row && local.localVariant !== null;

/** Whether she is to be asked on this occasion. */
export function mayAsk(trigger: PromptTrigger, known: AskedSoFar): boolean {
  const variant = variantOf(known);
  if (!variant || isResolved(known) || (hasAsked(known) && !isReaskDue(known))) return false;
  if (trigger === 'any') return isReaskDue(known) || isPastTriggerDeadline(known);
  return trigger === 'moment' || trigger === variant;
}
