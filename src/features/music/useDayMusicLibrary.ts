import { useQuery } from '@tanstack/react-query';
import { useEffect, useMemo } from 'react';
import { qk } from '@/data/keys';
import { SIGNED_URL_GC_MS, signedUrlRefetchInterval, signedUrlStaleTime } from '@/data/signedUrls';
import { fetchSignedMusicUrls, fetchTrainingMusic } from './api';
import { buildMusicLibrary, type MusicLibrary, NO_MUSIC, trackIdsOf } from './model/library';
import { musicBreadcrumb } from './reporter';

/** The music of a training; null while it loads, and when there is none. */
export function useDayMusicLibrary(trainingId: string | undefined): MusicLibrary | null {
  const day = useQuery({
    queryKey: qk.trainingMusic(trainingId),
    queryFn: () => fetchTrainingMusic(trainingId ?? ''),
    enabled: !!trainingId,
    staleTime: 60_000,
    retry: 1,
  });
  const music = day.data ?? NO_MUSIC;

  const trackIds = useMemo(() => trackIdsOf(music), [music]);
  const tracks = trackIds.length;
  const signed = useQuery({
    queryKey: qk.signedMusicUrls(trackIds),
    queryFn: () => fetchSignedMusicUrls(trackIds),
    enabled: tracks > 0,
    staleTime: ({ state }) => signedUrlStaleTime(state.data?.expiresAt),
    refetchInterval: ({ state }) => signedUrlRefetchInterval(state.data?.expiresAt),
    gcTime: SIGNED_URL_GC_MS,
    retry: 2,
  });

  const byTrackId = signed.data?.byTrackId;
  const library = useMemo(() => buildMusicLibrary(music, byTrackId, (uri) => ({ uri })), [music, byTrackId]);

  const plays = library !== null;
  const signedStatus = tracks > 0 ? signed.status : 'none';
  useEffect(() => {
    if (day.status === 'pending' || signedStatus === 'pending') return;
    musicBreadcrumb('library', { day: day.status, signed: signedStatus, tracks, plays });
  }, [day.status, signedStatus, tracks, plays]);

  return library;
}
