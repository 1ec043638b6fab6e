/** The number that the server knows a record by; a text that is none names nothing. */
export function toBackendId(id: string): number | null {
  const number = /^\d+$/.test(id) ? Number(id) : 0;
  return number > 0 && Number.isSafeInteger(number) ? number : null;
}
