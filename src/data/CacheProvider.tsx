import { IsRestoringProvider, QueryClientProvider } from '@tanstack/react-query';
import { persistQueryClientRestore, persistQueryClientSubscribe } from '@tanstack/react-query-persist-client';
import { type ReactNode, useEffect, useState } from 'react';
import { persistOptions, queryClient } from './cache';

const options = { ...persistOptions, queryClient };
let isRestored = false;
let restoring: Promise<void> | undefined;

/** To be called before the first screen is drawn: it then holds her plans at once. */
export function restoreCache() {
  restoring ??= persistQueryClientRestore(options)
    .catch(() => {}) // a damaged copy has been thrown away
    .finally(() => {
      isRestored = true;
    });
  return restoring;
}

/** Gives all screens what the server last said, and keeps it for the next start. */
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
