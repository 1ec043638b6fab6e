import {
  type Achievement,
  type AchievementRow,
  toAchievement,
  toUnseenAward,
  type UnseenAward,
  type UnseenAwardRow,
} from './award';
import { supabase } from './client';
import { type PartnerBenefit, type PartnerBenefitRow, toPartnerBenefit } from './partnerBenefit';

async function callAwardProcedure<T>(procedureName: string, procedureParams?: object): Promise<T | null> {
  const { data, error } = await supabase.rpc(procedureName, procedureParams);
  if (error) throw error;
  return data as T | null;
}

/** All badges and rewards, including those that the user has not earned yet. */
export const fetchAchievements = async (): Promise<Achievement[]> =>
  ((await callAwardProcedure<AchievementRow[]>('my_achievements')) ?? []).map(toAchievement);

export const fetchUnseenAwards = async (): Promise<UnseenAward[]> =>
  ((await callAwardProcedure<UnseenAwardRow[]>('my_unseen_awards')) ?? []).map(toUnseenAward);

export const fetchPartnerBenefits = async (): Promise<PartnerBenefit[]> =>
  ((await callAwardProcedure<PartnerBenefitRow[]>('partner_benefits_list')) ?? []).map(toPartnerBenefit);

/** Returns the number of awards that were not marked as seen before. */
export const markAwardsSeen = async (awardIds: string[]): Promise<number> =>
  (await callAwardProcedure<number>('mark_awards_seen', { p_award_ids: awardIds.map(Number) })) ?? 0;

/** Makes the server grant all awards that the user has earned. Returns the number of new awards. */
export const evaluateMyAwards = async (): Promise<number> =>
  (await callAwardProcedure<number>('evaluate_my_awards')) ?? 0;
