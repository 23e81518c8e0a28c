import { account } from '@/api/account';
import { inOneTab } from '@/platform/oneTab';
import { storage } from '@/platform/storage';
import { record } from '@/utils/json';
import { Store } from '@/utils/store';

type Entries = Readonly<Record<string, unknown>>;

/** In characters. A phone can't read a longer record again, so everything in it would be lost. */
const MAX_RECORD_LENGTH = 600_000;

/**
 * Stores entries by name in one record on the phone. They are still there after the app has ended
 * or the page was reloaded. `keepNeeded` returns the entries that are still needed.
 */
export function createPersistentStore(key: string, keepNeeded = (entries: Entries) => entries) {
  const store = new Store<Entries>({});
  /** Entries that aren't stored yet. If storing fails, they last until the app ends. */
  const unstored = new Map<string, unknown>();
  /**
   * A read that hasn't begun yet. All callers share it, as each row of a long list may call `read`.
   */
  let reading: Promise<void> | undefined;

  /**
   * Runs one `work` after another, also among the tabs of a browser: if two tabs wrote at the same
   * time, the changes of one would be lost. Each gets the stored entries.
   */
  function runInTurn(work: (stored: Entries) => Promise<void>): Promise<void> {
    const readStored = async () => {
      try {
        return record(JSON.parse((await storage.get(key)) ?? 'null'));
      } finally {
        reading = undefined;
      }
    };
    return inOneTab(key, async () => work(await readStored())).catch(() => undefined);
  }

  /**
   * Returns the name of a member's entry. Without `uid`, the member is the last one who signed in,
   * even if the session has ended.
   */
  const nameOf = (entryKey: string, uid = account.lastUid()): string => `${uid} ${entryKey}`;

  /** Returns all entries of the member whose names begin with `entryKey`. */
  function listOwn<T>(entryKey: string, entries = store.get(), uid = account.lastUid()): T[] {
    const prefix = nameOf(entryKey, uid);
    return Object.entries(entries).flatMap(([name, entry]) =>
      name.startsWith(prefix) && entry ? [entry as T] : [],
    );
  }

  /** Keeps the same object for an unchanged entry, as pages compare entries by identity. */
  function withSameObject([name, entry]: [string, unknown]): [string, unknown] {
    const previous = store.get()[name];
    return [name, JSON.stringify(previous) === JSON.stringify(entry) ? previous : entry];
  }

  /** Updates `store`, without the deleted entries: a busy chat would leave thousands of them. */
  const updateStore = (entries: Entries): void =>
    store.set(
      Object.fromEntries(Object.entries(entries).filter(([, entry]) => entry !== undefined)),
    );

  /**
   * Stores the entries that aren't stored yet. Earlier ones may have failed, and the phone may have
   * room again.
   */
  async function storeAll(stored: Entries): Promise<void> {
    let entries = keepNeeded(stored);
    for (const [name, entry] of unstored) {
      const newEntries = { ...entries, [name]: entry };
      const json = JSON.stringify(newEntries);
      if (entry !== undefined && json.length > MAX_RECORD_LENGTH) continue;
      try {
        await storage.set(key, json);
      } catch {
        continue;
      }
      entries = newEntries;
      // On a slow phone, members type faster than it can store.
      if (unstored.get(name) === entry) unstored.delete(name);
    }
  }

  /** Loads the entries of earlier runs and other tabs into `store`. */
  function read(): Promise<void> {
    reading ??= runInTurn(async (stored) => {
      const entries = Object.entries(stored).map(withSameObject);
      updateStore(Object.fromEntries([...entries, ...unstored]));
      await storeAll(stored);
    });
    return reading;
  }

  /** Replaces the entry with this name. `undefined` deletes it. */
  function keep(name: string, entry: unknown): Promise<void> {
    updateStore({ ...store.get(), [name]: entry });
    unstored.set(name, entry);
    // The next `read` must load the entries again, after this one is stored.
    reading = undefined;
    return runInTurn(storeAll);
  }

  /** Deletes all entries of a member whose account was deleted. */
  async function forgetMember(): Promise<void> {
    const prefix = nameOf('');
    await read();
    const names = Object.keys(store.get()).filter((name) => name.startsWith(prefix));
    await Promise.all(names.map((name) => keep(name, undefined)));
  }

  return { store, nameOf, listOwn, read, keep, forgetMember };
}
