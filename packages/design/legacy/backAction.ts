let goBack = () => {};

/** The application tells how its screens go back: this package knows no routes. */
export function setBackAction(action: () => void) {
  goBack = action;
}

export const runBackAction = () => goBack();
