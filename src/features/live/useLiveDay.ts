import type { QueryClient } from '@tanstack/react-query';
import type { LiveFields } from '@/data/records';
import type { LiveDay } from './api';

type Options = {
  enabled?: boolean;
  poll?: 'normal' | 'relaxed';
  /** The catalogue's copy of the day, shown until the first read lands. */
  placeholder?: LiveFields & { id: string };
  subscribed?: boolean;
  refetchOnMount?: unknown;
};

/** Shows the day as the catalogue has it; it is not read on its own until live challenges are built. */
export function useLiveDay(_id: string | undefined, { placeholder }: Options = {}) {
  const data: LiveDay | null | undefined = placeholder && { ...placeholder, updatedAt: '' };
  return {
    data,
    dataUpdatedAt: 0,
    isPlaceholderData: true,
    refetch: async (_options?: { cancelRefetch?: boolean }): Promise<void> => {},
  };
}

/** Reads the day again after its screen regained focus; nothing to read yet. Returns the cancel function. */
export function readLiveDayAfterFocus(_queryClient: QueryClient, _id: string, _onRead: () => void): () => void {
  return () => {};
}
