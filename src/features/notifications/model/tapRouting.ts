import { calmScreen } from '@/navigation/predicates';

/** Returns the URL of the training that a tapped reminder is about. Returns null if the data contains no training. */
export function notificationTarget(data: Record<string, unknown> | null | undefined): string | null {
  const trainingId = data?.trainingId;
  const isValidId = typeof trainingId === 'string' ? trainingId !== '' : Number.isFinite(trainingId);
  return isValidId ? `/training/detail/${trainingId}` : null;
}

type ReadinessState = Parameters<typeof calmScreen>[0] & {
  isAuthenticated: boolean;
  profileLoaded: boolean;
  hasCompletedOnboarding: boolean;
};

/** True if a tapped reminder or a link can open its screen now. */
export const notificationRouteReady = (state: ReadinessState) =>
  state.isAuthenticated && state.profileLoaded && state.hasCompletedOnboarding && calmScreen(state);
