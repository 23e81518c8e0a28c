/** Not needed on a phone, where no slip of the finger reloads the app. */
export function guardPage(_name: string, _isOpen: boolean): void {}
