// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const UndoBar: any = () => null;
export const UNDO_DURATION: any = 0;
