/** What the app knows of plans and trainings. Ids are texts here and numbers on the server. */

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

/** One video part of a training. */
export type Exercise = {
  id: string;
  name: string;
  description: string;
  /** Seconds. */
  duration: number;
  /** Seconds. */
  restDuration: number;
  kind: SegmentKind;
  exerciseList: string[];
};

/** The fields of a day that a live stream needs; they change while the day is open. */
export type LiveFields = {
  dayType: 'workout' | 'live';
  startsAt?: string;
  liveHtml?: string;
  liveYoutubeUrl?: string;
  liveEndHtml?: string;
  liveEndedAt?: string;
  liveDurationMinutes?: number;
};

/** One day of a plan. */
export type Training = LiveFields & {
  id: string;
  programId: string;
  title: string;
  description: string;
  imageUrl: string;
  /** Minutes. */
  duration: number;
  order: number;
  restDaysAfter: number;
  trainerNoteAfter?: string;
  /** Only when it is not the plan's trainer. */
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
  /** Weeks. */
  duration: number;
  difficulty: string;
  workoutsCount: number;
  category: ProgramCategory;
  trainer: Trainer;
  equipment?: string[];
  workoutDuration?: string;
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

type Completions = { completedTrainingIds: string[]; completedTrainings: CompletedTraining[] };

/** A running plan. */
export type ActiveProgramView = Completions & { activeProgramId: string; program: Program; activatedAt: string };

/** One run of a plan in any state; `program` is null when the plan was removed. */
export type ProgramHistoryEntry = Completions & {
  activeProgramId: string;
  programId: string;
  activatedAt: string;
  deactivatedAt: string | null;
  completedAt: string | null;
  program: Program | null;
};

/** The run of one plan that its screen shows. */
export type ProgramRun = Completions & {
  activeProgramId: string;
  program: Program;
  activatedAt: string;
  completedAt: string | null;
};

/** A history of plans as the server takes it. */
export type ScenarioPayload = {
  runs: {
    program_id: number;
    activated_at: string;
    deactivated_at: string | null;
    completed_at: string | null;
    completions: { training_id: number; completed_at: string }[];
  }[];
};
