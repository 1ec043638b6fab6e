// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const TrainerAvatar: any = () => null;
export const TrainerBadge: any = () => null;
