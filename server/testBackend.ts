import { createClient } from '@supabase/supabase-js';
import { afterAll, afterEach, vi } from 'vitest';
import WebSocket from 'ws';
import { startBackend } from './backend.ts';

/** Starts a backend in memory for the tests of one file. Its clients call it directly, without the network. */
export async function openTestBackend() {
  const url = 'http://127.0.0.1:54321';
  const backend = await startBackend({ url });
  afterAll(() => backend.close());
  // `@supabase/lite` prints an error for each refused request. With these errors, `test/setup.ts` would fail the test.
  afterEach(() => void vi.mocked(console.error).mockClear());

  const createTestClient = (key = 'public-key') =>
    createClient(url, key, {
      auth: { persistSession: false, autoRefreshToken: false },
      global: { fetch: (input, init) => backend.fetch(new Request(input, init)) },
      realtime: { transport: WebSocket as never }, // Node 20 has no built-in WebSocket.
    });

  return {
    ...backend,
    signedOutClient: createTestClient(),
    serviceClient: createTestClient(backend.serviceKey),
    /** Signs in with the code from the email. Creates the account if there is none. */
    async signIn(email: string) {
      const client = createTestClient();
      await client.auth.signInWithOtp({ email });
      const token = backend.mails.find((mail) => mail.to === email)?.code ?? '';
      const { data, error } = await client.auth.verifyOtp({ email, token, type: 'email' });
      if (error || !data.user) throw error ?? new Error('No user came back.');
      return Object.assign(client, { userId: data.user.id });
    },
  };
}

export type TestClient = Awaited<ReturnType<Awaited<ReturnType<typeof openTestBackend>>['signIn']>>;
