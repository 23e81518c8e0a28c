import { useState } from 'react';
import { withChanges } from '../../../utils/same';

/**
 * For a form whose record other people can change too. Returns a function that puts the member's
 * changes on top of the newest record. Call it right before each save.
 *
 * The page must load `source` with `neverAgain`, or fill the form again when `source` changes.
 * Otherwise, older values in the form would count as changes by the member.
 */
export function useRebasedValues<Source, Values>(
  source: Source | undefined,
  valuesOf: (source: Source) => Values,
) {
  const [tried] = useState(() => new Map<Source | undefined, Values[]>());
  return (newest: Source, wanted: Values): Values => {
    // Each earlier save may have arrived although its reply was lost. Then undoing one of its
    // changes is a change too.
    const earlier = tried.get(source) ?? [];
    const known = source ? [valuesOf(source), ...earlier] : earlier;
    tried.set(source, [...earlier, wanted]);
    return known.reduce((now, before) => withChanges(now, before, wanted), valuesOf(newest));
  };
}
