export function ActivePlanRoute() {
  return null;
}
