// Tokens that the tests sign themselves, with the secret of the local backend.
import { readFileSync } from 'node:fs';
import { createServiceKey, signToken } from '../server/token';
import { type Account, postToBackend } from './account';

/** `npm start` stores the JWT secret in a file, and `npm test` passes it as an environment variable. */
const readJwtSecret = () =>
  process.env.JWT_SECRET ?? JSON.parse(readFileSync(`${__dirname}/../.local/saved.json`, 'utf8')).jwtSecret;

/**
 * Returns the session of an account with an access token that expires in `secondsLeft` seconds. The app expects the
 * token to be valid for longer, because the session's `expires_at` stays the same.
 */
export function createExpiringSession({ session }: Account, secondsLeft: number) {
  const tokenClaims = JSON.parse(Buffer.from(session.access_token.split('.')[1] ?? '', 'base64url').toString());
  const expiresAtSeconds = Math.ceil(Date.now() / 1000) + secondsLeft;
  return {
    session: { ...session, access_token: signToken({ ...tokenClaims, exp: expiresAtSeconds }, readJwtSecret()) },
  };
}

/** Sends a POST request that can change all data, because row-level security does not apply to the service key. */
export const postWithServiceKey = (urlPath: string, requestBody: object) =>
  postToBackend(urlPath, requestBody, createServiceKey(readJwtSecret()));
