/** What an edge function needs from its environment: the hosted project or the local backend. */
export type Env = {
  backendUrl: string;
  publicKey: string;
  serviceKey: string;
  fetch: typeof fetch;
  /** Creates a sign-in code for this email address, without sending an email. */
  createSignInCode: (email: string) => Promise<string>;
  /** Start of the address of every video. The path of the video is added to it. */
  mediaBaseUrl: string;
  /** Key that signs the addresses of the videos. Without it, they are not signed. */
  signingKey?: string;
};

export type Handler = (request: Request, env: Env) => Promise<Response>;

/** Returns the user who sent the request, or null if nobody is signed in. */
export async function fetchCaller(request: Request, env: Env): Promise<{ id: string; email: string } | null> {
  const authorization = request.headers.get('authorization');
  if (!authorization) return null;
  const response = await env.fetch(`${env.backendUrl}/auth/v1/user`, {
    headers: { apikey: env.publicKey, authorization },
  });
  return response.ok ? response.json() : null;
}

/** Returns the JSON body of the request, or an empty object if there is none. */
export const readBody = async (request: Request) => (await request.json().catch(() => null)) ?? {};

/**
 * With `authorization`, a call has the rights of that user. Otherwise it uses the service key and can access all data.
 */
type CallOptions = { method?: string; body?: unknown; prefer?: string; authorization?: string };

/** Calls an API of the backend and returns the JSON of its response. */
export async function callBackend<Answer>(env: Env, path: string, options: CallOptions = {}): Promise<Answer> {
  const { method = 'GET', body, prefer = 'return=representation', authorization } = options;
  const response = await env.fetch(`${env.backendUrl}/${path}`, {
    method,
    headers: {
      apikey: authorization ? env.publicKey : env.serviceKey,
      authorization: authorization ?? `Bearer ${env.serviceKey}`,
      'content-type': 'application/json',
      prefer,
    },
    body: body === undefined ? undefined : JSON.stringify(body),
  });
  if (!response.ok) throw new Error(`${method} ${path.split('?')[0]}: ${response.status}`);
  // The response of a procedure without a result is empty.
  return JSON.parse((await response.text()) || 'null');
}

/** Calls the REST API and returns the rows of its response. */
export const rest = <Row>(env: Env, path: string, options?: CallOptions) =>
  callBackend<Row[]>(env, `rest/v1/${path}`, options);

export const createErrorResponse = (status: number, message: string) => Response.json({ message }, { status });
