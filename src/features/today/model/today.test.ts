import { describe, expect, it } from 'vitest';
import type { ActiveProgramView } from '@/data/records';
import { dayStreak } from '@/features/progress/model/streak';
import { addDays } from '@/platform/calendar';
import { buildDashboard } from './dashboard';
import { at, challenge, plan, program, run, toHistoryEntry, training } from './testRuns';
import { buildToday, partsOf } from './today';

const buildTodayAt = (activePrograms: ActiveProgramView[], now: string) => buildToday({ activePrograms, now: at(now) });

// The plan starts on Monday, 5 October 2026. It has trainings on the days 1, 3, 4 and 7.
const strengthPlan = plan('Siła', 1, 0, 2, 0);
const runStartedAt = '2026-10-05T08:00';
const firstCompletion = { t1: '2026-10-05T19:00' };

describe('card for one plan', () => {
  it.each([
    ['shows the first training on the first day', '2026-10-05T20:00', {}, { kind: 'training', day: 1 }, 't1'],
    [
      "names the next training after today's training is done",
      '2026-10-05T20:00',
      firstCompletion,
      { kind: 'done', day: 1, next: 'Następny trening: Dzień 3, w środę 07.10.' },
      undefined,
    ],
    [
      'names the next training on a rest day',
      '2026-10-06T00:01',
      firstCompletion,
      { kind: 'rest', nextDay: 3, next: 'Następny trening: Dzień 3, jutro.' },
      undefined,
    ],
    [
      'shows a training on the day when it is due',
      '2026-10-07T23:59',
      firstCompletion,
      { kind: 'training', day: 3 },
      't2',
    ],
    [
      'shows a training that is one day late like any other',
      '2026-10-08T12:00',
      firstCompletion,
      { kind: 'training', day: 3 },
      't2',
    ],
    [
      'welcomes the user back after a missed week',
      '2026-10-14T12:00',
      firstCompletion,
      { kind: 'comeback', day: 3, shiftedDays: 7, newEnd: '18.10' },
      't2',
    ],
    [
      "shows a rest day when today's training was already done yesterday",
      '2026-10-08T12:00',
      { ...firstCompletion, t2: '2026-10-07T07:00', t3: '2026-10-07T20:00' },
      { kind: 'rest', nextDay: 7, next: 'Następny trening: Dzień 7, w sobotę 10.10.' },
      undefined,
    ],
    [
      'says that the last training of the plan is done',
      '2026-10-12T12:00',
      { ...firstCompletion, t2: '2026-10-07T07:00', t3: '2026-10-08T07:00', t4: '2026-10-12T07:00' },
      { kind: 'done', day: 7, next: 'To był ostatni trening planu.', trainingsDone: 4, trainingsTotal: 4 },
      undefined,
    ],
    [
      "shows a rest day when the device's clock is a day behind, so that the plan starts tomorrow",
      '2026-10-04T12:00',
      {},
      { kind: 'rest', nextDay: 1 },
      undefined,
    ],
    [
      "shows a rest day when the device's clock is a day behind and the first training is done",
      '2026-10-04T20:00',
      firstCompletion,
      { kind: 'rest', nextDay: 3 },
      undefined,
    ],
  ])('%s', (_name, now, completedAtById, expectedCard, expectedDayId) => {
    const today = buildTodayAt([run(strengthPlan, runStartedAt, completedAtById)], now);
    expect(today.card).toMatchObject(expectedCard);
    expect(today.targets.dayId).toBe(expectedDayId);
  });

  it.each([
    ['spring', '2026-03-28', '2026-03-29', '2026-03-30'],
    ['autumn', '2026-10-24', '2026-10-25', '2026-10-26'],
  ])('shows one whole rest day when the clocks change in %s', (_name, completedOn, restDate, dueDate) => {
    const runs = [run(strengthPlan, completedOn, { t1: `${completedOn}T23:30` })];
    const cardKinds = [`${restDate}T00:05`, `${restDate}T23:55`, `${dueDate}T00:05`, `${dueDate}T23:55`].map(
      (now) => buildTodayAt(runs, now).card.kind,
    );
    expect(cardKinds).toEqual(['rest', 'rest', 'training', 'training']);
  });

  it('shows no plan on the day after its last training', () => {
    const today = buildTodayAt([run(plan('Krótki', 0), runStartedAt, firstCompletion)], '2026-10-06T12:00');
    expect(today).toMatchObject({ card: { kind: 'noPlan', free: false }, plans: [] });
  });
});

