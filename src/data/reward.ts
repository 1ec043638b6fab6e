import { plainDashes } from './mapProgram';

export type Reward = {
  id: string;
  title: string;
  description: string;
  imageUrl: string;
  category: string;
  isAvailable: boolean;
  /** The address of the reward's page. */
  url?: string;
  /** The reward's page itself, as HTML. */
  content?: string;
};

/** A reward that she has claimed. */
export type UserReward = { id: string; rewardId: string; claimedAt: string; reward: Reward };

export type RewardRow = {
  id: number;
  title: string | null;
  description: string | null;
  image_url: string;
  category: string | null;
  is_available: boolean;
  url?: string | null;
  content?: string | null;
};

/** What a procedure answers when it has claimed a reward for her. */
export type ClaimedRewardRow = { user_reward: { id: number; claimed_at: string }; reward: RewardRow };

export const mapReward = (row: RewardRow): Reward => ({
  id: String(row.id),
  title: plainDashes(row.title ?? ''),
  description: plainDashes(row.description ?? ''),
  imageUrl: row.image_url,
  category: plainDashes(row.category ?? ''),
  isAvailable: row.is_available,
  url: row.url ?? undefined,
  content: row.content == null ? undefined : plainDashes(row.content),
});
