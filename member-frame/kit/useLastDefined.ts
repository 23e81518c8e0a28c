import { useState } from 'react';

/**
 * Returns the last value that wasn't undefined: a sheet still shows it while it closes, and a list
 * until more is found.
 */
export function useLastDefined<T>(given: T | undefined): T | undefined {
  const [last, setLast] = useState(given);
  if (given !== undefined && given !== last) setLast(given);
  return given ?? last;
}
