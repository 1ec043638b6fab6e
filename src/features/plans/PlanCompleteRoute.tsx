export function PlanCompleteRoute() {
  return null;
}
