// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const Logo: any = () => null;
export const Heart: any = () => null;
