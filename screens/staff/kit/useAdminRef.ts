import { useEffect, useState } from 'react';
import { useFormDraft } from '../../../member-frame/kit/forms/useFormDraft';
import { newAdminRef } from '../calls';

/**
 * Returns the same reference for every attempt, so that a lost reply doesn't lead to a second
 * record. A member who comes back to typed text gets its reference again. An empty form gets a new
 * one.
 */
export function useAdminRef(prefix: string, hasTyped: boolean): string {
  const [{ ref }, keepRef] = useFormDraft('ref', () => ({ ref: '' }));
  const [adminRef] = useState(() => (hasTyped && ref) || newAdminRef(prefix));
  useEffect(() => keepRef({ ref: adminRef }), [keepRef, adminRef]);
  return adminRef;
}
