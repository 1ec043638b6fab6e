import { Button, CelebrationBlock, Sheet, Text } from '@melvoras/design/kit';
import { screens } from '@melvoras/design/words';

type Props = {
  visible: boolean;
  /** Without a title, the sheet does not open. */
  rewardTitle?: string;
  onClose: () => void;
  onViewReward?: () => void;
};

const TITLE = 'Masz nową nagrodę';

/** Announces a reward that the user has just received. */
export const RewardClaimedModal = ({ visible, rewardTitle, onClose, onViewReward }: Props) => (
  <Sheet
    visible={visible && Boolean(rewardTitle)}
    label={TITLE}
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
    <CelebrationBlock title={TITLE} subtitle={rewardTitle}>
      <Text tone="ink">{`Znajdziesz ją w zakładce ${screens.benefits}, w sekcji "${screens.yourRewards}".`}</Text>
    </CelebrationBlock>
  </Sheet>
);
