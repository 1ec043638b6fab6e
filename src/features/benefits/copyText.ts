import { setStringAsync } from 'expo-clipboard';
import { Share } from 'react-native';

/** Copies a text. Where nothing can be copied, she may send it to herself or to another application. */
export async function copyText(message: string): Promise<{ copied: boolean }> {
  try {
    await setStringAsync(message);
    return { copied: true };
  } catch {
    // Also where there is nothing to share with: the text still stands before her.
    await Share.share({ message }).catch(() => {});
    return { copied: false };
  }
}
