import { Share } from 'react-native';
import { copyToClipboard } from '@/platform/clipboard';

/** Copies a text. Where nothing can be copied, she may send it to herself or to another application. */
export async function copyText(message: string): Promise<{ copied: boolean }> {
  try {
    await copyToClipboard(message);
    return { copied: true };
  } catch {
    // Also where there is nothing to share with: the text still stands before her.
    await Share.share({ message }).catch(() => {});
    return { copied: false };
  }
}
