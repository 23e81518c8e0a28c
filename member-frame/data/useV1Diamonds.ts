import { balance, refreshDiamonds } from '../../services/balance';
import { useStore } from '../../utils/store';
import { type DiamondBalance, diamondRepository } from './diamonds';

/** For a page that shows the wallet itself: it never differs from the header. */
export function readWallet(ask = diamondRepository.wallet): Promise<DiamondBalance> {
  void refreshDiamonds();
  return ask();
}

/** The diamonds shown around every screen. Until they are `known` the zeros say nothing. */
export const useV1Diamonds = () => ({
  total: useStore(balance, ({ diamonds, gold }) => diamonds + gold),
  earned: useStore(balance, ({ diamonds }) => diamonds),
  known: useStore(balance, ({ coinsKnown }) => coinsKnown),
});
