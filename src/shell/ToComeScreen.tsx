export function ToComeScreen() {
  return null;
}
