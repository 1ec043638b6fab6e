import { setStringAsync } from 'expo-clipboard';

/** Throws if the text could not be copied. */
export const copyToClipboard = async (text: string): Promise<void> => {
  await setStringAsync(text);
};
