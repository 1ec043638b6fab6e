import { type Account, postToBackend } from './account';
import { postWithServiceKey } from './tokens';

/** Inserts a row into a table and returns its ID. */
async function insertRow(table: string, columnValues: object): Promise<number> {
  const [insertedRow] = await postWithServiceKey(`/rest/v1/${table}?select=id`, columnValues);
  return insertedRow.id;
}

type LiveTrainingOptions = {
  /** Negative if the live training has already started. */
  startsInMinutes: number;
  /** Additional columns for the row in `trainings`. */
  day?: object;
  /** Hours until the end of the challenge. Negative if the challenge has already ended. */
  challengeHoursLeft?: number;
};

/** Creates a challenge with one live training. Only this user takes part in it. Returns the IDs of both. */
export async function createLiveTraining(
  account: Account,
  { startsInMinutes, day: additionalColumns, challengeHoursLeft = 48 }: LiveTrainingOptions,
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
    ...additionalColumns,
  });
  await insertRow('program_runs', { user_id: account.session.user.id, program_id: programId });
  return { program: programId, training: trainingId };
}

/**
 * Sends commands to the chat server. Some do what a moderator can do in a live training, such as closing the chat.
 * Others simulate a failure of the chat server. `server/chat/testCommands.ts` lists all commands.
 */
export const controlLive = (trainingId: number, commands: object) =>
  postToBackend(`/__dev/chat/${trainingId}`, commands);
