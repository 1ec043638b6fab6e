import { ErrorState } from '@melvoras/design/kit';
import { links } from '@melvoras/design/words';
import { planGone } from '../model/copy';

export type PlanFailure =
  { kind: 'notFound'; onExit: () => void } | { kind: 'error'; onRetry: () => void; retrying: boolean };

export function PlanFailureState({ failure }: { failure: PlanFailure }) {
  if (failure.kind === 'error') return <ErrorState onRetry={failure.onRetry} busy={failure.retrying} />;
  return <ErrorState variant="notFound" message={planGone} exitLabel={links.seeAllPlans} onExit={failure.onExit} />;
}
