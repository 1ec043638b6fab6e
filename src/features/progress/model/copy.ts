import { plural, trainingsWord } from '@melvoras/design/words';

const formatDaysWord = (count: number) => plural(count, 'dzień', 'dni', 'dni');

const IN_MONTH = [
  'W styczniu',
  'W lutym',
  'W marcu',
  'W kwietniu',
  'W maju',
  'W czerwcu',
  'W lipcu',
  'W sierpniu',
  'We wrześniu',
  'W październiku',
  'W listopadzie',
  'W grudniu',
];

export type ChartRange = 'week' | 'month';

export const progressCopy = {
  trainings: (count: number) => plural(count, 'trening', 'treningi', 'treningów'),
  activeDays: (count: number) => plural(count, 'dzień treningowy', 'dni treningowe', 'dni treningowych'),
  completedPlans: (count: number) => plural(count, 'ukończony plan', 'ukończone plany', 'ukończonych planów'),
  time: 'czasu treningów',
  streak: (count: number) => `${formatDaysWord(count)} z\u00a0rzędu`,
  streakHint:
    'Seria rośnie, gdy robisz zaplanowane treningi. Dni odpoczynku liczą się same. Bez aktywnego planu seria się zeruje.',
  /** For the screen reader. */
  streakSpoken: (count: number) => `Seria: ${count} ${formatDaysWord(count)} z rzędu`,
  chart: 'Treningi',
  ranges: { week: 'Tydzień', month: 'Miesiąc' },
  summary: (range: ChartRange, count: number, month: number) =>
    `${range === 'week' ? 'W tym tygodniu' : IN_MONTH[month]}: ${count === 0 ? 'jeszcze bez treningu' : trainingsWord(count)}`,
  today: 'dziś',
  bar: (name: string, count: number) => `${name}: ${count === 0 ? 'bez treningu' : trainingsWord(count)}`,
  emptyTitle: 'Tu zobaczysz swoje postępy',
  emptyMessage: 'Po pierwszym treningu pokażemy, ile ćwiczysz każdego dnia i ile masz już za sobą.',
  emptyAction: 'Wróć do Dziś',
  errorTitle: 'Nie udało się wczytać postępów',
  errorMessage: 'Sprawdź połączenie z\u00a0internetem.',
};
