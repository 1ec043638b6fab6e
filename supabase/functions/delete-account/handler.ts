import { call, type Env, type Handler, readCaller, refuse, rest } from '../_shared/backend.ts';

/** Her photos are public, so they go first: without an account she could not ask for it again. */
export const deleteAccount: Handler = async (request, env) => {
  const caller = await readCaller(request, env);
  if (!caller) return refuse(401, 'not signed in');
  await removeAllAvatarFiles(env, caller.id);
  const authorization = request.headers.get('authorization') ?? undefined;
  await rest(env, 'rpc/delete_own_account', { method: 'POST', body: {}, authorization });
  return Response.json({});
};

async function removeAllAvatarFiles(env: Env, userId: string) {
  const files = (method: string, path: string, body: object) =>
    call<{ name: string }[]>(env, `storage/v1/object/${path}`, { method, body });
  // One listing holds at most a hundred files.
  for (;;) {
    const listed = await files('POST', 'list/avatars', { prefix: userId, limit: 100 });
    if (listed.length === 0) return;
    const removed = await files('DELETE', 'avatars', { prefixes: listed.map(({ name }) => `${userId}/${name}`) });
    if (removed.length === 0) throw new Error('Her photos cannot be removed.');
  }
}
