import { PlanBefore } from './components/PlanBefore';
import { PlanDone } from './components/PlanDone';
import { PlanInProgress } from './components/PlanInProgress';
import { PlanOverlays } from './components/PlanOverlays';
import type { PlanScreenProps } from './components/planProps';
import type { PlanProgressState } from './model/types';

export type { PlanScreenProps };

/** One plan: before she starts it, while she is doing it, and when it is done. */
export function PlanScreen(props: PlanScreenProps) {
  const { progress, starts } = props;
  return (
    <>
      {progress.kind === 'before' && <PlanBefore {...props} progress={progress} />}
      {progress.kind === 'inProgress' && (
        // Also a plan started over begins at its top, wherever she had scrolled to.
        <PlanInProgress key={`${progress.justStarted} ${starts}`} {...props} progress={progress} />
      )}
      {progress.kind === 'done' && <PlanDone {...props} progress={progress} />}
      <PlanOverlays
        {...props}
        plan={props.detail.plan}
        day={progress.kind === 'inProgress' ? progress.day : undefined}
        done={doneOf(progress)}
      />
    </>
  );
}

function doneOf(progress: PlanProgressState): number {
  if (progress.kind === 'inProgress') return progress.done;
  return progress.kind === 'done' ? progress.trainings : 0;
}
