// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const HeroPhoto: any = () => null;
export const SMALL_SCREEN_HEIGHT: any = 0;
