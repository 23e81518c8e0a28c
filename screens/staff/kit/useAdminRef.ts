import { useEffect, useState } from 'react';
import { useTyped } from '../../../member-frame/kit/forms/useTyped';
import { newAdminRef } from '../calls';

/**
 * The same with every attempt of a page, so that a lost answer doesn't lead to a second record; it
 * is kept as long as what was typed there.
 */
export function useAdminRef(prefix: string): string {
  const [{ ref }, hold] = useTyped(() => ({ ref: '' }), true, 'ref');
  const [fresh] = useState(() => ref || newAdminRef(prefix));
  useEffect(() => hold({ ref: fresh }), [hold, fresh]);
  return fresh;
}
