/**
 * Converts an id to the number that the server uses. Returns null if the id is invalid, for example because of a typo
 * in the URL.
 */
export function toBackendId(id: string): number | null {
  const numericId = /^\d+$/.test(id) ? Number(id) : 0;
  return numericId > 0 && Number.isSafeInteger(numericId) ? numericId : null;
}
