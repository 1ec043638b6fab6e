import { Alert } from 'react-native';
import type { AlertRequest } from './alertRequest';

/** Shows a dialog of the operating system over the current screen. */
export function showAlert({ title, message, cancel, confirm, onDismiss }: AlertRequest) {
  Alert.alert(
    title,
    message,
    [
      { ...cancel, style: 'cancel' },
      { ...confirm, style: 'destructive' },
    ],
    { cancelable: true, onDismiss },
  );
}

/** Always null on Android, where the system shows the dialog. */
export const useAlertRequest = (): AlertRequest | null => null;

export const closeAlert = () => {};
