import { api } from '@/api/backend';
import type { CashSource } from '@/member-frame/data/cash';
import { useAsync } from '@/member-frame/kit/useAsync';
import { number } from '@/utils/json';
import { requireSuccess } from '@/utils/reply';

interface Estimate {
  fee: number;
  tax: number;
  /** The amount that the member receives. */
  net: number;
}

async function readEstimate(amount: number, source: CashSource | ''): Promise<Estimate | null> {
  if (amount <= 0) return null;
  try {
    const reply = requireSuccess(await api.withdrawEstimate(amount, source));
    const [fee, tax, net] = [reply.fee, reply.tax_amount, reply.net_amount];
    return { fee: number(fee), tax: number(tax), net: number(net) };
  } catch {
    return null;
  }
}

/** Returns the costs of a withdrawal. `undefined` while they are loading, `null` if that failed. */
export function useEstimate(amount: number, source: CashSource | ''): Estimate | null | undefined {
  const { data } = useAsync(
    async () => ({ amount, source, estimate: await readEstimate(amount, source) }),
    [amount, source],
  );
  // `data` may still be for the previous amount or wallet.
  return data?.amount === amount && data.source === source ? data.estimate : undefined;
}
