import { sameItems } from '../utils/same';
import { AccountStore } from './accountStore';

interface Cached {
  inputs: readonly unknown[];
  content: unknown;
}

/**
 * By the step of the navigation history that showed the content, then by name. When a step is
 * removed, its content is freed.
 */
type Shelves = WeakMap<object, Map<string, Cached[]>>;

const shelves = new AccountStore<Shelves | undefined>(undefined);
/** The steps whose pages cache their content. */
const caching = new WeakSet<object>();

/** The functions that load the visible content again. */
const readers = new Set<() => void>();

let clears = 0;

/** The content that pages loaded last, so that they appear at once when the member comes back. */
export const pageCache = {
  find: (step: object, name: string, inputs: readonly unknown[]): unknown =>
    entriesAt(shelves.get(), step, name).find(({ inputs: before }) => sameItems(before, inputs))
      ?.content,

  /**
   * Returns a function that caches the content. Call `slot` before loading: if the cache is emptied
   * meanwhile, the outdated content isn't cached.
   */
  slot(step: object, name: string, inputs: readonly unknown[]): (content: unknown) => void {
    const into = shelves.get() ?? new WeakMap();
    shelves.set(into);
    caching.add(step);
    return (content) => {
      const others = entriesAt(into, step, name).filter(
        ({ inputs: before }) => !sameItems(before, inputs),
      );
      const named = into.get(step) ?? new Map<string, Cached[]>();
      into.set(step, named.set(name, [...others, { inputs, content }]));
    };
  },

  /** Empties the cache. Call this after a change on the server, as any content may be outdated. */
  clear(): void {
    clears += 1;
    shelves.set(undefined);
  },

  /**
   * Counts the calls of `clear`. Content that was requested before the last one may be out of date.
   */
  clears: (): number => clears,

  /**
   * Empties the cache and loads the visible content again. Call this if nobody knows what was
   * changed, or if a page that the member has left changed something.
   */
  invalidate(): void {
    pageCache.clear();
    for (const readAgain of [...readers]) readAgain();
  },

  /** Calls `readAgain` at each `invalidate`. Returns a function that stops this. */
  onInvalidate(readAgain: () => void): () => void {
    readers.add(readAgain);
    return () => void readers.delete(readAgain);
  },

  /** For a page that keeps its content in its own store. */
  stays: (step: object): void => void caching.add(step),

  /** Whether the page of a step caches its content, even if the cache is empty now. */
  by: (step: object): boolean => caching.has(step),
};

function entriesAt(from: Shelves | undefined, step: object, name: string): readonly Cached[] {
  return from?.get(step)?.get(name) ?? [];
}
