import { type Handler, readBody, refuse, rest } from '../_shared/backend.ts';

/** Store reviewers read no mail, so the app gets their code directly. */
export const demoSignIn: Handler = async (request, env) => {
  const { email } = await readBody(request);
  if (typeof email !== 'string') return refuse(400, 'email is missing');
  const address = email.trim().toLowerCase();
  const found = await rest(env, `demo_accounts?email=eq.${encodeURIComponent(address)}`);
  if (found.length === 0) return Response.json({ demo: false });
  return Response.json({ demo: true, code: await env.createSignInCode(address) });
};
