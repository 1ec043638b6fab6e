import { PlanBefore } from './components/PlanBefore';
import { PlanDone } from './components/PlanDone';
import { PlanInProgress } from './components/PlanInProgress';
import { PlanOverlays } from './components/PlanOverlays';
import type { PlanScreenProps } from './components/planProps';
import type { PlanProgressState } from './model/types';

export type { PlanScreenProps };

/** The screen of a plan. It has different views before the start, while the plan is in progress, and after the end. */
export function PlanScreen(props: PlanScreenProps) {
  const { progress, startCount } = props;
  return (
    <>
      {progress.kind === 'before' && <PlanBefore {...props} progress={progress} />}
      {progress.kind === 'inProgress' && (
        // When the plan is restarted, the new key makes the screen scroll back to the top.
        <PlanInProgress key={`${progress.justStarted} ${startCount}`} {...props} progress={progress} />
      )}
      {progress.kind === 'done' && <PlanDone {...props} progress={progress} />}
      <PlanOverlays
        {...props}
        plan={props.detail.plan}
        day={progress.kind === 'inProgress' ? progress.day : undefined}
        done={getDoneTrainingCount(progress)}
      />
    </>
  );
}

function getDoneTrainingCount(progress: PlanProgressState): number {
  if (progress.kind === 'inProgress') return progress.done;
  return progress.kind === 'done' ? progress.trainings : 0;
}
