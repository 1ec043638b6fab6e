import { type Handler, readBody, readCaller, refuse, rest } from '../_shared/backend.ts';

type Consent = { granted: boolean | null; first_name: string | null };

/** The newsletter knows people by their address, with or without an account. */
export const marketingConsent: Handler = async (request, env) => {
  const caller = await readCaller(request, env);
  if (!caller) return refuse(401, 'not signed in');

  if (request.method === 'GET') {
    const address = encodeURIComponent(caller.email);
    const [row] = await rest<Consent>(env, `marketing_consents?email=eq.${address}&select=granted,first_name`);
    // an address that nobody has given is not unknown: it was never asked for mails
    return Response.json({ consent: row ? row.granted : false, first_name: row?.first_name ?? null });
  }

  const { granted, text } = await readBody(request);
  if (typeof granted !== 'boolean') return refuse(400, 'granted is missing');
  if (granted && (typeof text !== 'string' || !text.trim())) return refuse(400, 'text is missing');
  await rest(env, 'marketing_consents?on_conflict=email', {
    method: 'POST',
    prefer: 'resolution=merge-duplicates,return=representation',
    // a withdrawal keeps the words she once agreed to
    body: { email: caller.email, granted, changed_at: new Date().toISOString(), ...(granted && { text }) },
  });
  return Response.json({});
};
