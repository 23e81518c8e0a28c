import { useState } from 'react';
import { UnfinishedItems, useUnfinished } from '@/services/unfinishedItems';
import { ageOf, type Dated, timestamp } from '@/services/unfinishedWork';

/** A payment whose M-Pesa prompt was sent. Pages add what they show about it. */
export interface PromptedPayment {
  paymentId: string | number;
}

const MAX_PROMPT_AGE_MS = 24 * 3_600_000;

/** Whether a prompt is too old to be approved, whatever the server says. */
export const isPromptExpired = (ageMs: number): boolean => ageMs >= MAX_PROMPT_AGE_MS;

const promptedPayments = new UnfinishedItems<PromptedPayment & Dated>('payment');

/**
 * Stores a payment until it is paid or has failed. All pages that ask for money for `purpose` then
 * open on this payment, also after a restart of the app.
 */
export function storePendingPayment<P extends PromptedPayment>(purpose: string, payment: P): void {
  void promptedPayments.store(purpose, { ...payment, ...timestamp() });
}

interface PendingPayment<P extends PromptedPayment = PromptedPayment> {
  /** Stays set on a page that was open when the payment ended. */
  payment: P | undefined;
  /** Call this once the server says that the payment was made or has failed. */
  markEnded: (paymentId: P['paymentId']) => void;
  /** For `startOver` of `usePayment`. Until this is called, no second prompt is sent. */
  forget: () => void;
}

/** Returns the pending payment for `purpose`, whichever page started it, also before a restart. */
export function usePendingPayment<P extends PromptedPayment>(purpose: string): PendingPayment<P> {
  const stored = useUnfinished(promptedPayments, purpose) as (P & Dated) | undefined;
  const pendingPayment = stored && !isPromptExpired(ageOf(stored)) ? stored : undefined;
  const [latestPayment, setLatestPayment] = useState(pendingPayment);
  if (pendingPayment && pendingPayment.paymentId !== latestPayment?.paymentId)
    setLatestPayment(pendingPayment);
  const dropPayment = () => void promptedPayments.drop(purpose);
  return {
    payment: pendingPayment ?? latestPayment,
    markEnded(paymentId) {
      if (pendingPayment?.paymentId === paymentId) dropPayment();
    },
    forget() {
      dropPayment();
      setLatestPayment(undefined);
    },
  };
}
