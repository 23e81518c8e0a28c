import { useEffect } from 'react';
import { sameItems } from '@/utils/same';

interface NamedPart {
  step: object;
  name: string;
  inputs: readonly unknown[];
}

const namedParts = new Set<NamedPart>();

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
    const isSamePart = (other: NamedPart) =>
      other.step === step && other.name === name && sameItems(other.inputs, inputs);
    if ([...namedParts].some(isSamePart)) {
      const message = `Two parts of this page keep ${name}. Give one of them another name.`;
      if (__DEV__) throw new Error(message);
      console.error(message);
    }
    const part = { step, name, inputs };
    namedParts.add(part);
    return () => void namedParts.delete(part);
  }, [step, name, ...inputs]);
}
