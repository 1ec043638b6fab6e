export function AuthLayout() {
  return null;
}
