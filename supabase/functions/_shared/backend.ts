/**
 * The settings and functions that an edge function needs. They differ between a hosted project and the local backend.
 */
export type EdgeFunctionEnv = {
  backendUrl: string;
  publicKey: string;
  serviceKey: string;
  fetch: typeof fetch;
  /** Creates a sign-in code for this email address, without sending an email. */
  createSignInCode: (email: string) => Promise<string>;
  /** The URL of every video begins with this URL, followed by the path of the video. */
  mediaBaseUrl: string;
  /** Key that signs the URLs of the videos. If it is undefined, the URLs are not signed. */
  urlSigningKey?: string;
};

export type EdgeFunctionHandler = (request: Request, env: EdgeFunctionEnv) => Promise<Response>;

/** Returns the user who has sent the request, or null if they are not signed in. */
export async function fetchSignedInUser(
  request: Request,
  env: EdgeFunctionEnv,
): Promise<{ id: string; email: string } | null> {
  const authorization = request.headers.get('authorization');
  if (!authorization) return null;
  const response = await env.fetch(`${env.backendUrl}/auth/v1/user`, {
    headers: { apikey: env.publicKey, authorization },
  });
  return response.ok ? response.json() : null;
}

/** Returns the JSON body of the request, or an empty object if there is none. */
export const readJsonBody = async (request: Request) => (await request.json().catch(() => null)) ?? {};

/**
 * `authorization` is the `Authorization` header of a user. The call then has the rights of that user. Without it, the
 * call uses the service key, which gives access to all data.
 */
type BackendCallOptions = { method?: string; body?: unknown; prefer?: string; authorization?: string };

/** Sends a request to the backend, and returns the JSON from its response. */
export async function callBackend<ResponseBody>(
  env: EdgeFunctionEnv,
  path: string,
  options: BackendCallOptions = {},
): Promise<ResponseBody> {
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
  // If a procedure has no result, its response is empty.
  return JSON.parse((await response.text()) || 'null');
}

/** Sends a request to the REST API, and returns the rows from its response. */
export const rest = <Row>(env: EdgeFunctionEnv, path: string, options?: BackendCallOptions) =>
  callBackend<Row[]>(env, `rest/v1/${path}`, options);

export const createErrorResponse = (status: number, message: string) => Response.json({ message }, { status });
