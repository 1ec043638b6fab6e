import { createHmac } from 'node:crypto';

const encodeBase64Url = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');

/** Creates an access token (a signed JWT) with these claims. */
export function signToken(claims: object, signingSecret: string) {
  const headerAndClaims = `${encodeBase64Url({ alg: 'HS256', typ: 'JWT' })}.${encodeBase64Url(claims)}`;
  return `${headerAndClaims}.${createHmac('sha256', signingSecret).update(headerAndClaims).digest('base64url')}`;
}

/** Creates the service key, which gives access to all data. It expires in 2100. */
export const createServiceKey = (signingSecret: string) =>
  signToken({ role: 'service_role', exp: 4102444800 }, signingSecret);