describe('card for several plans', () => {
  const runWithRestDay = run(strengthPlan, runStartedAt, firstCompletion);
  const runWithTrainingToday = run(plan('Pośladki', 0, 0), '2026-10-06T08:00');
  const runWithLateTraining = run(plan('Plecy', 0, 0), '2026-10-01T08:00');
  const runWithTrainingDone = run(plan('Brzuch', 0, 0), '2026-10-06T08:00', { t1: '2026-10-06T07:05' });

  it.each([
    [
      'a training for today to all other cards',
      [runWithRestDay, runWithTrainingDone, runWithLateTraining, runWithTrainingToday],
      'Pośladki',
    ],
    ['a late training to a completed one', [runWithRestDay, runWithTrainingDone, runWithLateTraining], 'Plecy'],
    ['a completed training to a rest day', [runWithRestDay, runWithTrainingDone], 'Brzuch'],
    [
      'the first plan when two have the same status',
      [runWithLateTraining, runWithRestDay, run(strengthPlan, '2026-10-01')],
      'Plecy',
    ],
  ])('prefers %s', (_name, runs, expectedPlanTitle) => {
    const today = buildTodayAt(runs, '2026-10-06T12:00');
    expect(today.card).toMatchObject({ planTitle: expectedPlanTitle });
    expect(today.plans).toHaveLength(runs.length);
  });
});

describe('challenge and plan at the same time', () => {
  const summerChallenge = challenge('Wyzwanie Lato', '2026-10-05T18:00', '2026-10-07T18:00', '2026-10-09T18:00');
  const runs = [run(summerChallenge, runStartedAt), run(strengthPlan, runStartedAt, firstCompletion)];

  it.each([
    ['before the live room opens', '2026-10-05T12:00', 'upcoming', 'dziś o 18:00', 'Dzień 1 z 3'],
    ['when the live room opens', '2026-10-05T17:45', 'open', 'dziś o 18:00', 'Dzień 1 z 3'],
    ['when it starts', '2026-10-05T18:00', 'live', 'dziś o 18:00', 'Dzień 1 z 3'],
    ['when the previous one is over', '2026-10-05T19:00', 'between', 'w środę o 18:00', 'Dzień 2 z 3'],
    ['on the day before it', '2026-10-06T12:00', 'between', 'jutro o 18:00', 'Dzień 2 z 3'],
  ])('shows the next live training %s', (_name, now, status, when, dayLabel) => {
    expect(buildTodayAt(runs, now).anyChallenge).toMatchObject({ status, when, dayLabel });
  });

  it('shows the next live training of the first challenge, and skips completed ones', () => {
    const autumnRun = run(challenge('Wyzwanie Jesień', '2026-10-12T18:00'), runStartedAt);
    const summerRunWithSecondDone = run(summerChallenge, runStartedAt, { l2: '2026-10-05T20:01' });
    const getNextLiveTime = (...activeRuns: (typeof autumnRun)[]) =>
      buildTodayAt(activeRuns, '2026-10-05T20:10').anyChallenge?.when;
    expect([
      getNextLiveTime(autumnRun, summerRunWithSecondDone),
      getNextLiveTime(summerRunWithSecondDone, autumnRun),
    ]).toEqual(['w poniedziałek o 18:00', 'w piątek o 18:00']);
  });

  it('leaves out the challenge that the card already shows, until its live room opens', () => {
    expect(buildTodayAt(runs, '2026-10-07T12:00')).toMatchObject({
      card: { planTitle: summerChallenge.title },
      challenge: null,
    });
    expect(buildTodayAt(runs, '2026-10-07T17:50').challenge?.status).toBe('open');
    expect(buildTodayAt(runs, '2026-10-06T12:00').challenge?.status).toBe('between');
  });

  it('shows a rest day between two live trainings, and nothing after the end of the challenge', () => {
    const runsWithoutOtherPlan = [run(summerChallenge, runStartedAt, { l1: '2026-10-05T18:40' })];
    expect(buildTodayAt(runsWithoutOtherPlan, '2026-10-06T12:00')).toMatchObject({
      card: { kind: 'rest', nextDay: 2 },
      targets: { nextDayId: 'l2' },
    });
    const endedChallenge = { ...summerChallenge, challengeEndsAt: '2026-10-09T20:00' };
    expect(buildTodayAt([run(endedChallenge, runStartedAt)], '2026-10-09T20:00').anyChallenge).toBeNull();
  });

  it('shows the card of a live training until midnight, and no plan after the last date', () => {
    const getCard = (now: string) => buildTodayAt([run(summerChallenge, runStartedAt)], now).card;
    expect(getCard('2026-10-09T20:00')).toMatchObject({ kind: 'training', day: 3, parts: [] });
    expect(getCard('2026-10-10T12:00').kind).toBe('noPlan');
  });

  it('returns one part for a live training, and all parts for its recording', () => {
    const exercises = [20, 89, 90].map((duration, i) => ({ name: String(i), duration, restDuration: 0 }) as never);
    const liveTraining = training('1', { dayType: 'live', startsAt: '2026-10-05T18:00', exercises });
    expect(partsOf(liveTraining, at('2026-10-05T18:30'))).toEqual([{ name: 'Na żywo, start o 18:00', minutes: 30 }]);
    expect(partsOf(liveTraining, at('2026-10-05T21:00')).map(({ minutes }) => minutes)).toEqual([1, 1, 2]);
  });
});

