/** Maximum length of each name, in Unicode code points. */
export const NAME_LIMITS = { firstName: 15, lastName: 25 };

/** The character counter appears when at most this many characters are left. */
const COUNTER_THRESHOLD_CHARACTERS = 3;

export const fitName = (name: string, maxLength: number) => [...name].slice(0, maxLength).join('');

/** Returns the name in the format in which it is saved: without spaces around it, and not longer than `maxLength`. */
export const cleanName = (name: string, maxLength: number) => fitName(name.trim(), maxLength).trimEnd();

export function nameCounter(name: string, maxLength: number): string | null {
  const nameLength = [...name].length;
  return nameLength < maxLength - COUNTER_THRESHOLD_CHARACTERS
    ? null
    : `${Math.min(nameLength, maxLength)} z ${maxLength} znaków`;
}

/**
 * The required fields, in the order of the form. The form marks all missing fields and scrolls to the first of them.
 */
export const SIGN_UP_FIELDS = ['firstName', 'lastName', 'terms', 'health'] as const;
export type SignUpField = (typeof SIGN_UP_FIELDS)[number];

type SignUpForm = { firstName: string; lastName: string; terms: boolean; health: boolean };

export const signUpProblems = (form: SignUpForm): SignUpField[] =>
  SIGN_UP_FIELDS.filter((field) => {
    const fieldValue = form[field];
    return typeof fieldValue === 'string' ? !fieldValue.trim() : !fieldValue;
  });

export const isTextField = (field: SignUpField): field is 'firstName' | 'lastName' =>
  field === 'firstName' || field === 'lastName';
