export function DesignStoryScreen() {
  return null;
}
