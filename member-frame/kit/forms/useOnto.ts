import { useState } from 'react';
import { withChanges } from '../../../utils/same';

/**
 * For a form whose record others change as well: puts what was changed here, since `source` was
 * read, on top of the record as it is by now. Call it right before each save. The page reads
 * `source` with `neverAgain`, or fills the form anew when it differs: what the form was not filled
 * from would count as changed back.
 */
export function useOnto<Source, Values>(
  source: Source | undefined,
  valuesOf: (source: Source) => Values,
) {
  const [tried] = useState(() => new Map<Source | undefined, Values>());
  return (newest: Source, wanted: Values): Values => {
    // What was taken back since a save that may have arrived is a change as well.
    const known = [source && valuesOf(source), tried.get(source)].filter(
      (one) => one !== undefined,
    );
    tried.set(source, wanted);
    return known.reduce<Values>(
      (now, before) => withChanges(now, before as Values, wanted),
      valuesOf(newest),
    );
  };
}
