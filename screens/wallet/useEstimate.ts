import { api } from '../../api/backend';
import type { CashSource } from '../../member-frame/data/cash';
import { useAsync } from '../../member-frame/kit/useAsync';
import { number } from '../../utils/json';
import { succeeded } from '../../utils/reply';

interface Estimate {
  fee: number;
  tax: number;
  /** What arrives. */
  net: number;
}

async function readEstimate(amount: number, source: CashSource | ''): Promise<Estimate | null> {
  if (amount <= 0) return null;
  try {
    const reply = succeeded(await api.withdrawEstimate(amount, source));
    const [fee, tax, net] = [reply.fee, reply.tax_amount, reply.net_amount];
    return { fee: number(fee), tax: number(tax), net: number(net) };
  } catch {
    return null;
  }
}

/** What a withdrawal costs: none while it is not known yet, `null` where the server gave no answer. */
export function useEstimate(amount: number, source: CashSource | ''): Estimate | null | undefined {
  const { data } = useAsync(
    async () => ({ amount, source, estimate: await readEstimate(amount, source) }),
    [amount, source],
  );
  // That of another amount stays until this one is known.
  return data?.amount === amount && data.source === source ? data.estimate : undefined;
}
