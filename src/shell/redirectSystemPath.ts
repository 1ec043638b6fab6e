import { appLinkTarget, setPendingAppLink } from '@/navigation/appLinks';

/**
 * Expo Router calls this for every link that opens the app. It then opens the returned path, or stays on the current
 * screen if the result is null. Our own links are only stored here, and `AppLinkHost` opens them later.
 */
export function redirectSystemPath({ path, initial }: { path: string; initial: boolean }): string | null {
  try {
    const linkTarget = appLinkTarget(path);
    if (!linkTarget) return path;
    setPendingAppLink(linkTarget);
  } catch {
    // If a link causes an error here, the router must not open it either.
  }
  return initial ? '/' : null;
}
