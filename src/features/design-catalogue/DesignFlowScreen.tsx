export function DesignFlowScreen() {
  return null;
}
