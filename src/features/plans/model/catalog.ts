import type { ActiveProgramView, Program, ProgramCategory, ProgramHistoryEntry } from '@/data/records';
import { dateLabel } from './copy';
import { programToPlan } from './planMapping';
import type { Plan, PlanState } from './types';

export const ALL_KINDS = 'Wszystkie';

export type PlanKind = { name: string; detail: string };

export const EVERY_KIND: PlanKind = { name: ALL_KINDS, detail: 'Każdy plan, od najprostszych' };

/** `trainer` is a name; null means everybody. */
type PlanFilter = { trainer: string | null; kind: string };

const STATE_ORDER: PlanState['kind'][] = ['inProgress', 'challenge', 'new', 'available', 'done'];
const STARTERS_MAX = 3;

const polish = new Intl.Collator('pl');
const byTitle = (a: Plan, b: Plan) => polish.compare(a.title, b.title);
const stateRank = ({ state }: Plan) => STATE_ORDER.indexOf(state.kind);

/** Her own plans first, those she has finished last. */
export const sortPlans = (plans: Plan[]) => [...plans].sort((a, b) => stateRank(a) - stateRank(b) || byTitle(a, b));

/** The sections of the catalogue; every plan stands in one of them. */
export function catalogSections(plans: Plan[]) {
  const inProgress = plans.filter(({ state }) => state.kind === 'inProgress');
  const challenges = plans.filter(({ state }) => state.kind === 'challenge');

  const notStarted = plans.filter(({ state }) => state.kind === 'available' || state.kind === 'new');
  const forBeginners = notStarted.filter(({ free, level }) => !free && level === 'Początkujący').sort(byTitle);
  // Who pays for a plan already has found her start.
  const starters = inProgress.every(({ free }) => free)
    ? [...notStarted.filter(({ free }) => free), ...forBeginners].slice(0, STARTERS_MAX)
    : [];

  const shown = new Set([...inProgress, ...challenges, ...starters]);
  const others = plans.filter((plan) => !shown.has(plan)).sort(byTitle);
  const isDone = ({ state }: Plan) => state.kind === 'done';
  const all = [...others.filter((plan) => !isDone(plan)), ...others.filter(isDone)];
  return { inProgress, starters, challenges, all };
}

const isOfKind = (plan: Plan, kind: string) => kind === ALL_KINDS || plan.category === kind;

export const filterPlans = (plans: Plan[], { trainer, kind }: PlanFilter) =>
  plans.filter((plan) => (!trainer || plan.trainer.name === trainer) && isOfKind(plan, kind));

/** What to suggest when no plan passes the filter. */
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

/** A plan that she finished stays marked until she starts it again; a finished run that she left does not count. */
export function completedPlanState(
  programId: string,
  history: ProgramHistoryEntry[],
  isActive: boolean,
): PlanState | undefined {
  if (isActive) return undefined;
  const times = history
    .filter((run) => run.programId === programId && run.completedAt && !run.deactivatedAt)
    .map(({ completedAt }) => Date.parse(completedAt ?? ''));
  return times.length > 0 ? { kind: 'done', date: dateLabel(new Date(Math.max(...times))) } : undefined;
}

/** Every published plan with her place in it. */
export function catalogPlans(
  programs: Program[],
  active: ActiveProgramView[],
  history: ProgramHistoryEntry[],
  now: number,
): Plan[] {
  const runs = new Map(active.map((run) => [run.program.id, run]));
  return programs.map((program) => {
    const run = runs.get(program.id);
    const plan = programToPlan(program, run, now);
    return { ...plan, state: completedPlanState(program.id, history, run !== undefined) ?? plan.state };
  });
}

/** The kinds that have a plan, in the order of the categories. */
export function catalogKinds(plans: Plan[], categories: ProgramCategory[]): PlanKind[] {
  const used = new Set(plans.map(({ category }) => category));
  const listed = categories.map(({ name }) => name).filter((name) => used.has(name));
  return [EVERY_KIND, ...[...new Set([...listed, ...used])].map((name) => ({ name, detail: '' }))];
}

/** The one line that says where she stands with a plan. */
export function planStateLine({ state, trainings }: Plan): string | undefined {
  if (state.kind === 'inProgress') {
    const ofTrainings = trainings && state.done !== undefined;
    return ofTrainings
      ? `W trakcie · ${state.done} z ${trainings} treningów`
      : `W trakcie · Dzień ${state.day} z ${state.total}`;
  }
  if (state.kind === 'challenge') {
    const takesPart = state.day && state.total;
    return takesPart ? `Bierzesz udział · Dzień ${state.day} z ${state.total}` : `Wyzwanie na żywo · ${state.dates}`;
  }
  return state.kind === 'done' ? `Ukończony ✓ ${state.date}` : undefined;
}
