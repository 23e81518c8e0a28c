let isOn = false;

/**
 * Returns whether the server sends only the agreed replies, and doesn't recognise repeated calls.
 * `POST /_local` turns this on, to test the app without the extras of this server.
 */
export const isPlain = (): boolean => isOn;

export function setPlain(isPlainNow: boolean): void {
  isOn = isPlainNow;
}

/** Fields that the real backend may not send: `{ id, ...extraFields({ is_mine }) }`. */
export const extraFields = <T extends object>(fields: T): Partial<T> => (isOn ? {} : fields);
