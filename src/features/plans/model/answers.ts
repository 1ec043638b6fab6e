import { sortPlans } from './catalog';
import type { Plan } from './types';

export type AnswerKey = 'start' | 'strength' | 'burn' | 'belly' | 'stretch';

export type Answer = {
  key: AnswerKey;
  title: string;
  detail: string;
  /** Over the plans that fit. */
  results: string;
  fits: (plan: Plan) => boolean;
};

const ofKind =
  (...kinds: string[]) =>
  ({ category }: Plan) =>
    kinds.includes(category);

/** "Od czego chcesz rozpocząć?" */
export const ANSWERS: Answer[] = [
  {
    key: 'start',
    title: 'Spokojnie, od podstaw',
    detail: 'Krótkie treningi dla początkujących',
    results: 'Plany na spokojny start',
    fits: ({ level, state }) => level === 'Początkujący' && state.kind !== 'challenge',
  },
  {
    key: 'strength',
    title: 'Siła i pośladki',
    detail: 'Ujędrnianie, z matą albo gumą',
    results: 'Plany na siłę i pośladki',
    fits: ofKind('Siła', 'Pośladki'),
  },
  {
    key: 'burn',
    title: 'Spalanie i kondycja',
    detail: 'Więcej ruchu, szybsze tempo',
    results: 'Plany na spalanie i kondycję',
    fits: ofKind('Spalanie'),
  },
  {
    key: 'belly',
    title: 'Brzuch',
    detail: 'Mięśnie brzucha i pleców',
    results: 'Plany na brzuch',
    fits: ofKind('Brzuch'),
  },
  {
    key: 'stretch',
    title: 'Rozciąganie',
    detail: 'Spokojnie, na gibkość, po 10-15 minut',
    results: 'Plany z rozciąganiem',
    fits: ofKind('Rozciąganie'),
  },
];

/** Only the answers that lead to a plan. */
export const answersFor = (plans: Plan[]) => ANSWERS.filter(({ fits }) => plans.some(fits));

export function plansForAnswer(plans: Plan[], key: AnswerKey): Plan[] {
  const answer = ANSWERS.find((one) => one.key === key);
  return answer ? sortPlans(plans.filter(answer.fits)) : [];
}
