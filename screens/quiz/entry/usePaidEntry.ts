import { type PaidEntry, paidEntries } from '@/member-frame/data/rounds';
import { useAllUnfinished } from '@/services/unfinishedItems';

/** Returns a round of this category and fee that was paid for on this phone and not played yet. */
export function usePaidEntry(code: string, fee: number): PaidEntry | undefined {
  return useAllUnfinished(paidEntries).find((entry) => entry.code === code && entry.fee === fee);
}

export const PAID_NOTE = 'You have already paid for this round. You won’t pay again.';
