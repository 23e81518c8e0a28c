import { account } from '../../api/account';
import { Store, useStore } from '../../utils/store';
import { diamondRepository } from './diamonds';

interface DiamondFigures {
  total: number;
  earned: number;
  /** True until the first answer, good or bad. */
  loading: boolean;
}

const NONE: DiamondFigures = { total: 0, earned: 0, loading: true };
const diamonds = new Store(NONE);
let latest = 0;

account.onChange(() => {
  latest += 1;
  diamonds.set(NONE);
});

/** Reads the member's diamonds again; the old figures stay until then, and when it fails. */
export async function refreshDiamonds(): Promise<void> {
  latest += 1;
  const mine = latest;
  const wallet = await diamondRepository.wallet().catch(() => undefined);
  if (mine !== latest) return;
  const { total, earned } = wallet ?? diamonds.get();
  diamonds.set({ total, earned, loading: false });
}

/** The diamonds shown around every screen. Only what calls this is redrawn when they change. */
export function useV1Diamonds(): DiamondFigures {
  return useStore(diamonds);
}
