import { useEffect } from 'react';
import { sameItems } from '../../utils/same';

interface Shelf {
  step: object;
  name: string;
  inputs: readonly unknown[];
}

const shelves = new Set<Shelf>();

/**
 * Throws in development if two parts of a page keep something under the same name. In production
 * the page still works, and the error is only logged.
 */
export function useUniqueName(
  step: object | undefined,
  name: string,
  inputs: readonly unknown[] = [],
): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the inputs.
  useEffect(() => {
    if (!step) return;
    const isThis = (other: Shelf) =>
      other.step === step && other.name === name && sameItems(other.inputs, inputs);
    if ([...shelves].some(isThis)) {
      const mixed = `Two parts of this page keep ${name}. Give one of them another name.`;
      if (__DEV__) throw new Error(mixed);
      console.error(mixed);
    }
    const shelf = { step, name, inputs };
    shelves.add(shelf);
    return () => void shelves.delete(shelf);
  }, [step, name, ...inputs]);
}
