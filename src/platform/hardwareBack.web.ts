import { router } from 'expo-router';

const backHandlers: (() => boolean)[] = [];

export function addHardwareBackHandler(handler: () => boolean): () => void {
  backHandlers.unshift(handler);
  return () => {
    backHandlers.splice(backHandlers.indexOf(handler), 1);
  };
}

const isTextFieldFocused = () => document.activeElement?.matches('input, textarea') ?? false;

/** While a dialog fades in or out, it has no `role` and ignores the Escape key. The screen must also ignore the key. */
const isDialogFading = () => document.querySelector('body > :not(#root) [aria-modal]:not([role])') !== null;

// In the browser, the Escape key works like the back button of a device. Open dialogs handle the key themselves.
window.addEventListener('keyup', ({ key }) => {
  if (key !== 'Escape' || isDialogFading() || backHandlers.some((handler) => handler())) return;
  if (!isTextFieldFocused() && router.canGoBack()) router.back();
});
