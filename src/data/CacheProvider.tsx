import { IsRestoringProvider, QueryClientProvider } from '@tanstack/react-query';
import { persistQueryClientRestore, persistQueryClientSubscribe } from '@tanstack/react-query-persist-client';
import { type ReactNode, useEffect, useState } from 'react';
import { persistOptions, queryClient } from './cache';

const options = { ...persistOptions, queryClient };
let isRestored = false;
let restorePromise: Promise<void> | undefined;

/** Loads the saved query cache. Starts before the first render, so that the first screen can show the user's plans. */
export function restoreCache() {
  restorePromise ??= persistQueryClientRestore(options)
    .catch(() => {}) // TanStack Query has already deleted the damaged cache.
    .finally(() => {
      isRestored = true;
    });
  return restorePromise;
}

/** Provides the query cache to all screens and saves it for the next start of the app. */
export function CacheProvider({ children }: { children: ReactNode }) {
  const [isReady, setIsReady] = useState(isRestored);
  useEffect(() => {
    if (isReady) return persistQueryClientSubscribe(options);
    restoreCache().then(() => setIsReady(true));
  }, [isReady]);
  return (
    <QueryClientProvider client={queryClient}>
      <IsRestoringProvider value={!isReady}>{children}</IsRestoringProvider>
    </QueryClientProvider>
  );
}
