export function TabsLayout() {
  return null;
}
