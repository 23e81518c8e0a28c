import type { WalletTransaction } from '../../../member-frame/data/cash';
import { fmt2 } from '../../../utils/amounts';

export const signedAmount = (amount: number): string =>
  `${amount >= 0 ? '+' : '-'}${fmt2(Math.abs(amount))}`;

/** "5 Mar 2026, 14:05" as the phone's language has it; empty when it is not known. */
export const whenOf = ({ at }: WalletTransaction): string =>
  at === undefined
    ? ''
    : new Date(at).toLocaleString([], {
        day: 'numeric',
        month: 'short',
        year: 'numeric',
        hour: '2-digit',
        minute: '2-digit',
      });
