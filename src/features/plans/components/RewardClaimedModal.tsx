import { Button, CelebrationBlock, Sheet, Text } from '@melvoras/design/kit';
import { screens } from '@melvoras/design/words';

type RewardClaimedModalProps = {
  visible: boolean;
  /** The sheet does not open without a title. */
  rewardTitle?: string;
  onClose: () => void;
  onViewReward?: () => void;
};

const SHEET_TITLE = 'Masz nową nagrodę';

/** Tells the user about a reward that they have just received. */
export const RewardClaimedModal = ({ visible, rewardTitle, onClose, onViewReward }: RewardClaimedModalProps) => (
  <Sheet
    visible={visible && Boolean(rewardTitle)}
    label={SHEET_TITLE}
    onClose={onClose}
    footer={
      <>
        {onViewReward && <Button onPress={onViewReward}>Zobacz nagrodę</Button>}
        <Button variant="text" onPress={onClose}>
          Zamknij
        </Button>
      </>
    }
  >
    <CelebrationBlock title={SHEET_TITLE} subtitle={rewardTitle}>
      <Text tone="ink">{`Znajdziesz ją w zakładce ${screens.benefits}, w sekcji "${screens.yourRewards}".`}</Text>
    </CelebrationBlock>
  </Sheet>
);
