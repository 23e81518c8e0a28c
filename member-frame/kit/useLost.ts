import { useEffect, useEffectEvent } from 'react';
import { unanswered } from '../../services/unanswered';
import { useStore } from '../../utils/store';
import { type Listed, lookBack, lostIn, type Once } from './once';

/** How often a page looks for what has no answer. */
const LOOK_MS = 10_000;

/** For a page that leads to what is done `once` under that name, while it is being sent. */
export function useIsSending(name: string | undefined): boolean {
  const sent = name && unanswered.wishOf(name);
  return useStore(unanswered.underWay, (names) => names.has(sent ?? ''));
}

/**
 * Follows what is done once for the account: whether it is being sent, from whatever page, and what
 * was asked for while that has no answer. It is looked for by itself, also when the page opens later.
 */
export function useLost<Args extends unknown[], T, Entry extends Listed>(
  once: Once<Args, T, Entry> | undefined,
  found: (asked: Args, made: T) => void,
  denied: (asked: Args) => void,
) {
  const name = once && unanswered.wishOf(once.name);
  const isSending = useIsSending(once?.name);
  const asked = useStore(unanswered.store, (all) => {
    const lost = lostIn<Args>(name && all[name]);
    return lost?.isDenied ? undefined : lost?.asked;
  });
  const waits = asked !== undefined && !isSending;
  const look = useEffectEvent(async () => {
    const back = once && (await lookBack(once));
    if (back?.made !== undefined) found(back.asked, back.made);
    else if (back) denied(back.asked);
  });
  useEffect(() => {
    if (name) void unanswered.read().then(() => look());
  }, [name]);
  useEffect(() => {
    if (!waits) return;
    const timer = setInterval(() => void look(), LOOK_MS);
    return () => clearInterval(timer);
  }, [waits]);
  return { isSending, asked };
}
