import { describe, expect, it } from 'vitest';
import type { ActiveProgramView, Program, ProgramHistoryEntry } from '@/data/records';
import { answersFor, plansForAnswer } from './answers';
import {
  ALL_KINDS,
  catalogSections,
  completedPlanState,
  emptyFilterText,
  filterPlans,
  nearestPlan,
  planStateLine,
  sortPlans,
} from './catalog';
import { activeProgramLimitReached } from './limit';
import { catalogQueryState } from './queryState';
import type { Plan, PlanState } from './types';

type SamplePlanOptions = Partial<Omit<Plan, 'state'>> & { state?: PlanState['kind'] };

const plan = (title: string, { state = 'available', ...more }: SamplePlanOptions = {}) =>
  ({
    id: title,
    title,
    category: 'Siła',
    level: 'Średni',
    trainer: { name: 'Melvora' },
    free: false,
    ...more,
    state: { kind: state },
  }) as Plan;
const titles = (plans: Plan[]) => plans.map(({ title }) => title).join(' ');

const sections = (plans: Plan[]) => Object.values(catalogSections(plans)).map(titles);
const beginner = { level: 'Początkujący' };

describe('catalogSections and sortPlans', () => {
  it.each([
    [
      'all but three free plans stand below',
      [plan('D', { free: true }), plan('C', { free: true }), plan('B', { free: true }), plan('A', { free: true })],
      ['', 'D C B', '', 'A'],
    ],
    [
      'beginners follow the free ones by title',
      [plan('Ż', beginner), plan('Z', beginner), plan('F', { free: true }), plan('Ą', beginner), plan('B')],
      ['', 'F Ą Z', '', 'B Ż'],
    ],
    [
      'a paid plan in progress needs no start',
      [plan('A', { state: 'inProgress' }), plan('B', beginner)],
      ['A', '', '', 'B'],
    ],
    [
      'a free one still does',
      [plan('A', { state: 'inProgress', free: true }), plan('B', beginner)],
      ['A', 'B', '', ''],
    ],
    [
      'finished plans come last',
      [plan('A', { state: 'done', free: true }), plan('L', { state: 'challenge', ...beginner }), plan('B')],
      ['', '', 'L', 'B A'],
    ],
  ])('%s', (_, plans, expected) => {
    expect(sections(plans)).toEqual(expected);
  });

  it('sorts plans by state, then by title in the Polish order', () => {
    const kinds = ['done', 'available', 'new', 'challenge', 'inProgress'] as const;
    expect(
      titles(sortPlans([...kinds.map((state) => plan(state, { state })), plan('Łatwy'), plan('Lekki'), plan('Mocny')])),
    ).toBe('inProgress challenge new available Lekki Łatwy Mocny done');
  });
});

it('suggests a similar plan when no plan matches the filter', () => {
  const plans = [
    plan('K', { trainer: { name: 'Kinga' }, category: 'Spalanie' }),
    plan('A', { state: 'done', category: 'Brzuch' }),
    plan('M', { state: 'inProgress' }),
  ];
  const suggest = (trainer: string | null, kind: string) => nearestPlan(plans, { trainer, kind })?.title;
  expect([suggest('Kinga', 'Siła'), suggest('Beata', 'Spalanie'), suggest(null, 'Brzuch')]).toEqual(['K', 'K', 'M']);
  expect(titles(filterPlans(plans, { trainer: 'Melvora', kind: 'Brzuch' }))).toBe('A');
  expect(emptyFilterText({ trainer: 'Kinga', kind: 'Siła' })).toBe('Kinga nie ma jeszcze planu z rodzaju Siła.');
  expect(emptyFilterText({ trainer: null, kind: 'Siła' })).toBe('Nie mamy jeszcze planu z rodzaju Siła.');
  expect(emptyFilterText({ trainer: 'Kinga', kind: ALL_KINDS })).toBe('Kinga nie ma jeszcze planu.');
});

