// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const CodeInput: any = () => null;
