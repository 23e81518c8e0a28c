import { useEffect } from 'react';
import { sameItems } from '../../utils/same';

interface Shelf {
  step: object;
  name: string;
  inputs: readonly unknown[];
}

const taken = new Set<Shelf>();

/** In development a page fails whose parts would mix what they keep at its step of the history. */
export function useOwnName(
  step: object | undefined,
  name: string,
  inputs: readonly unknown[] = [],
): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the inputs.
  useEffect(() => {
    if (!__DEV__ || !step) return;
    const isThis = (other: Shelf) =>
      other.step === step && other.name === name && sameItems(other.inputs, inputs);
    if ([...taken].some(isThis)) {
      throw new Error(`Two parts of this page keep ${name}. Give one of them another name.`);
    }
    const own = { step, name, inputs };
    taken.add(own);
    return () => void taken.delete(own);
  }, [step, name, ...inputs]);
}
