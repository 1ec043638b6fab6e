/** Opens the form in which testers report a problem. Does nothing until the form is built. */
export function openFeedbackForm(): void {}
