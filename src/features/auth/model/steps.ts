export const stepLabel = (step: number, total: number) => `Krok ${step} z ${total}`;

/** `signUp` if the code belongs to a new account. */
export type CodePurpose = 'signIn' | 'signUp';
