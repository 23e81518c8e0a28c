import { useEffect, useState } from 'react';
import { AccountChanged } from '../../api/account';
import { unanswered } from '../../services/unanswered';
import { Unanswered } from '../../utils/failure';
import { record, text } from '../../utils/json';
import { useStore } from '../../utils/store';

/** What was kept with a key that has no answer yet, also by a page that is closed. */
export async function waitingWith(what: string): Promise<unknown> {
  await unanswered.read();
  return record(unanswered.store.get()[unanswered.nameOf(what)]).about;
}

/**
 * Diamonds that leave under a key, which the server carries out once. All tries carry the same one
 * until it is known to have worked, also from a page that was opened anew: when only the answer was
 * lost, the next try brings it. `about` is kept with the key, for a page that needs it then.
 */
export function useKeyed(what: string, newKey: () => string, about?: unknown) {
  const name = unanswered.nameOf(what);
  const waits = useStore(unanswered.store, (keys) => Boolean(keys[name]));
  const [own, setOwn] = useState(newKey);
  useEffect(() => void unanswered.read(), []);

  async function send<T>(work: (key: string) => Promise<T>): Promise<T> {
    await unanswered.read();
    const earlier = text(record(unanswered.store.get()[name]).key);
    const key = earlier || own;
    await unanswered.keep(name, { key, about });
    try {
      const done = await work(key);
      void unanswered.keep(name, undefined);
      setOwn(newKey);
      return done;
    } catch (error) {
      // After a lost answer even a refusal may be about this try alone.
      if (!earlier && wasRefused(error)) void unanswered.keep(name, undefined);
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
