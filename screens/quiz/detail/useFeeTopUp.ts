import { useEffect, useEffectEvent } from 'react';
import { askForDollars, promptedOnce, topupSteps } from '../../../member-frame/data/topups';
import { usePayment } from '../../../member-frame/kit/payment/usePayment';
import { bvAlert } from '../../../services/alert';
import type { Navigate } from '../../../utils/routes';

const PAUSE_MS = 3_000;
const MOST_LOOKS = 30;

interface Steps {
  /** The prompt is on its way to the phone. */
  sent: () => void;
  /** The money has arrived. */
  paid: () => void;
}

/** Brings an entry fee, in US dollars, into the wallet by M-Pesa. */
export function useFeeTopUp(fee: number, go: Navigate, { sent, paid }: Steps) {
  const { phase, problem, start } = usePayment({
    ...topupSteps,
    start: askForDollars,
    once: promptedOnce(go, true),
    first: PAUSE_MS,
    pause: PAUSE_MS,
    giveUp: ({ looks }) => looks >= MOST_LOOKS,
  });
  const tell = useEffectEvent((now: typeof phase) => {
    if (now === 'paid') paid();
    if (now !== 'waiting') return;
    sent();
    bvAlert('STK Sent', 'Check your phone for the Mobile Money prompt.');
  });
  useEffect(() => tell(phase), [phase]);
  return {
    phase,
    problem,
    start: (phone: string) => start(fee, phone),
    isOpen: phase === 'waiting',
  };
}

export type FeeTopUp = ReturnType<typeof useFeeTopUp>;
