import { useFormDraft } from './forms/useFormDraft';

/**
 * Like `useState`, for a tab or a filter: the value is still there when the member comes back to the
 * page. The name must be unique on the page.
 */
export function useKeptState<T>(name: string, initial: T) {
  const [{ value }, change] = useFormDraft(name, () => ({ value: initial }));
  return [value, (newValue: T) => change({ value: newValue })] as const;
}
