// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const StepRow: any = () => null;
export const ROW_MIN: any = 0;
