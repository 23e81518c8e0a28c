import { account } from '../api/account';
import { storage } from '../platform/storage';
import { record } from '../utils/json';
import { Store } from '../utils/store';

type Left = Readonly<Record<string, unknown>>;

/** A phone can’t read a longer one again, and all that stands in it would be lost. */
const LONGEST_RECORD = 600_000;

/**
 * What members left on this phone, by name, in a record of its own. It outlives the page, and also
 * the run: phones end apps that wait, and members load pages again. `stillOf` gives what of it is
 * still of use.
 */
export function lasting(key: string, stillOf = (all: Left) => all) {
  const store = new Store<Left>({});
  /** What could not be stored lasts as long as the app runs. */
  const unstored = new Map<string, unknown>();
  let last: Promise<void> = Promise.resolve();
  /** Has not begun yet, so it does for whoever asks now: each row of a long list does. */
  let reading: Promise<void> | undefined;

  /** One after another: each begins with what is stored, where other tabs leave theirs too. */
  function inTurn(work: (stored: Left) => Promise<void>): Promise<void> {
    last = last
      .then(async () => {
        reading = undefined;
        await work(record(JSON.parse((await storage.get(key)) ?? 'null')));
      })
      .catch(() => undefined);
    return last;
  }

  /** The name under which a member's own is kept; the session may have ended meanwhile. */
  const nameOf = (what: string, uid = account.owner()): string => `${uid} ${what}`;

  /** All of the member's whose names begin so. */
  function own<T>(what: string, all = store.get(), uid = account.owner()): T[] {
    const start = nameOf(what, uid);
    return Object.entries(all).flatMap(([name, left]) =>
      name.startsWith(start) && left ? [left as T] : [],
    );
  }

  /** What was read again and says the same stays the same: pages know by it what they have left. */
  function asKnown([name, left]: [string, unknown]): [string, unknown] {
    const known = store.get()[name];
    return [name, JSON.stringify(known) === JSON.stringify(left) ? known : left];
  }

  /** Those of an earlier run and of other tabs are there afterwards. */
  function read(): Promise<void> {
    reading ??= inTurn(async (stored) => {
      const all = Object.entries(stored).map(asKnown);
      store.set(Object.fromEntries([...all, ...unstored]));
    });
    return reading;
  }

  /** Takes the place of the one before; `undefined` once it is of no more use. */
  function keep(name: string, left: unknown): Promise<void> {
    store.set({ ...store.get(), [name]: left });
    unstored.set(name, left);
    return inTurn(async (stored) => {
      // A newer one waits behind it: on a slow phone a text is typed faster than it is stored.
      if (!unstored.has(name) || unstored.get(name) !== left) return;
      let all = stillOf(stored);
      // The phone may have room again for what it could not store before.
      for (const [each, its] of new Map([[name, left], ...unstored])) {
        const now = { ...all, [each]: its };
        const written = JSON.stringify(now);
        if (its !== undefined && written.length > LONGEST_RECORD) continue;
        await storage.set(key, written);
        all = now;
        if (unstored.get(each) === its) unstored.delete(each);
      }
    });
  }

  /** Keeps nothing of a member whose account is gone. */
  async function forget(): Promise<void> {
    const own = nameOf('');
    await read();
    const names = Object.keys(store.get()).filter((name) => name.startsWith(own));
    await Promise.all(names.map((name) => keep(name, undefined)));
  }

  return { store, nameOf, own, read, keep, forget };
}
