import { useContext, useState } from 'react';
import { HistoryStep } from './useKept';

/** By the step of the history, which takes its own along when it is gone. */
const chosen = new WeakMap<object, ReadonlyMap<string, unknown>>();

/**
 * `useState` for what a member typed or chose to see on a page: who comes back to the page finds it
 * as it was. Each has a name of its own.
 */
export function useStepState<T extends string | number | boolean>(
  name: string,
  first: T,
): [value: T, change: (value: T) => void] {
  const step = useContext(HistoryStep);
  const before = step && chosen.get(step);
  const [value, setValue] = useState(before?.has(name) ? (before.get(name) as T) : first);
  const change = (next: T) => {
    if (step) chosen.set(step, new Map(chosen.get(step)).set(name, next));
    setValue(next);
  };
  return [value, change];
}
