import { href, ROUTES, type RouteKey, TAB_ROUTES, type TabKey } from './routes';

/**
 * Screens that the app does not interrupt with an award, a message or a link: the player, the live room, the screens
 * after a finished training or plan, and the screen with a new award.
 */
const HOST_WAIT_ROUTES: readonly RouteKey[] = ['player', 'live', 'bravo', 'planComplete', 'award'];

const removeQueryString = (url: string) => url.split(/[?#]/, 1)[0] ?? '';

const isRouteParameter = (segment: string) => /^\[\w+\]$/.test(segment);

const isLayoutGroup = (segment: string) => segment.startsWith('(') && segment.endsWith(')');

function decodePathSegment(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}

/** Returns true if a path from `usePathname` belongs to the route. */
export function isRoute(routeKey: RouteKey, pathname: string): boolean {
  const patternSegments = ROUTES[routeKey].path.split('/');
  const pathSegments = pathname.split('/');
  return (
    patternSegments.length === pathSegments.length &&
    patternSegments.every((patternSegment, index) =>
      isRouteParameter(patternSegment) ? pathSegments[index] !== '' : patternSegment === pathSegments[index],
    )
  );
}

export const onBusyScreen = (pathname: string): boolean => HOST_WAIT_ROUTES.some((key) => isRoute(key, pathname));

/** Returns true if the user has passed the start screen and the sign-in screens. */
export const pastTheGate = (segments: readonly string[], navigationReady: boolean): boolean =>
  navigationReady && segments.length > 0 && segments[0] !== '(auth)';

export type CurrentScreenState = {
  pathname: string;
  segments: readonly string[];
  navigationReady: boolean;
  /** True while the app asks for permission to send notifications. */
  promptOpen: boolean;
};

/** Returns true if the app can open an award, a message or a link over the current screen. */
export const calmScreen = ({ pathname, segments, navigationReady, promptOpen }: CurrentScreenState): boolean =>
  pastTheGate(segments, navigationReady) && !promptOpen && !onBusyScreen(pathname);

/**
 * Converts a URL from `href` to the path that `usePathname` returns. This path is decoded, and has no layout groups and
 * no query string.
 */
export function pathnameOf(url: string): string {
  const pathSegments = removeQueryString(url)
    .split('/')
    .filter((segment) => segment && !isLayoutGroup(segment));
  return `/${pathSegments.map(decodePathSegment).join('/')}`;
}

export const alreadyOnTop = (pathname: string, url: string): boolean => pathnameOf(url) === pathname;

/** Returns the tab that a URL from `href` opens. Undefined for all other screens. */
export const tabOfHref = (url: string): TabKey | undefined =>
  TAB_ROUTES.find((key) => href(key) === removeQueryString(url));
