import { calmScreen } from '@/navigation/predicates';

type RouteState = Parameters<typeof calmScreen>[0] & {
  isAuthenticated: boolean;
  profileLoaded: boolean;
  hasCompletedOnboarding: boolean;
};

/** Whether a tapped reminder or a link may open its screen now. */
export const notificationRouteReady = (state: RouteState) =>
  state.isAuthenticated && state.profileLoaded && state.hasCompletedOnboarding && calmScreen(state);
