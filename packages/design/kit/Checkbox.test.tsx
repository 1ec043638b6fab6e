import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Checkbox, checkboxLayout } from './Checkbox';
import { InlineLink } from './Link';
import { Text } from './Text';

test.each([
  [0.85, { box: 28, boxTop: 0, textTop: 4 }],
  [1, { box: 28, boxTop: 0, textTop: 4 }],
  [1.3, { box: 36, boxTop: 0, textTop: 4 }],
  [2, { box: 36, boxTop: 3, textTop: 0 }],
])('aligns the box with the first line of the label at a font scale of %s: %o', (fontScale, layout) => {
  expect(checkboxLayout('callout', fontScale)).toEqual(layout);
});

test('opens a link in the label without changing the checkbox', () => {
  const onChange = vi.fn();
  const onPress = vi.fn();
  const label = (
    <Text>
      Akceptuję <InlineLink onPress={onPress}>Regulamin</InlineLink>
    </Text>
  );
  render(<Checkbox checked={false} onChange={onChange} label={label} accessibilityLabel="Akceptuję regulamin" />);
  fireEvent.click(screen.getByRole('link', { name: 'Regulamin' }));
  fireEvent.keyDown(screen.getByRole('link', { name: 'Regulamin' }), { key: 'Enter' });
  expect(onPress).toHaveBeenCalledTimes(2);
  expect(onChange).not.toHaveBeenCalled();
  fireEvent.keyDown(screen.getByRole('checkbox'), { key: ' ' });
  expect(onChange.mock.calls).toEqual([[true]]);
});
