import { createContext, useContext, useEffect, useLayoutEffect, useRef } from 'react';
import type { Navigate, RouteTarget } from '../../utils/routes';

/** The step of the history that is on show; outside the frame there is none. */
export const HistoryStep = createContext<object | undefined>(undefined);

let shown: object | undefined;
/** Goes up with each step: who comes back to one finds its page drawn anew. */
let visits = 0;
let behind: readonly object[] = [];

type IsOpen = (step: object) => boolean;
const listeners = new Set<(isOpen: IsOpen) => void>();

/** Tells with each step which pages are on show or can be come back to; all others are closed for good. */
export const onStep = (listener: (isOpen: IsOpen) => void) => void listeners.add(listener);

/** For the frame, which knows what it shows and where the way back leads. */
export function useShown(step: object, history: readonly object[] = []): void {
  useLayoutEffect(() => {
    shown = step;
    visits += 1;
    behind = history;
    for (const listener of listeners) listener((one) => one === step || history.includes(one));
    return () => {
      shown = undefined;
      behind = [];
    };
  }, [step, history]);
}

/** Those to which the way back leads, the latest last. */
export const stepsBehind = (): readonly object[] => behind;

/** Whether the member can come back to a page that they have left, and to what it keeps. */
export const isBehind = (step: object | undefined): boolean =>
  step !== undefined && behind.includes(step);

/**
 * Whether the page is still on show, for work that outlives it. A row that was deleted is gone; the
 * page around it isn't.
 */
export function useIsOpen(): () => boolean {
  const step = useContext(HistoryStep);
  const drawn = useRef(false);
  const visit = useRef(0);
  useEffect(() => {
    drawn.current = true;
    visit.current = visits;
    return () => {
      drawn.current = false;
    };
  }, []);
  return () => drawn.current || (step !== undefined && step === shown && visit.current === visits);
}

/** For what leads on after an answer: who has left the page meanwhile stays where they are. */
export function useFromHere(go: Navigate): Navigate {
  const isOpen = useIsOpen();
  const lead = go as (target: RouteTarget, params?: object) => void;
  return (target: RouteTarget, params?: object) => {
    if (isOpen()) lead(target, params);
  };
}
