// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const PersonAvatar: any = () => null;
export const initials: any = () => null;
