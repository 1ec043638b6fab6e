const channel = globalThis.BroadcastChannel && new BroadcastChannel('sign-out');

/** She is about to sign out: the other tabs of the browser lose their session with this one. */
export const tellOtherTabs = () => channel?.postMessage(null);

export const onOtherTab = (listener: () => void) => channel?.addEventListener('message', listener);
