/** Fails when the text could not be copied, which the package for phones never admits in a browser. */
export const copyToClipboard = async (text: string): Promise<void> => navigator.clipboard.writeText(text);
