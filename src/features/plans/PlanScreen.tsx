import { PlanBefore } from './components/PlanBefore';
import { PlanDone } from './components/PlanDone';
import { PlanInProgress } from './components/PlanInProgress';
import { PlanOverlays } from './components/PlanOverlays';
import type { PlanScreenProps } from './components/planProps';
import type { PlanProgressState } from './model/types';

export type { PlanScreenProps };

/** The screen of one plan. It has a separate view before the start, while the plan is in progress, and at the end. */
export function PlanScreen(props: PlanScreenProps) {
  const { progress, startCount } = props;
  return (
    <>
      {progress.kind === 'before' && <PlanBefore {...props} progress={progress} />}
      {progress.kind === 'inProgress' && (
        // The key changes when the plan is restarted, so that the screen scrolls back to the top.
        <PlanInProgress key={`${progress.justStarted} ${startCount}`} {...props} progress={progress} />
      )}
      {progress.kind === 'done' && <PlanDone {...props} progress={progress} />}
      <PlanOverlays
        {...props}
        plan={props.detail.plan}
        day={progress.kind === 'inProgress' ? progress.day : undefined}
        done={getDoneCount(progress)}
      />
    </>
  );
}

function getDoneCount(progress: PlanProgressState): number {
  if (progress.kind === 'inProgress') return progress.done;
  return progress.kind === 'done' ? progress.trainings : 0;
}
