const channel = globalThis.BroadcastChannel && new BroadcastChannel('sign-out');

/** To be called before a sign-out. All tabs of the browser share one session, so the other tabs lose it, too. */
export const notifyOtherTabsOfSignOut = () => channel?.postMessage(null);

export const onSignOutInOtherTab = (listener: () => void) => channel?.addEventListener('message', listener);
