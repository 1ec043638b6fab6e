import { longNames, persona } from '@melvoras/design/stories/people';
import type { ComponentProps } from 'react';
import sofa from '@/assets/images/team/melvora-sofa.jpg';
import smile from '@/assets/images/team/melvora-usmiech-sesja.jpg';
import { DAY_8 } from '@/features/day/stories/dayFixtures';
import { SAMPLE_TRAINERS, samplePlan } from '@/features/plans/stories/samplePlans';
import { today as copy } from '../model/copy';
import type { TodayCardModel, TodayChallenge, TodayDashboard, TodayItem, WeekPlanDay } from '../model/types';
import type { TodayScreen } from '../TodayScreen';

type State = ComponentProps<typeof TodayScreen>;

const WEEKDAYS = ['pn', 'wt', 'śr', 'cz', 'pt', 'sb', 'nd'];
const TODAY = 3;

const [trainer] = SAMPLE_TRAINERS;
const strength = samplePlan('sila');
const starter = samplePlan('start');
const live = samplePlan('wyzwanie');

const weekWith = (...done: string[]) =>
  WEEKDAYS.map((label, i) => ({ label, done: done.includes(label), today: i === TODAY }));

const base: State = {
  firstName: persona.firstName,
  dateLabel: 'czwartek 22.10',
  week: weekWith('pn', 'śr'),
  weekSummary: 'W tym tygodniu: 2 treningi',
  plans: [strength, samplePlan('spalanie')],
};

const head = { planTitle: strength.title, trainer, cover: strength.cover, coverTop: strength.coverTop };
const parts = DAY_8.parts.map(({ title, minutes, photo }) => ({ name: title, minutes, photo }));
const work = { ...head, dayTitle: 'Nogi i pośladki', minutes: 30, parts, day: 8, total: 14 };

const training: TodayCardModel = {
  kind: 'training',
  ...work,
  meta: '30 min · 4 części · mata',
  note: DAY_8.noteBefore,
};

const challenge: TodayChallenge = {
  title: live.title,
  dayLabel: 'Dzień 3 z 21',
  status: 'upcoming',
  when: 'dziś o 20:00',
  time: '20:00',
  trainer,
  cover: live.cover,
  coverTop: live.coverTop,
};

const noPlan: State = {
  ...base,
  plans: [],
  card: {
    kind: 'noPlan',
    cover: starter.cover,
    coverTop: starter.coverTop,
    title: starter.title,
    detail: '5 treningów po 15 min · bez sprzętu',
    trainer,
    quote: 'Rozpocznijmy spokojnie: pokażę Ci, jak to działa. Pierwszy trening to 15 minut.',
  },
  recommended: [strength, samplePlan('posladki')].map((plan) => ({ ...plan, state: { kind: 'available' } })),
};

const week = (counts: Pick<WeekPlanDay, 'done' | 'planned' | 'missed'>[], rest: string): WeekPlanDay[] =>
  counts.map((count, i) => {
    const label = WEEKDAYS[i] ?? '';
    return { ...count, label, date: new Date(2026, 9, 19 + i), rest: label === rest, today: i === TODAY };
  });

const day = (done: number, planned: number, missed = 0) => ({ done, planned, missed });

const item = (fields: Pick<TodayItem, 'planId' | 'planTitle' | 'status' | 'title' | 'detail'>): TodayItem => ({
  trainer,
  cover: strength.cover,
  challenge: false,
  dayId: fields.planId,
  ...fields,
});

