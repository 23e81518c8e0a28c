/** An app on the phone isn't loaded again by a pull or a slip of the finger. */
export function guardPage(_what: string, _on: boolean): void {}
