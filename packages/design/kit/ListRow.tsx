// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const ListRow: any = () => null;
export const listRowLabel: any = () => null;
