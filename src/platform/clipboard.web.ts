/** Throws if the text could not be copied. `expo-clipboard` does not do that in a browser. */
export const copyToClipboard = async (text: string): Promise<void> => navigator.clipboard.writeText(text);
