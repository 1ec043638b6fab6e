import { Button, Sheet } from '@melvoras/design/kit';
import { actions } from '@melvoras/design/words';

type Props = {
  visible: boolean;
  /** Back to the training. */
  onCancel: () => void;
  onDismiss?: () => void;
  /** Leaves without saving. */
  onConfirm: () => void;
  onComplete: () => void;
  /** Whether a plan takes this training as done now. */
  canComplete?: boolean;
};

export function StopTrainingModal({ visible, onCancel, onDismiss, onConfirm, onComplete, canComplete = true }: Props) {
  return (
    <Sheet
      visible={visible}
      title="Jak chcesz skończyć ten trening?"
      onClose={onCancel}
      onDismiss={onDismiss}
      footer={
        <>
          {canComplete && <Button onPress={onComplete}>Zaznacz jako ukończony</Button>}
          <Button variant="secondary" onPress={onConfirm}>
            Nie zapisuj postępu
          </Button>
          <Button variant="text" onPress={onCancel}>
            {actions.backToTraining}
          </Button>
        </>
      }
    />
  );
}
