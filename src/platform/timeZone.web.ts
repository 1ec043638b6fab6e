/** Not needed in the browser, which changes the time zone itself. */
export function reloadIfTimeZoneChanged(): void {}
