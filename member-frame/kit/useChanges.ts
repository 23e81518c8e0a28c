import { useRef, useState } from 'react';
import { pageCache } from '../../services/pageCache';
import { useIsOpen } from './historyStep';

interface Changes<V> {
  /** The value to show for a thing while its change is being saved, else none. */
  changing: (key: string | number) => V | undefined;
  /** Shows the value at once. A thing whose change is still being saved takes no other. */
  change: (key: string | number, value: V) => Promise<void>;
}

/**
 * Switches, hearts and the like: the new value shows before the server has it, and the saved one
 * returns by itself when `save` ends, whether it worked or not. `save` tells the member of failures.
 */
export function useChanges<V>(
  save: (key: string | number, value: V) => Promise<unknown>,
): Changes<V> {
  const isOpen = useIsOpen();
  const running = useRef(new Set<string | number>());
  const [values, setValues] = useState<ReadonlyMap<string | number, V>>(new Map());

  async function change(key: string | number, value: V): Promise<void> {
    if (running.current.has(key)) return;
    running.current.add(key);
    setValues((now) => new Map(now).set(key, value));
    await save(key, value).catch(() => undefined);
    // The page that is on show by then may have read it before.
    if (isOpen()) pageCache.drop();
    else pageCache.doubt();
    running.current.delete(key);
    setValues((now) => new Map([...now].filter(([other]) => other !== key)));
  }
  return { changing: (key) => values.get(key), change };
}
