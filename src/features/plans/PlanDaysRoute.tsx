export function PlanDaysRoute() {
  return null;
}
