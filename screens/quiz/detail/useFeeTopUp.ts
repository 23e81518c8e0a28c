import { useState } from 'react';
import { topupOnce, topupSteps, usePendingTopup } from '@/member-frame/data/topups';
import { ALREADY_PAID } from '@/member-frame/kit/payment/paymentState';
import { usePayment } from '@/member-frame/kit/payment/usePayment';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { bvAlert } from '@/services/alert';
import type { Navigate } from '@/utils/routes';
import { sameContent } from '@/utils/same';

const PAUSE_MS = 3_000;
const MAX_CHECKS = 30;

interface TopUpHandlers {
  /** Called when the prompt was sent to the phone. */
  onSent: () => void;
  /** Called when the money has arrived. */
  onPaid: () => void;
}

/** Tops up the wallet by an entry fee, in US dollars, with M-Pesa. */
export function useFeeTopUp(fee: number, go: Navigate, { onSent, onPaid }: TopUpHandlers) {
  const pendingTopup = usePendingTopup();
  /** False if the prompt was sent from an earlier page. */
  const [hasStarted, setStarted] = useState(false);
  const { phase, paymentId, problem, start, startOver } = usePayment({
    ...topupSteps,
    pending: pendingTopup,
    once: topupOnce(go, ALREADY_PAID),
    isForPage: (sum) => sameContent(sum, { dollars: fee }),
    pause: PAUSE_MS,
    giveUp: ({ checkCount }) => checkCount >= MAX_CHECKS,
  });
  useEffectWhen(phase === 'paid', onPaid);
  useEffectWhen(hasStarted && paymentId, () => {
    onSent();
    bvAlert('STK Sent', 'Check your phone for the Mobile Money prompt.');
  });
  return {
    phase,
    problem,
    start: (phone: string) => {
      setStarted(true);
      return start({ dollars: fee }, phone);
    },
    startOver,
    isWaiting: hasStarted && phase === 'waiting',
  };
}

export type FeeTopUp = ReturnType<typeof useFeeTopUp>;
