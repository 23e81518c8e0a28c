import { useState } from 'react';
import { UnfinishedItems, useUnfinished } from '../../../services/unfinishedItems';
import { ageOf, type Dated, timestamp } from '../../../services/unfinishedWork';

/** A payment whose M-Pesa prompt was sent. Pages add what they show about it. */
export interface Prompted {
  paymentId: string | number;
}

const LONGEST_MS = 24 * 3_600_000;

/** Whether a prompt is too old to be approved, whatever the server says. */
export const isPromptExpired = (ageMs: number): boolean => ageMs >= LONGEST_MS;

const prompted = new UnfinishedItems<Prompted & Dated>('payment');

/**
 * Stores a payment until it is paid or has failed. All pages that ask for money for `what` then
 * open on this payment, also after a restart of the app.
 */
export function storeOpenPayment<P extends Prompted>(what: string, payment: P): void {
  void prompted.hold(what, { ...payment, ...timestamp() });
}

interface OpenPayment<P extends Prompted = Prompted> {
  /** Stays set on a page that was open when the payment ended. */
  payment: P | undefined;
  /** Call this once the server says that the payment was made or has failed. */
  ended: (paymentId: P['paymentId']) => void;
  /** For `startOver` of `usePayment`. Until this is called, no second prompt is sent. */
  forget: () => void;
}

/** Returns the open payment for `what`, whichever page started it, also before a restart. */
export function useOpenPayment<P extends Prompted>(what: string): OpenPayment<P> {
  const stored = useUnfinished(prompted, what) as (P & Dated) | undefined;
  const open = stored && !isPromptExpired(ageOf(stored)) ? stored : undefined;
  const [latest, setLatest] = useState(open);
  if (open && open.paymentId !== latest?.paymentId) setLatest(open);
  const drop = () => void prompted.drop(what);
  return {
    payment: open ?? latest,
    ended(paymentId) {
      if (open?.paymentId === paymentId) drop();
    },
    forget() {
      drop();
      setLatest(undefined);
    },
  };
}
