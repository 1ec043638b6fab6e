import type { ActiveProgramView, Program, ProgramCategory, ProgramHistoryEntry } from '@/data/records';
import { dateLabel } from './copy';
import { programToPlan } from './planMapping';
import type { Plan, PlanState } from './types';

export const ALL_KINDS = 'Wszystkie';

export type PlanKind = { name: string; detail: string };

export const EVERY_KIND: PlanKind = { name: ALL_KINDS, detail: 'Każdy plan, od najprostszych' };

/** `trainer` is the name of a trainer, or null for all trainers. `kind` is the name of a kind, or `ALL_KINDS`. */
type PlanFilter = { trainer: string | null; kind: string };

const STATE_ORDER: PlanState['kind'][] = ['inProgress', 'challenge', 'new', 'available', 'done'];
const STARTERS_MAX = 3;

const polishCollator = new Intl.Collator('pl');
const compareByTitle = (a: Plan, b: Plan) => polishCollator.compare(a.title, b.title);
const getStateRank = ({ state }: Plan) => STATE_ORDER.indexOf(state.kind);

/** Sorts plans by state, then by title. Plans in progress come first, finished plans last. */
export const sortPlans = (plans: Plan[]) =>
  [...plans].sort((a, b) => getStateRank(a) - getStateRank(b) || compareByTitle(a, b));

/** Divides the plans into the sections of the catalogue. Every plan is in exactly one section. */
export function catalogSections(plans: Plan[]) {
  const inProgress = plans.filter(({ state }) => state.kind === 'inProgress');
  const challenges = plans.filter(({ state }) => state.kind === 'challenge');

  const notStarted = plans.filter(({ state }) => state.kind === 'available' || state.kind === 'new');
  const beginnerPlans = notStarted.filter(({ free, level }) => !free && level === 'Początkujący').sort(compareByTitle);
  // A user who is already doing a paid plan needs no suggestions for a first plan.
  const starters = inProgress.every(({ free }) => free)
    ? [...notStarted.filter(({ free }) => free), ...beginnerPlans].slice(0, STARTERS_MAX)
    : [];

  const plansInSections = new Set([...inProgress, ...challenges, ...starters]);
  const others = plans.filter((plan) => !plansInSections.has(plan)).sort(compareByTitle);
  const isDone = ({ state }: Plan) => state.kind === 'done';
  const all = [...others.filter((plan) => !isDone(plan)), ...others.filter(isDone)];
  return { inProgress, starters, challenges, all };
}

const isOfKind = (plan: Plan, kind: string) => kind === ALL_KINDS || plan.category === kind;

export const filterPlans = (plans: Plan[], { trainer, kind }: PlanFilter) =>
  plans.filter((plan) => (!trainer || plan.trainer.name === trainer) && isOfKind(plan, kind));

/** Returns a plan to suggest when no plan matches the filter: by the same trainer, else of the same kind, else any. */
export function nearestPlan(plans: Plan[], { trainer, kind }: PlanFilter): Plan | undefined {
  const candidates = sortPlans(plans).filter(({ state }) => state.kind !== 'done');
  return (
    candidates.find((plan) => plan.trainer.name === trainer) ??
    candidates.find(({ category }) => category === kind) ??
    candidates[0]
  );
}

export function emptyFilterText({ trainer, kind }: PlanFilter): string {
  const ofKind = kind === ALL_KINDS ? '' : ` z rodzaju ${kind}`;
  if (trainer) return `${trainer} nie ma jeszcze planu${ofKind}.`;
  return ofKind ? `Nie mamy jeszcze planu${ofKind}.` : 'Plany pojawią się tu wkrótce. Zajrzyj później.';
}

/**
 * Returns the state "done" for a plan that the user has finished before, unless they are doing it again.
 * A finished run does not count if the user has quit it.
 */
export function completedPlanState(
  programId: string,
  history: ProgramHistoryEntry[],
  isActive: boolean,
): PlanState | undefined {
  if (isActive) return undefined;
  const completionTimes = history
    .filter((run) => run.programId === programId && run.completedAt && !run.deactivatedAt)
    .map(({ completedAt }) => Date.parse(completedAt ?? ''));
  return completionTimes.length > 0
    ? { kind: 'done', date: dateLabel(new Date(Math.max(...completionTimes))) }
    : undefined;
}

/** Returns every published plan together with the user's progress in it. */
export function buildCatalogPlans(
  programs: Program[],
  activeRuns: ActiveProgramView[],
  history: ProgramHistoryEntry[],
  now: number,
): Plan[] {
  const runByProgramId = new Map(activeRuns.map((run) => [run.program.id, run]));
  return programs.map((program) => {
    const run = runByProgramId.get(program.id);
    const plan = programToPlan(program, run, now);
    return { ...plan, state: completedPlanState(program.id, history, run !== undefined) ?? plan.state };
  });
}

/** Returns the kinds that have at least one plan, in the order of the categories. `EVERY_KIND` comes first. */
export function getCatalogKinds(plans: Plan[], categories: ProgramCategory[]): PlanKind[] {
  const usedKinds = new Set(plans.map(({ category }) => category));
  const orderedKinds = categories.map(({ name }) => name).filter((name) => usedKinds.has(name));
  return [EVERY_KIND, ...[...new Set([...orderedKinds, ...usedKinds])].map((name) => ({ name, detail: '' }))];
}

/** Describes the user's progress in a plan in one line. */
export function planStateLine({ state, trainings }: Plan): string | undefined {
  if (state.kind === 'inProgress') {
    const countsTrainings = trainings && state.done !== undefined;
    return countsTrainings
      ? `W trakcie · ${state.done} z ${trainings} treningów`
      : `W trakcie · Dzień ${state.day} z ${state.total}`;
  }
  if (state.kind === 'challenge') {
    const isParticipant = state.day && state.total;
    return isParticipant
      ? `Bierzesz udział · Dzień ${state.day} z ${state.total}`
      : `Wyzwanie na żywo · ${state.dates}`;
  }
  return state.kind === 'done' ? `Ukończony ✓ ${state.date}` : undefined;
}
