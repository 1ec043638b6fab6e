/** Maximum lengths, in Unicode code points. */
export const NAME_LIMITS = { firstName: 15, lastName: 25 };

/** The counter appears when at most this many characters are left. */
const COUNTER_THRESHOLD = 3;

export const fitName = (text: string, max: number) => [...text].slice(0, max).join('');

/** Returns the name as it is saved: without spaces around it, and not longer than `max`. */
export const cleanName = (text: string, max: number) => fitName(text.trim(), max).trimEnd();

export function nameCounter(text: string, max: number): string | null {
  const length = [...text].length;
  return length < max - COUNTER_THRESHOLD ? null : `${Math.min(length, max)} z ${max} znaków`;
}

/** In the order of the form, which marks all fields with a problem and scrolls to the first one. */
export const SIGN_UP_FIELDS = ['firstName', 'lastName', 'terms', 'health'] as const;
export type SignUpField = (typeof SIGN_UP_FIELDS)[number];

type SignUpForm = { firstName: string; lastName: string; terms: boolean; health: boolean };

export const signUpProblems = (form: SignUpForm): SignUpField[] =>
  SIGN_UP_FIELDS.filter((field) => {
    const value = form[field];
    return typeof value === 'string' ? !value.trim() : !value;
  });

export const isTextField = (field: SignUpField): field is 'firstName' | 'lastName' =>
  field === 'firstName' || field === 'lastName';
