// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const Pressable: any = () => null;
export const PRESS_DELAY_MS: any = 0;