it('suggests a free plan and two others for beginners to a user without a plan', () => {
  const catalog = [
    challenge('wyzwanie', '2026-10-05T18:00'),
    program('trudny', [], { difficulty: 'advanced' }),
    ...['a', 'start', 'b', 'c'].map((id) =>
      program(id, [training('1')], { isFree: id === 'start', workoutDuration: '20-25' }),
    ),
  ];
  const today = buildToday({ activePrograms: [], now: at(runStartedAt), catalog });
  expect(today.card).toMatchObject({ title: 'start', detail: '1 trening po 20-25 min' });
  expect(today.targets.freePlanId).toBe('start');
  expect(today.recommended.map(({ id }) => id)).toEqual(['a', 'b']);

  const history = [toHistoryEntry(run(program('start', []), runStartedAt))];
  const todayAfterPlan = buildToday({ activePrograms: [], now: at(runStartedAt), catalog, history });
  expect(todayAfterPlan.targets.freePlanId).toBeUndefined();
});

it('counts a training once when its time differs between the run and the history', () => {
  const activeRun = run(strengthPlan, runStartedAt, { t1: '2026-10-05T07:00', t2: '2026-10-05T20:00' });
  // Until the active run is refetched, a new completion has the device's time there. The history has the server's time.
  const historyEntry = toHistoryEntry(
    run(strengthPlan, runStartedAt, { t1: '2026-10-05T07:00', t2: '2026-10-05T20:01' }),
  );
  const today = buildToday({ activePrograms: [activeRun], history: [historyEntry], now: at('2026-10-11T23:59') });
  expect(today.weekSummary).toBe('W tym tygodniu: 2 treningi');
  expect(today.week.map(({ done }) => done)).toEqual([true, false, false, false, false, false, false]);
  expect(today.week.findIndex((day) => day.today)).toBe(6);
});

it('builds the screen in less than 5 ms from five plans and three years of history', () => {
  const completionTimes = Array.from({ length: 550 }, (_, i) => addDays('2023-10-05T19:00', i * 2).toISOString());
  const runsOfThreeYears = Array.from({ length: 22 }, (_, i) => {
    const runCompletionTimes = completionTimes.slice(i * 25, i * 25 + 25);
    return run(
      plan(`p${i}`, ...runCompletionTimes.map(() => 1)),
      runCompletionTimes[0] ?? '',
      Object.fromEntries(runCompletionTimes.map((day, n) => [`t${n + 1}`, day])),
    );
  });
  const activeRuns = runsOfThreeYears.slice(-5);
  const history = runsOfThreeYears.map(toHistoryEntry);

  const durationsMs = Array.from({ length: 200 }, (_, minute) => {
    const now = at('2026-10-07T12:00') + minute * 60_000;
    const startedAt = performance.now();
    buildToday({ activePrograms: activeRuns, history, now });
    buildDashboard(activeRuns, now, undefined, history);
    dayStreak(history, now);
    return performance.now() - startedAt;
  });
  // Only the fastest run counts, because other processes on the machine can slow down the others.
  expect(Math.min(...durationsMs)).toBeLessThan(5);
});
