import { useEffect } from 'react';
import { forgetPlayed, paidEntries } from '../../../member-frame/data/rounds';
import { unanswered } from '../../../services/unanswered';
import { useStore } from '../../../utils/store';

/**
 * Whether such a round may have been paid on this phone and not played. For sure the server alone
 * knows it: another phone may be playing it just now.
 */
export function useEntry(code: string, fee: number): boolean {
  useEffect(() => void forgetPlayed(), []);
  return useStore(unanswered.store, (all) =>
    paidEntries(all).some((entry) => entry.code === code && entry.fee === fee),
  );
}

export const MAY_BE_OPEN =
  'You may have paid for a round here that wasn’t played. If so, this is that round, and nothing is taken again.';
