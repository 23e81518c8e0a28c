import { useState } from 'react';

/**
 * Returns what was loaded, with the changes that the server has reported since. `change` takes a
 * function, which gets the newest value. The next load replaces all changes.
 */
export function useLocalCopy<T>(read: T): [now: T, change: (update: (value: T) => T) => void] {
  const [state, setState] = useState({ read, now: read });
  if (!Object.is(state.read, read)) setState({ read, now: read });
  return [
    Object.is(state.read, read) ? state.now : read,
    (update) => setState((previous) => ({ ...previous, now: update(previous.now) })),
  ];
}
