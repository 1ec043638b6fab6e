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

const createPlan = (title: string, { state = 'available', ...overrides }: SamplePlanOptions = {}) =>
  ({
    id: title,
    title,
    category: 'Siła',
    level: 'Średni',
    trainer: { name: 'Melvora' },
    free: false,
    ...overrides,
    state: { kind: state },
  }) as Plan;
const joinPlanTitles = (plans: Plan[]) => plans.map(({ title }) => title).join(' ');

const getSectionTitles = (plans: Plan[]) => Object.values(catalogSections(plans)).map(joinPlanTitles);
const beginnerLevel = { level: 'Początkujący' };

describe('catalogSections and sortPlans', () => {
  it.each([
    [
      'suggests at most three free plans as starter plans',
      [
        createPlan('D', { free: true }),
        createPlan('C', { free: true }),
        createPlan('B', { free: true }),
        createPlan('A', { free: true }),
      ],
      ['', 'D C B', '', 'A'],
    ],
    [
      'lists beginner plans after the free plans, sorted by title',
      [
        createPlan('Ż', beginnerLevel),
        createPlan('Z', beginnerLevel),
        createPlan('F', { free: true }),
        createPlan('Ą', beginnerLevel),
        createPlan('B'),
      ],
      ['', 'F Ą Z', '', 'B Ż'],
    ],
    [
      'suggests no starter plans to a user who is doing a paid plan',
      [createPlan('A', { state: 'inProgress' }), createPlan('B', beginnerLevel)],
      ['A', '', '', 'B'],
    ],
    [
      'suggests starter plans to a user who is doing a free plan',
      [createPlan('A', { state: 'inProgress', free: true }), createPlan('B', beginnerLevel)],
      ['A', 'B', '', ''],
    ],
    [
      'puts finished plans at the end of the last section',
      [
        createPlan('A', { state: 'done', free: true }),
        createPlan('L', { state: 'challenge', ...beginnerLevel }),
        createPlan('B'),
      ],
      ['', '', 'L', 'B A'],
    ],
  ])('%s', (_, plans, expectedSections) => {
    expect(getSectionTitles(plans)).toEqual(expectedSections);
  });

  it('sorts plans by state, then by title in Polish alphabetical order', () => {
    const planStateKinds = ['done', 'available', 'new', 'challenge', 'inProgress'] as const;
    expect(
      joinPlanTitles(
        sortPlans([
          ...planStateKinds.map((state) => createPlan(state, { state })),
          createPlan('Łatwy'),
          createPlan('Lekki'),
          createPlan('Mocny'),
        ]),
      ),
    ).toBe('inProgress challenge new available Lekki Łatwy Mocny done');
  });
});

it('suggests a similar plan when no plan matches the filter', () => {
  const plans = [
    createPlan('K', { trainer: { name: 'Kinga' }, category: 'Spalanie' }),
    createPlan('A', { state: 'done', category: 'Brzuch' }),
    createPlan('M', { state: 'inProgress' }),
  ];
  const getSuggestedTitle = (trainer: string | null, kind: string) => nearestPlan(plans, { trainer, kind })?.title;
  expect([
    getSuggestedTitle('Kinga', 'Siła'),
    getSuggestedTitle('Beata', 'Spalanie'),
    getSuggestedTitle(null, 'Brzuch'),
  ]).toEqual(['K', 'K', 'M']);
  expect(joinPlanTitles(filterPlans(plans, { trainer: 'Melvora', kind: 'Brzuch' }))).toBe('A');
  expect(emptyFilterText({ trainer: 'Kinga', kind: 'Siła' })).toBe('Kinga nie ma jeszcze planu z rodzaju Siła.');
  expect(emptyFilterText({ trainer: null, kind: 'Siła' })).toBe('Nie mamy jeszcze planu z rodzaju Siła.');
  expect(emptyFilterText({ trainer: 'Kinga', kind: ALL_KINDS })).toBe('Kinga nie ma jeszcze planu.');
});

