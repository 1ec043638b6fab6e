// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const Text: any = () => null;
export const FIT_MIN_SCALE: any = 0;
export const FIT_NAME_MIN_SCALE: any = 0;
