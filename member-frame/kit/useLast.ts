import { useState } from 'react';

/** What was given last, for a sheet that still shows it while it goes away. */
export function useLast<T>(given: T | undefined): T | undefined {
  const [last, setLast] = useState(given);
  if (given !== undefined && given !== last) setLast(given);
  return given ?? last;
}
