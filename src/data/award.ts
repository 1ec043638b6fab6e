import { plainDashes } from './mapProgram';

/** 1 is bronze, 2 silver, 3 gold and 4 diamond. */
export type AwardTier = 1 | 2 | 3 | 4;

/** A badge or reward that users can earn. `awardedAt` is null until the user has earned it. */
export type Achievement = {
  kind: 'badge' | 'reward';
  id: string;
  title: string | null;
  description: string | null;
  howToEarn: string | null;
  imageUrl: string | null;
  /** Until the user has earned a secret award, the server does not send its text and image. */
  secret: boolean;
  sortOrder: number;
  tier: AwardTier | null;
  awardedAt: string | null;
};

/** An award that the user has earned, but that the app has not shown to them yet. */
export type UnseenAward = {
  /** Id of the award that this user got. `targetId` is the id of the badge, reward or benefit itself. */
  awardId: string;
  kind: 'badge' | 'reward' | 'benefit';
  targetId: string;
  title: string;
  description: string;
  imageUrl: string | null;
  awardedAt: string;
};

/** This type is written by hand, because the generated type does not allow null. */
export type AchievementRow = {
  kind: string;
  id: number;
  title: string | null;
  description: string | null;
  how_to_earn: string | null;
  image_url: string | null;
  visibility: string | null;
  sort_order: number;
  tier: unknown;
  awarded_at: string | null;
};

/** This type is written by hand, because the generated type does not allow null. */
export type UnseenAwardRow = {
  award_id: number;
  kind: string;
  target_id: number;
  title: string | null;
  description: string | null;
  image_url: string | null;
  awarded_at: string;
};

const replaceLongDashes = (text: string | null | undefined) => (text == null ? null : plainDashes(text));

export const toAwardTier = (tier: unknown): AwardTier | null =>
  tier === 1 || tier === 2 || tier === 3 || tier === 4 ? tier : null;

export const toAwardKind = (kind: string): UnseenAward['kind'] =>
  kind === 'reward' || kind === 'benefit' ? kind : 'badge';

export const toAchievement = (row: AchievementRow): Achievement => ({
  kind: row.kind === 'reward' ? 'reward' : 'badge',
  id: String(row.id),
  title: replaceLongDashes(row.title),
  description: replaceLongDashes(row.description),
  howToEarn: replaceLongDashes(row.how_to_earn),
  imageUrl: row.image_url || null,
  secret: row.visibility === 'secret',
  sortOrder: row.sort_order,
  tier: toAwardTier(row.tier),
  awardedAt: row.awarded_at,
});

export const toUnseenAward = (row: UnseenAwardRow): UnseenAward => ({
  awardId: String(row.award_id),
  kind: toAwardKind(row.kind),
  targetId: String(row.target_id),
  title: plainDashes(row.title ?? ''),
  description: plainDashes(row.description ?? ''),
  imageUrl: row.image_url || null,
  awardedAt: row.awarded_at,
});
