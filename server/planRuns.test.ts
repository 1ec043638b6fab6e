import { describe, expect, it } from 'vitest';
import { startTestBackend, type TestClient } from './testBackend.ts';

const testBackend = await startTestBackend();
let accountCount = 0;
const createAccount = () => testBackend.signIn(`runs-${++accountCount}@melvora.test`);

const startPlan = (user: TestClient, planId: number) => user.rpc('activate_program', { p_program_id: planId });
const finishTraining = (user: TestClient, runId: number, trainingId: number) =>
  user.rpc('mark_training_complete', { p_active_program_id: runId, p_training_id: trainingId });
const startPlanAndGetRunId = async (user: TestClient, planId: number): Promise<number> =>
  (await startPlan(user, planId)).data.active_program_id;
const fetchRuns = async (user: TestClient) => (await user.from('v_active_programs').select('*')).data ?? [];

/** Adds a training to a plan and returns its id. */
const addTraining = async (program_id: number, order_index: number): Promise<number> => {
  const training = { program_id, title: 'Dzień', order_index };
  const { data } = await testBackend.serviceClient
    .from('trainings')
    .insert(training)
    .select('id')
    .single()
    .throwOnError();
  return data.id;
};

/** Creates a plan with two trainings. */
async function createShortPlan() {
  const plan = { title: 'Krótki', category_id: 1, trainer_id: 1, published_at: new Date().toISOString() };
  const { data } = await testBackend.serviceClient.from('programs').insert(plan).select('id').single().throwOnError();
  return {
    planId: data.id as number,
    trainingIds: [await addTraining(data.id, 2), await addTraining(data.id, 3)] as const,
  };
}

describe('starting a plan', () => {
  it('returns the same response, including the reward, if the request is repeated', async () => {
    const user = await createAccount();
    const firstResponse = await startPlan(user, 2);
    expect(firstResponse.data.claimed_reward.reward.title).toContain('Mata, woda, start');
    expect((await startPlan(user, 2)).data).toEqual(firstResponse.data);
    expect(await fetchRuns(user)).toHaveLength(1);
  });

  it('is one way to earn a reward, and finishing a plan is another', async () => {
    const { data } = await (await createAccount()).rpc('my_achievements');
    const waysToEarn = data.flatMap(({ kind, how_to_earn }: Record<string, string>) =>
      kind === 'reward' ? how_to_earn : [],
    );
    expect(waysToEarn.slice(0, 2)).toEqual(['Ukończ "Pierwsze kroki"', 'Rozpocznij "Pośladki 14 dni"']);
  });

  it('only creates one run if two requests arrive at the same time', async () => {
    const user = await createAccount();
    const [firstResponse, secondResponse] = await Promise.all([startPlan(user, 1), startPlan(user, 1)]);
    expect(firstResponse.data).toEqual(secondResponse.data);
    expect(await fetchRuns(user)).toHaveLength(1);
  });

  it('is refused for a sixth plan, even if two requests arrive at once, but never for a scheduled challenge', async () => {
    const user = await createAccount();
    for (const planId of [1, 2, 3, 4]) await startPlan(user, planId);
    const responses = await Promise.all([startPlan(user, 5), startPlan(user, 6)]);
    expect(responses.map(({ error }) => error?.message).sort()).toEqual(['max_active_programs_reached', undefined]);
    expect((await startPlan(user, 7)).error).toBeNull();
  });

  it('creates a new run if the remaining trainings were removed from the plan', async () => {
    const user = await createAccount();
    const { planId, trainingIds } = await createShortPlan();
    const firstRunId = await startPlanAndGetRunId(user, planId);
    await finishTraining(user, firstRunId, trainingIds[0]);
    expect(await startPlanAndGetRunId(user, planId)).toBe(firstRunId);
    await testBackend.serviceClient.from('trainings').delete().eq('id', trainingIds[1]);
    const secondRunId = await startPlanAndGetRunId(user, planId);
    expect(secondRunId).not.toBe(firstRunId);
    expect(await startPlanAndGetRunId(user, planId)).toBe(secondRunId);
    expect((await fetchRuns(user)).map(({ completed_at }) => completed_at !== null)).toEqual([true, false]);
  });

  it('is refused for a plan that is not published', async () => {
    expect((await startPlan(await createAccount(), 9)).error?.message).toBe('program_not_available');
  });
});

it('a plan that a user has started and a training that a user has completed cannot be deleted', async () => {
  const user = await createAccount();
  const { planId, trainingIds } = await createShortPlan();
  await finishTraining(user, await startPlanAndGetRunId(user, planId), trainingIds[0]);
  const deleteRow = async (table: string, id: number) =>
    (await testBackend.serviceClient.from(table).delete().eq('id', id)).error;
  expect(await deleteRow('programs', planId)).toMatchObject({
    message: 'program_was_started',
    hint: 'To withdraw the plan, clear its published_at.',
  });
  expect((await deleteRow('trainings', trainingIds[0]))?.message).toBe('training_was_completed');
  await user.rpc('delete_own_account');
  expect(await deleteRow('programs', planId)).toBeNull();
});

