import { Button, Sheet } from '@melvoras/design/kit';
import { actions } from '@melvoras/design/words';

type StopTrainingModalProps = {
  visible: boolean;
  /** Returns to the training. */
  onCancel: () => void;
  onDismiss?: () => void;
  /** Leaves the training without saving it. */
  onConfirm: () => void;
  /** Saves the training as completed. */
  onComplete: () => void;
  /** False if the training wouldn't count towards a plan now. The button that marks it as completed is then hidden. */
  canComplete?: boolean;
};

/** Asks the user how to end a training that has already started. */
export function StopTrainingModal({
  visible,
  onCancel,
  onDismiss,
  onConfirm,
  onComplete,
  canComplete = true,
}: StopTrainingModalProps) {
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
