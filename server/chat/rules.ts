import { createHmac } from 'node:crypto';
import {
  ADMIN_AUTHOR_KEY,
  type ChatSettings,
  type ErrorCode,
  MAX_MESSAGE_LENGTH,
  messageLength,
  type RefusalReason,
} from '../../src/features/chat/model/protocol.ts';

export const DEFAULT_SETTINGS: ChatSettings = {
  slowModeMs: 30_000,
  reactionCooldownMs: 1_000,
  maxLength: MAX_MESSAGE_LENGTH,
  viewersThreshold: 30,
};

const MINUTE_MS = 60_000;
/** The room opens this long before the live starts. */
const OPENS_BEFORE_MS = 15 * MINUTE_MS;
const DEFAULT_DURATION_MINUTES = 180;

/** The live of a room. */
export type LiveDay = {
  /** In milliseconds since 1970. */
  startsAt: number;
  /** When the room closes, in milliseconds since 1970. */
  endsAt: number;
  /** The end that a moderator has set, as an ISO date. It can be in the future. */
  endedAt: string | null;
  programId: number;
  /** True when the plan of this live is in the catalogue. */
  isPublished: boolean;
};

export function getLiveTimes(startDate: string, durationMinutes: number | null, endDate: string | null) {
  const startsAt = Date.parse(startDate);
  const endsAt =
    startsAt + (durationMinutes && durationMinutes > 0 ? durationMinutes : DEFAULT_DURATION_MINUTES) * MINUTE_MS;
  // An end before the room opens is out of date: the live was moved to a later date after it had ended.
  return { startsAt, endsAt, endedAt: endDate && Date.parse(endDate) >= startsAt - OPENS_BEFORE_MS ? endDate : null };
}

/** Returns the end that a moderator has set, or null if there is none or it is in the future. */
export const getPastEnd = ({ endedAt }: LiveDay, now: number) =>
  endedAt && Date.parse(endedAt) <= now ? endedAt : null;

/** Returns why nobody can join the room now, or null when it is open. */
export function getClosedError(day: LiveDay, now: number): { code: ErrorCode; retryInMs?: number } | null {
  const opensInMs = day.startsAt - OPENS_BEFORE_MS - now;
  if (opensInMs > 0) return { code: 'room_not_open', retryInMs: opensInMs };
  return now >= day.endsAt ? { code: 'room_closed' } : null;
}

type MessageToCheck = { text: string; isOpen: boolean; waitMs: number; maxLength: number };

/** Returns why a message must not be sent, or null. `waitMs` is the time until its author may write again. */
export function getRefusalReason({ text, isOpen, waitMs, maxLength }: MessageToCheck): RefusalReason | null {
  if (!isOpen) return 'closed';
  if (!text) return 'empty';
  if (messageLength(text) > maxLength) return 'too_long';
  return waitMs > 0 ? 'slow' : null;
}

/** Matches a visible character. Unicode also has invisible ones that are not white space. */
const VISIBLE_CHARACTER = /[^\s\p{Default_Ignorable_Code_Point}]/u;

/**
 * Cleans a text so that it cannot disturb the messages around it. Characters that change the writing direction are
 * removed, and a letter keeps at most two accents. Line breaks and blank characters become one space. Otherwise an
 * author could move a part of the text to a line of its own, where it would look like a message from the trainer.
 * Returns an empty string when nothing is visible.
 */
export function cleanText(text: string): string {
  const cleanedText = text
    .toWellFormed()
    .replace(/[\u202A-\u202E\u2066-\u2069]/gu, '')
    .replace(/[\p{Cc}\u2028\u2029\u115F\u1160\u2800\u3164\uFFA0]+/gu, ' ')
    .replace(/(\p{M}{2})\p{M}+/gu, '$1')
    .trim();
  return VISIBLE_CHARACTER.test(cleanedText) ? cleanedText : '';
}

/**
 * Returns the name that other users see, such as "Ola W.". It has only the first word of the first name, because some
 * users enter their full name or their email address there.
 */
export function formatDisplayName(firstName: string | null, lastName: string | null): string {
  const initial = [...cleanText(lastName ?? '')][0];
  const firstWord = cleanText(firstName ?? '').match(/\p{L}[\p{L}\p{M}'’-]*/u)?.[0] ?? '';
  const name = [...firstWord].slice(0, 30).join('') || 'Bez imienia';
  return initial ? `${name} ${initial}.` : name;
}

/** Returns the key of an author. It is always the same in one room, but it does not reveal the user's account. */
export const createAuthorKey = (roomId: string, person: { id: string; isAdmin: boolean }, secret: string): string =>
  person.isAdmin
    ? ADMIN_AUTHOR_KEY
    : createHmac('sha256', secret).update(`${roomId} ${person.id}`).digest('base64url').slice(0, 16);
