import { useState } from 'react';

/**
 * Returns what was loaded, with the changes that the server has reported since. `change` takes a
 * function, which gets the newest value. The next load replaces all changes.
 */
export function useLocalCopy<T>(
  loadedValue: T,
): [now: T, change: (update: (value: T) => T) => void] {
  const [state, setState] = useState({ read: loadedValue, now: loadedValue });
  if (!Object.is(state.read, loadedValue)) setState({ read: loadedValue, now: loadedValue });
  return [
    Object.is(state.read, loadedValue) ? state.now : loadedValue,
    (update) => setState((previous) => ({ ...previous, now: update(previous.now) })),
  ];
}
