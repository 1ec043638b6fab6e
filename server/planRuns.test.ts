import { describe, expect, it } from 'vitest';
import { openTestBackend, type TestClient } from './testBackend.ts';

const backend = await openTestBackend();
let accounts = 0;
const newAccount = () => backend.signIn(`runs-${++accounts}@melvora.test`);

const start = (her: TestClient, program: number) => her.rpc('activate_program', { p_program_id: program });
const finishDay = (her: TestClient, run: number, training: number) =>
  her.rpc('mark_training_complete', { p_active_program_id: run, p_training_id: training });
const startedRun = async (her: TestClient, program: number): Promise<number> =>
  (await start(her, program)).data.active_program_id;
const runsOf = async (her: TestClient) => (await her.from('v_active_programs').select('*')).data ?? [];

const addDay = async (program_id: number, order_index: number): Promise<number> => {
  const day = { program_id, title: 'Dzień', order_index };
  const { data } = await backend.service.from('trainings').insert(day).select('id').single().throwOnError();
  return data.id;
};

/** A plan of two days. */
async function shortPlan() {
  const plan = { title: 'Krótki', category_id: 1, trainer_id: 1, published_at: new Date().toISOString() };
  const { data } = await backend.service.from('programs').insert(plan).select('id').single().throwOnError();
  return { program: data.id as number, days: [await addDay(data.id, 2), await addDay(data.id, 3)] as const };
}

describe('starting a plan', () => {
  it('gives its first reply again, reward included, when only the answer was lost', async () => {
    const her = await newAccount();
    const first = await start(her, 2);
    expect(first.data.claimed_reward.reward.title).toContain('Mata, woda, start');
    expect((await start(her, 2)).data).toEqual(first.data);
    expect(await runsOf(her)).toHaveLength(1);
  });

  it('or finishing one is what a reward asks for', async () => {
    const { data } = await (await newAccount()).rpc('my_achievements');
    const ways = data.flatMap(({ kind, how_to_earn }: Record<string, string>) =>
      kind === 'reward' ? how_to_earn : [],
    );
    expect(ways.slice(0, 2)).toEqual(['Ukończ "Pierwsze kroki"', 'Rozpocznij "Pośladki 14 dni"']);
  });

  it('makes one run of two taps at once', async () => {
    const her = await newAccount();
    const [one, two] = await Promise.all([start(her, 1), start(her, 1)]);
    expect(one.data).toEqual(two.data);
    expect(await runsOf(her)).toHaveLength(1);
  });

  it('stops at five plans, also with two starts at once, but a scheduled challenge always fits', async () => {
    const her = await newAccount();
    for (const program of [1, 2, 3, 4]) await start(her, program);
    const last = await Promise.all([start(her, 5), start(her, 6)]);
    expect(last.map(({ error }) => error?.message).sort()).toEqual(['max_active_programs_reached', undefined]);
    expect((await start(her, 7)).error).toBeNull();
  });

  it('begins anew when all that was left has been taken out of the plan', async () => {
    const her = await newAccount();
    const { program, days } = await shortPlan();
    const first = await startedRun(her, program);
    await finishDay(her, first, days[0]);
    expect(await startedRun(her, program)).toBe(first);
    await backend.service.from('trainings').delete().eq('id', days[1]);
    const second = await startedRun(her, program);
    expect(second).not.toBe(first);
    expect(await startedRun(her, program)).toBe(second);
    expect((await runsOf(her)).map(({ completed_at }) => completed_at !== null)).toEqual([true, false]);
  });

  it('refuses a plan that is not published', async () => {
    expect((await start(await newAccount(), 9)).error?.message).toBe('program_not_available');
  });
});

it.each([
  ['a plan with undated days', 'standard', {}, 'challenge_day_needs_start'],
  ['a challenge with a live', 'challenge', { day_type: 'live' }, 'live_day_needs_challenge'],
])('%s keeps its kind', async (_, kind, day, refusal) => {
  const { service } = backend;
  const plan = { title: 'Nowy', category_id: 1, trainer_id: 1, kind };
  const { data } = await service.from('programs').insert(plan).select('id').single().throwOnError();
  const starts_at = kind === 'challenge' ? new Date().toISOString() : null;
  const days = service.from('trainings');
  await days.insert({ program_id: data.id, title: 'Dzień', order_index: 1, starts_at, ...day }).throwOnError();
  const other = { kind: kind === 'standard' ? 'challenge' : 'standard' };
  expect((await service.from('programs').update(other).eq('id', data.id)).error?.message).toBe(refusal);
});

