// biome-ignore-all lint/suspicious/noExplicitAny: a placeholder until the component lands
export const ClassicTabBar: any = () => null;
export const CLASSIC_TAB_HEIGHT: any = 0;
export const TabsPreview: any = () => null;
export const TAB_LABEL_SIZE: any = 0;
