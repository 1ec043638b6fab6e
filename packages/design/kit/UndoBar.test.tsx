import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { UndoBar } from './UndoBar';

const pass = (ms: number) => act(() => vi.advanceTimersByTime(ms));
const screenReader = (on: boolean) =>
  act(() => {
    globalThis.device = { screenReader: on };
    window.dispatchEvent(new Event('device'));
  });

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  globalThis.device = undefined;
});

test('hides itself after eight seconds and tells the latest listener once it has gone', () => {
  const [first, latest] = [vi.fn(), vi.fn()];
  const { rerender } = render(<UndoBar message="Plan usunięty" onHide={first} />);
  pass(5000);
  rerender(<UndoBar message="Plan usunięty" onHide={latest} />);
  pass(3000);
  expect(latest).not.toHaveBeenCalled();
  expect(screen.queryByRole('button')).toBeNull();
  pass(220);
  expect(latest).toHaveBeenCalledTimes(1);
  pass(10_000);
  expect(latest).toHaveBeenCalledTimes(1);
  expect(first).not.toHaveBeenCalled();
});

test('stays for who listens to the screen, also when that is known late', () => {
  const [onHide, onUndo] = [vi.fn(), vi.fn()];
  render(<UndoBar message="Plan usunięty" onHide={onHide} onUndo={onUndo} />);
  pass(5000);
  screenReader(true);
  pass(60_000);
  fireEvent.click(screen.getByRole('button', { name: 'Cofnij: Plan usunięty' }));
  expect(onUndo).toHaveBeenCalledTimes(1);
  expect(onHide).not.toHaveBeenCalled();
});

test('stays until it is removed when it has no time', () => {
  const onHide = vi.fn();
  render(<UndoBar message="Plan usunięty" duration={0} onHide={onHide} />);
  pass(60_000);
  expect(onHide).not.toHaveBeenCalled();
});
