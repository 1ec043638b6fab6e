export { StreakFlame } from './components/StreakFlame';
export { STREAK_STAGES, streakNumberColor, streakStage, streakStageRange } from './model/streakStage';
