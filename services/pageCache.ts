import { sameItems } from '@/utils/same';
import { AccountStore } from './accountStore';

interface CachedContent {
  inputs: readonly unknown[];
  content: unknown;
}

/**
 * By the step of the navigation history that showed the content, then by name. When a step is
 * removed, its content is freed.
 */
type StepContents = WeakMap<object, Map<string, CachedContent[]>>;

const stepContents = new AccountStore<StepContents | undefined>(undefined);
/** The steps whose pages cache their content. */
const cachingSteps = new WeakSet<object>();

/** The functions that load the visible content again. */
const reloaders = new Set<() => void>();

let clearCount = 0;

/** The content that pages loaded last, so that they appear at once when the member comes back. */
export const pageCache = {
  find: (step: object, name: string, inputs: readonly unknown[]): unknown =>
    entriesAt(stepContents.get(), step, name).find(({ inputs: cachedInputs }) =>
      sameItems(cachedInputs, inputs),
    )?.content,

  /**
   * Returns a function that caches the content. Call `cacheLater` before loading: if the cache is
   * emptied meanwhile, the outdated content isn't cached.
   */
  cacheLater(step: object, name: string, inputs: readonly unknown[]): (content: unknown) => void {
    const contents = stepContents.get() ?? new WeakMap();
    stepContents.set(contents);
    cachingSteps.add(step);
    return (content) => {
      const others = entriesAt(contents, step, name).filter(
        ({ inputs: cachedInputs }) => !sameItems(cachedInputs, inputs),
      );
      const entries = contents.get(step) ?? new Map<string, CachedContent[]>();
      contents.set(step, entries.set(name, [...others, { inputs, content }]));
    };
  },

  /** Empties the cache. Call this after a change on the server, as any content may be outdated. */
  clear(): void {
    clearCount += 1;
    stepContents.set(undefined);
  },

  /**
   * Counts the calls of `clear`. Content that was requested before the last one may be out of date.
   */
  clearCount: (): number => clearCount,

  /**
   * Empties the cache and loads the visible content again. Call this if nobody knows what was
   * changed, or if a page that the member has left changed something.
   */
  invalidate(): void {
    pageCache.clear();
    for (const reload of [...reloaders]) reload();
  },

  /** Calls `reload` at each `invalidate`. Returns a function that stops this. */
  onInvalidate(reload: () => void): () => void {
    reloaders.add(reload);
    return () => void reloaders.delete(reload);
  },

  /** For a page that keeps its content in its own store. */
  markCaching: (step: object): void => void cachingSteps.add(step),

  /** Whether the page of a step caches its content, even if the cache is empty now. */
  isCaching: (step: object): boolean => cachingSteps.has(step),
};

function entriesAt(
  contents: StepContents | undefined,
  step: object,
  name: string,
): readonly CachedContent[] {
  return contents?.get(step)?.get(name) ?? [];
}
