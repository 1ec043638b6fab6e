/** A browser follows it by itself. */
export function followTimeZone(): void {}
