import { href, ROUTES, type RouteKey, TAB_ROUTES, type TabKey } from './routes';

/** Awards, notices and links wait while one of these screens is open: a training, a celebration or a live training. */
const HOST_WAIT_ROUTES: readonly RouteKey[] = ['player', 'live', 'bravo', 'planComplete', 'award'];

const removeQueryString = (address: string) => address.split(/[?#]/, 1)[0] ?? '';

const isParameter = (segment: string) => /^\[\w+\]$/.test(segment);

const isGroup = (segment: string) => segment.startsWith('(') && segment.endsWith(')');

function decodeSegment(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}

/** True if a path from `usePathname` belongs to the route. */
export function isRoute(key: RouteKey, pathname: string): boolean {
  const pattern = ROUTES[key].path.split('/');
  const segments = pathname.split('/');
  return (
    pattern.length === segments.length &&
    pattern.every((part, i) => (isParameter(part) ? segments[i] !== '' : part === segments[i]))
  );
}

export const onBusyScreen = (pathname: string): boolean => HOST_WAIT_ROUTES.some((key) => isRoute(key, pathname));

/** True if the user is past the start and sign-in screens. */
export const pastTheGate = (segments: readonly string[], navigationReady: boolean): boolean =>
  navigationReady && segments.length > 0 && segments[0] !== '(auth)';

export type ScreenInFront = {
  pathname: string;
  segments: readonly string[];
  navigationReady: boolean;
  /** The app is asking whether it may send notifications. */
  promptOpen: boolean;
};

/** True if an award, a notice or a link may open over the current screen. */
export const calmScreen = ({ pathname, segments, navigationReady, promptOpen }: ScreenInFront): boolean =>
  pastTheGate(segments, navigationReady) && !promptOpen && !onBusyScreen(pathname);

/** The path that `usePathname` returns for an address. It has no groups and no query string, and it is decoded. */
export function pathnameOf(address: string): string {
  const segments = removeQueryString(address)
    .split('/')
    .filter((segment) => segment && !isGroup(segment));
  return `/${segments.map(decodeSegment).join('/')}`;
}

export const alreadyOnTop = (pathname: string, address: string): boolean => pathnameOf(address) === pathname;

/** The tab that an address from `href` opens. Undefined for all other screens. */
export const tabOfHref = (address: string): TabKey | undefined =>
  TAB_ROUTES.find((key) => href(key) === removeQueryString(address));
