import type { User as AuthUser } from '@supabase/auth-js';
import type { PreferencesRow, ProfileBundle, ProfileRow, StaffRole } from '@/data/profile';

export type { StaffRole };

const GENDERS = ['female', 'male', 'other'] as const;

export type TrainingPreferences = {
  fitnessLevel: string;
  goals: string[];
  workoutDaysPerWeek: number;
  preferredWorkoutDuration: number;
  equipment: string[];
  workType?: string;
};

/** The signed-in account. */
export type User = {
  id: string;
  firstName: string;
  lastName: string;
  avatarUrl?: string;
  createdAt: string;
  birthDate?: string;
  gender?: (typeof GENDERS)[number];
  birthYear?: number;
  /** Centimetres. */
  height?: number;
  /** Kilograms. */
  weight?: number;
  preferences?: TrainingPreferences;
  staffRole: StaffRole;
};

const toPreferences = (row: PreferencesRow): TrainingPreferences => ({
  fitnessLevel: row.fitness_level ?? '',
  goals: row.goals ?? [],
  workoutDaysPerWeek: row.workout_days_per_week ?? 0,
  preferredWorkoutDuration: row.preferred_workout_duration ?? 0,
  equipment: row.equipment ?? [],
  workType: row.work_type ?? undefined,
});

export const composeUser = (account: AuthUser, { profile, preferences, staffRole }: ProfileBundle): User => ({
  id: account.id,
  firstName: profile?.first_name ?? '',
  lastName: profile?.last_name ?? '',
  avatarUrl: profile?.avatar_url ?? undefined,
  createdAt: profile?.created_at ?? account.created_at,
  birthDate: profile?.birth_date ?? undefined,
  gender: GENDERS.find((gender) => gender === profile?.gender),
  birthYear: profile?.birth_year ?? undefined,
  height: profile?.height_cm ?? undefined,
  weight: profile?.weight_kg == null ? undefined : Number(profile.weight_kg),
  preferences: preferences ? toPreferences(preferences) : undefined,
  staffRole,
});

type Columns = { [field: string]: string };

/** Can be cleared: a field that is named without a value is written as null. */
const CLEARABLE: Columns = {
  avatarUrl: 'avatar_url',
  gender: 'gender',
  birthYear: 'birth_year',
  height: 'height_cm',
  weight: 'weight_kg',
};
const KEPT: Columns = { firstName: 'first_name', lastName: 'last_name', birthDate: 'birth_date' };
const PREFERENCES: Columns = {
  fitnessLevel: 'fitness_level',
  workType: 'work_type',
  goals: 'goals',
  workoutDaysPerWeek: 'workout_days_per_week',
  preferredWorkoutDuration: 'preferred_workout_duration',
  equipment: 'equipment',
};

export function toProfileRow(patch: Partial<User>): Partial<ProfileRow> {
  const row: Record<string, unknown> = {};
  for (const [field, value] of Object.entries(patch)) {
    if (CLEARABLE[field]) row[CLEARABLE[field]] = value ?? null;
    else if (KEPT[field] && value !== undefined) row[KEPT[field]] = value;
  }
  return row;
}

export function toPreferencesRow(patch: Partial<TrainingPreferences>): Partial<PreferencesRow> {
  const row: Record<string, unknown> = {};
  for (const [field, value] of Object.entries(patch)) {
    if (PREFERENCES[field] && value !== undefined) row[PREFERENCES[field]] = value === '' ? null : value;
  }
  return row;
}
