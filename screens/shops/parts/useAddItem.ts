import { addToCart } from '@/member-frame/data/orders';
import { useIsOpen } from '@/member-frame/kit/historyStep';
import { pageCache } from '@/services/pageCache';
import type { Navigate } from '@/utils/routes';

/**
 * Returns a function that adds items to the cart. Calls `onAdded` if the member is still on the
 * page. Otherwise, other pages load their data again.
 */
export function useAddItem(go: Navigate, onAdded?: () => void) {
  const isOpen = useIsOpen();
  return async (itemId: number, name: string): Promise<void> => {
    if (!(await addToCart(itemId, name, go))) return;
    if (isOpen()) onAdded?.();
    else pageCache.invalidate();
  };
}
