const signOutChannel = globalThis.BroadcastChannel && new BroadcastChannel('sign-out');

/**
 * Call this before signing out. All browser tabs share one session, so the user is signed out in the other tabs, too.
 */
export const notifyOtherTabsOfSignOut = () => signOutChannel?.postMessage(null);

export const addOtherTabSignOutListener = (listener: () => void) =>
  signOutChannel?.addEventListener('message', listener);
