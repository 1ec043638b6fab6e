import { readFileSync } from 'node:fs';
import { createServiceKey, signToken } from '../server/token';
import { type Account, postToBackend } from './account';

/** `npm start` stores the secret in a file, and `npm test` passes it as an environment variable. */
const readJwtSecret = () =>
  process.env.JWT_SECRET ?? JSON.parse(readFileSync(`${__dirname}/../.local/saved.json`, 'utf8')).jwtSecret;

/**
 * Returns the session of an account with an access token that expires after this number of seconds. The app expects a
 * later time, because `expires_at` of the session stays the same.
 */
export function createExpiringSession({ session }: Account, secondsLeft: number) {
  const claims = JSON.parse(Buffer.from(session.access_token.split('.')[1] ?? '', 'base64url').toString());
  const exp = Math.ceil(Date.now() / 1000) + secondsLeft;
  return { session: { ...session, access_token: signToken({ ...claims, exp }, readJwtSecret()) } };
}

/** Sends a POST request that may change all data, because row-level security doesn't apply to the service key. */
export const postWithServiceKey = (path: string, body: object) =>
  postToBackend(path, body, createServiceKey(readJwtSecret()));

/** Returns the ID of the new row. */
async function insertRow(table: string, row: object): Promise<number> {
  const [insertedRow] = await postWithServiceKey(`/rest/v1/${table}?select=id`, row);
  return insertedRow.id;
}

type LiveOptions = {
  /** Negative if the live training has already started. */
  startsInMinutes: number;
  /** Additional columns for the row in `trainings`. */
  day?: object;
  /** The time until the end of the challenge. Negative if it has already ended. */
  challengeHoursLeft?: number;
};

/** Creates a challenge with one live training, in which only this user takes part. Returns the IDs of both. */
export async function createLiveTraining(
  account: Account,
  { startsInMinutes, day, challengeHoursLeft = 48 }: LiveOptions,
) {
  const hourMs = 3_600_000;
  const programId = await insertRow('programs', {
    title: 'Próbne wyzwanie',
    kind: 'challenge',
    category_id: 6,
    trainer_id: 1,
    challenge_ends_at: new Date(Date.now() + challengeHoursLeft * hourMs).toISOString(),
  });
  const trainingId = await insertRow('trainings', {
    program_id: programId,
    title: 'Trening na żywo',
    order_index: 1,
    day_type: 'live',
    starts_at: new Date(Date.now() + startsInMinutes * 60_000).toISOString(),
    live_duration_minutes: 60,
    live_youtube_url: 'https://www.youtube.com/watch?v=melvoraLive',
    ...day,
  });
  await insertRow('program_runs', { user_id: account.session.user.id, program_id: programId });
  return { program: programId, training: trainingId };
}

/**
 * Does what a moderator can do in a live training, such as closing the chat, and simulates failures of the chat server.
 * `server/chat/testCommands.ts` lists the possible commands.
 */
export const controlLive = (trainingId: number, commands: object) =>
  postToBackend(`/__dev/chat/${trainingId}`, commands);
