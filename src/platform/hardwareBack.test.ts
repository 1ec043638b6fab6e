import { router } from 'expo-router';
import { afterEach, expect, it, vi } from 'vitest';
import { addHardwareBackHandler } from './hardwareBack';

vi.mock('expo-router', () => ({ router: { canGoBack: () => true, back: vi.fn() } }));

const pressEscape = () => window.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }));

afterEach(() => {
  document.body.innerHTML = '';
  vi.clearAllMocks();
});

it('goes back when the user presses Escape, unless a handler keeps the screen open', () => {
  pressEscape();
  expect(router.back).toHaveBeenCalledOnce();
  const removeHandler = addHardwareBackHandler(() => true);
  pressEscape();
  removeHandler();
  expect(router.back).toHaveBeenCalledOnce();
});

it('stays on the screen when the user presses Escape while a dialog is still fading in', () => {
  document.body.innerHTML = '<div id="root"></div><div><div aria-modal="true"></div></div>';
  pressEscape();
  expect(router.back).not.toHaveBeenCalled();
});
