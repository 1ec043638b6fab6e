import type { Tables } from './database.types';
import { plainDashes } from './mapProgram';

export type Reward = {
  id: string;
  title: string;
  description: string;
  imageUrl: string;
  category: string;
  isAvailable: boolean;
  /** URL of the page that shows the reward. */
  url?: string;
  /** HTML that is shown instead, if the reward has no URL. */
  content?: string;
};

/** A reward that the user has claimed. `id` identifies the claim, not the reward. */
export type UserReward = { id: string; rewardId: string; claimedAt: string; reward: Reward };

/** Only users who have the reward can read `url` and `content`. */
export type RewardRow = Omit<Tables<'rewards'>, 'visibility' | 'url' | 'content'> & {
  url?: string | null;
  content?: string | null;
};

/** The part of a server response that contains the reward for starting or finishing a plan. */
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
