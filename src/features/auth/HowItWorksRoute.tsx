export function HowItWorksRoute() {
  return null;
}
