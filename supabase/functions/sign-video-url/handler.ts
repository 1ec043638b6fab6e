import { type Env, type Handler, readBody, readCaller, refuse, rest } from '../_shared/backend.ts';

const LIFETIME_S = 4 * 60 * 60;

/** Addresses of films by part, good for four hours, or of music by track. */
export const signVideoUrl: Handler = async (request, env) => {
  if (!(await readCaller(request, env))) return refuse(401, 'not signed in');
  const { exerciseIds, trackIds } = await readBody(request);
  const expires = Math.floor(Date.now() / 1000) + LIFETIME_S;
  if (isIdList(exerciseIds)) {
    // read as the caller, who gets films only of what she may see
    const authorization = request.headers.get('authorization') ?? undefined;
    const parts = await rest<{ id: number; video_id: string }>(
      env,
      `exercises?select=id,video_id&video_id=not.is.null&id=in.(${exerciseIds})`,
      { authorization },
    );
    const videos = await Promise.all(parts.map(async (part) => [part.id, await film(env, part.video_id, expires)]));
    return Response.json({ expiresAt: expires, signed: Boolean(env.mediaKey), videos: Object.fromEntries(videos) });
  }
  if (isIdList(trackIds)) {
    const tracks = await rest<{ id: number; file: string }>(env, `tracks?select=id,file&id=in.(${trackIds})`);
    const address = (file: string) => `/storage/v1/object/public/catalog-media/${file}`;
    return Response.json({
      tracks: Object.fromEntries(tracks.map((track) => [track.id, address(track.file)])),
      tracksExpiresAt: expires,
    });
  }
  return refuse(400, 'exerciseIds or trackIds is missing');
};

const isIdList = (value: unknown): value is number[] => Array.isArray(value) && value.every(Number.isSafeInteger);

async function film(env: Env, id: string, expires: number) {
  const folder = `${env.mediaBase}${env.mediaKey ? await token(env.mediaKey, id, expires) : ''}${id}/`;
  return {
    videoUrl: `${folder}playlist.m3u8`,
    thumbnailUrl: `${folder}thumbnail.jpg`,
    squareUrl: `${folder}square.jpg`,
  };
}

/** Stands in the path, so that playlists and segments inherit it. */
async function token(key: string, id: string, expires: number) {
  const path = `/${id}/`;
  const digest = await crypto.subtle.digest(
    'SHA-256',
    new TextEncoder().encode(`${key}${path}${expires}token_path=${path}`),
  );
  const signature = btoa(String.fromCharCode(...new Uint8Array(digest)))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');
  return `bcdn_token=${signature}&expires=${expires}&token_path=${encodeURIComponent(path)}/`;
}
