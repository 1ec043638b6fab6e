import { createErrorResponse, type Env, fetchCaller, type Handler, readBody, rest } from '../_shared/backend.ts';

const URL_LIFETIME_SECONDS = 4 * 60 * 60;

/** Returns the addresses of the videos by exercise id, or of the music by track id. They are valid for four hours. */
export const signVideoUrl: Handler = async (request, env) => {
  if (!(await fetchCaller(request, env))) return createErrorResponse(401, 'not signed in');
  const { exerciseIds, trackIds } = await readBody(request);
  const expiresAt = Math.floor(Date.now() / 1000) + URL_LIFETIME_SECONDS;
  if (isIdList(exerciseIds)) {
    // This call has the rights of the user, so they get only the videos of exercises that they can access.
    const authorization = request.headers.get('authorization') ?? undefined;
    const exercises = await rest<{ id: number; video_id: string }>(
      env,
      `exercises?select=id,video_id&video_id=not.is.null&id=in.(${exerciseIds})`,
      { authorization },
    );
    const videos = await Promise.all(
      exercises.map(async (exercise) => [exercise.id, await createVideoUrls(env, exercise.video_id, expiresAt)]),
    );
    return Response.json({
      expiresAt,
      signed: Boolean(env.signingKey),
      videos: Object.fromEntries(videos),
    });
  }
  if (isIdList(trackIds)) {
    const tracks = await rest<{ id: number; file: string }>(env, `tracks?select=id,file&id=in.(${trackIds})`);
    const getTrackPath = (file: string) => `/storage/v1/object/public/catalog-media/${file}`;
    return Response.json({
      tracks: Object.fromEntries(tracks.map((track) => [track.id, getTrackPath(track.file)])),
      tracksExpiresAt: expiresAt,
    });
  }
  return createErrorResponse(400, 'exerciseIds or trackIds is missing');
};

const isIdList = (value: unknown): value is number[] => Array.isArray(value) && value.every(Number.isSafeInteger);

/** `expiresAt` is in seconds since 1970. */
async function createVideoUrls(env: Env, videoId: string, expiresAt: number) {
  const folder = `${env.mediaBaseUrl}${env.signingKey ? await signPath(env.signingKey, videoId, expiresAt) : ''}${videoId}/`;
  return {
    videoUrl: `${folder}playlist.m3u8`,
    thumbnailUrl: `${folder}thumbnail.jpg`,
    squareUrl: `${folder}square.jpg`,
  };
}

/**
 * Signs the folder of a video. The signature is a part of the path, not a query parameter. So it also applies to the
 * playlists and segments of the video, whose addresses are relative to this folder.
 */
async function signPath(signingKey: string, videoId: string, expiresAt: number) {
  const path = `/${videoId}/`;
  const digest = await crypto.subtle.digest(
    'SHA-256',
    new TextEncoder().encode(`${signingKey}${path}${expiresAt}token_path=${path}`),
  );
  const signature = btoa(String.fromCharCode(...new Uint8Array(digest)))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');
  return `bcdn_token=${signature}&expires=${expiresAt}&token_path=${encodeURIComponent(path)}/`;
}
