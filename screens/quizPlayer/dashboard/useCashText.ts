import type { Dashboard } from '../../../member-frame/data/dashboard';
import { useMoney } from '../../../utils/currency';

/** The balance as the wallet writes it, or as the server sent it where that is no number. */
export function useCashText({ cash, balance }: Dashboard): string {
  const { fmtWalletUSD } = useMoney();
  return cash === undefined ? balance : fmtWalletUSD(cash);
}
