import { useContext, useEffect, useState } from 'react';
import { AccountStore } from '../../../services/accountStore';
import { HistoryStep } from '../historyStep';

/** By the step of the history at which it was typed. */
const typed = new AccountStore<WeakMap<object, unknown> | undefined>(undefined, true);

/**
 * `useState` for a long form of something new: whom a notification leads away finds on the way back
 * what was typed. `forget` it once it is saved. One for a page.
 */
export function useTyped<T extends object>(atFirst: () => T, isKept = true) {
  const step = useContext(HistoryStep);
  const place = isKept ? step : undefined;
  const [first] = useState(
    () => (place && (typed.get()?.get(place) as T | undefined)) ?? atFirst(),
  );
  const [now, setNow] = useState(first);
  useEffect(() => {
    if (!place || now === first) return;
    typed.set((typed.get() ?? new WeakMap()).set(place, now));
  }, [place, now, first]);
  const forget = () => {
    if (place) typed.get()?.delete(place);
  };
  return [now, setNow, forget] as const;
}
