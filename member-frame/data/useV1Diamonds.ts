import { AccountStore } from '../../services/accountStore';
import { useStore } from '../../utils/store';
import { type DiamondBalance, diamondRepository } from './diamonds';

interface DiamondFigures {
  total: number;
  earned: number;
  /** True until the first answer, good or bad. */
  loading: boolean;
  /** Whether a wallet was read: until then the zeros say nothing. */
  known: boolean;
}

const NONE: DiamondFigures = { total: 0, earned: 0, loading: true, known: false };
const diamonds = new AccountStore(NONE);

/** Reads the member's diamonds again; the old figures stay until then, and when it fails. */
export function refreshDiamonds(): Promise<void> {
  return diamonds.read(diamondRepository.coins, shown);
}

/** The same for a page that shows the wallet itself: it never differs from the header. */
export function readWallet(ask = diamondRepository.wallet): Promise<DiamondBalance> {
  const wallet = ask();
  void diamonds.read(() => wallet, shown);
  return wallet;
}

function shown(wallet: DiamondBalance | undefined, now: DiamondFigures): DiamondFigures {
  if (!wallet) return { ...now, loading: false };
  return { total: wallet.total, earned: wallet.earned, loading: false, known: true };
}

/** The diamonds shown around every screen. Only what calls this is redrawn when they change. */
export function useV1Diamonds(): DiamondFigures {
  return useStore(diamonds);
}
