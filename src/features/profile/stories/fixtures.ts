import type { TrainingMonth } from '../model/activity';
import { PERSON, REMINDERS, SOUND, STATS, STATS_EMPTY } from './fixtureData';
import { PRIVACY, TERMS } from './texts';

export * from './fixtureData';
export * from './photos';
export * from './texts';

/** Props for the profile screen of a user who has already finished some trainings. */
export const base = { person: PERSON, stats: STATS, reminders: REMINDERS, sound: SOUND };
/** Props for the profile screen of a new user, who has not finished a training yet. */
export const zero = { ...base, stats: STATS_EMPTY };

export const noPermission = { ...REMINDERS, permission: false };
export const remindersOff = { ...REMINDERS, trainingOn: false };

export const DOCS: [typeof TERMS, typeof PRIVACY] = [TERMS, PRIVACY];
export const EMPTY_MONTHS: TrainingMonth[] = [{ label: 'Październik', count: 0, entries: [] }];
