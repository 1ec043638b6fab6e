import {
  createErrorResponse,
  type EdgeFunctionEnv,
  type EdgeFunctionHandler,
  fetchSignedInUser,
  readJsonBody,
  rest,
} from '../_shared/backend.ts';

const URL_LIFETIME_SECONDS = 4 * 60 * 60;

/** Returns video URLs by exercise id, or music URLs by track id. The URLs are valid for four hours. */
export const signVideoUrl: EdgeFunctionHandler = async (request, env) => {
  if (!(await fetchSignedInUser(request, env))) return createErrorResponse(401, 'not signed in');
  const { exerciseIds, trackIds } = await readJsonBody(request);
  const expiresAt = Math.floor(Date.now() / 1000) + URL_LIFETIME_SECONDS;
  if (isIdList(exerciseIds)) {
    // This call has the rights of the user, so they only get the videos of exercises that they have access to.
    const authorization = request.headers.get('authorization') ?? undefined;
    const exercises = await rest<{ id: number; video_id: string }>(
      env,
      `exercises?select=id,video_id&video_id=not.is.null&id=in.(${exerciseIds})`,
      { authorization },
    );
    const videoEntries = await Promise.all(
      exercises.map(async (exercise) => [exercise.id, await createVideoUrls(env, exercise.video_id, expiresAt)]),
    );
    return Response.json({
      expiresAt,
      signed: Boolean(env.urlSigningKey),
      videos: Object.fromEntries(videoEntries),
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
async function createVideoUrls(env: EdgeFunctionEnv, videoId: string, expiresAt: number) {
  const videoFolderUrl = `${env.mediaBaseUrl}${env.urlSigningKey ? await createSignedPathPrefix(env.urlSigningKey, videoId, expiresAt) : ''}${videoId}/`;
  return {
    videoUrl: `${videoFolderUrl}playlist.m3u8`,
    thumbnailUrl: `${videoFolderUrl}thumbnail.jpg`,
    squareUrl: `${videoFolderUrl}square.jpg`,
  };
}

/**
 * Returns a signature for the folder of a video. It is part of the path, not a query parameter. So it also applies to
 * the playlists and segments of the video, because their URLs are relative to this folder.
 */
async function createSignedPathPrefix(signingKey: string, videoId: string, expiresAt: number) {
  const folderPath = `/${videoId}/`;
  const signatureBytes = await crypto.subtle.digest(
    'SHA-256',
    new TextEncoder().encode(`${signingKey}${folderPath}${expiresAt}token_path=${folderPath}`),
  );
  const signature = btoa(String.fromCharCode(...new Uint8Array(signatureBytes)))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');
  return `bcdn_token=${signature}&expires=${expiresAt}&token_path=${encodeURIComponent(folderPath)}/`;
}
