import { afterEach, expect, test, vi } from 'vitest';
import { hosted } from '../supabase/functions/_shared/hosted.ts';
import { deleteAccount } from '../supabase/functions/delete-account/handler.ts';
import { signVideoUrl } from '../supabase/functions/sign-video-url/handler.ts';

afterEach(() => vi.unstubAllGlobals());

test('a project without the settings of its films still deletes accounts, and browsers can read every answer', async () => {
  const settings: Record<string, string> = {
    SUPABASE_URL: 'https://project.example',
    SUPABASE_PUBLISHABLE_KEYS: '{"default":"public"}',
    SUPABASE_SECRET_KEYS: '{"default":"secret"}',
  };
  vi.stubGlobal('Deno', { env: { get: (name: string) => settings[name] } });
  vi.stubGlobal('fetch', async (address: string) =>
    Response.json(
      address.endsWith('/user') ? { id: 'ola' } : address.includes('/exercises') ? [{ id: 1, video_id: 'deska' }] : [],
    ),
  );
  const asHer = { method: 'POST', headers: { authorization: 'Bearer hers' }, body: '{"exerciseIds":[1]}' };
  const ask = (run: ReturnType<typeof hosted>) => run(new Request('https://project.example', asHer));

  const replies = [await ask(hosted(deleteAccount)), await ask(hosted(signVideoUrl))];
  expect(replies.map(({ status }) => status)).toEqual([200, 500]);
  expect(replies.map(({ headers }) => headers.get('access-control-allow-origin'))).toEqual(['*', '*']);
  expect(String(vi.mocked(console.error).mock.calls)).toContain('MEDIA_BASE');
  vi.mocked(console.error).mockClear();
});
