import { useState } from 'react';
import type { ChipOption } from '../../member-frame/kit/Chips';

/** The filters of a list with how many each of them shows; the rare one only while it shows any. */
export const withCounts = <Key extends string>(
  filters: readonly ChipOption<Key>[],
  rare: Key,
  countOf: (key: Key) => number | undefined,
): ChipOption<Key>[] =>
  filters
    .map((filter) => ({ ...filter, count: countOf(filter.key) ?? 0 }))
    .filter(({ key, count }) => key !== rare || count > 0);

/** A search that starts when the typing is over. */
export function useSearch() {
  const [typed, setTyped] = useState('');
  const [search, setSearch] = useState('');
  const apply = () => setSearch(typed.trim());
  return { search, field: { value: typed, onChange: setTyped, onSubmit: apply, onBlur: apply } };
}
