import {
  type Achievement,
  type AchievementRow,
  type AwardTier,
  toAchievement,
  toAwardKind,
  toAwardTier,
  type UnseenAward,
} from './award';
import { supabase } from './client';
import { type PartnerBenefit, type PartnerBenefitRow, toPartnerBenefit } from './partnerBenefit';
import type { ScenarioPayload } from './records';

/** A badge, reward or benefit, which may be unpublished. `awardedAt` is null if the user does not have it. */
export type AwardCatalogEntry = {
  kind: UnseenAward['kind'];
  id: string;
  slug: string | null;
  title: string;
  imageUrl: string | null;
  secret: boolean;
  tier: AwardTier | null;
  published: boolean;
  awardedAt: string | null;
  seenAt: string | null;
};

/** This type is written by hand, because the generated type does not allow null. */
type AwardCatalogRow = {
  kind: string;
  id: number;
  slug: string | null;
  title: string;
  image_url: string | null;
  visibility: string | null;
  tier: unknown;
  published: boolean;
  awarded_at: string | null;
  seen_at: string | null;
};

const toAwardCatalogEntry = (row: AwardCatalogRow): AwardCatalogEntry => ({
  kind: toAwardKind(row.kind),
  id: String(row.id),
  slug: row.slug ?? null,
  title: row.title,
  imageUrl: row.image_url || null,
  secret: row.visibility === 'secret',
  tier: toAwardTier(row.tier),
  published: row.published,
  awardedAt: row.awarded_at,
  seenAt: row.seen_at,
});

export async function fetchAwardCatalog(): Promise<AwardCatalogEntry[]> {
  const { data, error } = await supabase.rpc('dev_award_catalog');
  if (error) throw error;
  return (data ?? []).map(toAwardCatalogEntry);
}

/** Gives an award to the signed-in user, or takes it away. With `isUnseen`, the app presents it as a new award. */
export async function setAward(
  { kind, id }: Pick<AwardCatalogEntry, 'kind' | 'id'>,
  shouldHaveAward: boolean,
  isUnseen = false,
): Promise<void> {
  const { error } = await supabase.rpc('dev_set_award', {
    p_kind: kind,
    p_id: Number(id),
    p_awarded: shouldHaveAward,
    p_unseen: isUnseen,
  });
  if (error) throw error;
}

/** Returns the awards that a user with this plan history would have. */
export async function previewAwards(
  scenario: ScenarioPayload,
): Promise<{ achievements: Achievement[]; benefits: PartnerBenefit[] }> {
  const { data, error } = await supabase.rpc('dev_preview_achievements', { p_scenario: scenario });
  if (error) throw error;
  const previewResponse = data as { achievements?: AchievementRow[]; benefits?: PartnerBenefitRow[] } | null;
  return {
    achievements: (previewResponse?.achievements ?? []).map(toAchievement),
    benefits: (previewResponse?.benefits ?? []).map(toPartnerBenefit),
  };
}