it('offers only the answers that match at least one plan', () => {
  const plans = [
    plan('L', { ...beginner, state: 'challenge', category: 'Na żywo' }),
    plan('B'),
    plan('A', { category: 'Pośladki' }),
  ];
  expect(answersFor(plans).map(({ key }) => key)).toEqual(['strength']);
  expect(titles(plansForAnswer(plans, 'strength'))).toBe('A B');
});

it('marks a finished plan as done, unless the user has quit that run or is doing the plan again', () => {
  const run = (completedAt: string | null, deactivatedAt: string | null = null) =>
    ({ programId: '7', completedAt, deactivatedAt }) as ProgramHistoryEntry;
  const history = [
    run('2026-09-03T10:00:00Z'),
    run('2026-05-03T10:00:00Z'),
    run('2026-10-01T10:00:00Z', '2026-10-02T10:00:00Z'),
    run(null),
  ];
  expect(completedPlanState('7', history, false)).toEqual({ kind: 'done', date: '3.09' });
  expect([completedPlanState('7', history, true), completedPlanState('8', history, false)]).toEqual([
    undefined,
    undefined,
  ]);
});

it.each([
  [{ kind: 'inProgress', day: 8, total: 14, done: 5 }, 'W trakcie · 5 z 10 treningów'],
  [{ kind: 'inProgress', day: 8, total: 14 }, 'W trakcie · Dzień 8 z 14'],
  [{ kind: 'challenge', dates: '1-9.11', day: 3, total: 21 }, 'Bierzesz udział · Dzień 3 z 21'],
  [{ kind: 'challenge', dates: '1-9.11', total: 21 }, 'Wyzwanie na żywo · 1-9.11'],
  [{ kind: 'done', date: '3.09' }, 'Ukończony ✓ 3.09'],
  [{ kind: 'new' }, undefined],
] as [PlanState, string | undefined][])('describes the state %o as %s', (state, line) => {
  expect(planStateLine({ ...plan('A', { trainings: 10 }), state })).toBe(line);
});

describe('catalogQueryState', () => {
  const successfulQuery = { isError: false, isLoading: false, isPaused: false, error: null, failureReason: null };
  const createFailedQuery = (message: string) => ({ ...successfulQuery, isError: true, error: new Error(message) });
  it.each([
    ['fresh', [successfulQuery], {}],
    ['first read', [successfulQuery, { ...successfulQuery, isLoading: true }], { loading: true }],
    ['server error', [createFailedQuery('boom')], { error: true }],
    ['no network', [createFailedQuery('TypeError: Failed to fetch')], { error: true, offline: true }],
    [
      'a retry under way',
      [{ ...successfulQuery, isLoading: true, failureReason: new Error('The network connection was\nlost') }],
      { offline: true },
    ],
    ['waiting for the network', [{ ...successfulQuery, isPaused: true }], { offline: true }],
  ])('%s', (_, queries, expected) => {
    expect(catalogQueryState(queries, false, true)).toEqual({
      offline: false,
      error: false,
      loading: false,
      ...expected,
    });
  });

  it('is loading until the cache has been restored, even without a network', () => {
    expect(catalogQueryState([successfulQuery], true, false)).toEqual({ offline: true, error: false, loading: true });
  });
});

it('allows five plans at the same time, and any number of challenges that have not ended', () => {
  const run = (program: Partial<Program>) => ({ program }) as ActiveProgramView;
  const [runningChallenge, endedChallenge] = ['2030-01-01T00:00:00Z', '2020-01-01T00:00:00Z'].map((challengeEndsAt) =>
    run({ kind: 'challenge', challengeEndsAt }),
  ) as [ActiveProgramView, ActiveProgramView];
  const plan = run({ kind: 'standard' });
  const now = Date.parse('2026-01-01T00:00:00Z');
  const isLimitReached = (active: ActiveProgramView[], { program }: ActiveProgramView) =>
    activeProgramLimitReached(active, program, now);
  expect(isLimitReached([plan, plan, plan, plan, runningChallenge], plan)).toBe(false);
  expect(isLimitReached([plan, plan, plan, plan, endedChallenge], plan)).toBe(true);
  expect(isLimitReached([plan, plan, plan, plan, plan], runningChallenge)).toBe(false);
});
