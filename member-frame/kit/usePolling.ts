import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { pageCache } from '../../services/pageCache';
import { within } from '../../utils/within';
import { type Pull, upToDate } from './useAsync';

interface Polling<T> {
  /** Takes an answer, unless a newer one came first, `of` has changed or the screen was left. */
  heard: (answer: T) => void;
  /** The same for a look that failed; the next one comes all the same. */
  missed?: (error: unknown) => void;
  /** Looks by itself while this holds. */
  on?: boolean;
  /** What the looks are about: another one starts anew. */
  of?: string | number;
  /** Milliseconds until the first look; as long as a pause when it isn't given. */
  first?: number;
  /** Milliseconds from the end of a look to the next one; may grow with the looks made. */
  pause: number | ((looks: number) => number);
  /** One that takes longer doesn't hold up the next one, and is heard all the same when it comes. */
  patience?: number;
  /** Goes on while the app is behind another, as it is while M-Pesa asks for the PIN. */
  isBehind?: boolean;
}

/**
 * Asks the server again and again while the screen is open, one call at a time. Gives a function
 * that asks at once, for the member or after an action; that one fails when the call does.
 */
export function usePolling<T>(ask: () => Promise<T>, polling: Polling<T>): () => Promise<T> {
  const { on = true, of, first, pause, patience, isBehind = false } = polling;
  const line = useRef({ subject: 0, asked: 0, heard: 0 });

  async function look(): Promise<T> {
    const now = line.current;
    const { subject } = now;
    now.asked += 1;
    const number = now.asked;
    const isNews = () => subject === now.subject && number > now.heard;
    const answer = await upToDate(ask).catch((error: unknown) => {
      if (isNews()) missed(error);
      throw error;
    });
    if (isNews()) {
      now.heard = number;
      heard(answer);
    }
    return answer;
  }
  const heard = useEffectEvent((answer: T) => polling.heard(answer));
  const missed = useEffectEvent((error: unknown) => polling.missed?.(error));
  const turn = useEffectEvent(() => {
    const made = look().catch(() => undefined);
    return patience === undefined ? made : within(made, patience, undefined);
  });
  const pauseAfter = useEffectEvent((looks: number) =>
    typeof pause === 'number' ? pause : pause(looks),
  );
  const toFirst = useEffectEvent(() => first ?? pauseAfter(0));

  // biome-ignore lint/correctness/useExhaustiveDependencies: what was asked about another subject is void.
  useEffect(() => {
    const now = line.current;
    return () => {
      now.subject += 1;
    };
  }, [of]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another subject starts anew.
  useEffect(() => {
    if (!on) return;
    let open = true;
    let looks = 0;
    let due = 0;
    let timer: ReturnType<typeof setTimeout>;
    const wait = (ms: number) => {
      due = Date.now() + ms;
      timer = setTimeout(next, ms);
    };
    const next = async () => {
      clearTimeout(timer);
      if (!isBehind && AppState.currentState === 'background') return;
      due = Number.POSITIVE_INFINITY;
      await turn();
      looks += 1;
      if (open) wait(pauseAfter(looks));
    };
    wait(toFirst());
    // Timers stand still while the phone sleeps: what fell due meanwhile is made up for at once.
    const back = AppState.addEventListener('change', (state) => {
      if (state === 'active' && Date.now() >= due) next();
    });
    // Something was changed that may show here, perhaps from a page that the member has left.
    const endDoubts = pageCache.onDoubt(() => void turn());
    return () => {
      open = false;
      clearTimeout(timer);
      back.remove();
      endDoubts();
    };
  }, [on, of, isBehind]);

  return look;
}

/** For a page that asks by itself: asks at once when it is pulled down. */
export function usePull(look: () => Promise<unknown>): Pull {
  const [refreshing, setRefreshing] = useState(false);
  const onRefresh = async () => {
    setRefreshing(true);
    await look().catch(() => undefined);
    setRefreshing(false);
  };
  return { refreshing, onRefresh };
}
