/** The code in a typed, pasted or filled-in text: a number of exactly that many digits, else the first digits of all. */
export function normalizeCode(text: string, length: number): string {
  const whole = text.match(new RegExp(`(?<!\\d)\\d{${length}}(?!\\d)`));
  return whole ? whole[0] : text.replace(/\D/g, '').slice(0, length);
}

/** Room for a pasted mail around the code. */
export const codeFieldMaxLength = (length: number): number => Math.max(4096, 4 * length + 16);
