import { useEffect } from 'react';
import { paidEntries } from '../../../member-frame/data/rounds';
import { unanswered } from '../../../services/unanswered';
import { useStore } from '../../../utils/store';

/**
 * Whether such a round may have been paid on this phone and not played on it. Whether it is still
 * open the server alone knows: it may have been played on another phone.
 */
export function useEntry(code: string, fee: number): boolean {
  useEffect(() => void unanswered.read(), []);
  return useStore(unanswered.store, (all) =>
    paidEntries(all).some((entry) => entry.code === code && entry.fee === fee),
  );
}

export const MAY_BE_OPEN =
  'You may have paid for a round here that wasn’t played. If so, this is that round, and nothing is taken again.';
