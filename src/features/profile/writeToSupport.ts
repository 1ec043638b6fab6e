import { openUrl } from '@/platform/links';
import { showError } from '@/platform/toast';
import { supportEmail } from './model/help';

/** Opens a new message to the support team in the user's mail app. */
export function writeToSupport(subject?: string) {
  const mailtoUrl = `mailto:${supportEmail}${subject ? `?subject=${encodeURIComponent(subject)}` : ''}`;
  openUrl(mailtoUrl).catch(() => showError(`Nie udało się otworzyć poczty. Napisz na ${supportEmail}`));
}
