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
  const [attempts] = useState(() => new Map<Source | undefined, Values[]>());
  return (newest: Source, values: Values): Values => {
    // Each earlier save may have arrived although its reply was lost. Then undoing one of its
    // changes is a change too.
    const earlier = attempts.get(source) ?? [];
    const starts = source ? [valuesOf(source), ...earlier] : earlier;
    attempts.set(source, [...earlier, values]);
    return starts.reduce((now, before) => withChanges(now, before, values), valuesOf(newest));
  };
}
