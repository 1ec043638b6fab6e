/** Types for plans and trainings. Ids are strings in the app and numbers on the server. All dates are ISO strings. */

export type ProgramCategory = { id: string; name: string };

export type Trainer = {
  id: string;
  slug: string;
  name: string;
  fullName?: string;
  photoUrl?: string;
  bio?: string;
};

export type SegmentKind = 'warmup' | 'main' | 'cooldown' | 'lecture';

/** One video in a training, for example the warm-up. */
export type Exercise = {
  id: string;
  name: string;
  description: string;
  /** Duration in seconds. */
  duration: number;
  /** Duration of the break after this video, in seconds. */
  restDuration: number;
  kind: SegmentKind;
  /** Names of the exercises in this video. */
  exerciseList: string[];
};

/**
 * The fields of a training that are needed for its live broadcast. They can change while the training is on the screen.
 */
export type LiveFields = {
  dayType: 'workout' | 'live';
  startsAt?: string;
  liveHtml?: string;
  liveYoutubeUrl?: string;
  liveEndHtml?: string;
  liveEndedAt?: string;
  liveDurationMinutes?: number;
};

/** One training in a plan. In a challenge, it can be a live training. */
export type Training = LiveFields & {
  id: string;
  programId: string;
  title: string;
  description: string;
  imageUrl: string;
  /** Duration in minutes. */
  duration: number;
  order: number;
  restDaysAfter: number;
  trainerNoteAfter?: string;
  /** Only set if this training has a different trainer than the plan. */
  trainer?: Trainer;
  exercises: Exercise[];
};

export type ProgramReward = { rewardId: string; title: string; description: string };

export type Program = {
  id: string;
  title: string;
  description: string;
  imageUrl: string;
  bannerUrl?: string;
  /** Duration in weeks. */
  duration: number;
  difficulty: string;
  workoutsCount: number;
  category: ProgramCategory;
  trainer: Trainer;
  equipment?: string[];
  /** Duration of one training in minutes, for example "20-25". */
  workoutDuration?: string;
  /** Number of trainings in a week, for example "3-4". */
  workoutsPerWeek?: string;
  completionVideoUrl?: string;
  kind: 'standard' | 'challenge';
  isPinned: boolean;
  isFree: boolean;
  autoEnroll: boolean;
  challengeEndsAt?: string;
  trainings: Training[];
  reward: { onStart?: ProgramReward; onFinish?: ProgramReward };
};

export type CompletedTraining = { trainingId: string; completedAt: string };

/** `completedTrainingIds` contains the ids of all `completedTrainings`. */
type CompletedTrainings = { completedTrainingIds: string[]; completedTrainings: CompletedTraining[] };

/**
 * An active plan run. Here and in the types below, `activeProgramId` is the id of the run, and `activatedAt` is an
 * empty string if the start date is unknown.
 */
export type ActiveProgramView = CompletedTrainings & { activeProgramId: string; program: Program; activatedAt: string };

/** A plan run, which can be active, finished or abandoned. `program` is null if the plan has been deleted. */
export type ProgramHistoryEntry = CompletedTrainings & {
  activeProgramId: string;
  programId: string;
  activatedAt: string;
  deactivatedAt: string | null;
  completedAt: string | null;
  program: Program | null;
};

/** The plan run that the app shows for a plan. It is active or finished. */
export type ProgramRun = CompletedTrainings & {
  activeProgramId: string;
  program: Program;
  activatedAt: string;
  completedAt: string | null;
};

/** An invented plan history from the tester tools, in the format of the server. */
export type ScenarioPayload = {
  runs: {
    program_id: number;
    activated_at: string;
    deactivated_at: string | null;
    completed_at: string | null;
    completions: { training_id: number; completed_at: string }[];
  }[];
};
