import type { WalletTransaction } from '@/member-frame/data/cash';
import { amountWithCents } from '@/utils/amounts';

export const signedAmount = (amount: number): string =>
  `${amount >= 0 ? '+' : '-'}${amountWithCents(Math.abs(amount))}`;

/** Returns a date such as "5 Mar 2026, 14:05" in the phone's language. Empty if it is unknown. */
export const localDateOf = ({ at }: WalletTransaction): string =>
  at === undefined
    ? ''
    : new Date(at).toLocaleString([], {
        day: 'numeric',
        month: 'short',
        year: 'numeric',
        hour: '2-digit',
        minute: '2-digit',
      });
