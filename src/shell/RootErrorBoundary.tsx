export function RootErrorBoundary() {
  return null;
}
