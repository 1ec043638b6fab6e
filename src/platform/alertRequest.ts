export type AlertRequest = {
  title: string;
  message: string;
  cancel: { text: string; onPress?: () => void };
  /** The action that can't be undone. */
  confirm: { text: string; onPress: () => void };
  onDismiss?: () => void;
};
