import { toBackendId } from '@/data/backendId';
import { supabase } from '@/data/client';
import { BACKEND_URL } from '@/platform/build';
import { NO_MUSIC, parseTrainingMusic, playableMusicUrl, type TrainingMusic } from './model/library';

export async function fetchTrainingMusic(trainingId: string): Promise<TrainingMusic> {
  const backendTrainingId = toBackendId(trainingId);
  if (backendTrainingId === null) return NO_MUSIC;
  const { data, error } = await supabase.rpc('training_music', { p_training_id: backendTrainingId });
  if (error) throw error;
  return parseTrainingMusic(data);
}

/** `expiresAt` is in seconds since the Unix epoch, or null if the server sends no expiry time. */
export type SignedMusicUrls = { byTrackId: Record<string, string>; expiresAt: number | null };

type SignUrlsResponse = { tracks?: Record<string, unknown>; tracksExpiresAt?: number | null };

export async function fetchSignedMusicUrls(trackIds: readonly string[]): Promise<SignedMusicUrls> {
  const backendTrackIds = trackIds.map(toBackendId).filter((id) => id !== null);
  if (!backendTrackIds.length) return { byTrackId: {}, expiresAt: null };
  const { data, error } = await supabase.functions.invoke<SignUrlsResponse>('sign-video-url', {
    body: { trackIds: backendTrackIds },
  });
  if (error) throw error;
  const byTrackId: SignedMusicUrls['byTrackId'] = {};
  for (const [trackId, urlOrPath] of Object.entries(data?.tracks ?? {})) {
    const url = playableMusicUrl(urlOrPath, BACKEND_URL);
    if (url) byTrackId[trackId] = url;
  }
  return { byTrackId, expiresAt: data?.tracksExpiresAt ?? null };
}
