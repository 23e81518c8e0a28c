import { useEffect, useState } from 'react';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { newAdminRef } from '@/screens/staff/calls';

/**
 * Returns the same reference for every attempt, so that a lost reply doesn't lead to a second
 * record. A member who comes back to typed text gets its reference again. An empty form gets a new
 * one.
 */
export function useAdminRef(prefix: string, hasTyped: boolean): string {
  const [keptRef, setKeptRef] = useKeptState('ref', '');
  const [adminRef] = useState(() => (hasTyped && keptRef) || newAdminRef(prefix));
  useEffect(() => setKeptRef(adminRef), [setKeptRef, adminRef]);
  return adminRef;
}
