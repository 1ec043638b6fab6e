import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Button } from './Button';

test('ignores presses while it is loading', () => {
  const onPress = vi.fn();
  const { rerender } = render(<Button onPress={onPress}>Zapisz</Button>);
  fireEvent.click(screen.getByRole('button', { name: 'Zapisz' }));
  rerender(
    <Button onPress={onPress} loading loadingLabel="Zapisuję...">
      Zapisz
    </Button>,
  );
  const loadingButton = screen.getByRole('button', { name: 'Zapisuję...' });
  fireEvent.click(loadingButton);
  expect(onPress).toHaveBeenCalledTimes(1);
  expect(loadingButton.getAttribute('aria-busy')).toBe('true');
});

test('ignores presses while it is disabled, and gives the reason', () => {
  const onPress = vi.fn();
  render(
    <Button onPress={onPress} disabled disabledHint="Najpierw podaj adres">
      Dalej
    </Button>,
  );
  const button = screen.getByRole('button', { name: 'Dalej' });
  fireEvent.click(button);
  expect(onPress).not.toHaveBeenCalled();
  expect(document.getElementById(button.getAttribute('aria-describedby') ?? '')?.textContent).toBe(
    'Najpierw podaj adres',
  );
});
