import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fetchRewardById, fetchUserRewards } from './useRewards';

const server = vi.fn<(address: string) => Promise<Response>>();
beforeEach(() => {
  server.mockReset();
  vi.stubGlobal('fetch', (address: unknown) => server(String(address)));
});
afterEach(() => vi.unstubAllGlobals());

const reward = (id: number) => ({ id, title: `Nagroda – ${id}`, description: null, category: 'e-book' });
const claim = (id: number, reward_id: number) => ({ id, reward_id, claimed_at: '2026-12-30T10:00:00Z' });

test('her rewards keep their order, without those that no longer exist', async () => {
  server.mockImplementation(async (address) =>
    Response.json(address.includes('user_rewards') ? [claim(9, 2), claim(8, 5), claim(7, 1)] : [reward(1), reward(2)]),
  );
  expect((await fetchUserRewards()).map(({ id, reward: { title } }) => [id, title])).toEqual([
    ['9', 'Nagroda - 2'],
    ['7', 'Nagroda - 1'],
  ]);
});

test('a server without the procedure gives the page from the table', async () => {
  server.mockImplementation(async (address) =>
    address.includes('claimed_reward')
      ? Response.json({ code: 'PGRST202', message: 'unknown' }, { status: 404 })
      : Response.json([{ ...reward(3), content: '<p>Dzień dobry</p>' }]),
  );
  expect(await fetchRewardById('3')).toMatchObject({ id: '3', content: '<p>Dzień dobry</p>', url: undefined });
});

test('a link that names no reward asks nobody', async () => {
  expect(await fetchRewardById('abc')).toBeNull();
  expect(server).not.toHaveBeenCalled();
});