it('the reward for finishing a plan can only change if all users who have finished the plan have the new reward', async () => {
  const user = await createAccount();
  const { planId, trainingIds } = await createShortPlan();
  const runId = await startPlanAndGetRunId(user, planId);
  for (const trainingId of trainingIds) await finishTraining(user, runId, trainingId);
  const { serviceClient } = testBackend;
  const setReward = () => serviceClient.from('programs').update({ finish_reward_id: 5 }).eq('id', planId);
  expect((await setReward()).error?.message).toBe('finish_reward_missing');
  await serviceClient.from('user_awards').insert({ user_id: user.userId, kind: 'reward', target_id: 5 }).throwOnError();
  expect((await setReward()).error).toBeNull();
});

it.each([
  ['programs', 7, { challenge_ends_at: new Date().toISOString() }],
  ['trainings', 704, { starts_at: '2100-01-01' }],
])(
  'refuses to change %s if a live training would then start after the end of its challenge',
  async (table, id, change) => {
    const { error } = await testBackend.serviceClient.from(table).update(change).eq('id', id);
    expect(error?.message).toBe('live_day_after_challenge');
  },
);

it.each([
  ['a plan whose trainings have no dates', 'standard', {}, 'challenge_day_needs_start'],
  ['a challenge with a live training', 'challenge', { day_type: 'live' }, 'live_day_needs_challenge'],
])('%s cannot change its kind', async (_, kind, trainingColumns, errorCode) => {
  const { serviceClient } = testBackend;
  const plan = { title: 'Nowy', category_id: 1, trainer_id: 1, kind };
  const { data } = await serviceClient.from('programs').insert(plan).select('id').single().throwOnError();
  const starts_at = kind === 'challenge' ? new Date().toISOString() : null;
  const trainings = serviceClient.from('trainings');
  await trainings
    .insert({ program_id: data.id, title: 'Dzień', order_index: 1, starts_at, ...trainingColumns })
    .throwOnError();
  const changedKind = { kind: kind === 'standard' ? 'challenge' : 'standard' };
  expect((await serviceClient.from('programs').update(changedKind).eq('id', data.id)).error?.message).toBe(errorCode);
});

it('calculates the duration of a training from its exercises if no duration is set', async () => {
  const { planId, trainingIds } = await createShortPlan();
  const exercise = { training_id: trainingIds[0], name: 'Deska', duration_seconds: 100 };
  const exercises = [1, 2].map((order_index) => ({ ...exercise, order_index }));
  await testBackend.serviceClient.from('exercises').insert(exercises).throwOnError();
  const { data } = await testBackend.serviceClient
    .from('v_program_detail')
    .select('trainings')
    .eq('id', planId)
    .single();
  expect(data?.trainings[0]).toMatchObject({ duration_minutes: 4 });
});

it.each(['', 'deska '])('refuses "%s" as the video id of an exercise', async (video_id) => {
  const exercise = { training_id: 101, name: 'Deska', order_index: 9, video_id };
  expect((await testBackend.serviceClient.from('exercises').insert(exercise)).error?.code).toBe('23514');
});

it('refuses equipment without a name', async () => {
  const { error } = await testBackend.serviceClient
    .from('programs')
    .update({ equipment: [null] })
    .eq('id', 1);
  expect(error?.code).toBe('23514');
});

it.each(['rewards', 'partner_benefits'])('%s only accept URLs that the app can open', async (table) => {
  const setUrl = (url: string) => testBackend.serviceClient.from(table).update({ url }).eq('id', 1);
  expect((await setUrl('buty.example')).error?.code).toBe('23514');
  expect((await setUrl('https://buty.example')).error).toBeNull();
  expect((await setUrl('')).error).toBeNull(); // The table editor in Supabase saves an empty string when somebody removes a URL.
});

it.each([
  ['', true],
  ['abcdefghijk', true],
  ['https://youtu.be/abcdefghijk?si=x', true],
  ['https://www.youtube.com/live/abcdefghijk?feature=share', true],
  ['https://m.youtube.com/watch?app=desktop&v=abcdefghijk', true],
  ['https://studio.youtube.com/video/abcdefghijk/livestreaming', false],
  ['https://www.youtube.com/embed/live_stream?channel=melvora', false],
  ['https://www.youtube.com/embed/videoseries?list=abc', false],
])('accepts "%s" as the video link of a live training: %s', async (link, isAccepted) => {
  const { error } = await testBackend.serviceClient.from('trainings').update({ live_youtube_url: link }).eq('id', 704);
  expect(error?.code).toBe(isAccepted ? undefined : '23514');
});

