import { IsRestoringProvider, QueryClientProvider } from '@tanstack/react-query';
import { persistQueryClientRestore, persistQueryClientSubscribe } from '@tanstack/react-query-persist-client';
import { type ReactNode, useEffect, useState } from 'react';
import { persistOptions, queryClient } from './cache';

const persistClientOptions = { ...persistOptions, queryClient };
let isCacheRestored = false;
let cacheRestorePromise: Promise<void> | undefined;

/**
 * Loads the query cache that was saved on the device. This starts before the first render, so that the first screen can
 * show the user's plans.
 */
export function restoreQueryCache() {
  cacheRestorePromise ??= persistQueryClientRestore(persistClientOptions)
    .catch(() => {}) // TanStack Query has already deleted the damaged cache.
    .finally(() => {
      isCacheRestored = true;
    });
  return cacheRestorePromise;
}

/** Provides the query cache to all screens, and saves it on the device for the next start of the app. */
export function CacheProvider({ children }: { children: ReactNode }) {
  const [isCacheReady, setIsCacheReady] = useState(isCacheRestored);
  useEffect(() => {
    if (isCacheReady) return persistQueryClientSubscribe(persistClientOptions);
    restoreQueryCache().then(() => setIsCacheReady(true));
  }, [isCacheReady]);
  return (
    <QueryClientProvider client={queryClient}>
      <IsRestoringProvider value={!isCacheReady}>{children}</IsRestoringProvider>
    </QueryClientProvider>
  );
}
