import { router } from 'expo-router';

const handlers: (() => boolean)[] = [];

export function onHardwareBack(handler: () => boolean): () => void {
  handlers.unshift(handler);
  return () => {
    handlers.splice(handlers.indexOf(handler), 1);
  };
}

const isTyping = () => document.activeElement?.matches('input, textarea') ?? false;

/** While a dialog fades in or out it has no role, and does not hear the key that is meant for it. */
const isDialogFading = () => document.querySelector('body > :not(#root) [aria-modal]:not([role])') !== null;

// Escape is the browser's back key. An open dialog takes it before it gets here.
window.addEventListener('keyup', ({ key }) => {
  if (key !== 'Escape' || isDialogFading() || handlers.some((handler) => handler())) return;
  if (!isTyping() && router.canGoBack()) router.back();
});
