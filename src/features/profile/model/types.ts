import type { FixedRouteKey } from '@/navigation/routes';

/** Who is signed in, as the profile shows her. A text that is not known is empty. */
export type ProfilePerson = {
  firstName: string;
  lastName: string;
  email: string;
  avatarUrl?: string;
  gender?: 'female' | 'male' | 'other';
  birthYear?: number;
  heightCm?: number;
  weightKg?: number;
  /** Her new address, until the code from its mail confirms it. */
  pendingEmail?: string;
};

/** What she has done, in numbers. */
export type ProfileStats = {
  trainings: number;
  hours: number;
  completedPlans: number;
  rewards: number;
  /** Rewards that she has not looked at. */
  newRewards: number;
};

export type ProfileReminders = {
  /** Notifications reach her. */
  permission: boolean;
  trainingOn: boolean;
  /** "18:00" */
  time: string;
  /** When the next one comes, in words; empty without one. */
  next: string;
  /** Her challenges with reminders before their lives. */
  lives: { id: string; title: string; on: boolean; next: string }[];
};

export type ProfileSound = { sound: boolean; subtitles: boolean };

/** A reward that she has. */
export type ProfileReward = {
  id: string;
  kind: 'code' | 'ebook' | 'article';
  title: string;
  /** What she got it for. */
  forWhat: string;
  /** The last day, in words. */
  validUntil?: string;
  isNew?: boolean;
  code?: string;
  /** Format and length of an e-book. */
  fileInfo?: string;
  /** The paragraphs of an article. */
  body?: string[];
};

/** What finishing a plan will give her. */
export type RewardToEarn = {
  /** "<plan>:<reward>" */
  id: string;
  title: string;
  planId: string;
  planTitle: string;
  trainingsDone: number;
  trainingsTotal: number;
  trainingsLeft: number;
};

/** What the profile leads to, by its route; logging out is an action. */
export type ProfileKey = FixedRouteKey | 'logOut';