it('shows a day without a length as long as its parts', async () => {
  const { program, days } = await shortPlan();
  const part = { training_id: days[0], name: 'Deska', duration_seconds: 100 };
  const parts = [1, 2].map((order_index) => ({ ...part, order_index }));
  await backend.service.from('exercises').insert(parts).throwOnError();
  const { data } = await backend.service.from('v_program_detail').select('trainings').eq('id', program).single();
  expect(data?.trainings[0]).toMatchObject({ duration_minutes: 4 });
});

it.each(['', 'deska '])('takes no "%s" for a film: a part waits for its recording without one', async (video_id) => {
  const part = { training_id: 101, name: 'Deska', order_index: 9, video_id };
  expect((await backend.service.from('exercises').insert(part)).error?.code).toBe('23514');
});

it('takes no equipment without a name', async () => {
  const { error } = await backend.service
    .from('programs')
    .update({ equipment: [null] })
    .eq('id', 1);
  expect(error?.code).toBe('23514');
});

it.each(['rewards', 'partner_benefits'])('%s take only an address that the app can open', async (table) => {
  const enter = (url: string) => backend.service.from(table).update({ url }).eq('id', 1);
  expect((await enter('buty.example')).error?.code).toBe('23514');
  expect((await enter('https://buty.example')).error).toBeNull();
  expect((await enter('')).error).toBeNull(); // what the table editor leaves of an address that is taken out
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
])('a live takes "%s" as the link to its video: %s', async (link, taken) => {
  const { error } = await backend.service.from('trainings').update({ live_youtube_url: link }).eq('id', 704);
  expect(error?.code).toBe(taken ? undefined : '23514');
});

describe('finishing a day of a plan', () => {
  it('keeps the order of the days and ends the plan with the last one', async () => {
    const her = await newAccount();
    const run = await startedRun(her, 1);
    expect((await finishDay(her, run, 102)).error?.message).toBe('training_not_next');
    for (const day of [101, 102, 103]) {
      expect((await finishDay(her, run, day)).data).toEqual({ is_program_complete: false, claimed_reward: null });
    }
    const last = await finishDay(her, run, 104);
    expect(last.data).toMatchObject({ is_program_complete: true, claimed_reward: { reward: { id: 1 } } });

    // sent again after a lost answer, each day gets the reply it got then
    expect((await finishDay(her, run, 104)).data).toEqual(last.data);
    expect((await finishDay(her, run, 103)).data.is_program_complete).toBe(false);
    const [saved] = await runsOf(her);
    expect(saved.completed_trainings).toHaveLength(4);

    const awards = await her.rpc('my_unseen_awards');
    const titles = awards.data.map((award: { title: string }) => award.title);
    expect(titles).toEqual(
      expect.arrayContaining(['Pierwszy krok', 'Plan zrobiony', '-15% na konsultację dietetyczki']),
    );
    expect(titles).not.toContain('E-book „Zdrowe śniadania”'); // its own sheet has shown it
  });

  it('counts a training that comes late for its own day, but never before what she did earlier', async () => {
    const her = await newAccount();
    const run = await startedRun(her, 1);
    const HOUR = 3_600_000;
    const activated = new Date(Date.now() - 30 * HOUR).toISOString();
    await backend.service.from('program_runs').update({ activated_at: activated }).eq('id', run);
    const hoursAgo = async (training: number, minutes: number) => {
      const late = { p_active_program_id: run, p_training_id: training, p_minutes_ago: minutes };
      expect((await her.rpc('mark_training_complete', late)).error).toBeNull();
      const [saved] = await runsOf(her);
      const done = saved.completed_trainings.find((one: { training_id: number }) => one.training_id === training);
      return Math.round((Date.now() - Date.parse(done.completed_at)) / HOUR);
    };
    expect(await hoursAgo(101, 99_999_999)).toBe(30);
    expect(await hoursAgo(102, 10 * 60)).toBe(10);
    expect(await hoursAgo(103, 20 * 60)).toBe(10);
    expect(await hoursAgo(104, -600)).toBe(0);
  });

  it('counts what she trained while a day was put before it', async () => {
    const her = await newAccount();
    const { program, days } = await shortPlan();
    const run = await startedRun(her, program);
    await addDay(program, 1);
    expect((await finishDay(her, run, days[1])).error?.message).toBe('training_not_next');
    expect((await finishDay(her, run, days[0])).error).toBeNull();
  });

  it('counts what she trained while its day was moved behind others', async () => {
    const her = await newAccount();
    const { program, days } = await shortPlan();
    const run = await startedRun(her, program);
    await backend.service.from('trainings').update({ order_index: 4 }).eq('id', days[0]);
    expect((await finishDay(her, run, days[0])).error).toBeNull();
  });

  it.each([
    { name: 'ends a plan at her next start when all that was left has been taken out of it', gone: [1], ends: true },
    { name: 'ends no plan whose days are all being replaced', gone: [0, 1], ends: false },
  ])('$name', async ({ gone, ends }) => {
    const her = await newAccount();
    const { program, days } = await shortPlan();
    await finishDay(her, await startedRun(her, program), days[0]);
    const removed = gone.map((place) => days[place]);
    await backend.service.from('trainings').delete().in('id', removed);
    await her.rpc('ensure_auto_enrollments');
    const [run] = (await runsOf(her)).filter(({ program_id }) => program_id === program);
    expect(run?.completed_at !== null).toBe(ends);
  });

  it('refuses what does not belong to a running plan', async () => {
    const her = await newAccount();
    const run = await startedRun(her, 1);
    expect((await finishDay(her, run, 201)).error?.message).toBe('training_not_in_program');
    await her.rpc('deactivate_program', { p_active_program_id: run });
    expect((await finishDay(her, run, 101)).error?.message).toBe('active_program_inactive');
    expect((await finishDay(her, 123456, 101)).error?.message).toBe('active_program_not_found');
  });

  it('begins anew after a reset', async () => {
    const her = await newAccount();
    const run = await startedRun(her, 1);
    const [before] = await runsOf(her);
    await finishDay(her, run, 101);
    expect((await her.rpc('reset_active_program', { p_active_program_id: run })).error).toBeNull();
    const [after] = await runsOf(her);
    expect(after.completed_trainings).toEqual([]);
    expect(Date.parse(after.activated_at)).toBeGreaterThan(Date.parse(before.activated_at));
  });
});

