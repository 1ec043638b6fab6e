import { expect, it, test } from 'vitest';
import {
  bravoHeadline,
  bravoTitle,
  bravoTrainings,
  challengeDone,
  isLongName,
  partStarts,
  partState,
  planTag,
  whenBadge,
} from './rules';
import type { BravoModel, DayInfo, DayState } from './types';

const day = {
  planTitle: 'Siła bez sprzętu · 14 dni',
  trainer: { name: 'Melvora' },
  day: 8,
  total: 14,
  focus: 'Nogi',
  dateLabel: 'czwartek 22.10',
} as DayInfo;
const THURSDAY = new Date(2026, 9, 22, 20).getTime();

it.each([
  ['today', THURSDAY, 'Dziś · Dzień 8 z 14'],
  ['today', THURSDAY - 86_400_000, 'W planie: czw 22.10 · Dzień 8 z 14'],
  ['outOfOrder', THURSDAY, 'W planie: czw 22.10 · Dzień 8 z 14'],
  ['done', THURSDAY, 'Dzień 8 z 14'],
])('the badge of a day that is %s', (kind, now, text) => {
  expect(whenBadge(day, { kind } as DayState, now)).toBe(text);
});

test('the photo names the plan and the trainer only where nothing else does', () => {
  expect(planTag(day, true)).toBe('Siła bez sprzętu · 14 dni');
  expect(planTag({ ...day, focus: 'Siła bez sprzętu, Dzień 1' }, false)).toBe('Prowadzi: Melvora');
  expect(planTag({ ...day, focus: 'Siła bez sprzętu, Dzień 1' }, true)).toBeUndefined();
});

test('parts know their start and how far she came', () => {
  const parts = [6, 10, 9].map((minutes) => ({ title: '', minutes, exercises: '' }));
  expect(partStarts({ parts })).toEqual([0, 6, 16]);
  const stopped: DayState = { kind: 'interrupted', part: 2, at: '4:12' };
  expect(parts.map((_, index) => partState(stopped, index))).toEqual(['done', 'current', 'default']);
});

const bravo = { firstName: 'Ola', info: day, save: 'saved', trainings: { before: 5, total: 10 } } as BravoModel;
const lastOfChallenge: BravoModel = {
  ...bravo,
  info: { ...day, planTitle: 'Lato', challenge: true },
  trainings: { before: 3, total: 4 },
};

it.each<[string, BravoModel, string, string, number]>([
  ['saved', bravo, 'Brawo, Ola!', 'Dzień 8 z 14 zrobiony ✓', 6],
  ['without a name', { ...bravo, firstName: '' }, 'Brawo!', 'Dzień 8 z 14 zrobiony ✓', 6],
  ['on its way', { ...bravo, save: 'saving' }, 'Zapisuję trening...', 'Dzień 8 z 14 · Nogi', 5],
  ['not saved', { ...bravo, save: 'error' }, 'Trening skończony', 'Jeszcze go nie zapisaliśmy.', 5],
  ['extra', { ...lastOfChallenge, extra: true }, 'Brawo, Ola!', 'Trening spoza planu zrobiony ✓', 3],
  ['the end of a challenge', lastOfChallenge, 'Brawo, Ola!', 'Wyzwanie Lato ukończone ✓', 4],
])('the words for a training that is %s', (_, model, title, headline, after) => {
  expect([bravoTitle(model), bravoHeadline(model), bravoTrainings(model)?.after]).toEqual([title, headline, after]);
});

test('a challenge is named once', () => {
  expect(challengeDone('WYZWANIE z Melvorą')).toBe('WYZWANIE z Melvorą ukończone ✓');
  expect(challengeDone('Wyzwaniem jest lato')).toBe('Wyzwanie Wyzwaniem jest lato ukończone ✓');
});

test('names count without the space around them', () => {
  expect([' Małgorzatkaa ', 'Małgorzatkaaa'].map(isLongName)).toEqual([false, true]);
});
