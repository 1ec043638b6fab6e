import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useCallback } from 'react';
import { supabase } from './client';
import { qk } from './keys';
import { SIGNED_URL_GC_MS, type SignedVideo, signedUrlRefetchInterval, signedUrlStaleTime } from './signedUrls';

export type { SignedVideo };

export type SignedVideoUrls = {
  /** When the URLs expire, in seconds since 1970. */
  expiresAt: number | null;
  /** False if the server has no key for signing URLs. */
  signed: boolean;
  byExerciseId: Partial<Record<string, SignedVideo>>;
};

type SignVideoUrlResponse = { expiresAt?: number | null; signed?: unknown; videos?: SignedVideoUrls['byExerciseId'] };

export async function fetchSignedVideoUrls(exerciseIds: number[]): Promise<SignedVideoUrls> {
  const { data, error } = await supabase.functions.invoke<SignVideoUrlResponse>('sign-video-url', {
    body: { exerciseIds },
  });
  if (error) throw error;
  if (!data) throw new Error('sign-video-url returned no data');
  return { expiresAt: data.expiresAt ?? null, signed: !!data.signed, byExerciseId: data.videos ?? {} };
}

/**
 * Sorts the ids, so that the query key does not depend on their order. The training screen and the player then share
 * the same URLs.
 */
function toSortedUniqueIds(ids: readonly (string | number)[]): number[] {
  return [...new Set(ids.map(Number))].filter(Number.isInteger).sort((a, b) => a - b);
}

/** Loads the signed URLs for the videos and pictures of these exercises. They are refetched before they expire. */
export function useSignedVideoUrls(exerciseIds: readonly (string | number)[]) {
  const uniqueExerciseIds = toSortedUniqueIds(exerciseIds);
  return useQuery({
    queryKey: qk.signedVideoUrls(uniqueExerciseIds),
    queryFn: async ({ client, queryKey }) => {
      const previousUrls = client.getQueryData<SignedVideoUrls>(queryKey);
      const newUrls = await fetchSignedVideoUrls(uniqueExerciseIds);
      // If an exercise is replaced while the user is doing the training, the server sends no new URL for the old
      // exercise. Its previous URL is kept, so that its video can continue.
      return { ...newUrls, byExerciseId: { ...previousUrls?.byExerciseId, ...newUrls.byExerciseId } };
    },
    enabled: uniqueExerciseIds.length > 0,
    staleTime: ({ state }) => signedUrlStaleTime(state.data?.expiresAt),
    refetchInterval: ({ state }) => signedUrlRefetchInterval(state.data?.expiresAt),
    gcTime: SIGNED_URL_GC_MS,
    retry: 2,
  });
}

export function pickVideo(
  signedVideoUrls: SignedVideoUrls | undefined,
  exerciseId: string | undefined,
): SignedVideo | undefined {
  return exerciseId ? signedVideoUrls?.byExerciseId[exerciseId] : undefined;
}

export function useInvalidateSignedVideoUrls() {
  const queryClient = useQueryClient();
  return useCallback(() => {
    queryClient.invalidateQueries({ queryKey: qk.signedVideoUrlsRoot() });
  }, [queryClient]);
}
