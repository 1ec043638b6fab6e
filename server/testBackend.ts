import { createClient } from '@supabase/supabase-js';
import { afterAll, afterEach, vi } from 'vitest';
import WebSocket from 'ws';
import { startBackend } from './backend.ts';

/** A backend in memory for the tests of one file, with clients that reach it without a port. */
export async function openTestBackend() {
  const url = 'http://127.0.0.1:54321';
  const backend = await startBackend({ url });
  afterAll(() => backend.close());
  // the database package prints every refusal
  afterEach(() => void vi.mocked(console.error).mockClear());

  const connect = (key = 'public-key') =>
    createClient(url, key, {
      auth: { persistSession: false, autoRefreshToken: false },
      global: { fetch: (input, init) => backend.fetch(new Request(input, init)) },
      realtime: { transport: WebSocket as never }, // Node 20 has none of its own
    });

  return {
    ...backend,
    signedOut: connect(),
    service: connect(backend.serviceKey),
    async signIn(email: string) {
      const client = connect();
      await client.auth.signInWithOtp({ email });
      const token = backend.mails.find((mail) => mail.to === email)?.code ?? '';
      const { data, error } = await client.auth.verifyOtp({ email, token, type: 'email' });
      if (error || !data.user) throw error ?? new Error('No user came back.');
      return Object.assign(client, { userId: data.user.id });
    },
  };
}

export type TestClient = Awaited<ReturnType<Awaited<ReturnType<typeof openTestBackend>>['signIn']>>;
