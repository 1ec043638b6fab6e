export type AlertRequest = {
  title: string;
  message: string;
  cancel: { text: string; onPress?: () => void };
  /** The step that cannot be taken back. */
  confirm: { text: string; onPress: () => void };
  onDismiss?: () => void;
};
