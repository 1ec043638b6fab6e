import type { UnseenAward } from '@/data/award';
import type { AwardCatalogEntry } from '@/data/devAwards';

let kept: UnseenAward[] | null = null;

/** For the celebration's own screen, which takes them once. */
export function setAwardPreview(awards: UnseenAward[]) {
  kept = awards.length > 0 ? awards : null;
}

export function takeAwardPreview(): UnseenAward[] | null {
  const awards = kept;
  kept = null;
  return awards;
}

export const toPreviewAward = ({ kind, id, title, imageUrl }: AwardCatalogEntry, index: number): UnseenAward => ({
  awardId: `preview-${kind}-${id}-${index}`,
  kind,
  targetId: id,
  title,
  description: '',
  imageUrl,
  awardedAt: new Date().toISOString(),
});
