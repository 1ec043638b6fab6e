// Everything behind the tabs and the way in: its code comes right after the first screen.
// These screens share one file, since the bundler adds to the start whatever two files share.

// It fetches the code for films as soon as it runs.
import '@/features/player/PlaybackScreen';

export { BravoRoute } from '@/features/day/BravoRoute';
export { TrainingDetailScreen } from '@/features/day/DayRoute';
export { DesignFlowScreen } from '@/features/design-catalogue/DesignFlowScreen';
export { DesignKitchenSink } from '@/features/design-catalogue/DesignKitchenSink';
export { DesignStoryScreen } from '@/features/design-catalogue/DesignStoryScreen';
export { ActivePlanRoute } from '@/features/plans/ActivePlanRoute';
export { PlanCompleteRoute } from '@/features/plans/PlanCompleteRoute';
export { PlanDaysRoute } from '@/features/plans/PlanDaysRoute';
export { PlanQuestionRoute } from '@/features/plans/PlanQuestionRoute';
export { PlanRoute } from '@/features/plans/PlanRoute';
export { TrainingPlaybackScreen } from '@/features/player/PlaybackScreen';
export { PrivacyRoute, TermsRoute } from '@/features/profile/TermsRoute';
