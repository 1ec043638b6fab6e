/** Error codes from our database procedures. The message of such an error is exactly one of these codes. */
export const DbError = {
  NotAuthenticated: 'not_authenticated',
  ProgramNotAvailable: 'program_not_available',
  MaxActiveProgramsReached: 'max_active_programs_reached',
  ActiveProgramNotFound: 'active_program_not_found',
  ActiveProgramInactive: 'active_program_inactive',
  TrainingNotInProgram: 'training_not_in_program',
  TrainingMissingStart: 'training_missing_start',
  TrainingNotStarted: 'training_not_started',
  TrainingNotNext: 'training_not_next',
  ChallengeNotResettable: 'challenge_not_resettable',
  ChallengeDayNeedsStart: 'challenge_day_needs_start',
  LiveDayNeedsChallenge: 'live_day_needs_challenge',
  ProgramKindLocked: 'program_kind_locked',
  LiveDayNotFound: 'live_day_not_found',
  LiveNotStarted: 'live_not_started',
  EndedRequired: 'ended_required',
  SessionNotFound: 'session_not_found',
  InvalidPlatform: 'invalid_platform',
  RecordingNotReady: 'recording_not_ready',
  InvalidConsent: 'invalid_consent',
  NotOnStaging: 'not_on_staging',
  InvalidScenario: 'invalid_scenario',
  NotAllowed: 'not_allowed',
  InvalidAward: 'invalid_award',
} as const;

export type DbErrorCode = (typeof DbError)[keyof typeof DbError];

export const PgErrorCode = {
  RaiseException: 'P0001',
  ForeignKeyViolation: '23503',
  UniqueViolation: '23505',
  CheckViolation: '23514',
} as const;

const PLAN_CHANGED_MESSAGE = 'Plan się zmienił. Odświeżam.';

const MESSAGE_BY_DB_ERROR_CODE: Partial<Record<DbErrorCode, string>> = {
  not_authenticated: 'Zaloguj się ponownie.',
  program_not_available: 'Ten plan nie jest już dostępny.',
  max_active_programs_reached: 'Masz już 5 planów w trakcie. Zrezygnuj z jednego z nich, żeby rozpocząć nowy.',
  active_program_not_found: PLAN_CHANGED_MESSAGE,
  active_program_inactive: 'Ten plan jest nieaktywny.',
  training_not_in_program: PLAN_CHANGED_MESSAGE,
  training_missing_start: PLAN_CHANGED_MESSAGE,
  training_not_started: 'Ten dzień jeszcze się nie rozpoczął.',
  training_not_next: 'Najpierw zrób wcześniejszy dzień.',
  challenge_not_resettable: 'Wyzwanie trwa według swojego kalendarza. Od nowa rozpoczniesz je po jego zakończeniu.',
  recording_not_ready: 'Nagranie tego dnia pojawi się wkrótce. Wtedy zrobisz go tutaj.',
};

export const COMPLETION_FAILED_MESSAGE = 'Nie udało się zapisać treningu. Spróbuj ponownie.';
export const ACTIVATION_FAILED_MESSAGE = 'Nie udało się rozpocząć planu. Spróbuj ponownie.';

const knownDbErrorCodes = new Set<unknown>(Object.values(DbError));

const readErrorField = (error: unknown, fieldName: 'message' | 'code'): unknown =>
  typeof error === 'object' && error !== null ? (error as Record<string, unknown>)[fieldName] : undefined;

/** Returns the code of an error from our database procedures, or null for other errors, such as a lost connection. */
export function dbErrorCode(error: unknown): DbErrorCode | null {
  const message = readErrorField(error, 'message');
  return knownDbErrorCodes.has(message) ? (message as DbErrorCode) : null;
}

/** A second name for `dbErrorCode`. Most callers use this one. */
export { dbErrorCode as rpcErrorCode };

export const isDbError = (error: unknown, code: DbErrorCode) => readErrorField(error, 'message') === code;

export function isConstraintViolation(error: unknown, constraintName: string): boolean {
  const message = readErrorField(error, 'message');
  return (
    readErrorField(error, 'code') === PgErrorCode.CheckViolation &&
    typeof message === 'string' &&
    message.includes(constraintName)
  );
}

export const rpcErrorMessage = (code: DbErrorCode | null, fallbackMessage = COMPLETION_FAILED_MESSAGE): string =>
  (code && MESSAGE_BY_DB_ERROR_CODE[code]) ?? fallbackMessage;

/**
 * Returns true if the app can try again later to save the training. That is the case if the server did not reject it,
 * or if the training has not started yet.
 */
export const isRetryableCompletionError = (code: DbErrorCode | null): boolean =>
  code === null || code === DbError.TrainingNotStarted;
