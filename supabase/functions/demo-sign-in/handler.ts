import { createErrorResponse, type EdgeFunctionHandler, readJsonBody, rest } from '../_shared/backend.ts';

/** Returns the sign-in code for a demo account. App store reviewers need this, because they can't read its emails. */
export const demoSignIn: EdgeFunctionHandler = async (request, env) => {
  const { email } = await readJsonBody(request);
  if (typeof email !== 'string') return createErrorResponse(400, 'email is missing');
  const emailAddress = email.trim().toLowerCase();
  const demoAccounts = await rest(env, `demo_accounts?email=eq.${encodeURIComponent(emailAddress)}`);
  if (demoAccounts.length === 0) return Response.json({ demo: false });
  return Response.json({ demo: true, code: await env.createSignInCode(emailAddress) });
};
