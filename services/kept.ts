import { account } from '../api/account';
import { sameItems } from '../utils/same';

interface Kept {
  inputs: readonly unknown[];
  content: unknown;
}

/** By the step of the history that showed it, and by name. A step that is gone takes its own along. */
type Shelves = WeakMap<object, Map<string, Kept[]>>;

let shelves: Shelves = new WeakMap();

/** What pages have read last, for whoever comes back to them. */
export const kept = {
  find(step: object, name: string, inputs: readonly unknown[]): unknown {
    return at(shelves, step, name).find(({ inputs: before }) => sameItems(before, inputs))?.content;
  },

  /** Ask for this before reading: what is dropped meanwhile must not return with the answer. */
  keeper(step: object, name: string, inputs: readonly unknown[]): (content: unknown) => void {
    const into = shelves;
    return (content) => {
      const others = at(into, step, name).filter(
        ({ inputs: before }) => !sameItems(before, inputs),
      );
      const named = into.get(step) ?? new Map<string, Kept[]>();
      into.set(step, named.set(name, [...others, { inputs, content }]));
    };
  },

  /** For when something was changed on the server: any of it may be outdated. */
  drop(): void {
    shelves = new WeakMap();
  },
};

account.onChange(kept.drop);

function at(from: Shelves, step: object, name: string): readonly Kept[] {
  return from.get(step)?.get(name) ?? [];
}
