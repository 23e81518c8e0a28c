import { useEffect, useState } from 'react';
import { useTyped } from '../../../member-frame/kit/forms/useTyped';
import { newAdminRef } from '../calls';

/**
 * The same with every attempt of a page, so that a lost answer doesn't lead to a second record. On
 * the way back it is still that of what was typed; without anything typed it is a new record's.
 */
export function useAdminRef(prefix: string, hasTyped: boolean): string {
  const [{ ref }, hold] = useTyped('ref', () => ({ ref: '' }));
  const [fresh] = useState(() => (hasTyped && ref) || newAdminRef(prefix));
  useEffect(() => hold({ ref: fresh }), [hold, fresh]);
  return fresh;
}
