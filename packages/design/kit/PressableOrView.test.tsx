import { cleanup, render, screen } from '@testing-library/react';
import type { ReactElement } from 'react';
import { afterEach, expect, test } from 'vitest';
import { Button } from './Button';
import { DayRow } from './DayRow';
import { ListRow } from './ListRow';
import { StepRow } from './StepRow';
import { WeekStrip } from './WeekStrip';

afterEach(cleanup);

const weekDays = ['pn', 'wt', 'śr', 'cz'].map((label, index) => ({
  label,
  done: index === 0 || index === 2,
  today: index === 3,
}));
const weekDaysWithoutTraining = weekDays.map((day) => ({ ...day, done: false }));
const handlePress = () => {};

test.each<[role: 'button' | 'group', label: string, element: ReactElement]>([
  [
    'button',
    'Jakość: Automatyczna. Oszczędza dane',
    <ListRow title="Jakość" value="Automatyczna" detail="Oszczędza dane" onPress={handlePress} />,
  ],
  ['group', 'Wersja: 1.0', <ListRow title="Wersja" value="1.0" />],
  [
    'button',
    'Brzuch, 25 min, pon 12.08, zrobiony',
    <DayRow title="Brzuch" detail="25 min" date="pon 12.08" status="done" onPress={handlePress} />,
  ],
  ['group', 'Brzuch, pon 12.08, dziś', <DayRow title="Brzuch" date="pon 12.08" status="today" />],
  ['group', 'Odpoczynek', <DayRow title="Odpoczynek" status="rest" onPress={handlePress} />],
  [
    'group',
    'Część 2: Część główna, 12 min, zrobiona',
    <StepRow number={2} title="Część główna" minutes={12} state="done" />,
  ],
  [
    'button',
    'Część 1: Nogi, tu przerwałaś, 3:20',
    <StepRow number={1} title="Nogi" state="current" resumeAt="3:20" onPress={handlePress} />,
  ],
  [
    'group',
    'Twój tydzień. 2 treningi. Zrobione: pn, śr. Dziś: cz',
    <WeekStrip days={weekDays} summary="2 treningi" emptyText="Zacznij" />,
  ],
  [
    'button',
    'Twój tydzień. Zacznij. Dziś: cz',
    <WeekStrip days={weekDaysWithoutTraining} summary="0 treningów" emptyText="Zacznij" onPress={handlePress} />,
  ],
])('the screen reader reads the row as a single %s, "%s"', (role, label, element) => {
  const elementsWithRole = [...render(element).container.querySelectorAll('[role]')];
  expect(elementsWithRole.map((view) => [view.getAttribute('role'), view.getAttribute('aria-label')])).toEqual([
    [role, label],
  ]);
});

test('keeps a button at the end of a row reachable when the row itself is not a button', () => {
  render(<ListRow title="Muzyka" trailing={<Button>Zmień</Button>} />);
  expect(screen.queryByRole('group')).toBeNull();
  expect(screen.getByRole('button', { name: 'Zmień' })).toBeTruthy();
});
