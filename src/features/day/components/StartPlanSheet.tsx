import { Button, Sheet, Text } from '@melvoras/design/kit';
import type { Program } from '@/data/records';
import { START_PLAN_TEXTS } from '../model/copy';

type StartPlanSheetProps = {
  program: Program;
  visible: boolean;
  busy: boolean;
  onClose: () => void;
  onStart: () => void;
};

/** Asks the user to confirm the start of a plan. */
export function StartPlanSheet({ program, visible, busy, onClose, onStart }: StartPlanSheetProps) {
  const { title, body } = START_PLAN_TEXTS[program.kind];
  return (
    <Sheet
      visible={visible}
      title={title(program.title)}
      onClose={onClose}
      footer={
        <>
          <Button loading={busy} onPress={onStart}>
            {START_PLAN_TEXTS.start}
          </Button>
          <Button variant="text" onPress={onClose}>
            {START_PLAN_TEXTS.notNow}
          </Button>
        </>
      }
    >
      <Text tone="secondary">{body}</Text>
    </Sheet>
  );
}
