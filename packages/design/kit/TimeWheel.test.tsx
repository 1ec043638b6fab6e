import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { TimeWheel } from './TimeWheel';

afterEach(cleanup);

test.each([
  ['7:05', 'Godzina', 9, '9:05'],
  ['7:05', 'Minuty', 2, '7:15'],
  ['18:30', 'Minuty', 3, '18:45'],
  ['18:30', 'Minuty', 0, '18:00'],
  ['23:59', 'Godzina', 0, '0:59'],
])('the time is %s: scrolling the wheel "%s" to row %i changes it to %s', (time, label, row, selectedTime) => {
  const onChange = vi.fn();
  render(<TimeWheel time={time} onChange={onChange} />);
  const wheel = screen.getByLabelText(label);
  wheel.scrollTop = row * 72;
  fireEvent.scroll(wheel);
  expect(onChange).toHaveBeenLastCalledWith(selectedTime);
});
