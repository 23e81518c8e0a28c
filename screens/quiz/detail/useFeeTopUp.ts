import { useEffect, useEffectEvent } from 'react';
import { askForTopup, shillingsFor, topupSteps } from '../../../member-frame/data/topups';
import { usePayment } from '../../../member-frame/kit/payment/usePayment';
import { bvAlert } from '../../../services/alert';

const PAUSE_MS = 3_000;
const MOST_LOOKS = 30;

interface Steps {
  /** The prompt is on its way to the phone. */
  sent: () => void;
  /** The money has arrived. */
  paid: () => void;
}

/** Brings an entry fee, in US dollars, into the wallet by M-Pesa. */
export function useFeeTopUp(fee: number, { sent, paid }: Steps) {
  const { phase, problem, start } = usePayment({
    ...topupSteps,
    start: async (phone: string) => (await askForTopup(await shillingsFor(fee), phone)).paymentId,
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
  return { phase, problem, start, isOpen: phase === 'waiting' };
}

export type FeeTopUp = ReturnType<typeof useFeeTopUp>;
