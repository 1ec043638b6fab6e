import { readFileSync } from 'node:fs';
import { serviceKey, signToken } from '../server/token';
import { type Account, call } from './account';

/** `npm start` keeps its secret in a file, `npm test` hands its own over. */
const secret = () =>
  process.env.JWT_SECRET ?? JSON.parse(readFileSync(`${__dirname}/../.local/saved.json`, 'utf8')).jwtSecret;

/** Her session with a token that soon runs out, though the application thinks otherwise. */
export function endingSession({ session }: Account, seconds: number) {
  const claims = JSON.parse(Buffer.from(session.access_token.split('.')[1] ?? '', 'base64url').toString());
  const exp = Math.ceil(Date.now() / 1000) + seconds;
  return { session: { ...session, access_token: signToken({ ...claims, exp }, secret()) } };
}

/** Calls the backend as its operator, who may do everything. */
export const asOperator = (path: string, body: object) => call(path, body, serviceKey(secret()));

async function add(table: string, row: object): Promise<number> {
  const [added] = await asOperator(`/rest/v1/${table}?select=id`, row);
  return added.id;
}

type Live = {
  /** Minutes from now; negative once it runs. */
  startsIn: number;
  /** More columns of `trainings`. */
  day?: object;
  /** Until the end of the challenge. */
  hoursLeft?: number;
};

/** A live day of a challenge that she alone takes part in. */
export async function addLiveDay(her: Account, { startsIn, day, hoursLeft = 48 }: Live) {
  const hour = 3_600_000;
  const program = await add('programs', {
    title: 'Próbne wyzwanie',
    kind: 'challenge',
    category_id: 6,
    trainer_id: 1,
    challenge_ends_at: new Date(Date.now() + hoursLeft * hour).toISOString(),
  });
  const training = await add('trainings', {
    program_id: program,
    title: 'Trening na żywo',
    order_index: 1,
    day_type: 'live',
    starts_at: new Date(Date.now() + startsIn * 60_000).toISOString(),
    live_duration_minutes: 60,
    live_youtube_url: 'https://www.youtube.com/watch?v=melvoraLive',
    ...day,
  });
  await add('program_runs', { user_id: her.session.user.id, program_id: program });
  return { program, training };
}

/** Plays the moderators of a live, and the accidents of its chat. */
export const moderate = (training: number, order: object) => call(`/__dev/chat/${training}`, order);
