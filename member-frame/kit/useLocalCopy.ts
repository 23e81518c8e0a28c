import { useState } from 'react';

/**
 * Returns what was loaded, with the changes that the server has reported since. `change` takes a
 * function, which gets the newest value. The next load replaces all changes.
 */
export function useLocalCopy<T>(
  loadedValue: T,
): [copy: T, change: (update: (value: T) => T) => void] {
  const [state, setState] = useState({ loaded: loadedValue, copy: loadedValue });
  if (!Object.is(state.loaded, loadedValue)) setState({ loaded: loadedValue, copy: loadedValue });
  return [
    Object.is(state.loaded, loadedValue) ? state.copy : loadedValue,
    (update) => setState((previous) => ({ ...previous, copy: update(previous.copy) })),
  ];
}
