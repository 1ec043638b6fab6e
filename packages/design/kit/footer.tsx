// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const footerInset: any = () => null;
export const useFooterInset: any = () => null;
