import { Button, Sheet } from '@melvoras/design/kit';

type ExitConfirmSheetProps = { visible: boolean; onStay: () => void; onExit: () => void };

export const ExitConfirmSheet = ({ visible, onStay, onExit }: ExitConfirmSheetProps) => (
  <Sheet
    visible={visible}
    title="Czy na pewno chcesz wyjść z transmisji?"
    onClose={onStay}
    footer={
      <>
        <Button onPress={onStay}>Zostań</Button>
        <Button variant="secondary" onPress={onExit}>
          Wyjdź
        </Button>
      </>
    }
  />
);
