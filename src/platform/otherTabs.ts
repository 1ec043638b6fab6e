// A phone runs the application once.
export const tellOtherTabs = () => {};

export const onOtherTab = (_listener: () => void) => {};
