import { router } from 'expo-router';

const handlers: (() => boolean)[] = [];

export function onHardwareBack(handler: () => boolean): () => void {
  handlers.unshift(handler);
  return () => {
    handlers.splice(handlers.indexOf(handler), 1);
  };
}

const isTyping = () => document.activeElement?.matches('input, textarea') ?? false;

/** While a dialog fades in or out, it has no `role` and ignores the Escape key. The screen must ignore it, too. */
const isDialogFading = () => document.querySelector('body > :not(#root) [aria-modal]:not([role])') !== null;

// In the browser, Escape works like the back button of a device. An open dialog handles the key itself.
window.addEventListener('keyup', ({ key }) => {
  if (key !== 'Escape' || isDialogFading() || handlers.some((handler) => handler())) return;
  if (!isTyping() && router.canGoBack()) router.back();
});
