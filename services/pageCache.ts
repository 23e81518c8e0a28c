import { sameItems } from '../utils/same';
import { AccountStore } from './accountStore';

interface Cached {
  inputs: readonly unknown[];
  content: unknown;
}

/** By the step of the history that showed it, and by name. A step that is gone takes its own along. */
type Shelves = WeakMap<object, Map<string, Cached[]>>;

const shelves = new AccountStore<Shelves | undefined>(undefined);
/** The steps whose pages keep what they read. */
const caching = new WeakSet<object>();

/** What is on show and reads again when it may be outdated. */
const shown = new Set<() => void>();

let drops = 0;

/** What pages have read last, for whoever comes back to them. */
export const pageCache = {
  find: (step: object, name: string, inputs: readonly unknown[]): unknown =>
    at(shelves.get(), step, name).find(({ inputs: before }) => sameItems(before, inputs))?.content,

  /** Ask for this before reading: what is dropped meanwhile must not return with the answer. */
  slot(step: object, name: string, inputs: readonly unknown[]): (content: unknown) => void {
    const into = shelves.get() ?? new WeakMap();
    shelves.set(into);
    caching.add(step);
    return (content) => {
      const others = at(into, step, name).filter(
        ({ inputs: before }) => !sameItems(before, inputs),
      );
      const named = into.get(step) ?? new Map<string, Cached[]>();
      into.set(step, named.set(name, [...others, { inputs, content }]));
    };
  },

  /** For when something was changed on the server: any of it may be outdated. */
  drop(): void {
    drops += 1;
    shelves.set(undefined);
  },

  /** Goes up with each drop: a read that began before one may bring back what has just changed. */
  drops: (): number => drops,

  /**
   * For when what is on show may be outdated too: nobody knows what was changed, or it was changed
   * by a page that the member has left.
   */
  doubt(): void {
    pageCache.drop();
    for (const readAgain of [...shown]) readAgain();
  },

  /** `readAgain` runs at each doubt; the answer ends that. */
  onDoubt(readAgain: () => void): () => void {
    shown.add(readAgain);
    return () => void shown.delete(readAgain);
  },

  /** For a page whose content has a store of its own. */
  stays: (step: object): void => void caching.add(step),

  /** Whether the page of a step keeps anything, also when that was dropped. */
  by: (step: object): boolean => caching.has(step),
};

function at(from: Shelves | undefined, step: object, name: string): readonly Cached[] {
  return from?.get(step)?.get(name) ?? [];
}
