export function PlanQuestionRoute() {
  return null;
}