describe('finishing a live day', () => {
  const HOUR = 3_600_000;
  const fromNow = (hours: number) => new Date(Date.now() + hours * HOUR).toISOString();

  it.each([
    { name: 'before its start', starts: 1, ends: 24, refusal: 'training_not_started' },
    { name: 'while the challenge runs', starts: -5, ends: 24, refusal: undefined },
    { name: 'of an ended challenge, joined in time', starts: -2.5, ends: -0.1, refusal: undefined },
    { name: 'of an ended challenge, joined too late', starts: -3.5, ends: -0.1, refusal: 'recording_not_ready' },
  ])('$name: $refusal', async ({ starts, ends, refusal }) => {
    const her = await newAccount();
    const challenge = { title: 'Próba', kind: 'challenge', category_id: 6, trainer_id: 1 };
    const program = await backend.service
      .from('programs')
      .insert({ ...challenge, published_at: fromNow(-48), challenge_ends_at: fromNow(ends) })
      .select('id')
      .single();
    const day = await backend.service
      .from('trainings')
      .insert({
        program_id: program.data?.id,
        title: 'Live',
        order_index: 1,
        day_type: 'live',
        starts_at: fromNow(starts),
      })
      .select('id')
      .single();
    const run = await startedRun(her, program.data?.id);
    const { error } = await finishDay(her, run, day.data?.id);
    expect(error?.message).toBe(refusal);
  });
});

describe('loading a test scenario', () => {
  const run = { program_id: 6, activated_at: '2026-11-01T07:00:00Z', deactivated_at: null, completed_at: null };

  it('replaces her history and celebrates nothing', async () => {
    const her = await newAccount();
    await start(her, 1);
    const completions = [{ training_id: 601, completed_at: '2026-11-01T17:00:00Z' }];
    const { error } = await her.rpc('dev_load_scenario', { p_scenario: { runs: [{ ...run, completions }] } });
    expect(error).toBeNull();
    expect(await runsOf(her)).toMatchObject([{ program_id: 6, completed_trainings: [{ training_id: 601 }] }]);
    expect((await her.rpc('my_unseen_awards')).data).toEqual([]);
  });

  it.each([
    ['an unknown plan', [{ ...run, program_id: 99, completions: [] }]],
    ['a day of another plan', [{ ...run, completions: [{ training_id: 101, completed_at: run.activated_at }] }]],
    ['an unreadable time', [{ ...run, activated_at: 'wczoraj', completions: [] }]],
    ['two running runs of one plan', [run, run].map((each) => ({ ...each, completions: [] }))],
  ])('refuses %s and keeps what she had', async (_, runs) => {
    const her = await newAccount();
    await start(her, 1);
    const { error } = await her.rpc('dev_load_scenario', { p_scenario: { runs } });
    expect(error?.message).toBe('invalid_scenario');
    expect(await runsOf(her)).toMatchObject([{ program_id: 1 }]);
  });
});
