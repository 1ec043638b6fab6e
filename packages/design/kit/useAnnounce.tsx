// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const useAnnounce: any = () => null;
export const shouldAnnounce: any = () => null;
