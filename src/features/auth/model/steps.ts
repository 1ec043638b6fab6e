export const stepLabel = (n: number, total: number) => `Krok ${n} z ${total}`;

/** A code lets her into her account, or opens a new one. */
export type CodePurpose = 'signIn' | 'signUp';