it('offers only the answers that match at least one plan', () => {
  const plans = [
    createPlan('L', { ...beginnerLevel, state: 'challenge', category: 'Na żywo' }),
    createPlan('B'),
    createPlan('A', { category: 'Pośladki' }),
  ];
  expect(answersFor(plans).map(({ key }) => key)).toEqual(['strength']);
  expect(joinPlanTitles(plansForAnswer(plans, 'strength'))).toBe('A B');
});

it('marks a finished plan as done, unless the user has quit the finished run or is doing the plan again', () => {
  const createHistoryEntry = (completedAt: string | null, deactivatedAt: string | null = null) =>
    ({ programId: '7', completedAt, deactivatedAt }) as ProgramHistoryEntry;
  const runHistory = [
    createHistoryEntry('2026-09-03T10:00:00Z'),
    createHistoryEntry('2026-05-03T10:00:00Z'),
    createHistoryEntry('2026-10-01T10:00:00Z', '2026-10-02T10:00:00Z'),
    createHistoryEntry(null),
  ];
  expect(completedPlanState('7', runHistory, false)).toEqual({ kind: 'done', date: '3.09' });
  expect([completedPlanState('7', runHistory, true), completedPlanState('8', runHistory, false)]).toEqual([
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
] as [PlanState, string | undefined][])('describes the state %o as %s', (state, expectedLine) => {
  expect(planStateLine({ ...createPlan('A', { trainings: 10 }), state })).toBe(expectedLine);
});

describe('catalogQueryState', () => {
  const successfulQuery = { isError: false, isLoading: false, isPaused: false, error: null, failureReason: null };
  const createFailedQuery = (message: string) => ({ ...successfulQuery, isError: true, error: new Error(message) });
  it.each([
    ['reports no problem when every query has succeeded', [successfulQuery], {}],
    [
      'is loading during the first request',
      [successfulQuery, { ...successfulQuery, isLoading: true }],
      { loading: true },
    ],
    ['reports an error when the server has failed', [createFailedQuery('boom')], { error: true }],
    [
      'is offline after a network error',
      [createFailedQuery('TypeError: Failed to fetch')],
      { error: true, offline: true },
    ],
    [
      'is offline while a request is retried after a network error',
      [{ ...successfulQuery, isLoading: true, failureReason: new Error('The network connection was\nlost') }],
      { offline: true },
    ],
    ['is offline while a query is paused', [{ ...successfulQuery, isPaused: true }], { offline: true }],
  ])('%s', (_, queryResults, expectedState) => {
    expect(catalogQueryState(queryResults, false, true)).toEqual({
      offline: false,
      error: false,
      loading: false,
      ...expectedState,
    });
  });

  it('is loading until the cache has been restored, even without a network connection', () => {
    expect(catalogQueryState([successfulQuery], true, false)).toEqual({ offline: true, error: false, loading: true });
  });
});

it('allows five plans at the same time, and any number of challenges that have not ended', () => {
  const createActiveRun = (program: Partial<Program>) => ({ program }) as ActiveProgramView;
  const [runningChallenge, endedChallenge] = ['2030-01-01T00:00:00Z', '2020-01-01T00:00:00Z'].map((challengeEndsAt) =>
    createActiveRun({ kind: 'challenge', challengeEndsAt }),
  ) as [ActiveProgramView, ActiveProgramView];
  const plan = createActiveRun({ kind: 'standard' });
  const now = Date.parse('2026-01-01T00:00:00Z');
  const isLimitReached = (activeRuns: ActiveProgramView[], { program }: ActiveProgramView) =>
    activeProgramLimitReached(activeRuns, program, now);
  expect(isLimitReached([plan, plan, plan, plan, runningChallenge], plan)).toBe(false);
  expect(isLimitReached([plan, plan, plan, plan, endedChallenge], plan)).toBe(true);
  expect(isLimitReached([plan, plan, plan, plan, plan], runningChallenge)).toBe(false);
});