describe('finishing a training', () => {
  it('is only possible in the order of the plan, and the last training ends the run', async () => {
    const user = await createAccount();
    const runId = await startPlanAndGetRunId(user, 1);
    expect((await finishTraining(user, runId, 102)).error?.message).toBe('training_not_next');
    for (const trainingId of [101, 102, 103]) {
      expect((await finishTraining(user, runId, trainingId)).data).toEqual({
        is_program_complete: false,
        claimed_reward: null,
      });
    }
    const lastResponse = await finishTraining(user, runId, 104);
    expect(lastResponse.data).toMatchObject({ is_program_complete: true, claimed_reward: { reward: { id: 1 } } });

    // A repeated request gets the same response as the first one.
    expect((await finishTraining(user, runId, 104)).data).toEqual(lastResponse.data);
    expect((await finishTraining(user, runId, 103)).data.is_program_complete).toBe(false);
    const [savedRun] = await fetchRuns(user);
    expect(savedRun.completed_trainings).toHaveLength(4);

    const unseenAwards = await user.rpc('my_unseen_awards');
    const awardTitles = unseenAwards.data.map((award: { title: string }) => award.title);
    expect(awardTitles).toEqual(
      expect.arrayContaining(['Pierwszy krok', 'Plan zrobiony', '-15% na konsultację dietetyczki']),
    );
    expect(awardTitles).not.toContain('E-book „Zdrowe śniadania”'); // The app shows this reward immediately, because it is part of the response.
  });

  it('saves the actual time of a training that is reported late, but never a time before the previous training', async () => {
    const user = await createAccount();
    const runId = await startPlanAndGetRunId(user, 1);
    const MS_PER_HOUR = 3_600_000;
    const activatedAt = new Date(Date.now() - 30 * MS_PER_HOUR).toISOString();
    await testBackend.serviceClient.from('program_runs').update({ activated_at: activatedAt }).eq('id', runId);
    /**
     * Reports a training that was finished `minutesAgo`. Returns how many hours ago it was according to the saved time.
     */
    const finishAndGetHoursAgo = async (trainingId: number, minutesAgo: number) => {
      const parameters = { p_active_program_id: runId, p_training_id: trainingId, p_minutes_ago: minutesAgo };
      expect((await user.rpc('mark_training_complete', parameters)).error).toBeNull();
      const [savedRun] = await fetchRuns(user);
      const completion = savedRun.completed_trainings.find(
        (item: { training_id: number }) => item.training_id === trainingId,
      );
      return Math.round((Date.now() - Date.parse(completion.completed_at)) / MS_PER_HOUR);
    };
    expect(await finishAndGetHoursAgo(101, 99_999_999)).toBe(30);
    expect(await finishAndGetHoursAgo(102, 10 * 60)).toBe(10);
    expect(await finishAndGetHoursAgo(103, 20 * 60)).toBe(10);
    expect(await finishAndGetHoursAgo(104, -600)).toBe(0);
  });

  it('does not require an earlier training that was added after the start of the run', async () => {
    const user = await createAccount();
    const { planId, trainingIds } = await createShortPlan();
    const runId = await startPlanAndGetRunId(user, planId);
    await addTraining(planId, 1);
    expect((await finishTraining(user, runId, trainingIds[1])).error?.message).toBe('training_not_next');
    expect((await finishTraining(user, runId, trainingIds[0])).error).toBeNull();
  });

  it('is possible if the training was moved behind unfinished ones after the start of the run', async () => {
    const user = await createAccount();
    const { planId, trainingIds } = await createShortPlan();
    const runId = await startPlanAndGetRunId(user, planId);
    await testBackend.serviceClient.from('trainings').update({ order_index: 4 }).eq('id', trainingIds[0]);
    expect((await finishTraining(user, runId, trainingIds[0])).error).toBeNull();
  });

  it.each([
    {
      name: 'ends the run at the next start of the app if the remaining trainings were removed',
      removedIndexes: [1],
      shouldEnd: true,
    },
    {
      name: 'does not end the run if all trainings were removed from the plan',
      removedIndexes: [0, 1],
      shouldEnd: false,
    },
  ])('$name', async ({ removedIndexes, shouldEnd }) => {
    const user = await createAccount();
    const { planId, trainingIds } = await createShortPlan();
    await finishTraining(user, await startPlanAndGetRunId(user, planId), trainingIds[0]);
    // The completed training cannot be deleted, so the trainings are moved to another plan.
    for (const id of removedIndexes.map((index) => trainingIds[index])) {
      const otherPlan = { program_id: 9, order_index: id };
      await testBackend.serviceClient.from('trainings').update(otherPlan).eq('id', id).throwOnError();
    }
    await user.rpc('ensure_auto_enrollments');
    const [run] = (await fetchRuns(user)).filter(({ program_id }) => program_id === planId);
    expect(run?.completed_at !== null).toBe(shouldEnd);
  });

  it('is refused if the training does not belong to an active plan run', async () => {
    const user = await createAccount();
    const runId = await startPlanAndGetRunId(user, 1);
    expect((await finishTraining(user, runId, 201)).error?.message).toBe('training_not_in_program');
    await user.rpc('deactivate_program', { p_active_program_id: runId });
    expect((await finishTraining(user, runId, 101)).error?.message).toBe('active_program_inactive');
    expect((await finishTraining(user, 123456, 101)).error?.message).toBe('active_program_not_found');
  });

  it('starts again from the first training after a reset', async () => {
    const user = await createAccount();
    const runId = await startPlanAndGetRunId(user, 1);
    const [runBeforeReset] = await fetchRuns(user);
    await finishTraining(user, runId, 101);
    expect((await user.rpc('reset_active_program', { p_active_program_id: runId })).error).toBeNull();
    const [runAfterReset] = await fetchRuns(user);
    expect(runAfterReset.completed_trainings).toEqual([]);
    expect(Date.parse(runAfterReset.activated_at)).toBeGreaterThan(Date.parse(runBeforeReset.activated_at));
  });
});

