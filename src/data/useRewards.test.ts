import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fetchRewardById, fetchUserRewards } from './useRewards';

const respond = vi.fn<(address: string) => Promise<Response>>();
beforeEach(() => {
  respond.mockReset();
  vi.stubGlobal('fetch', (address: unknown) => respond(String(address)));
});
afterEach(() => vi.unstubAllGlobals());

const reward = (id: number) => ({ id, title: `Nagroda – ${id}`, description: null, category: 'e-book' });
const createClaimRow = (id: number, reward_id: number) => ({ id, reward_id, claimed_at: '2026-12-30T10:00:00Z' });

test('returns the claimed rewards in their order, without deleted ones', async () => {
  respond.mockImplementation(async (address) =>
    Response.json(
      address.includes('user_rewards')
        ? [createClaimRow(9, 2), createClaimRow(8, 5), createClaimRow(7, 1)]
        : [reward(1), reward(2)],
    ),
  );
  expect((await fetchUserRewards()).map(({ id, reward: { title } }) => [id, title])).toEqual([
    ['9', 'Nagroda - 2'],
    ['7', 'Nagroda - 1'],
  ]);
});

test('reads the reward from the table when the database has no procedure for it', async () => {
  respond.mockImplementation(async (address) =>
    address.includes('claimed_reward')
      ? Response.json({ code: 'PGRST202', message: 'unknown' }, { status: 404 })
      : Response.json([{ ...reward(3), content: '<p>Dzień dobry</p>' }]),
  );
  expect(await fetchRewardById('3')).toMatchObject({ id: '3', content: '<p>Dzień dobry</p>', url: undefined });
});

test('sends no request for an invalid reward id', async () => {
  expect(await fetchRewardById('abc')).toBeNull();
  expect(respond).not.toHaveBeenCalled();
});
