/** Converts an id to the number that the server uses. Null if it is invalid, for example in a mistyped address. */
export function toBackendId(id: string): number | null {
  const number = /^\d+$/.test(id) ? Number(id) : 0;
  return number > 0 && Number.isSafeInteger(number) ? number : null;
}
