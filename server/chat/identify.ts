import { createHmac, timingSafeEqual } from 'node:crypto';
import { AuthClient, isAuthRetryableFetchError } from '@supabase/auth-js';
import { displayName } from './rules.ts';
import type { ChatBackend, Claims, Tables } from './tables.ts';
import { together } from './together.ts';

export type Person = {
  id: string;
  /** What the others read. */
  name: string;
  isAdmin: boolean;
  /** The programmes that she takes or took part in. */
  programIds: number[];
  expiresAt: number;
};
export type TokenFault = 'not_authenticated' | 'auth_invalid' | 'auth_expired';

function readClaims(token: string): Claims | null {
  try {
    const claims = JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString());
    return typeof claims?.sub === 'string' && typeof claims.exp === 'number' ? claims : null;
  } catch {
    return null;
  }
}

/** With the secret of the tokens. */
const signedWith = (secret: string) => async (token: string) => {
  const end = token.lastIndexOf('.');
  const right = createHmac('sha256', secret).update(token.slice(0, end)).digest();
  const given = Buffer.from(token.slice(end + 1), 'base64url');
  return given.length === right.length && timingSafeEqual(given, right);
};

/** With the backend's public keys, or by asking it when it has none. */
function signedByBackend({ url, serviceKey, fetch }: ChatBackend) {
  const headers = { apikey: serviceKey };
  const auth = new AuthClient({
    url: `${url}/auth/v1`,
    headers,
    fetch,
    persistSession: false,
    autoRefreshToken: false,
  });
  return async (token: string) => {
    const { error } = await auth.getClaims(token);
    if (isAuthRetryableFetchError(error) || error?.status === 429) throw error;
    return !error;
  };
}

/** Whose token it is. Throws when nobody can tell at the moment: that is no fault of the token. */
export function tokenReader(backend: ChatBackend, tables: Tables) {
  const isSigned = backend.jwtSecret ? signedWith(backend.jwtSecret) : signedByBackend(backend);
  const findGuest = together(tables.guests);

  return async (token: unknown): Promise<Person | TokenFault> => {
    if (typeof token !== 'string' || !token) return 'not_authenticated';
    const claims = readClaims(token);
    if (!claims) return 'auth_invalid';
    const expiresAt = claims.exp * 1000;
    if (expiresAt <= Date.now()) return 'auth_expired';
    const row = (await isSigned(token)) && (await findGuest(claims));
    if (!row) return 'auth_invalid';
    const { first_name, last_name, is_admin, program_ids } = row;
    const name = displayName(first_name, last_name);
    return { id: claims.sub, name, isAdmin: is_admin, programIds: program_ids, expiresAt };
  };
}
