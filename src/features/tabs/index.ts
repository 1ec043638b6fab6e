export { type BottomMode, listBottomPadding, useListBottomPadding } from './listBottomPadding';
export { TabBarPreview, TabDock } from './TabDock';
export { TAB_BAR_ITEMS, TAB_ITEMS, type TabItem } from './tabItems';
