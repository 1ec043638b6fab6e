import {
  createErrorResponse,
  type EdgeFunctionHandler,
  fetchSignedInUser,
  readJsonBody,
  rest,
} from '../_shared/backend.ts';

type ConsentRow = { granted: boolean | null; first_name: string | null };

/**
 * Returns or changes the user's consent to receive the newsletter. The consent is stored by email address, because
 * people can also subscribe without an account.
 */
export const marketingConsent: EdgeFunctionHandler = async (request, env) => {
  const signedInUser = await fetchSignedInUser(request, env);
  if (!signedInUser) return createErrorResponse(401, 'not signed in');

  if (request.method === 'GET') {
    const encodedEmail = encodeURIComponent(signedInUser.email);
    const [consentRow] = await rest<ConsentRow>(
      env,
      `marketing_consents?email=eq.${encodedEmail}&select=granted,first_name`,
    );
    // If there is no row, this email address has never subscribed. So the consent is false, not unknown (null).
    return Response.json({
      consent: consentRow ? consentRow.granted : false,
      first_name: consentRow?.first_name ?? null,
    });
  }

  const { granted, text } = await readJsonBody(request);
  if (typeof granted !== 'boolean') return createErrorResponse(400, 'granted is missing');
  if (granted && (typeof text !== 'string' || !text.trim())) return createErrorResponse(400, 'text is missing');
  await rest(env, 'marketing_consents?on_conflict=email', {
    method: 'POST',
    prefer: 'resolution=merge-duplicates,return=representation',
    // If the user withdraws their consent, the text that they had agreed to is kept.
    body: { email: signedInUser.email, granted, changed_at: new Date().toISOString(), ...(granted && { text }) },
  });
  return Response.json({});
};
