import { router } from 'expo-router';
import { afterEach, expect, it, vi } from 'vitest';
import { onHardwareBack } from './hardwareBack';

vi.mock('expo-router', () => ({ router: { canGoBack: () => true, back: vi.fn() } }));

const pressEscape = () => window.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }));

afterEach(() => {
  document.body.innerHTML = '';
  vi.clearAllMocks();
});

it('goes back, unless a handler keeps the screen open', () => {
  pressEscape();
  expect(router.back).toHaveBeenCalledOnce();
  const stop = onHardwareBack(() => true);
  pressEscape();
  stop();
  expect(router.back).toHaveBeenCalledOnce();
});

it('stays on the screen while a dialog over it is still fading in', () => {
  document.body.innerHTML = '<div id="root"></div><div><div aria-modal="true"></div></div>';
  pressEscape();
  expect(router.back).not.toHaveBeenCalled();
});
