import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { pageCache } from '@/services/pageCache';
import { withTimeout } from '@/utils/withTimeout';
import type { Pull } from './useAsync';
import { loadFresh } from './useNewestLoad';

interface Polling<T> {
  /**
   * Called with each reply, unless a newer one came first, `subject` has changed or the member has
   * left the screen.
   */
  onReply?: (answer: T) => void;
  /** Called with each failure, under the same conditions. The next request is sent anyway. */
  onFailure?: (error: unknown) => void;
  /** Sends requests only while this is true. */
  isOn?: boolean;
  /** What the requests are about. If this changes, polling starts again. */
  subject?: string | number;
  /** Milliseconds until the first request. The same as `pause` by default. */
  firstPause?: number;
  /** Milliseconds from a reply to the next request. May grow with the number of requests. */
  pause: number | ((requestCount: number) => number);
  /**
   * After this many milliseconds, the next request no longer waits for the reply. A late reply
   * still counts.
   */
  timeoutMs?: number;
  /** Continues in the background, where the app is while M-Pesa asks for the PIN. */
  runsInBackground?: boolean;
}

/**
 * Asks the server repeatedly while the screen is open, one request at a time. Returns a function
 * that asks at once, for a press or after an action. It throws if the call fails.
 */
export function usePolling<T>(ask: () => Promise<T>, polling: Polling<T>): () => Promise<T> {
  const { isOn = true, subject, pause, timeoutMs, runsInBackground = false } = polling;
  const latest = useRef({ subjectNumber: 0, lastRequest: 0, lastReply: 0 });

  async function requestNow(): Promise<T> {
    const state = latest.current;
    const { subjectNumber } = state;
    state.lastRequest += 1;
    const requestNumber = state.lastRequest;
    const isNewest = () => subjectNumber === state.subjectNumber && requestNumber > state.lastReply;
    const answer = await loadFresh(ask).catch((error: unknown) => {
      if (isNewest()) onFailure(error);
      throw error;
    });
    if (isNewest()) {
      state.lastReply = requestNumber;
      onReply(answer);
    }
    return answer;
  }
  const onReply = useEffectEvent((answer: T) => polling.onReply?.(answer));
  const onFailure = useEffectEvent((error: unknown) => polling.onFailure?.(error));
  const poll = useEffectEvent(() => {
    const answer = requestNow().catch(() => undefined);
    return timeoutMs === undefined ? answer : withTimeout(answer, timeoutMs, undefined);
  });
  const pauseAfter = useEffectEvent((requestCount: number) =>
    typeof pause === 'number' ? pause : pause(requestCount),
  );
  const getFirstPause = useEffectEvent(() => polling.firstPause ?? pauseAfter(0));

  // biome-ignore lint/correctness/useExhaustiveDependencies: replies about an earlier `subject` don't count.
  useEffect(() => {
    const state = latest.current;
    return () => {
      state.subjectNumber += 1;
    };
  }, [subject]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new `subject` starts again.
  useEffect(() => {
    if (!isOn) return;
    let isOpen = true;
    let requestCount = 0;
    let dueAt = 0;
    let timer: ReturnType<typeof setTimeout>;
    const sendAfter = (ms: number) => {
      dueAt = Date.now() + ms;
      timer = setTimeout(sendNext, ms);
    };
    const sendNext = async () => {
      clearTimeout(timer);
      if (!runsInBackground && AppState.currentState === 'background') return;
      dueAt = Number.POSITIVE_INFINITY;
      await poll();
      requestCount += 1;
      if (isOpen) sendAfter(pauseAfter(requestCount));
    };
    sendAfter(getFirstPause());
    // Timers stop while the phone sleeps. If a request was due meanwhile, send it at once.
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active' && Date.now() >= dueAt) sendNext();
    });
    // Something on this page may have changed, perhaps by an action on a page that the member has
    // left.
    const stopListening = pageCache.onInvalidate(() => void poll());
    return () => {
      isOpen = false;
      clearTimeout(timer);
      subscription.remove();
      stopListening();
    };
  }, [isOn, subject, runsInBackground]);

  return requestNow;
}

/** For a page with `usePolling`: asks at once when the member pulls it down. */
export function usePullToRefresh(refresh: () => Promise<unknown>): Pull {
  const [refreshing, setRefreshing] = useState(false);
  const onRefresh = async () => {
    setRefreshing(true);
    await refresh().catch(() => undefined);
    setRefreshing(false);
  };
  return { refreshing, onRefresh };
}
