import { createContext, useContext, useEffect, useLayoutEffect, useRef } from 'react';

/** The step of the history that is on show; outside the frame there is none. */
export const HistoryStep = createContext<object | undefined>(undefined);

let shown: object | undefined;

/** For the frame, which knows what it shows. */
export function useShown(step: object): void {
  useLayoutEffect(() => {
    shown = step;
    return () => {
      shown = undefined;
    };
  }, [step]);
}

/**
 * Whether the page is still on show, for work that outlives it. A row that was deleted is gone; the
 * page around it isn't.
 */
export function useIsOpen(): () => boolean {
  const step = useContext(HistoryStep);
  const drawn = useRef(false);
  useEffect(() => {
    drawn.current = true;
    return () => {
      drawn.current = false;
    };
  }, []);
  return () => drawn.current || (step !== undefined && step === shown);
}
