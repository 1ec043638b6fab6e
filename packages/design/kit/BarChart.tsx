// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const BarChart: any = () => null;
export const barShare: any = () => null;
