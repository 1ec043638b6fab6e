import { href, ROUTES, type RouteKey, TAB_ROUTES, type TabKey } from './routes';

/** Screens that nobody interrupts: a training, a celebration, a live stream. */
const HOST_WAIT_ROUTES: readonly RouteKey[] = ['player', 'live', 'bravo', 'planComplete', 'award'];

const withoutQuery = (address: string) => address.split(/[?#]/, 1)[0] ?? '';

const isParameter = (segment: string) => /^\[\w+\]$/.test(segment);

const isGroup = (segment: string) => segment.startsWith('(') && segment.endsWith(')');

function decoded(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}

/** Whether the path that the router reports belongs to a route. */
export function isRoute(key: RouteKey, pathname: string): boolean {
  const pattern = ROUTES[key].path.split('/');
  const segments = pathname.split('/');
  return (
    pattern.length === segments.length &&
    pattern.every((part, i) => (isParameter(part) ? segments[i] !== '' : part === segments[i]))
  );
}

export const onBusyScreen = (pathname: string): boolean => HOST_WAIT_ROUTES.some((key) => isRoute(key, pathname));

export const pastTheGate = (segments: readonly string[], navigationReady: boolean): boolean =>
  navigationReady && segments.length > 0 && segments[0] !== '(auth)';

export type ScreenInFront = {
  pathname: string;
  segments: readonly string[];
  navigationReady: boolean;
  /** The question about notifications is on screen. */
  promptOpen: boolean;
};

/** Whether a host may put something in front of the present screen. */
export const calmScreen = ({ pathname, segments, navigationReady, promptOpen }: ScreenInFront): boolean =>
  pastTheGate(segments, navigationReady) && !promptOpen && !onBusyScreen(pathname);

/** The path that the router reports once an address is open. */
export function pathnameOf(address: string): string {
  const segments = withoutQuery(address)
    .split('/')
    .filter((segment) => segment && !isGroup(segment));
  return `/${segments.map(decoded).join('/')}`;
}

export const alreadyOnTop = (pathname: string, address: string): boolean => pathnameOf(address) === pathname;

/** The tab that an address built by `href` names. */
export const tabOfHref = (address: string): TabKey | undefined =>
  TAB_ROUTES.find((key) => href(key) === withoutQuery(address));
