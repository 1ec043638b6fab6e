import { router } from 'expo-router';

const handlers: (() => boolean)[] = [];

export function onHardwareBack(handler: () => boolean): () => void {
  handlers.unshift(handler);
  return () => {
    handlers.splice(handlers.indexOf(handler), 1);
  };
}

const isTyping = () => document.activeElement?.matches('input, textarea') ?? false;

// Escape is the browser's back key. An open dialog takes it before it gets here.
window.addEventListener('keyup', ({ key }) => {
  if (key !== 'Escape' || handlers.some((handler) => handler())) return;
  if (!isTyping() && router.canGoBack()) router.back();
});
