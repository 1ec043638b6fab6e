export function redirectSystemPath({ path }: { path: string; initial: boolean }): string | null {
  return path;
}
