import { useCallback, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { account } from '../../../api/account';
import { AccountStore } from '../../../services/accountStore';
import { withChanges } from '../../../utils/same';
import { HistoryStep } from '../historyStep';
import { useOwnName } from '../useOwnName';

/** What was typed, and what stood there before. */
interface Typed {
  first: object;
  now: object;
}

/** By the step of the history at which it was typed, and by name. */
const typed = new AccountStore<WeakMap<object, Map<string, Typed>> | undefined>(undefined, true);

/** "expiry": only an expired session; whoever leaves the page by themselves starts anew. */
export type IsKept = boolean | 'expiry';

type Change<T> = Partial<T> | ((now: T) => Partial<T>);

const changed = <T extends object>(now: T, some: Change<T>): T => ({
  ...now,
  ...(typeof some === 'function' ? some(now) : some),
});

/**
 * The state of a form; a change names only what is new. Whom a notification or an expired session
 * leads away finds on the way back what was typed, but for fields that were saved elsewhere
 * meanwhile. `forget` it once it is saved. A second one on the same page needs a `name`. Never for
 * passwords.
 */
export function useTyped<T extends object>(atFirst: () => T, isKept: IsKept = true, name = '') {
  const step = useContext(HistoryStep);
  const place = isKept ? step : undefined;
  useOwnName(place, name ? `what is typed as "${name}"` : 'what is typed');
  const [first] = useState(atFirst);
  const [start] = useState(() => {
    const left = place && typed.get()?.get(place)?.get(name);
    return left ? withChanges(left.now as T, left.first as T, first) : first;
  });
  const [now, setNow] = useState(start);
  useEffect(() => {
    if (!place || now === start) return;
    const all = typed.get() ?? new WeakMap<object, Map<string, Typed>>();
    typed.set(all.set(place, new Map(all.get(place)).set(name, { first, now })));
  }, [place, name, now, start, first]);
  const hasLeft = useRef(false);
  const change = useCallback(
    (some: Change<T>) => {
      if (!hasLeft.current) return setNow((to) => changed(to, some));
      // Whoever has left finds the change on the way back.
      const left = place && typed.get()?.get(place)?.get(name);
      if (left) left.now = changed(left.now as T, some);
    },
    [place, name],
  );
  const forget = () => {
    if (place) typed.get()?.get(place)?.delete(name);
  };
  const left = useEffectEvent(() => {
    if (isKept === 'expiry' && account.uid() !== undefined) forget();
  });
  useEffect(() => {
    hasLeft.current = false;
    return () => {
      hasLeft.current = true;
      left();
    };
  }, []);
  return [now, change, forget] as const;
}
