import type { Backend } from './backend.ts';
import { moveSampleDates } from './database.ts';

/** Id of a training in `supabase/seed.sql`. It starts ten minutes after the backend has started. */
export const SAMPLE_LIVE_TRAINING_ID = 702;

const MS_PER_MINUTE = 60_000;

/**
 * Sets the start of the sample live training to ten minutes from now, unless the training is running or about to start.
 * After it has ended, its time stays the same for two more minutes, so that developers can see what the app shows then.
 * Returns true if the training was rescheduled.
 */
export async function rescheduleSampleLiveTraining(driver: Backend['database']): Promise<boolean> {
  const { rows } = await driver.query(`
    select id from trainings where id = ${SAMPLE_LIVE_TRAINING_ID} and not now() between starts_at - interval '15 minutes'
      and least(starts_at + make_interval(mins => live_duration_minutes), live_ended_at) + interval '2 minutes'
  `);
  if (rows.length === 0) return false;

  await moveSampleDates({ driver });
  await driver.exec(`
    update trainings set starts_at = date_trunc('minute', now()) + interval '10 minutes', live_ended_at = null
      where id = ${SAMPLE_LIVE_TRAINING_ID};
    -- Users who took part in the previous live can take part again.
    delete from training_completions where training_id = ${SAMPLE_LIVE_TRAINING_ID};
    delete from chat_messages where training_id = ${SAMPLE_LIVE_TRAINING_ID};
  `);
  return true;
}

/** Checks the sample live training every minute, so that it is always running or about to start. */
export async function keepSampleLiveTrainingScheduled({ database }: Backend, onRescheduled: () => void) {
  const rescheduleIfNecessary = async () => {
    if (await rescheduleSampleLiveTraining(database)) onRescheduled();
  };
  await rescheduleIfNecessary();
  setInterval(() => rescheduleIfNecessary().catch(console.error), MS_PER_MINUTE).unref();
}
