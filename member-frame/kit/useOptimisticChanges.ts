import { useRef, useState } from 'react';
import { pageCache } from '@/services/pageCache';
import { useIsOpen } from './historyStep';

interface Changes<V> {
  /** Returns the new value of an item while it is being saved, or else `undefined`. */
  pendingValueOf: (key: string | number) => V | undefined;
  /**
   * Shows and saves a new value. Does nothing while an earlier change of the same item is being
   * saved.
   */
  change: (key: string | number, value: V) => Promise<void>;
}

/**
 * For switches, likes and so on: shows the new value before the server has saved it. When `save`
 * ends, the page shows its own data again, whether that worked or not. `save` has to tell the
 * member about failures.
 */
export function useOptimisticChanges<V>(
  save: (key: string | number, value: V) => Promise<unknown>,
): Changes<V> {
  const isOpen = useIsOpen();
  const savingKeys = useRef(new Set<string | number>());
  const [values, setValues] = useState<ReadonlyMap<string | number, V>>(new Map());

  async function change(key: string | number, value: V): Promise<void> {
    if (savingKeys.current.has(key)) return;
    savingKeys.current.add(key);
    setValues((previous) => new Map(previous).set(key, value));
    await save(key, value).catch(() => undefined);
    // The page that is open now may have loaded the old value.
    if (isOpen()) pageCache.clear();
    else pageCache.invalidate();
    savingKeys.current.delete(key);
    setValues((previous) => new Map([...previous].filter(([other]) => other !== key)));
  }
  return { pendingValueOf: (key) => values.get(key), change };
}
