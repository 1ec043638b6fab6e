export function BravoRoute() {
  return null;
}