describe('finishing a live training', () => {
  const MS_PER_HOUR = 3_600_000;
  const getTimeInHours = (hours: number) => new Date(Date.now() + hours * MS_PER_HOUR).toISOString();

  it.each([
    { name: 'before it starts', startsIn: 1, endsIn: 24, errorCode: 'training_not_started' },
    { name: 'while the challenge is running', startsIn: -5, endsIn: 24, errorCode: undefined },
    {
      name: 'after the challenge, if the user joined it during the live training',
      startsIn: -2.5,
      endsIn: -0.1,
      errorCode: undefined,
    },
    {
      name: 'after the challenge, if the user joined it after the live training',
      startsIn: -3.5,
      endsIn: -0.1,
      errorCode: 'recording_not_ready',
    },
  ])('$name: $errorCode', async ({ startsIn, endsIn, errorCode }) => {
    const user = await createAccount();
    const challenge = { title: 'Próba', kind: 'challenge', category_id: 6, trainer_id: 1 };
    const planResponse = await testBackend.serviceClient
      .from('programs')
      .insert({ ...challenge, published_at: getTimeInHours(-48), challenge_ends_at: getTimeInHours(endsIn) })
      .select('id')
      .single();
    const trainingResponse = await testBackend.serviceClient
      .from('trainings')
      .insert({
        program_id: planResponse.data?.id,
        title: 'Live',
        order_index: 1,
        day_type: 'live',
        starts_at: getTimeInHours(startsIn),
      })
      .select('id')
      .single();
    const runId = await startPlanAndGetRunId(user, planResponse.data?.id);
    const { error } = await finishTraining(user, runId, trainingResponse.data?.id);
    expect(error?.message).toBe(errorCode);
  });
});

describe('loading a test scenario', () => {
  const samplePlanRun = {
    program_id: 6,
    activated_at: '2026-11-01T07:00:00Z',
    deactivated_at: null,
    completed_at: null,
  };

  it('replaces the plan history of the user and leaves no unseen awards', async () => {
    const user = await createAccount();
    await startPlan(user, 1);
    const completions = [{ training_id: 601, completed_at: '2026-11-01T17:00:00Z' }];
    const { error } = await user.rpc('dev_load_scenario', {
      p_scenario: { runs: [{ ...samplePlanRun, completions }] },
    });
    expect(error).toBeNull();
    expect(await fetchRuns(user)).toMatchObject([{ program_id: 6, completed_trainings: [{ training_id: 601 }] }]);
    expect((await user.rpc('my_unseen_awards')).data).toEqual([]);
  });

  it.each([
    ['an unknown plan', [{ ...samplePlanRun, program_id: 99, completions: [] }]],
    [
      'a training of another plan',
      [{ ...samplePlanRun, completions: [{ training_id: 101, completed_at: samplePlanRun.activated_at }] }],
    ],
    ['an invalid time', [{ ...samplePlanRun, activated_at: 'wczoraj', completions: [] }]],
    ['two active runs of one plan', [samplePlanRun, samplePlanRun].map((run) => ({ ...run, completions: [] }))],
  ])('refuses %s and keeps the history of the user', async (_, runs) => {
    const user = await createAccount();
    await startPlan(user, 1);
    const { error } = await user.rpc('dev_load_scenario', { p_scenario: { runs } });
    expect(error?.message).toBe('invalid_scenario');
    expect(await fetchRuns(user)).toMatchObject([{ program_id: 1 }]);
  });
});
