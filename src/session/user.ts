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

/** Profile and preferences of the signed-in user. */
export type User = {
  id: string;
  firstName: string;
  lastName: string;
  avatarUrl?: string;
  createdAt: string;
  birthDate?: string;
  gender?: (typeof GENDERS)[number];
  birthYear?: number;
  /** Height in centimetres. */
  height?: number;
  /** Weight in kilograms. */
  weight?: number;
  preferences?: TrainingPreferences;
  staffRole: StaffRole;
};

const toTrainingPreferences = (row: PreferencesRow): TrainingPreferences => ({
  fitnessLevel: row.fitness_level ?? '',
  goals: row.goals ?? [],
  workoutDaysPerWeek: row.workout_days_per_week ?? 0,
  preferredWorkoutDuration: row.preferred_workout_duration ?? 0,
  equipment: row.equipment ?? [],
  workType: row.work_type ?? undefined,
});

export const composeUser = (authUser: AuthUser, { profile, preferences, staffRole }: ProfileBundle): User => ({
  id: authUser.id,
  firstName: profile?.first_name ?? '',
  lastName: profile?.last_name ?? '',
  avatarUrl: profile?.avatar_url ?? undefined,
  createdAt: profile?.created_at ?? authUser.created_at,
  birthDate: profile?.birth_date ?? undefined,
  gender: GENDERS.find((gender) => gender === profile?.gender),
  birthYear: profile?.birth_year ?? undefined,
  height: profile?.height_cm ?? undefined,
  weight: profile?.weight_kg == null ? undefined : Number(profile.weight_kg),
  preferences: preferences ? toTrainingPreferences(preferences) : undefined,
  staffRole,
});

/**
 * The database column for each field. The types of both objects require all fields, because the app would never save a
 * field that is missing here. If a new field is personal data, also name it in sections 2 and 3 of the privacy policy.
 */
const PROFILE_COLUMN_BY_FIELD: Record<
  Exclude<keyof User, 'id' | 'createdAt' | 'preferences' | 'staffRole'>,
  keyof ProfileRow
> = {
  firstName: 'first_name',
  lastName: 'last_name',
  avatarUrl: 'avatar_url',
  birthDate: 'birth_date',
  gender: 'gender',
  birthYear: 'birth_year',
  height: 'height_cm',
  weight: 'weight_kg',
};
const PREFERENCES_COLUMN_BY_FIELD: Record<keyof TrainingPreferences, keyof PreferencesRow> = {
  fitnessLevel: 'fitness_level',
  workType: 'work_type',
  goals: 'goals',
  workoutDaysPerWeek: 'workout_days_per_week',
  preferredWorkoutDuration: 'preferred_workout_duration',
  equipment: 'equipment',
};

/**
 * If one of these profile fields is `undefined`, its saved value is kept. For all other profile fields, `undefined`
 * deletes the saved value.
 */
const NON_CLEARABLE_FIELDS = ['firstName', 'lastName', 'birthDate'];

export function toProfileRow(changedFields: Partial<User>): Partial<ProfileRow> {
  const profileRow: Record<string, unknown> = {};
  for (const [field, value] of Object.entries(changedFields)) {
    const column = PROFILE_COLUMN_BY_FIELD[field as keyof typeof PROFILE_COLUMN_BY_FIELD];
    if (column && (value !== undefined || !NON_CLEARABLE_FIELDS.includes(field))) profileRow[column] = value ?? null;
  }
  return profileRow;
}

export function toPreferencesRow(changedFields: Partial<TrainingPreferences>): Partial<PreferencesRow> {
  const preferencesRow: Record<string, unknown> = {};
  for (const [field, value] of Object.entries(changedFields)) {
    const column = PREFERENCES_COLUMN_BY_FIELD[field as keyof TrainingPreferences];
    if (column && value !== undefined) preferencesRow[column] = value === '' ? null : value;
  }
  return preferencesRow;
}
