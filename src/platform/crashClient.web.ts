import type { ComponentType } from 'react';

export type CrashClient = typeof import('@sentry/react-native');

/** By then the first screen has mostly been drawn; the client is half as large as the application. */
const FIRST_SCREEN_MS = 1000;

let loading: Promise<CrashClient> | undefined;

/** In the browser the client comes after the first screen; what is reported before waits for it. */
export function withCrashClient(run: (client: CrashClient) => void) {
  loading ??= new Promise((resolve) => setTimeout(resolve, FIRST_SCREEN_MS)).then(() => import('@sentry/react-native'));
  loading.then(run, () => {});
}

export const wrapRoot = <P extends object>(Root: ComponentType<P>): ComponentType<P> => Root;
