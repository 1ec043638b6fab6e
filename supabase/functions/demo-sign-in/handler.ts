import { createErrorResponse, type Handler, readBody, rest } from '../_shared/backend.ts';

/** Returns the sign-in code of a demo account to the app, because app store reviewers cannot read its emails. */
export const demoSignIn: Handler = async (request, env) => {
  const { email } = await readBody(request);
  if (typeof email !== 'string') return createErrorResponse(400, 'email is missing');
  const address = email.trim().toLowerCase();
  const demoAccounts = await rest(env, `demo_accounts?email=eq.${encodeURIComponent(address)}`);
  if (demoAccounts.length === 0) return Response.json({ demo: false });
  return Response.json({ demo: true, code: await env.createSignInCode(address) });
};
