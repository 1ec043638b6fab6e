// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const Checkbox: any = () => null;
export const ConsentRow: any = () => null;
export const CHECKBOX_BOX: any = 0;
export const checkboxLayout: any = () => null;
