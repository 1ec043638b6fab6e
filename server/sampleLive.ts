import type { Backend } from './backend.ts';
import { moveSampleDates } from './database.ts';

/** Id of the training in `supabase/seed.sql` that begins ten minutes after the start of the backend. */
export const SAMPLE_LIVE_ID = 702;

const MINUTE_MS = 60_000;

/**
 * Lets the sample live begin in ten minutes, unless it is running or about to begin. After its end, it keeps its time
 * for two more minutes, so that developers can see what the app shows then. Returns true if the live has got a new
 * time.
 */
export async function rescheduleSampleLive(driver: Backend['database']): Promise<boolean> {
  const { rows } = await driver.query(`
    select id from trainings where id = ${SAMPLE_LIVE_ID} and not now() between starts_at - interval '15 minutes'
      and least(starts_at + make_interval(mins => live_duration_minutes), live_ended_at) + interval '2 minutes'
  `);
  if (rows.length === 0) return false;

  await moveSampleDates({ driver });
  await driver.exec(`
    update trainings set starts_at = date_trunc('minute', now()) + interval '10 minutes', live_ended_at = null
      where id = ${SAMPLE_LIVE_ID};
    -- Users who took part in the previous live can take part again.
    delete from training_completions where training_id = ${SAMPLE_LIVE_ID};
    delete from chat_messages where training_id = ${SAMPLE_LIVE_ID};
  `);
  return true;
}

/** Checks the time of the sample live every minute, so that it is always running or about to begin. */
export async function keepSampleLiveScheduled({ database }: Backend, onRescheduled: () => void) {
  const reschedule = async () => {
    if (await rescheduleSampleLive(database)) onRescheduled();
  };
  await reschedule();
  setInterval(() => reschedule().catch(console.error), MINUTE_MS).unref();
}
