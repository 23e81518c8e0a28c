import { createContext, useContext, useEffect, useLayoutEffect, useRef } from 'react';
import type { Navigate, RouteTarget } from '@/utils/routes';

/** The current step of the navigation history. Undefined outside the frame. */
export const HistoryStep = createContext<object | undefined>(undefined);

let currentStep: object | undefined;
/**
 * Counts page changes. When the member goes back, the step is the same, but its page is a new one.
 */
let visitCount = 0;
let earlierSteps: readonly object[] = [];

type IsOpen = (step: object) => boolean;
const listeners = new Set<(isOpen: IsOpen) => void>();

/**
 * Calls `listener` after each page change. `isOpen` tells whether the member sees a step or can go
 * back to it. The member can't return to the other steps.
 */
export const onPageChange = (listener: (isOpen: IsOpen) => void) => void listeners.add(listener);

/** Sets the current step and those the member can go back to. Only for the frame. */
export function useHistorySteps(step: object, history: readonly object[] = []): void {
  useLayoutEffect(() => {
    currentStep = step;
    visitCount += 1;
    earlierSteps = history;
    for (const listener of listeners) listener((one) => one === step || history.includes(one));
    return () => {
      currentStep = undefined;
      earlierSteps = [];
    };
  }, [step, history]);
}

/** Returns the steps the member can go back to, the latest last. */
export const stepsBehind = (): readonly object[] => earlierSteps;

/** Whether the member has left this step but can go back to it. */
export const isBehind = (step: object | undefined): boolean =>
  step !== undefined && earlierSteps.includes(step);

/**
 * Returns a function that tells whether the page is still open, for work that may outlive it. If
 * only a part of the page is gone, such as a deleted row, the page is still open.
 */
export function useIsOpen(): () => boolean {
  const step = useContext(HistoryStep);
  const isMounted = useRef(false);
  const visitNumber = useRef(0);
  useEffect(() => {
    isMounted.current = true;
    visitNumber.current = visitCount;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return () =>
    isMounted.current ||
    (step !== undefined && step === currentStep && visitNumber.current === visitCount);
}

/** Returns a `go` for use after a reply: it does nothing if the member has left the page. */
export function useGoIfOpen(go: Navigate): Navigate {
  const isOpen = useIsOpen();
  const navigate = go as (target: RouteTarget, params?: object) => void;
  return (target: RouteTarget, params?: object) => {
    if (isOpen()) navigate(target, params);
  };
}
