import { addToCart } from '../../../member-frame/data/orders';
import { useIsOpen } from '../../../member-frame/kit/historyStep';
import { pageCache } from '../../../services/pageCache';
import type { Navigate } from '../../../utils/routes';

/** Puts items into the cart; `added` runs where the member still is, other pages read theirs again. */
export function useAdding(go: Navigate, added?: () => void) {
  const isOpen = useIsOpen();
  return async (itemId: number, name: string): Promise<void> => {
    if (!(await addToCart(itemId, name, go))) return;
    if (isOpen()) added?.();
    else pageCache.doubt();
  };
}
