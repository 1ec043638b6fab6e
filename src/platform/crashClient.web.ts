import type { ComponentType } from 'react';

export type CrashClient = typeof import('@sentry/react-native');

let loading: Promise<CrashClient> | undefined;

/** In the browser the client comes after the first screen; what is reported before waits for it. */
export function withCrashClient(run: (client: CrashClient) => void) {
  loading ??= import('@sentry/react-native');
  loading.then(run, () => {});
}

export const wrapRoot = <P extends object>(Root: ComponentType<P>): ComponentType<P> => Root;
