/** Does nothing in the browser, where JavaScript always uses the current time zone. */
export function reloadIfTimeZoneChanged(): void {}
