import type { RouteKeyWithoutId } from '@/navigation/routes';

/** The signed-in user's data that the profile shows. A name or e-mail address is an empty string when it is unknown. */
export type ProfilePerson = {
  firstName: string;
  lastName: string;
  email: string;
  avatarUrl?: string;
  gender?: 'female' | 'male' | 'other';
  birthYear?: number;
  heightCm?: number;
  weightKg?: number;
  /** A new e-mail address that the user has not confirmed yet. The code for confirming it was sent to that address. */
  pendingEmail?: string;
};

/** Totals of everything that the user has done in the app. */
export type ProfileStats = {
  trainings: number;
  hours: number;
  completedPlans: number;
  rewards: number;
  /** Number of rewards that the user has not opened yet. */
  newRewards: number;
};

export type ProfileReminders = {
  /** False when notifications are turned off in the device settings. */
  permission: boolean;
  trainingOn: boolean;
  /** For example "18:00". */
  time: string;
  /** Formatted date and time of the next reminder. Empty string when no reminder is scheduled. */
  next: string;
  /** The challenges whose live trainings can have reminders. */
  lives: { id: string; title: string; on: boolean; next: string }[];
};

export type SoundSettings = { sound: boolean; subtitles: boolean };

/** A reward that the user has received. */
export type ProfileReward = {
  id: string;
  kind: 'code' | 'ebook' | 'article';
  title: string;
  /** What the user received the reward for, for example a finished plan. */
  forWhat: string;
  /** Last day on which the reward can be used. Already formatted, for example "31.12.2026". */
  validUntil?: string;
  isNew?: boolean;
  code?: string;
  /** Format and length of an e-book, for example "PDF · 24 strony". */
  fileInfo?: string;
  /** The paragraphs of an article. */
  body?: string[];
};

/** A reward that the user will receive for finishing a plan. */
export type RewardToEarn = {
  /** The ID of the plan and the ID of the reward, in the format "<plan>:<reward>". */
  id: string;
  title: string;
  planId: string;
  planTitle: string;
  trainingsDone: number;
  trainingsTotal: number;
  trainingsLeft: number;
};

/** What a row in the profile opens: a screen, or the dialog for logging out. */
export type ProfileDestination = RouteKeyWithoutId | 'logOut';
