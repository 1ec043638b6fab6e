import { useQuery } from '@tanstack/react-query';
import { useEffect, useMemo } from 'react';
import { qk } from '@/data/keys';
import { SIGNED_URL_GC_MS, signedUrlRefetchInterval, signedUrlStaleTime } from '@/data/signedUrls';
import { fetchSignedMusicUrls, fetchTrainingMusic } from './api';
import { buildMusicLibrary, type MusicLibrary, NO_MUSIC, trackIdsOf } from './model/library';
import { musicBreadcrumb } from './musicReporter';

/** Returns the music for a training, or null if it is still loading or the training has no music. */
export function useDayMusicLibrary(trainingId: string | undefined): MusicLibrary | null {
  const musicQuery = useQuery({
    queryKey: qk.trainingMusic(trainingId),
    queryFn: () => fetchTrainingMusic(trainingId ?? ''),
    enabled: !!trainingId,
    staleTime: 60_000,
    retry: 1,
  });
  const trainingMusic = musicQuery.data ?? NO_MUSIC;

  const trackIds = useMemo(() => trackIdsOf(trainingMusic), [trainingMusic]);
  const trackCount = trackIds.length;
  const trackUrlsQuery = useQuery({
    queryKey: qk.signedMusicUrls(trackIds),
    queryFn: () => fetchSignedMusicUrls(trackIds),
    enabled: trackCount > 0,
    staleTime: ({ state }) => signedUrlStaleTime(state.data?.expiresAt),
    refetchInterval: ({ state }) => signedUrlRefetchInterval(state.data?.expiresAt),
    gcTime: SIGNED_URL_GC_MS,
    retry: 2,
  });

  const urlByTrackId = trackUrlsQuery.data?.byTrackId;
  const musicLibrary = useMemo(
    () => buildMusicLibrary(trainingMusic, urlByTrackId, (uri) => ({ uri })),
    [trainingMusic, urlByTrackId],
  );

  const hasPlayableMusic = musicLibrary !== null;
  const trackUrlsStatus = trackCount > 0 ? trackUrlsQuery.status : 'none';
  useEffect(() => {
    if (musicQuery.status === 'pending' || trackUrlsStatus === 'pending') return;
    musicBreadcrumb('library', {
      day: musicQuery.status,
      signed: trackUrlsStatus,
      tracks: trackCount,
      plays: hasPlayableMusic,
    });
  }, [musicQuery.status, trackUrlsStatus, trackCount, hasPlayableMusic]);

  return musicLibrary;
}
