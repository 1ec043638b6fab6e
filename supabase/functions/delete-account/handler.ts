import {
  callBackend,
  createErrorResponse,
  type EdgeFunctionEnv,
  type EdgeFunctionHandler,
  fetchSignedInUser,
  rest,
} from '../_shared/backend.ts';

/**
 * Deletes the user's photos, and then their account. The photos must not remain, because they are public. If they were
 * deleted last and this failed, the user could not try again, because their account would no longer exist.
 */
export const deleteAccount: EdgeFunctionHandler = async (request, env) => {
  const signedInUser = await fetchSignedInUser(request, env);
  if (!signedInUser) return createErrorResponse(401, 'not signed in');
  await removeAllAvatarFiles(env, signedInUser.id);
  const authorization = request.headers.get('authorization') ?? undefined;
  await rest(env, 'rpc/delete_own_account', { method: 'POST', body: {}, authorization });
  return Response.json({});
};

async function removeAllAvatarFiles(env: EdgeFunctionEnv, userId: string) {
  const callStorage = (method: string, path: string, body: object) =>
    callBackend<{ name: string }[]>(env, `storage/v1/object/${path}`, { method, body });
  // Each request lists at most 100 files, so this continues until no file is left.
  for (;;) {
    const listedFiles = await callStorage('POST', 'list/avatars', { prefix: userId, limit: 100 });
    if (listedFiles.length === 0) return;
    const removedFiles = await callStorage('DELETE', 'avatars', {
      prefixes: listedFiles.map(({ name }) => `${userId}/${name}`),
    });
    if (removedFiles.length === 0) throw new Error('Her photos cannot be removed.');
  }
}
