// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const Screen: any = () => null;
export const FOOTER_MAX_SHARE: any = 0;
export const useScreenScroll: any = () => null;
