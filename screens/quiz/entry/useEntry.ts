import { useEffect } from 'react';
import { entryAs } from '../../../member-frame/data/rounds';
import { unanswered } from '../../../services/unanswered';
import { useStore } from '../../../utils/store';

/**
 * The attempt of an entry that was paid on this phone and not played on it; 0 when its answer was
 * lost. Whether it is still open the server alone knows: it may have been played on another phone.
 */
export function useEntry(category: string, fee: number): number | undefined {
  const name = entryAs(category, fee);
  const attempt = useStore(unanswered.store, (all) => all[name]);
  useEffect(() => void unanswered.read(), []);
  return typeof attempt === 'number' ? attempt : undefined;
}

export const MAY_BE_OPEN =
  'You may have paid for a round here that wasn’t played. If so, this is that round, and nothing is taken again.';
