import { balance, refreshDiamonds } from '@/services/balance';
import { useStore } from '@/utils/store';
import { type DiamondBalance, diamondRepository } from './diamonds';

/**
 * Loads the wallet for a page that shows it. Also refreshes the header, so that both show the same.
 */
export function readWallet(load = diamondRepository.wallet): Promise<DiamondBalance> {
  void refreshDiamonds();
  return load();
}

/**
 * Returns the diamonds that the frame shows on every screen. Unless `isKnown` is true, the zeros
 * mean nothing.
 */
export const useV1Diamonds = () => ({
  total: useStore(balance, ({ diamonds, gold }) => diamonds + gold),
  earned: useStore(balance, ({ diamonds }) => diamonds),
  isKnown: useStore(balance, ({ hasLoadedCoins }) => hasLoadedCoins),
});
