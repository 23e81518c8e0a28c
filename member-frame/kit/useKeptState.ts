import { useFormDraft } from './forms/useFormDraft';

/**
 * Like `useState`, but the value is still there when the member comes back to the page. For tabs,
 * filters and the like. The name must be unique on the page, also among its forms.
 */
export function useKeptState<T>(name: string, initial: T) {
  const [{ value }, change] = useFormDraft(name, () => ({ value: initial }));
  return [value, (newValue: T) => change({ value: newValue })] as const;
}
