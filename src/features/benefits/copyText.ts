import { Share } from 'react-native';
import { copyToClipboard } from '@/platform/clipboard';

/** Copies the text to the clipboard. If that fails, opens the share sheet, so that the user can still send the text. */
export async function copyText(message: string): Promise<{ copied: boolean }> {
  try {
    await copyToClipboard(message);
    return { copied: true };
  } catch {
    // Sharing can fail too. No error message is needed then, because the text is still visible on the screen.
    await Share.share({ message }).catch(() => {});
    return { copied: false };
  }
}
