import { useState } from 'react';
import type { ChipOption } from '@/member-frame/kit/Chips';

/** Adds to each filter how many entries it shows. Leaves out the `rare` filter if it shows none. */
export const withCounts = <Key extends string>(
  filters: readonly ChipOption<Key>[],
  rare: Key,
  countOf: (key: Key) => number | undefined,
): ChipOption<Key>[] =>
  filters
    .map((filter) => ({ ...filter, count: countOf(filter.key) ?? 0 }))
    .filter(({ key, count }) => key !== rare || count > 0);

/**
 * In browsers, a tap on a row takes the focus from the field before it presses the row. The search
 * must not replace the row in between.
 */
const TAP_MS = 200;

/** A search that starts when the member submits or leaves the field. */
export function useSearch() {
  const [text, setText] = useState('');
  const [query, setQuery] = useState('');
  const search = () => setQuery(text.trim());
  const searchAfterTap = () => setTimeout(search, TAP_MS);
  return {
    query,
    field: { value: text, onChange: setText, onSubmit: search, onBlur: searchAfterTap },
  };
}
