import { useState } from 'react';

/**
 * What was read, with the changes that the server has told of since. The next read takes their
 * place; a change is made to whatever stands there by then.
 */
export function useCurrent<T>(read: T): [now: T, change: (to: (now: T) => T) => void] {
  const [state, setState] = useState({ read, now: read });
  if (!Object.is(state.read, read)) setState({ read, now: read });
  return [
    Object.is(state.read, read) ? state.now : read,
    (to) => setState((held) => ({ ...held, now: to(held.now) })),
  ];
}
