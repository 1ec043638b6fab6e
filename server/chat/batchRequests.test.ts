/*
 * Passes 1,001 inputs to one batching function in the same tick, and checks the results and the
 * batch sizes.
 */
import { expect, test } from 'vitest';
import { batchRequests } from './batchRequests.ts';

test('sends the requests of 1,001 users in three batches, then no more, and returns each user their own result', async () => {
  const batchSizes: number[] = [];
  const fetchName = batchRequests(async (userIds: number[]) => {
    batchSizes.push(userIds.length);
    await new Promise((resolve) => setTimeout(resolve, 1));
    return userIds.map((userId) => `user ${userId}`);
  });
  const userIds = Array.from({ length: 1001 }, (_, userId) => userId);
  expect(await Promise.all(userIds.map(fetchName))).toEqual(userIds.map((userId) => `user ${userId}`));
  // All inputs queue up during the first delay, so they leave as 500, 500 and 1.
  expect(batchSizes).toEqual([500, 500, 1]);
});
