export const stepLabel = (step: number, total: number) => `Krok ${step} z ${total}`;

/** Why the code was sent. For a new account, it is `signUp`. */
export type CodePurpose = 'signIn' | 'signUp';
