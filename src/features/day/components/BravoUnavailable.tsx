import { Button, Text } from '@melvoras/design/kit';
import { BACK_TO_PLAN, BRAVO_UNAVAILABLE, type BravoUnavailableState, RETRY } from '../model/copy';
import { QuietPage } from './QuietPage';

type Props = {
  state: BravoUnavailableState;
  onRetry: () => void;
  onBackToPlan: () => void;
  onClose: () => void;
};

/** A finished training that cannot be saved, and why. */
export function BravoUnavailable({ state, onRetry, onBackToPlan, onClose }: Props) {
  const { title, message } = BRAVO_UNAVAILABLE[state];
  const failed = state === 'loadError';
  return (
    <QuietPage
      onClose={onClose}
      footer={<Button onPress={failed ? onRetry : onBackToPlan}>{failed ? RETRY : BACK_TO_PLAN}</Button>}
    >
      <Text variant="title2" role="heading">
        {title}
      </Text>
      <Text tone="secondary" role={state === 'loading' ? undefined : 'alert'}>
        {message}
      </Text>
    </QuietPage>
  );
}
