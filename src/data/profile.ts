import { supabase } from './client';

/** What she may do as a member of the makers' team. */
export type StaffRole = 'admin' | 'tester' | null;

export type ProfileRow = {
  first_name: string | null;
  last_name: string | null;
  avatar_url: string | null;
  birth_date: string | null;
  gender: string | null;
  birth_year: number | null;
  height_cm: number | null;
  weight_kg: number | string | null;
  has_completed_onboarding: boolean | null;
  created_at: string;
};

export type PreferencesRow = {
  fitness_level: string | null;
  goals: string[] | null;
  workout_days_per_week: number | null;
  preferred_workout_duration: number | null;
  equipment: string[] | null;
  work_type: string | null;
};

const PROFILE_COLUMNS =
  'first_name, last_name, avatar_url, birth_date, gender, birth_year, height_cm, weight_kg, has_completed_onboarding, created_at';
const PREFERENCES_COLUMNS =
  'fitness_level, goals, workout_days_per_week, preferred_workout_duration, equipment, work_type';

export const parseStaffRole = (value: unknown): StaffRole => (value === 'admin' || value === 'tester' ? value : null);

/** Never fails: without an answer she has no role. */
export async function fetchMyStaffRole(): Promise<StaffRole> {
  const { data, error } = await supabase.rpc('my_staff_role').then(
    (reply) => reply,
    () => ({ data: null, error: true }),
  );
  return error ? null : parseStaffRole(data);
}

export type ProfileBundle = { profile: ProfileRow | null; preferences: PreferencesRow | null; staffRole: StaffRole };

/** No cache tries again here, so the client does. */
export async function fetchProfileBundle(userId: string, signal: AbortSignal): Promise<ProfileBundle> {
  const [profile, preferences, staffRole] = await Promise.all([
    supabase
      .from('profiles')
      .select(PROFILE_COLUMNS)
      .eq('id', userId)
      .retry(true)
      .abortSignal(signal)
      .maybeSingle<ProfileRow>(),
    supabase
      .from('user_preferences')
      .select(PREFERENCES_COLUMNS)
      .eq('user_id', userId)
      .retry(true)
      .abortSignal(signal)
      .maybeSingle<PreferencesRow>(),
    fetchMyStaffRole(),
  ]);
  if (profile.error) throw profile.error;
  if (preferences.error) throw preferences.error;
  return { profile: profile.data, preferences: preferences.data, staffRole };
}

/** Asks for the changed row back: a change of a row that is not there would pass for a success. */
export async function saveProfile(userId: string, row: Partial<ProfileRow>): Promise<void> {
  const { error } = await supabase.from('profiles').update(row).eq('id', userId).select('id').single();
  if (error) throw error;
}

export async function savePreferences(userId: string, row: Partial<PreferencesRow>): Promise<void> {
  const { error } = await supabase
    .from('user_preferences')
    .update(row)
    .eq('user_id', userId)
    .select('user_id')
    .single();
  if (error) throw error;
}
