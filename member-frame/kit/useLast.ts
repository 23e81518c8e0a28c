import { useState } from 'react';

/** What was given last: a sheet still shows it while it goes away, a list until more is found. */
export function useLast<T>(given: T | undefined): T | undefined {
  const [last, setLast] = useState(given);
  if (given !== undefined && given !== last) setLast(given);
  return given ?? last;
}
