import { useEffect, useState } from 'react';
import { AccountChanged, account } from '../../api/account';
import { storage } from '../../platform/storage';
import { Unanswered } from '../../utils/failure';
import { record, text } from '../../utils/json';
import { Store, useStore } from '../../utils/store';

const KEY = 'v1.diamondKeys';

/** The keys whose answer is still to come, by member and by what they are for. */
const waiting = new Store<Readonly<Record<string, unknown>>>({});
let reading: Promise<void> | undefined;

/** Those of an earlier run: phones end apps that wait for an answer, and members load pages again. */
function readKeys(): Promise<void> {
  reading ??= (async () => {
    const stored = await storage.get(KEY);
    waiting.set({ ...record(JSON.parse(stored ?? 'null')), ...waiting.get() });
  })().catch(() => undefined);
  return reading;
}

async function keep(name: string, key: string | undefined): Promise<void> {
  waiting.set({ ...waiting.get(), [name]: key });
  try {
    await storage.set(KEY, JSON.stringify(waiting.get()));
  } catch {
    // It lasts as long as the app runs.
  }
}

/**
 * Diamonds that leave under a key, which the server carries out once. All tries carry the same one
 * until it is known to have worked, also from a page that was opened anew: when only the answer was
 * lost, the next try brings it.
 */
export function useKeyed(what: string, newKey: () => string) {
  const name = `${account.uid()} ${what}`;
  const waits = useStore(waiting, (keys) => Boolean(keys[name]));
  const [own, setOwn] = useState(newKey);
  useEffect(() => void readKeys(), []);

  async function send<T>(work: (key: string) => Promise<T>): Promise<T> {
    await readKeys();
    const earlier = text(waiting.get()[name]);
    const key = earlier || own;
    await keep(name, key);
    try {
      const done = await work(key);
      void keep(name, undefined);
      setOwn(newKey);
      return done;
    } catch (error) {
      // After a lost answer even a refusal may be about this try alone.
      if (!earlier && wasRefused(error)) void keep(name, undefined);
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
