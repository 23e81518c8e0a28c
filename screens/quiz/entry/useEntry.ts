import { useEffect } from 'react';
import { entryAs } from '../../../member-frame/data/rounds';
import { unanswered } from '../../../services/unanswered';
import { useStore } from '../../../utils/store';

/** Whether an entry was paid earlier and waits to be played; `unsure` when nobody knows. */
export function useEntry(category: string, fee: number): 'paid' | 'unsure' | undefined {
  const name = entryAs(category, fee);
  const attempt = useStore(unanswered.store, (all) => all[name]);
  useEffect(() => void unanswered.read(), []);
  if (typeof attempt !== 'number') return undefined;
  return attempt > 0 ? 'paid' : 'unsure';
}
