import type { Env, Handler } from './backend.ts';

declare const Deno: { env: { get: (name: string) => string | undefined } };

const CORS = {
  'access-control-allow-origin': '*',
  'access-control-allow-headers': 'authorization, x-client-info, apikey, content-type',
  'access-control-max-age': '3600', // else each call waits for a question first
};

const setting = (name: string) => {
  const value = Deno.env.get(name);
  if (!value) throw new Error(`The setting ${name} is missing.`);
  return value;
};

/** Projects name their keys in a list; older ones have a setting for each. */
function apiKey(list: string, older: string): string {
  const { default: key } = JSON.parse(Deno.env.get(list) || '{}');
  return key ?? setting(older);
}

const serviceKey = () => apiKey('SUPABASE_SECRET_KEYS', 'SUPABASE_SERVICE_ROLE_KEY');

async function createSignInCode(email: string) {
  const key = serviceKey();
  const reply = await fetch(`${setting('SUPABASE_URL')}/auth/v1/admin/generate_link`, {
    method: 'POST',
    headers: { apikey: key, authorization: `Bearer ${key}`, 'content-type': 'application/json' },
    body: JSON.stringify({ type: 'magiclink', email }),
  });
  if (!reply.ok) throw new Error(`generate_link: ${reply.status}`);
  const { email_otp } = await reply.json();
  return email_otp as string;
}

const readEnv = (): Env => ({
  backendUrl: setting('SUPABASE_URL'),
  publicKey: apiKey('SUPABASE_PUBLISHABLE_KEYS', 'SUPABASE_ANON_KEY'),
  serviceKey: serviceKey(),
  fetch,
  createSignInCode,
  // only films need these two: without them an account can still be deleted
  get mediaBase() {
    return setting('MEDIA_BASE');
  },
  get mediaKey() {
    return setting('MEDIA_KEY');
  },
});

/** Runs a function in the hosted project, where it answers browsers itself. */
export const hosted = (handle: Handler) => async (request: Request) => {
  if (request.method === 'OPTIONS') return new Response(null, { status: 204, headers: CORS });
  const reply = await handle(request, readEnv()).catch((error: unknown) => {
    console.error(error);
    return new Response(null, { status: 500 });
  });
  for (const [name, value] of Object.entries(CORS)) reply.headers.set(name, value);
  return reply;
};
