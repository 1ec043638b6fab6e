import { appLinkTarget, setPendingAppLink } from '@/navigation/appLinks';

/** Keeps the router where it is when a link of ours comes in: the link waits for `AppLinkHost`. */
export function redirectSystemPath({ path, initial }: { path: string; initial: boolean }): string | null {
  try {
    const target = appLinkTarget(path);
    if (!target) return path;
    setPendingAppLink(target);
  } catch {
    // An address that breaks something must not reach the router either.
  }
  return initial ? '/' : null;
}
