import { createErrorResponse, fetchCaller, type Handler, readBody, rest } from '../_shared/backend.ts';

type ConsentRow = { granted: boolean | null; first_name: string | null };

/**
 * Reads or changes whether the user wants the newsletter. The consent belongs to their email address, because people
 * can subscribe without an account.
 */
export const marketingConsent: Handler = async (request, env) => {
  const caller = await fetchCaller(request, env);
  if (!caller) return createErrorResponse(401, 'not signed in');

  if (request.method === 'GET') {
    const address = encodeURIComponent(caller.email);
    const [row] = await rest<ConsentRow>(env, `marketing_consents?email=eq.${address}&select=granted,first_name`);
    // Without a row, this address has never subscribed. So the consent is false, not unknown.
    return Response.json({ consent: row ? row.granted : false, first_name: row?.first_name ?? null });
  }

  const { granted, text } = await readBody(request);
  if (typeof granted !== 'boolean') return createErrorResponse(400, 'granted is missing');
  if (granted && (typeof text !== 'string' || !text.trim())) return createErrorResponse(400, 'text is missing');
  await rest(env, 'marketing_consents?on_conflict=email', {
    method: 'POST',
    prefer: 'resolution=merge-duplicates,return=representation',
    // When the user withdraws the consent, the text to which they had agreed is kept.
    body: { email: caller.email, granted, changed_at: new Date().toISOString(), ...(granted && { text }) },
  });
  return Response.json({});
};
