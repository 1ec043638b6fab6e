import { createHmac } from 'node:crypto';
import {
  ADMIN_AUTHOR_KEY,
  type ChatSettings,
  type ErrorCode,
  MAX_MESSAGE_LENGTH,
  messageLength,
  type RefusalReason,
} from '../../src/features/chat/model/protocol.ts';

export const USUAL_SETTINGS: ChatSettings = {
  slowModeMs: 30_000,
  reactionCooldownMs: 1_000,
  maxLength: MAX_MESSAGE_LENGTH,
  viewersThreshold: 30,
};

const MINUTE = 60_000;
/** The room opens so long before the live. */
const LEAD_MS = 15 * MINUTE;
const USUAL_MINUTES = 180;

/** The live day of a room; times in milliseconds. */
export type Day = {
  startsAt: number;
  endsAt: number;
  /** A moderator has ended it, or will at this time. */
  endedAt: string | null;
  programId: number;
  isPublic: boolean;
};

export function liveTimes(starts: string, minutes: number | null, ended: string | null) {
  const startsAt = Date.parse(starts);
  const endsAt = startsAt + (minutes && minutes > 0 ? minutes : USUAL_MINUTES) * MINUTE;
  // an earlier end belongs to a date from which the live was moved
  return { startsAt, endsAt, endedAt: ended && Date.parse(ended) >= startsAt - LEAD_MS ? ended : null };
}

/** The end counts from its time on. */
export const reachedEnd = ({ endedAt }: Day, now: number) => (endedAt && Date.parse(endedAt) <= now ? endedAt : null);

/** Why nobody can come in now. */
export function closedDoor(day: Day, now: number): { code: ErrorCode; retryInMs?: number } | null {
  const opensIn = day.startsAt - LEAD_MS - now;
  if (opensIn > 0) return { code: 'room_not_open', retryInMs: opensIn };
  return now >= day.endsAt ? { code: 'room_closed' } : null;
}

type Writing = { text: string; isOpen: boolean; waitMs: number; maxLength: number };

export function refusal({ text, isOpen, waitMs, maxLength }: Writing): RefusalReason | null {
  if (!isOpen) return 'closed';
  if (!text) return 'empty';
  if (messageLength(text) > maxLength) return 'too_long';
  return waitMs > 0 ? 'slow' : null;
}

/** Some signs look like nothing at all. */
const VISIBLE = /[^\s\p{Default_Ignorable_Code_Point}]/u;

/**
 * Signs that turn the direction of writing, add lines or pile up would disturb the messages around them. Behind a row
 * of blank ones the rest would stand on a line of its own, like a message of the trainer.
 */
export function cleanText(text: string): string {
  const clean = text
    .toWellFormed()
    .replace(/[\u202A-\u202E\u2066-\u2069]/gu, '')
    .replace(/[\p{Cc}\u2028\u2029\u115F\u1160\u2800\u3164\uFFA0]+/gu, ' ')
    .replace(/(\p{M}{2})\p{M}+/gu, '$1')
    .trim();
  return VISIBLE.test(clean) ? clean : '';
}

/** The others learn one first name and one letter, also when she has written her whole name or an address there. */
export function displayName(first: string | null, last: string | null): string {
  const initial = [...cleanText(last ?? '')][0];
  const word = cleanText(first ?? '').match(/\p{L}[\p{L}\p{M}'’-]*/u)?.[0] ?? '';
  const name = [...word].slice(0, 30).join('') || 'Bez imienia';
  return initial ? `${name} ${initial}.` : name;
}

/** Always the same for her in one room, and nothing that leads back to her account. */
export const authorKey = (room: string, person: { id: string; isAdmin: boolean }, secret: string): string =>
  person.isAdmin
    ? ADMIN_AUTHOR_KEY
    : createHmac('sha256', secret).update(`${room} ${person.id}`).digest('base64url').slice(0, 16);
