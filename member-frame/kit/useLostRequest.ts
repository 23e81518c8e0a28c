import { useEffect, useEffectEvent } from 'react';
import { inFlight } from '@/services/inFlight';
import { unfinishedWork } from '@/services/unfinishedWork';
import { useStore } from '@/utils/store';
import { type ListEntry, lookUpQuietly, lostRequestIn, type Once } from './once';

/** How often a page looks up the result of a request without a reply. */
const LOOKUP_EVERY_MS = 10_000;

/** Whether the `once` action with this name is being sent, from any page. */
export function useIsSending(name: string | undefined): boolean {
  const requestName = name && unfinishedWork.requestName(name);
  return useStore(inFlight.names, (names) => names.has(requestName ?? ''));
}

/**
 * Returns whether a `once` action is being sent from any page, and its arguments while there is no
 * reply. Looks up the result automatically, also if the page is opened later, and calls `onFound`
 * or `onDenied`.
 */
export function useLostRequest<Args extends unknown[], T, Entry extends ListEntry>(
  once: Once<Args, T, Entry> | undefined,
  onFound: (args: Args, result: T) => void,
  onDenied: (args: Args) => void,
) {
  const name = once && unfinishedWork.requestName(once.name);
  const isSending = useIsSending(once?.name);
  const lostArgs = useStore(unfinishedWork.store, (requests) => {
    const lostRequest = lostRequestIn<Args>(name && requests[name]);
    return lostRequest?.isDenied ? undefined : lostRequest?.asked;
  });
  const isWaiting = lostArgs !== undefined && !isSending;
  const findResult = useEffectEvent(async () => {
    const lookup = once && (await lookUpQuietly(once));
    if (lookup?.result !== undefined) onFound(lookup.args, lookup.result);
    else if (lookup) onDenied(lookup.args);
  });
  useEffect(() => {
    if (name) void unfinishedWork.read().then(() => findResult());
  }, [name]);
  useEffect(() => {
    if (!isWaiting) return;
    const timer = setInterval(() => void findResult(), LOOKUP_EVERY_MS);
    return () => clearInterval(timer);
  }, [isWaiting]);
  return { isSending, lostArgs };
}
