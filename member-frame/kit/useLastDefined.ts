import { useState } from 'react';

/**
 * Returns the last value that wasn't undefined: a sheet still shows it while it closes, and a list
 * until more is found.
 */
export function useLastDefined<T>(value: T | undefined): T | undefined {
  const [last, setLast] = useState(value);
  if (value !== undefined && value !== last) setLast(value);
  return value ?? last;
}
