import { useEffect } from 'react';
import { type PaidEntry, paidEntries } from '../../../member-frame/data/rounds';
import { unanswered } from '../../../services/unanswered';
import { useStore } from '../../../utils/store';

/** Such a round that was paid on this phone and not played yet. */
export function useEntry(code: string, fee: number): PaidEntry | undefined {
  useEffect(() => void unanswered.read(), []);
  return useStore(unanswered.store, (all) =>
    paidEntries(all).find((entry) => entry.code === code && entry.fee === fee),
  );
}

export const PAID =
  'You have paid for this round and not played it yet. Nothing is taken again for it.';
