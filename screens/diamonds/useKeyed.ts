import { useState } from 'react';
import { AccountChanged, account } from '../../api/account';
import { Unanswered } from '../../utils/failure';
import { Store, useStore } from '../../utils/store';

/** The keys whose answer is still to come, by member and by what they are for. */
const waiting = new Store<Readonly<Record<string, string | undefined>>>({});

/**
 * Diamonds that leave under a key, which the server carries out once. All tries carry the same one
 * until it is known to have worked, also from a page that was opened anew: when only the answer was
 * lost, the next try brings it.
 */
export function useKeyed(what: string, newKey: () => string) {
  const name = `${account.uid()} ${what}`;
  const waits = useStore(waiting, (keys) => keys[name] !== undefined);
  const [own, setOwn] = useState(newKey);

  async function send<T>(work: (key: string) => Promise<T>): Promise<T> {
    const earlier = waiting.get()[name];
    const key = earlier ?? own;
    const keep = (now: string | undefined) => waiting.set({ ...waiting.get(), [name]: now });
    keep(key);
    try {
      const done = await work(key);
      keep(undefined);
      setOwn(newKey);
      return done;
    } catch (error) {
      // After a lost answer even a refusal may be about this try alone.
      if (!earlier && wasRefused(error)) keep(undefined);
      throw error;
    }
  }

  return {
    /** An earlier try may have worked. */
    waits,
    send,
  };
}

const wasRefused = (error: unknown): boolean =>
  !(error instanceof Unanswered || error instanceof AccountChanged);
