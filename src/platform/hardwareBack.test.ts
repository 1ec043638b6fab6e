import { router } from 'expo-router';
import { afterEach, expect, it, vi } from 'vitest';
import { onHardwareBack } from './hardwareBack';

vi.mock('expo-router', () => ({ router: { canGoBack: () => true, back: vi.fn() } }));

const pressEscape = () => window.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }));

afterEach(() => {
  document.body.innerHTML = '';
  vi.clearAllMocks();
});

it('leads back, unless the screen keeps itself open', () => {
  pressEscape();
  expect(router.back).toHaveBeenCalledOnce();
  const stop = onHardwareBack(() => true);
  pressEscape();
  stop();
  expect(router.back).toHaveBeenCalledOnce();
});

it('leaves no screen below a question that is still fading in', () => {
  document.body.innerHTML = '<div id="root"></div><div><div aria-modal="true"></div></div>';
  pressEscape();
  expect(router.back).not.toHaveBeenCalled();
});
