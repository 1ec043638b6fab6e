// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const normalizeCode: any = () => null;
export const codeFieldMaxLength: any = () => null;
