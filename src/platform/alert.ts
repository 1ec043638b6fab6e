import { Alert } from 'react-native';
import type { AlertRequest } from './alertRequest';

/** A question of the system over whatever is on screen. */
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

/** The system draws it here. */
export const useAlertRequest = (): AlertRequest | null => null;

export const closeAlert = () => {};
