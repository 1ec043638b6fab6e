import { createHmac } from 'node:crypto';

const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');

export function signToken(claims: object, secret: string) {
  const content = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode(claims)}`;
  return `${content}.${createHmac('sha256', secret).update(content).digest('base64url')}`;
}

/** The key of the backend's own programs: it may do everything. */
export const serviceKey = (secret: string) => signToken({ role: 'service_role', exp: 4102444800 }, secret);
