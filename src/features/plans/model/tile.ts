import { planStateLine } from './catalog';
import { capitalised } from './copy';
import type { Plan } from './types';

type TilePill = { kind: 'inProgress' | 'done' | 'challenge' | 'new'; label: string };

/** What the pill over the picture says; a plan that she could just start has none. */
export function tileStatePill(plan: Plan): TilePill | undefined {
  const { state } = plan;
  if (state.kind === 'available') return undefined;
  if (state.kind === 'done') return { kind: 'done', label: 'Ukończony' };
  if (state.kind === 'new') return { kind: 'new', label: 'Nowość' };
  if (state.kind === 'challenge' && !(state.day && state.total)) {
    return { kind: 'challenge', label: ['Wyzwanie', state.dates].filter(Boolean).join(' · ') };
  }
  return { kind: 'inProgress', label: planStateLine(plan) ?? '' };
}

/** The share of the plan that she has done, from 0 to 1. */
export function tileProgress({ state, trainings }: Plan): number | undefined {
  const share = (value: number, total: number) => Math.min(1, Math.max(0, value / Math.max(1, total)));
  if (state.kind === 'inProgress') {
    return trainings && state.done !== undefined ? share(state.done, trainings) : share(state.day, state.total);
  }
  return state.kind === 'challenge' && state.day && state.total ? share(state.day, state.total) : undefined;
}

export const tileFacts = ({ level, duration, equipment }: Plan) =>
  [level, duration, capitalised(equipment)].filter(Boolean).join(' · ');

/** The reward is news only until she has earned it. */
export const tileReward = ({ reward, state }: Plan) => (state.kind === 'done' ? undefined : reward);

export const tileLabel = (plan: Plan) =>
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