const todo = item({
  planId: 'a',
  planTitle: strength.title,
  status: 'todo',
  title: 'Dzień 8 z 14 · Nogi i pośladki',
  detail: '30 min · 4 części · mata',
});
const done = item({
  planId: 'b',
  planTitle: 'Zdrowy kręgosłup',
  status: 'done',
  title: 'Dzień 4 z 10 · Mobilność',
  detail: 'Zrobione dziś o 7:40',
});
const resting = item({
  planId: 'c',
  planTitle: 'Brzuch w 4 tygodnie',
  status: 'rest',
  title: 'Brzuch w 4 tygodnie',
  detail: 'Dzień 6 z 28 · następny trening w piątek',
});
const alsoResting = item({
  planId: 'd',
  planTitle: 'Zdrowy kręgosłup',
  status: 'rest',
  title: 'Zdrowy kręgosłup',
  detail: 'Dzień 5 z 10 · następny trening jutro',
});

export const dashboard: TodayDashboard = {
  lastName: persona.lastName,
  items: [todo, done, resting],
  week: week([day(1, 0), day(1, 0), day(0, 0, 1), day(1, 1), day(0, 2), day(0, 1), day(0, 0)], 'nd'),
  summary: 'Tydzień: 3 z 7 treningów · Dziś: 1 z 2',
  celebration: {
    title: copy.done.title(persona.firstName),
    subtitle: 'Zdrowy kręgosłup: dzień 4 z 10 zrobiony ✓',
  },
};

export const restingDashboard: TodayDashboard = {
  ...dashboard,
  items: [
    { ...todo, cover: smile },
    { ...resting, cover: sofa },
    { ...alsoResting, cover: smile },
  ],
  summary: 'Tydzień: 3 z 7 treningów · Dziś: 0 z 1',
  celebration: null,
};

/** The screen in each of its states, by what it is given. */
export const TODAY_STATES = {
  training: { ...base, card: training },
  done: {
    ...base,
    week: weekWith('pn', 'śr', 'cz'),
    weekSummary: 'W tym tygodniu: 3 treningi',
    card: {
      kind: 'done',
      ...head,
      day: 8,
      total: 14,
      next: 'Następny trening: Dzień 9, jutro.',
      quote: DAY_8.noteAfter,
      trainingsDone: 6,
      trainingsTotal: strength.trainings,
    },
  },
  rest: {
    ...base,
    card: {
      kind: 'rest',
      ...head,
      cover: sofa,
      coverTop: '25%',
      nextDay: 9,
      next: 'Następny trening: Dzień 9, jutro.',
      quote: 'Odpoczynek to też część planu. Mięśnie wzmacniają się właśnie wtedy.',
    },
  },
  comeback: {
    ...base,
    week: weekWith(),
    weekSummary: 'W tym tygodniu jeszcze bez treningu',
    card: { kind: 'comeback', ...work, cover: smile, coverTop: '25%', shiftedDays: 3, newEnd: '28.10' },
  },
  noPlan: { ...noPlan, onOpenProgress: undefined },
  noPlanProgress: { ...noPlan, progressStreak: 0 },
  challengeEvening: { ...base, card: training, challenge },
  challengeLive: { ...base, card: training, challenge: { ...challenge, status: 'live', when: 'teraz' } },
  loading: { ...base, loading: true },
  offline: { ...base, card: training, offline: true },
  dashboard: { ...base, card: training, dashboard, progressStreak: 5 },
  dashboardRest: { ...base, card: training, dashboard: restingDashboard },
  longName: {
    ...base,
    card: training,
    firstName: longNames.twoFirstNames,
    dashboard: {
      ...dashboard,
      celebration: {
        title: copy.done.title(longNames.twoFirstNames),
        subtitle: 'Wyzwanie Lato: dzień 2 z 4 zrobiony ✓',
      },
    },
  },
  dashboardEmptyWeek: {
    ...base,
    card: training,
    onOpenProgress: undefined,
    dashboard: {
      ...dashboard,
      items: [todo],
      week: week([day(0, 0), day(0, 0), day(0, 0), day(0, 1), day(0, 1), day(0, 0), day(0, 1)], 'sb'),
      summary: 'Tydzień: 0 z 3 treningów · Dziś: 0 z 1',
      celebration: null,
    },
  },
} satisfies Record<string, State>;
