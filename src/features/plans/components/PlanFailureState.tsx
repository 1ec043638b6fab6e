import { ErrorState } from '@melvoras/design/kit';
import { links } from '@melvoras/design/words';
import { planGone } from '../model/copy';

export type PlanFailure =
  { kind: 'notFound'; onExit: () => void } | { kind: 'error' | 'offline'; onRetry: () => void; retrying: boolean };

export function PlanFailureState({ failure }: { failure: PlanFailure }) {
  if (failure.kind === 'notFound') {
    return <ErrorState variant="notFound" message={planGone} exitLabel={links.seeAllPlans} onExit={failure.onExit} />;
  }
  return <ErrorState variant={failure.kind} onRetry={failure.onRetry} busy={failure.retrying} />;
}
