import { sampleUser } from '@melvoras/design/stories/people';
import type { TrainingMonth, WeekCounts } from '../model/activity';
import type { ProfileReminders, ProfileReward, ProfileStats, RewardToEarn } from '../model/types';

// In all sample data, today is Thursday, 22 October, and the user is on day 8 of the plan in `CURRENT_PLAN`.

export const PERSON = sampleUser;
export const NEW_EMAIL = sampleUser.email.replace('@', '.nowa@');

export const STATS: ProfileStats = { trainings: 23, hours: 11, completedPlans: 1, rewards: 2, newRewards: 1 };
export const STATS_EMPTY: ProfileStats = { trainings: 0, hours: 0, completedPlans: 0, rewards: 0, newRewards: 0 };

const STRENGTH_PLAN_TITLE = 'Siła bez sprzętu';
const CHALLENGE_TITLE = 'Wyzwanie z Melvorą';
const BURN_PLAN_TITLE = 'Spalanie';
const GLUTES_PLAN_TITLE = 'Pośladki';

export const CURRENT_PLAN = {
  id: 'sila-bez-sprzetu',
  title: STRENGTH_PLAN_TITLE,
  day: 8,
  total: 14,
  trainingsLeft: 5,
  trainingsDone: 5,
  trainingsTotal: 10,
};

/** A day in this week. `key` is its short name in Polish. The kind "none" is a day without a finished training. */
export type ProfileWeekDay = { key: string; date: string; kind: 'training' | 'live' | 'today' | 'future' | 'none' };

export const WEEK: ProfileWeekDay[] = [
  { key: 'pn', date: '19', kind: 'training' },
  { key: 'wt', date: '20', kind: 'live' },
  { key: 'śr', date: '21', kind: 'training' },
  { key: 'cz', date: '22', kind: 'today' },
  { key: 'pt', date: '23', kind: 'future' },
  { key: 'sb', date: '24', kind: 'future' },
  { key: 'nd', date: '25', kind: 'future' },
];
export const WEEK_COUNTS: WeekCounts = { trainings: 2, lives: 1 };

const createOctoberEntry = (id: string, date: string, longDate: string, planTitle: string, day: number) => ({
  id,
  date,
  longDate: `${longDate} października`,
  planTitle,
  day,
});

export const MONTHS: TrainingMonth[] = [
  {
    label: 'Październik',
    count: 10,
    entries: [
      { ...createOctoberEntry('e10', 'śr 21.10', 'Środa, 21', STRENGTH_PLAN_TITLE, 7), minutes: 30 },
      { ...createOctoberEntry('e9', 'wt 20.10', 'Wtorek, 20', CHALLENGE_TITLE, 1), live: true },
      { ...createOctoberEntry('e8', 'pn 19.10', 'Poniedziałek, 19', STRENGTH_PLAN_TITLE, 5), minutes: 25 },
      { ...createOctoberEntry('e7', 'nd 18.10', 'Niedziela, 18', STRENGTH_PLAN_TITLE, 4), minutes: 30 },
      { ...createOctoberEntry('e6', 'pt 16.10', 'Piątek, 16', STRENGTH_PLAN_TITLE, 2), minutes: 25 },
      { ...createOctoberEntry('e5', 'czw 15.10', 'Czwartek, 15', STRENGTH_PLAN_TITLE, 1), minutes: 20 },
      { ...createOctoberEntry('e4', 'śr 14.10', 'Środa, 14', BURN_PLAN_TITLE, 2), minutes: 35 },
      { ...createOctoberEntry('e3', 'pn 12.10', 'Poniedziałek, 12', BURN_PLAN_TITLE, 1), minutes: 30 },
      { ...createOctoberEntry('e2', 'nd 4.10', 'Niedziela, 4', GLUTES_PLAN_TITLE, 14), minutes: 30 },
      { ...createOctoberEntry('e1', 'pt 2.10', 'Piątek, 2', GLUTES_PLAN_TITLE, 12), minutes: 25 },
    ],
  },
  { label: 'Wrzesień', count: 13, entries: [] },
];

export const REWARDS: [ProfileReward, ProfileReward] = [
  {
    id: 'rabat-10',
    kind: 'code',
    title: "Rabat 10% w sklepie Melvora's Fit",
    forWhat: `Na start: ${STRENGTH_PLAN_TITLE}`,
    validUntil: '31.12.2026',
    isNew: true,
    code: 'MELVORA10',
  },
  {
    id: 'ebook-posladki',
    kind: 'ebook',
    title: 'E-book "Pośladki bez siłowni"',
    forWhat: `Za ukończenie: ${GLUTES_PLAN_TITLE}`,
    fileInfo: 'PDF · 24 strony',
  },
];

export const ARTICLE_REWARD: ProfileReward = {
  id: 'artykul-powrot',
  kind: 'article',
  title: 'Jak wrócić do ćwiczeń po przerwie',
  forWhat: 'Za ukończenie: Start z Melvorą',
  body: [
    'Przerwa to nie porażka. Choroba, wyjazd czy trudny tydzień w pracy zdarzają się każdej z nas. Liczy się to, że znowu tu jesteś.',
    'Na początek wybierz trening krótszy niż ostatnio. Piętnaście minut wystarczy, żeby ciało przypomniało sobie ruch, a Ty poczułaś, że znowu się udało.',
    'Ustal stałą godzinę i włącz przypomnienie. Gdy przyjdzie, po prostu rozwiń matę. Reszta pójdzie już łatwiej.',
  ],
};

export const TO_EARN: RewardToEarn[] = [
  {
    id: 'ebook-plecy',
    title: 'E-book "Silne plecy na co dzień"',
    planId: CURRENT_PLAN.id,
    planTitle: CURRENT_PLAN.title,
    trainingsLeft: CURRENT_PLAN.trainingsLeft,
    trainingsDone: CURRENT_PLAN.trainingsDone,
    trainingsTotal: CURRENT_PLAN.trainingsTotal,
  },
];

export const REMINDERS: ProfileReminders = {
  permission: true,
  trainingOn: true,
  time: '18:30',
  next: 'jutro, pt 23.10, 18:30 · Dzień 9 z 14',
  lives: [{ id: 'wyzwanie', title: CHALLENGE_TITLE, on: true, next: 'dziś, 19:45 · Dzień 3' }],
};

export const SOUND = { sound: true, subtitles: false };
