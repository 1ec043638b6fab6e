import { expect, it } from 'vitest';
import { dashboard, greeting, today, trainingFacts, weekSummary } from './copy';

it.each([
  [greeting(''), 'Cześć'],
  [greeting('Ola', 'wtorek 06.10'), 'Cześć, Ola · wtorek 06.10'],
  [trainingFacts(0, 0), ''],
  [trainingFacts(30, 4, 'mata'), '30 min · 4 części · mata'],
  [weekSummary(0), 'W tym tygodniu jeszcze bez treningu'],
  [weekSummary(1), 'W tym tygodniu: 1 trening'],
  [dashboard.challengeSubtitle('WYZWANIE: Lato'), 'WYZWANIE: Lato ukończone ✓'],
  [dashboard.challengeSubtitle('Wyzwaniella'), 'Wyzwanie Wyzwaniella ukończone ✓'],
  [today.rest.facts('Siła', 'Następny trening: Dzień 9, jutro.'), 'Siła · następny trening: Dzień\u00a09, jutro'],
  [dashboard.summary(2, 5, 0, 1), 'Tydzień: 2 z 5 treningów · Dziś: 0 z 1'],
  [dashboard.summary(0, 1, 1, 1), 'Tydzień: 0 z 1 treningu · Dziś wszystko zrobione ✓'],
  [dashboard.summary(0, 0, 0, 0), 'Tydzień: bez treningów w planie · Dziś odpoczynek'],
  [dashboard.streakSpoken(1), 'Seria: 1 dzień z rzędu'],
])('returns "%s"', (actualText, expectedText) => {
  expect(actualText).toBe(expectedText);
});
