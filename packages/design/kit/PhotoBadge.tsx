// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const PhotoBadge: any = () => null;
export const PHOTO_BADGE: any = 0;
export const PLAN_BADGE_ICON: any = 0;
export const PLAN_BADGE_TONE: any = 0;
