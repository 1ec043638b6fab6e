// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const Link: any = () => null;
export const InlineLink: any = () => null;
