import type { EdgeFunctionEnv, EdgeFunctionHandler } from './backend.ts';

declare const Deno: { env: { get: (name: string) => string | undefined } };

const CORS_HEADERS = {
  'access-control-allow-origin': '*',
  'access-control-allow-headers': 'authorization, x-client-info, apikey, content-type',
  // With this, the browser does not send an `OPTIONS` request before every call.
  'access-control-max-age': '3600',
};

const readSetting = (name: string) => {
  const value = Deno.env.get(name);
  if (!value) throw new Error(`The setting ${name} is missing.`);
  return value;
};

/**
 * Newer Supabase projects have one setting with a list of keys. Older projects have a separate setting for each key.
 */
function readApiKey(keyListSetting: string, singleKeySetting: string): string {
  const { default: key } = JSON.parse(Deno.env.get(keyListSetting) || '{}');
  return key ?? readSetting(singleKeySetting);
}

const readServiceKey = () => readApiKey('SUPABASE_SECRET_KEYS', 'SUPABASE_SERVICE_ROLE_KEY');

/** Creates a sign-in code without sending an email. */
async function createSignInCode(email: string) {
  const serviceKey = readServiceKey();
  const response = await fetch(`${readSetting('SUPABASE_URL')}/auth/v1/admin/generate_link`, {
    method: 'POST',
    headers: { apikey: serviceKey, authorization: `Bearer ${serviceKey}`, 'content-type': 'application/json' },
    body: JSON.stringify({ type: 'magiclink', email }),
  });
  if (!response.ok) throw new Error(`generate_link: ${response.status}`);
  const { email_otp } = await response.json();
  return email_otp as string;
}

const readEnv = (): EdgeFunctionEnv => ({
  backendUrl: readSetting('SUPABASE_URL'),
  publicKey: readApiKey('SUPABASE_PUBLISHABLE_KEYS', 'SUPABASE_ANON_KEY'),
  serviceKey: readServiceKey(),
  fetch,
  createSignInCode,
  // These two settings are only read when a function needs them. So users can delete their account even if the settings
  // for videos are missing.
  get mediaBaseUrl() {
    return readSetting('MEDIA_BASE');
  },
  get urlSigningKey() {
    return readSetting('MEDIA_KEY');
  },
});

/** Prepares a handler for a hosted project, where each function must add the CORS headers to its responses itself. */
export const createEdgeFunction = (handler: EdgeFunctionHandler) => async (request: Request) => {
  if (request.method === 'OPTIONS') return new Response(null, { status: 204, headers: CORS_HEADERS });
  const response = await handler(request, readEnv()).catch((error: unknown) => {
    console.error(error);
    return new Response(null, { status: 500 });
  });
  for (const [name, value] of Object.entries(CORS_HEADERS)) response.headers.set(name, value);
  return response;
};
