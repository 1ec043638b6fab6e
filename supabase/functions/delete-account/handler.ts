import { callBackend, createErrorResponse, type Env, fetchCaller, type Handler, rest } from '../_shared/backend.ts';

/**
 * Deletes the user's photos and then their account. The photos are public, so they must not remain. If they were
 * deleted last and this failed, the user could not try again, because their account would be gone.
 */
export const deleteAccount: Handler = async (request, env) => {
  const caller = await fetchCaller(request, env);
  if (!caller) return createErrorResponse(401, 'not signed in');
  await removeAllAvatarFiles(env, caller.id);
  const authorization = request.headers.get('authorization') ?? undefined;
  await rest(env, 'rpc/delete_own_account', { method: 'POST', body: {}, authorization });
  return Response.json({});
};

async function removeAllAvatarFiles(env: Env, userId: string) {
  const callStorage = (method: string, path: string, body: object) =>
    callBackend<{ name: string }[]>(env, `storage/v1/object/${path}`, { method, body });
  // The storage API lists at most 100 files at a time.
  for (;;) {
    const listedFiles = await callStorage('POST', 'list/avatars', { prefix: userId, limit: 100 });
    if (listedFiles.length === 0) return;
    const removedFiles = await callStorage('DELETE', 'avatars', {
      prefixes: listedFiles.map(({ name }) => `${userId}/${name}`),
    });
    if (removedFiles.length === 0) throw new Error('Her photos cannot be removed.');
  }
}
