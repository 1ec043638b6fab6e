import { sortPlans } from './catalog';
import type { Plan } from './types';

export type StartGoalKey = 'start' | 'strength' | 'burn' | 'belly' | 'stretch';

export type StartGoalAnswer = {
  key: StartGoalKey;
  title: string;
  detail: string;
  /** Heading above the plans that match this answer. */
  results: string;
  matchesPlan: (plan: Plan) => boolean;
};

const hasCategory =
  (...categories: string[]) =>
  ({ category }: Plan) =>
    categories.includes(category);

/** The possible answers to the question "Od czego chcesz rozpocząć?" (What do you want to start with?). */
export const ANSWERS: StartGoalAnswer[] = [
  {
    key: 'start',
    title: 'Spokojnie, od podstaw',
    detail: 'Krótkie treningi dla początkujących',
    results: 'Plany na spokojny start',
    matchesPlan: ({ level, state }) => level === 'Początkujący' && state.kind !== 'challenge',
  },
  {
    key: 'strength',
    title: 'Siła i pośladki',
    detail: 'Ujędrnianie, z matą albo gumą',
    results: 'Plany na siłę i pośladki',
    matchesPlan: hasCategory('Siła', 'Pośladki'),
  },
  {
    key: 'burn',
    title: 'Spalanie i kondycja',
    detail: 'Więcej ruchu, szybsze tempo',
    results: 'Plany na spalanie i kondycję',
    matchesPlan: hasCategory('Spalanie'),
  },
  {
    key: 'belly',
    title: 'Brzuch',
    detail: 'Mięśnie brzucha i pleców',
    results: 'Plany na brzuch',
    matchesPlan: hasCategory('Brzuch'),
  },
  {
    key: 'stretch',
    title: 'Rozciąganie',
    detail: 'Spokojnie, na gibkość, po 10-15 minut',
    results: 'Plany z rozciąganiem',
    matchesPlan: hasCategory('Rozciąganie'),
  },
];

/** Returns only the answers that match at least one plan. */
export const answersFor = (plans: Plan[]) => ANSWERS.filter(({ matchesPlan }) => plans.some(matchesPlan));

export function plansForAnswer(plans: Plan[], goalKey: StartGoalKey): Plan[] {
  const answer = ANSWERS.find((candidateAnswer) => candidateAnswer.key === goalKey);
  return answer ? sortPlans(plans.filter(answer.matchesPlan)) : [];
}
