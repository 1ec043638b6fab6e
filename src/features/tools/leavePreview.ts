import { endPreview } from '@/data/preview';
import { showSuccess } from '@/platform/toast';

export function leavePreview() {
  endPreview();
  showSuccess('Koniec podglądu: znowu Twoje dane');
}
