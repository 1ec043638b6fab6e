import { createClient } from '@supabase/supabase-js';
import { afterAll, afterEach, vi } from 'vitest';
import WebSocket from 'ws';
import { startBackend } from './backend.ts';

/** Starts a backend in memory for the tests in one file. Its clients call it directly, without a network connection. */
export async function startTestBackend() {
  const url = 'http://127.0.0.1:54321';
  const backend = await startBackend({ url });
  afterAll(() => backend.close());
  // `@supabase/lite` prints an error for each rejected request. `test/setup.ts` lets a test fail if it has printed
  // errors.
  afterEach(() => void vi.mocked(console.error).mockClear());

  const createTestClient = (apiKey = 'public-key') =>
    createClient(url, apiKey, {
      auth: { persistSession: false, autoRefreshToken: false },
      global: { fetch: (input, init) => backend.fetch(new Request(input, init)) },
      realtime: { transport: WebSocket as never }, // Node 20 has no built-in WebSocket.
    });

  return {
    ...backend,
    signedOutClient: createTestClient(),
    serviceClient: createTestClient(backend.serviceKey),
    /** Signs in with the code from the email. Creates the account if it does not exist. */
    async signIn(email: string) {
      const client = createTestClient();
      await client.auth.signInWithOtp({ email });
      const signInCode = backend.sentEmails.find((mail) => mail.to === email)?.code ?? '';
      const { data, error } = await client.auth.verifyOtp({ email, token: signInCode, type: 'email' });
      if (error || !data.user) throw error ?? new Error('No user came back.');
      return Object.assign(client, { userId: data.user.id });
    },
  };
}

export type TestClient = Awaited<ReturnType<Awaited<ReturnType<typeof startTestBackend>>['signIn']>>;
