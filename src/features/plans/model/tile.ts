import { planStateLine } from './catalog';
import { capitalise } from './copy';
import type { Plan } from './types';

type TileStatePill = { kind: 'inProgress' | 'done' | 'challenge' | 'new'; label: string };

/** Returns the badge that shows the plan's state on its picture. A plan that the user can simply start has no badge. */
export function tileStatePill(plan: Plan): TileStatePill | undefined {
  const { state } = plan;
  if (state.kind === 'available') return undefined;
  if (state.kind === 'done') return { kind: 'done', label: 'Ukończony' };
  if (state.kind === 'new') return { kind: 'new', label: 'Nowość' };
  if (state.kind === 'challenge' && !(state.day && state.total)) {
    return { kind: 'challenge', label: ['Wyzwanie', state.dates].filter(Boolean).join(' · ') };
  }
  return { kind: 'inProgress', label: planStateLine(plan) ?? '' };
}

/** Returns the finished fraction of the plan, from 0 to 1, or undefined when the user is not doing the plan. */
export function tileProgress({ state, trainings }: Plan): number | undefined {
  const getFraction = (doneCount: number, totalCount: number) =>
    Math.min(1, Math.max(0, doneCount / Math.max(1, totalCount)));
  if (state.kind === 'inProgress') {
    return trainings && state.done !== undefined
      ? getFraction(state.done, trainings)
      : getFraction(state.day, state.total);
  }
  return state.kind === 'challenge' && state.day && state.total ? getFraction(state.day, state.total) : undefined;
}

export const tileFacts = ({ level, duration, equipment }: Plan) =>
  [level, duration, capitalise(equipment)].filter(Boolean).join(' · ');

/** Returns the reward for finishing the plan, unless the user has already earned it. */
export const tileReward = ({ reward, state }: Plan) => (state.kind === 'done' ? undefined : reward);

export const tileAccessibilityLabel = (plan: Plan) =>
  [
    plan.title,
    `Prowadzi ${plan.trainer.name}`,
    plan.category,
    tileFacts(plan),
    tileReward(plan) && `Nagroda: ${plan.reward}`,
    tileStatePill(plan)?.label,
  ]
    .filter(Boolean)
    .join('. ');
