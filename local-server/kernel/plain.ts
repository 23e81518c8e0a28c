let isOn = false;

/**
 * Whether the server sends the agreed replies and nothing more, and knows no call again. `POST
 * /_local` turns it on, to try what the app does without the rest.
 */
export const isPlain = (): boolean => isOn;

export function setPlain(on: boolean): void {
  isOn = on;
}

/** What a reply holds beyond the agreed one: `{ id, ...beyond({ is_mine }) }`. */
export const beyond = <T extends object>(fields: T): Partial<T> => (isOn ? {} : fields);
