/** What a function needs from the place it runs in. */
export type Env = {
  backendUrl: string;
  publicKey: string;
  serviceKey: string;
  fetch: typeof fetch;
  /** A sign-in code for this address, without a mail. */
  createSignInCode: (email: string) => Promise<string>;
  /** The whole beginning of a film's address. */
  mediaBase: string;
  /** Without a key the addresses stay unsigned. */
  mediaKey?: string;
};

export type Handler = (request: Request, env: Env) => Promise<Response>;

/** Who sent the request; null for a signed-out caller. */
export async function readCaller(request: Request, env: Env): Promise<{ id: string; email: string } | null> {
  const authorization = request.headers.get('authorization');
  if (!authorization) return null;
  const reply = await env.fetch(`${env.backendUrl}/auth/v1/user`, {
    headers: { apikey: env.publicKey, authorization },
  });
  return reply.ok ? reply.json() : null;
}

/** What the request says as JSON; nothing when it is none. */
export const readBody = async (request: Request) => (await request.json().catch(() => null)) ?? {};

type CallOptions = { method?: string; body?: unknown; prefer?: string; authorization?: string };

/** One call of the project: as the given caller, else with the service key. */
export async function call<Answer>(env: Env, path: string, options: CallOptions = {}): Promise<Answer> {
  const { method = 'GET', body, prefer = 'return=representation', authorization } = options;
  const reply = await env.fetch(`${env.backendUrl}/${path}`, {
    method,
    headers: {
      apikey: authorization ? env.publicKey : env.serviceKey,
      authorization: authorization ?? `Bearer ${env.serviceKey}`,
      'content-type': 'application/json',
      prefer,
    },
    body: body === undefined ? undefined : JSON.stringify(body),
  });
  if (!reply.ok) throw new Error(`${method} ${path.split('?')[0]}: ${reply.status}`);
  // a procedure without a result answers nothing
  return JSON.parse((await reply.text()) || 'null');
}

/** One call of the REST interface. */
export const rest = <Row>(env: Env, path: string, options?: CallOptions) =>
  call<Row[]>(env, `rest/v1/${path}`, options);

export const refuse = (status: number, message: string) => Response.json({ message }, { status });
