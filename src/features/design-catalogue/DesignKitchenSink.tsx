export function DesignKitchenSink() {
  return null;
}
