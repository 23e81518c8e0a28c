import { useEffect, useEffectEvent } from 'react';
import { inFlight } from '../../services/inFlight';
import { unfinishedWork } from '../../services/unfinishedWork';
import { useStore } from '../../utils/store';
import { type Listed, lookUpQuietly, lostIn, type Once } from './once';

/** How often a page looks up the result of a request without a reply. */
const LOOKUP_EVERY_MS = 10_000;

/** Whether the `once` action with this name is being sent, from any page. */
export function useIsSending(name: string | undefined): boolean {
  const sent = name && unfinishedWork.requestName(name);
  return useStore(inFlight.names, (names) => names.has(sent ?? ''));
}

/**
 * Returns whether a `once` action is being sent from any page, and its arguments while there is no
 * reply. Looks up the result automatically, also if the page is opened later, and calls `found` or
 * `denied`.
 */
export function useLostRequest<Args extends unknown[], T, Entry extends Listed>(
  once: Once<Args, T, Entry> | undefined,
  found: (asked: Args, made: T) => void,
  denied: (asked: Args) => void,
) {
  const name = once && unfinishedWork.requestName(once.name);
  const isSending = useIsSending(once?.name);
  const asked = useStore(unfinishedWork.store, (all) => {
    const lost = lostIn<Args>(name && all[name]);
    return lost?.isDenied ? undefined : lost?.asked;
  });
  const waits = asked !== undefined && !isSending;
  const findResult = useEffectEvent(async () => {
    const result = once && (await lookUpQuietly(once));
    if (result?.made !== undefined) found(result.asked, result.made);
    else if (result) denied(result.asked);
  });
  useEffect(() => {
    if (name) void unfinishedWork.read().then(() => findResult());
  }, [name]);
  useEffect(() => {
    if (!waits) return;
    const timer = setInterval(() => void findResult(), LOOKUP_EVERY_MS);
    return () => clearInterval(timer);
  }, [waits]);
  return { isSending, asked };
}
