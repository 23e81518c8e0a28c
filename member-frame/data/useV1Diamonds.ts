import { balance, refreshDiamonds } from '../../services/balance';
import { useStore } from '../../utils/store';
import { type DiamondBalance, diamondRepository } from './diamonds';

/** For a page that shows the wallet itself: it never differs from the header. */
export function readWallet(ask = diamondRepository.wallet): Promise<DiamondBalance> {
  void refreshDiamonds();
  return ask();
}

/** The diamonds shown around every screen. Until they are `known` the zeros say nothing. */
export function useV1Diamonds() {
  const { diamonds, gold, coinsKnown } = useStore(balance);
  return { total: diamonds + gold, earned: diamonds, known: coinsKnown };
}
