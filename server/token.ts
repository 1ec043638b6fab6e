import { createHmac } from 'node:crypto';

const encodeBase64Url = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');

/** Creates an access token (JWT) with these claims. */
export function signToken(claims: object, secret: string) {
  const content = `${encodeBase64Url({ alg: 'HS256', typ: 'JWT' })}.${encodeBase64Url(claims)}`;
  return `${content}.${createHmac('sha256', secret).update(content).digest('base64url')}`;
}

/** Creates the service key, which gives access to all data. It expires in 2100. */
export const createServiceKey = (secret: string) => signToken({ role: 'service_role', exp: 4102444800 }, secret);
