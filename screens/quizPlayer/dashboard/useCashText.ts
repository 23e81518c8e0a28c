import type { Dashboard } from '@/member-frame/data/dashboard';
import { useMoney } from '@/utils/currency';

/** Returns the balance as the wallet shows it, or as the server sent it if that isn't a number. */
export function useCashText({ cash, balance }: Dashboard): string {
  const { fmtWalletUSD } = useMoney();
  return cash === undefined ? balance : fmtWalletUSD(cash);
}
