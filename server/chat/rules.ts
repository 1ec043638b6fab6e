import { createHmac } from 'node:crypto';
import {
  ADMIN_AUTHOR_KEY,
  type ChatErrorCode,
  type ChatSettings,
  MAX_MESSAGE_LENGTH,
  type MessageRefusalReason,
  messageLength,
} from '../../src/features/chat/model/protocol.ts';

export const DEFAULT_CHAT_SETTINGS: ChatSettings = {
  slowModeMs: 30_000,
  reactionCooldownMs: 1_000,
  maxLength: MAX_MESSAGE_LENGTH,
  viewersThreshold: 30,
};

const MS_PER_MINUTE = 60_000;
/** The room opens this long before the live training starts. */
const ROOM_OPENS_BEFORE_MS = 15 * MS_PER_MINUTE;
const DEFAULT_LIVE_DURATION_MINUTES = 180;

/** The live training that a chat room belongs to. */
export type LiveDay = {
  /** When the live training starts, in milliseconds since 1970. */
  startsAt: number;
  /** When the room closes, in milliseconds since 1970. */
  endsAt: number;
  /** When a moderator has ended the live training, as an ISO date. This time can be in the future. */
  endedAt: string | null;
  programId: number;
  /** True when the plan of this live training is in the catalogue. */
  isPublished: boolean;
};

export function getLiveTimes(startDate: string, durationMinutes: number | null, moderatorEndDate: string | null) {
  const startsAt = Date.parse(startDate);
  const endsAt =
    startsAt +
    (durationMinutes && durationMinutes > 0 ? durationMinutes : DEFAULT_LIVE_DURATION_MINUTES) * MS_PER_MINUTE;
  // If the end is before the room opens, it is outdated: the live training was moved to a later date after it had
  // ended.
  return {
    startsAt,
    endsAt,
    endedAt:
      moderatorEndDate && Date.parse(moderatorEndDate) >= startsAt - ROOM_OPENS_BEFORE_MS ? moderatorEndDate : null,
  };
}

/** Returns the end that a moderator has set. Returns null if there is none, or if it is still in the future. */
export const getModeratorEndIfPast = ({ endedAt }: LiveDay, now: number) =>
  endedAt && Date.parse(endedAt) <= now ? endedAt : null;

/** Returns the reason why the room is closed, or null if it is open. */
export function getRoomClosedError(
  liveTraining: LiveDay,
  now: number,
): { code: ChatErrorCode; retryInMs?: number } | null {
  const opensInMs = liveTraining.startsAt - ROOM_OPENS_BEFORE_MS - now;
  if (opensInMs > 0) return { code: 'room_not_open', retryInMs: opensInMs };
  return now >= liveTraining.endsAt ? { code: 'room_closed' } : null;
}

type MessageToCheck = { text: string; isOpen: boolean; waitMs: number; maxLength: number };

/**
 * Returns null if the message is allowed. `waitMs` is the time until its author is allowed to send the next message.
 */
export function getMessageRefusalReason({
  text,
  isOpen,
  waitMs,
  maxLength,
}: MessageToCheck): MessageRefusalReason | null {
  if (!isOpen) return 'closed';
  if (!text) return 'empty';
  if (messageLength(text) > maxLength) return 'too_long';
  return waitMs > 0 ? 'slow' : null;
}

/** Matches a visible character. Unicode also has invisible characters that don't count as white space. */
const VISIBLE_CHARACTER_PATTERN = /[^\s\p{Default_Ignorable_Code_Point}]/u;

/**
 * Removes everything from a text that could disturb the messages around it. Characters that change the writing
 * direction are removed, and a letter keeps at most two accents. Line breaks and blank characters are replaced with one
 * space. Otherwise an author could move part of the text to a separate line, where it would look like a message from
 * the trainer. Returns an empty string if the text has no visible characters.
 */
export function sanitizeText(text: string): string {
  const sanitizedText = text
    .toWellFormed()
    .replace(/[\u202A-\u202E\u2066-\u2069]/gu, '')
    .replace(/[\p{Cc}\u2028\u2029\u115F\u1160\u2800\u3164\uFFA0]+/gu, ' ')
    .replace(/(\p{M}{2})\p{M}+/gu, '$1')
    .trim();
  return VISIBLE_CHARACTER_PATTERN.test(sanitizedText) ? sanitizedText : '';
}

/**
 * Returns the name that other users see, such as "Ola W.". It only contains the first word of the first name, because
 * some users enter their full name or their email address in this field.
 */
export function formatDisplayName(firstName: string | null, lastName: string | null): string {
  const lastNameInitial = [...sanitizeText(lastName ?? '')][0];
  const firstNameWord = sanitizeText(firstName ?? '').match(/\p{L}[\p{L}\p{M}'’-]*/u)?.[0] ?? '';
  const shortFirstName = [...firstNameWord].slice(0, 30).join('') || 'Bez imienia';
  return lastNameInitial ? `${shortFirstName} ${lastNameInitial}.` : shortFirstName;
}

/** An author has the same key on all their messages in one room, but the key does not reveal their account. */
export const createAuthorKey = (roomId: string, user: { id: string; isAdmin: boolean }, secret: string): string =>
  user.isAdmin
    ? ADMIN_AUTHOR_KEY
    : createHmac('sha256', secret).update(`${roomId} ${user.id}`).digest('base64url').slice(0, 16);
