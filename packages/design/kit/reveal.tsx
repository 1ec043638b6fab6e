// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const revealOffset: any = () => null;
export const REVEAL_ROOM: any = 0;
export const REVEAL_FIELD_ROOM: any = 0;
