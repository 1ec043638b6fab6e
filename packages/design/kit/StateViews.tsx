// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const EmptyState: any = () => null;
export const ErrorState: any = () => null;
