import type { Backend } from './backend.ts';
import { moveSampleDates } from './database.ts';

export const SAMPLE_LIVE = 702;

const MINUTE = 60_000;

/** Announces the sample live anew a little after its end; until then its end can be looked at. Tells whether it did. */
export async function renewSampleLive(driver: Backend['database']): Promise<boolean> {
  const { rows } = await driver.query(`
    select id from trainings where id = ${SAMPLE_LIVE} and not now() between starts_at - interval '15 minutes'
      and least(starts_at + make_interval(mins => live_duration_minutes), live_ended_at) + interval '2 minutes'
  `);
  if (rows.length === 0) return false;

  await moveSampleDates({ driver });
  await driver.exec(`
    update trainings set starts_at = date_trunc('minute', now()) + interval '10 minutes', live_ended_at = null
      where id = ${SAMPLE_LIVE};
    -- whoever was in the last one can take part again
    delete from training_completions where training_id = ${SAMPLE_LIVE};
    delete from chat_messages where training_id = ${SAMPLE_LIVE};
  `);
  return true;
}

/** However long the backend runs, a sample live is on or about to begin. */
export async function keepSampleLive({ database }: Backend, onRenewed: () => void) {
  const look = async () => {
    if (await renewSampleLive(database)) onRenewed();
  };
  await look();
  setInterval(() => look().catch(console.error), MINUTE).unref();
}
