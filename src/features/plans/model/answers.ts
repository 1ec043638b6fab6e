import { sortPlans } from './catalog';
import type { Plan } from './types';

export type AnswerKey = 'start' | 'strength' | 'burn' | 'belly' | 'stretch';

export type Answer = {
  key: AnswerKey;
  title: string;
  detail: string;
  /** Heading above the plans that match. */
  results: string;
  matches: (plan: Plan) => boolean;
};

const isOfKind =
  (...kinds: string[]) =>
  ({ category }: Plan) =>
    kinds.includes(category);

/** The answers to "Od czego chcesz rozpocząć?" (What do you want to start with?). */
export const ANSWERS: Answer[] = [
  {
    key: 'start',
    title: 'Spokojnie, od podstaw',
    detail: 'Krótkie treningi dla początkujących',
    results: 'Plany na spokojny start',
    matches: ({ level, state }) => level === 'Początkujący' && state.kind !== 'challenge',
  },
  {
    key: 'strength',
    title: 'Siła i pośladki',
    detail: 'Ujędrnianie, z matą albo gumą',
    results: 'Plany na siłę i pośladki',
    matches: isOfKind('Siła', 'Pośladki'),
  },
  {
    key: 'burn',
    title: 'Spalanie i kondycja',
    detail: 'Więcej ruchu, szybsze tempo',
    results: 'Plany na spalanie i kondycję',
    matches: isOfKind('Spalanie'),
  },
  {
    key: 'belly',
    title: 'Brzuch',
    detail: 'Mięśnie brzucha i pleców',
    results: 'Plany na brzuch',
    matches: isOfKind('Brzuch'),
  },
  {
    key: 'stretch',
    title: 'Rozciąganie',
    detail: 'Spokojnie, na gibkość, po 10-15 minut',
    results: 'Plany z rozciąganiem',
    matches: isOfKind('Rozciąganie'),
  },
];

/** Returns only the answers that match at least one plan. */
export const answersFor = (plans: Plan[]) => ANSWERS.filter(({ matches }) => plans.some(matches));

export function plansForAnswer(plans: Plan[], key: AnswerKey): Plan[] {
  const answer = ANSWERS.find((candidate) => candidate.key === key);
  return answer ? sortPlans(plans.filter(answer.matches)) : [];
}
