/** Not needed on a phone, which has the whole app from the start. */
export function loadSharedCodeLater(): void {}
