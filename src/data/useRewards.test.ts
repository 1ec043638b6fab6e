import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fetchRewardById, fetchUserRewards } from './useRewards';

const respondToUrl = vi.fn<(url: string) => Promise<Response>>();
beforeEach(() => {
  respondToUrl.mockReset();
  vi.stubGlobal('fetch', (url: unknown) => respondToUrl(String(url)));
});
afterEach(() => vi.unstubAllGlobals());

const createRewardRow = (id: number) => ({ id, title: `Nagroda – ${id}`, description: null, category: 'e-book' });
const createClaimRow = (id: number, reward_id: number) => ({ id, reward_id, claimed_at: '2026-12-30T10:00:00Z' });

test('returns the claimed rewards in the order of the server, without deleted rewards', async () => {
  respondToUrl.mockImplementation(async (url) =>
    Response.json(
      url.includes('user_rewards')
        ? [createClaimRow(9, 2), createClaimRow(8, 5), createClaimRow(7, 1)]
        : [createRewardRow(1), createRewardRow(2)],
    ),
  );
  expect((await fetchUserRewards()).map(({ id, reward: { title } }) => [id, title])).toEqual([
    ['9', 'Nagroda - 2'],
    ['7', 'Nagroda - 1'],
  ]);
});

test('loads a reward from its table when the database has no procedure for this', async () => {
  respondToUrl.mockImplementation(async (url) =>
    url.includes('claimed_reward')
      ? Response.json({ code: 'PGRST202', message: 'unknown' }, { status: 404 })
      : Response.json([{ ...createRewardRow(3), content: '<p>Dzień dobry</p>' }]),
  );
  expect(await fetchRewardById('3')).toMatchObject({ id: '3', content: '<p>Dzień dobry</p>', url: undefined });
});

test('sends no request for an invalid reward id', async () => {
  expect(await fetchRewardById('abc')).toBeNull();
  expect(respondToUrl).not.toHaveBeenCalled();
});
