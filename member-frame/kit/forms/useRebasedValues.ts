import { useState } from 'react';
import { withChanges } from '@/utils/same';

/**
 * For a form whose record other people can change too. Returns a function that puts the member's
 * changes on top of the newest record. Call it right before each save.
 *
 * The page must load `source` with `neverAgain`, or fill the form again when `source` changes.
 * Otherwise, older values in the form would count as changes by the member.
 *
 * If the form stays open after a save, pass the values of the last confirmed save as `savedValues`.
 * Then only later changes count.
 */
export function useRebasedValues<Source, Values>(
  source: Source | undefined,
  valuesOf: (source: Source) => Values,
  savedValues?: Values,
) {
  const [attempts] = useState(() => new Map<Source | Values | undefined, Values[]>());
  return (newestSource: Source, values: Values): Values => {
    // Each earlier save may have arrived although its reply was lost. Then undoing one of its
    // changes is a change too.
    const earlierAttempts = attempts.get(savedValues ?? source) ?? [];
    const startValues = savedValues ?? (source && valuesOf(source));
    const possibleStarts = startValues ? [startValues, ...earlierAttempts] : earlierAttempts;
    attempts.set(savedValues ?? source, [...earlierAttempts, values]);
    return possibleStarts.reduce(
      (merged, before) => withChanges(merged, before, values),
      valuesOf(newestSource),
    );
  };
}
