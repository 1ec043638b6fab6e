import { afterEach, expect, test, vi } from 'vitest';
import { createEdgeFunction } from '../supabase/functions/_shared/edgeFunction.ts';
import { deleteAccount } from '../supabase/functions/delete-account/handler.ts';
import { signVideoUrl } from '../supabase/functions/sign-video-url/handler.ts';

afterEach(() => vi.unstubAllGlobals());

test('without the video settings, users can still delete their account, and browsers can read every response', async () => {
  const edgeFunctionSettings: Record<string, string> = {
    SUPABASE_URL: 'https://project.example',
    SUPABASE_PUBLISHABLE_KEYS: '{"default":"public"}',
    SUPABASE_SECRET_KEYS: '{"default":"secret"}',
  };
  vi.stubGlobal('Deno', { env: { get: (name: string) => edgeFunctionSettings[name] } });
  vi.stubGlobal('fetch', async (url: string) =>
    Response.json(
      url.endsWith('/user') ? { id: 'ola' } : url.includes('/exercises') ? [{ id: 1, video_id: 'deska' }] : [],
    ),
  );
  const requestOptions = { method: 'POST', headers: { authorization: 'Bearer hers' }, body: '{"exerciseIds":[1]}' };
  const callEdgeFunction = (edgeFunction: ReturnType<typeof createEdgeFunction>) =>
    edgeFunction(new Request('https://project.example', requestOptions));

  const responses = [
    await callEdgeFunction(createEdgeFunction(deleteAccount)),
    await callEdgeFunction(createEdgeFunction(signVideoUrl)),
  ];
  expect(responses.map(({ status }) => status)).toEqual([200, 500]);
  expect(responses.map(({ headers }) => headers.get('access-control-allow-origin'))).toEqual(['*', '*']);
  expect(String(vi.mocked(console.error).mock.calls)).toContain('MEDIA_BASE');
  vi.mocked(console.error).mockClear();
});
