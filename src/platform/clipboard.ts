import { setStringAsync } from 'expo-clipboard';

/** Fails when the text could not be copied. */
export const copyToClipboard = async (text: string): Promise<void> => {
  await setStringAsync(text);
};
