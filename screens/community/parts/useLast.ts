import { useState } from 'react';

/** The value, or while there is none, the one before: what was found stays until more is. */
export function useLast<T extends object>(value: T | undefined): T | undefined {
  const [last, setLast] = useState(value);
  if (value && value !== last) setLast(value);
  return value ?? last;
}
