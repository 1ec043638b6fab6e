import { createHmac, timingSafeEqual } from 'node:crypto';
import { AuthClient, isAuthRetryableFetchError } from '@supabase/auth-js';
import { batchRequests } from './batchRequests.ts';
import type { ChatBackend, ChatDatabase, TokenClaims } from './chatDatabase.ts';
import { formatDisplayName } from './rules.ts';

/** A signed-in user who is connected to the chat. */
export type ChatUser = {
  id: string;
  /** The name that other users see, such as "Ola W.". */
  name: string;
  isAdmin: boolean;
  /** Ids of all plans that the user has ever started. */
  programIds: number[];
  /** When the access token expires, in milliseconds since 1970. */
  expiresAt: number;
};
export type TokenError = 'not_authenticated' | 'auth_invalid' | 'auth_expired';

/** Returns the claims in a token, without checking its signature. Returns null if the token is malformed. */
function decodeClaims(token: string): TokenClaims | null {
  try {
    const claims = JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString());
    return typeof claims?.sub === 'string' && typeof claims.exp === 'number' ? claims : null;
  } catch {
    return null;
  }
}

/** The returned function checks a signature with the secret that signs the tokens. It sends no requests. */
const createSignatureCheckWithSecret = (secret: string) => async (token: string) => {
  const dotIndex = token.lastIndexOf('.');
  const expectedSignature = createHmac('sha256', secret).update(token.slice(0, dotIndex)).digest();
  const signature = Buffer.from(token.slice(dotIndex + 1), 'base64url');
  return signature.length === expectedSignature.length && timingSafeEqual(signature, expectedSignature);
};

/**
 * The returned function checks a signature with the backend's public keys. If the backend has no public keys, the
 * function sends a request to the backend for each token.
 */
function createSignatureCheckWithBackend({ url, serviceKey, fetch }: ChatBackend) {
  const headers = { apikey: serviceKey };
  const authClient = new AuthClient({
    url: `${url}/auth/v1`,
    headers,
    fetch,
    persistSession: false,
    autoRefreshToken: false,
  });
  return async (token: string) => {
    const { error } = await authClient.getClaims(token);
    if (isAuthRetryableFetchError(error) || error?.status === 429) throw error;
    return !error;
  };
}

/**
 * Creates a function that verifies an access token. It returns the user, or the reason why the token is rejected. If
 * the backend does not respond, the function throws, because the token might still be valid.
 */
export function createTokenVerifier(backend: ChatBackend, database: ChatDatabase) {
  const hasValidSignature = backend.jwtSecret
    ? createSignatureCheckWithSecret(backend.jwtSecret)
    : createSignatureCheckWithBackend(backend);
  const fetchUser = batchRequests(database.fetchUsers);

  return async (token: unknown): Promise<ChatUser | TokenError> => {
    if (typeof token !== 'string' || !token) return 'not_authenticated';
    const claims = decodeClaims(token);
    if (!claims) return 'auth_invalid';
    const expiresAt = claims.exp * 1000;
    if (expiresAt <= Date.now()) return 'auth_expired';
    const userRow = (await hasValidSignature(token)) && (await fetchUser(claims));
    if (!userRow) return 'auth_invalid';
    const { first_name, last_name, is_admin, program_ids } = userRow;
    const name = formatDisplayName(first_name, last_name);
    return { id: claims.sub, name, isAdmin: is_admin, programIds: program_ids, expiresAt };
  };
}
