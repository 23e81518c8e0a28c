import { useState } from 'react';
import { Holding, useHeld } from '../../../services/holding';
import { ageOf, type Dated, dated } from '../../../services/leftOnPhone';

/** A payment whose prompt has gone out, with what a page says of it. */
export interface Prompted {
  paymentId: string | number;
}

const LONGEST_MS = 24 * 3_600_000;

/** Nobody can answer a prompt of that age any more, whatever the server knows of it. */
export const isPast = (ageMs: number): boolean => ageMs >= LONGEST_MS;

const prompted = new Holding<Prompted & Dated>('payment');

/**
 * Keeps it for the account until it is paid or has failed. What each page needs that asks for money
 * for the same: it opens on the payment, also after the app was started anew.
 */
export function keepOpen<P extends Prompted>(what: string, payment: P): void {
  void prompted.hold(what, { ...payment, ...dated() });
}

interface OpenPayment<P extends Prompted = Prompted> {
  /** Stays here for the page that followed it, also when it has ended. */
  payment: P | undefined;
  /** The server has said how it ended. */
  ended: (paymentId: P['paymentId']) => void;
  /** For `startOver` of `usePayment`, without which no second prompt is sent. */
  forget: () => void;
}

/** The payment that is open for `what`, from whatever page or run. */
export function useOpenPayment<P extends Prompted>(what: string): OpenPayment<P> {
  const kept = useHeld(prompted, what) as (P & Dated) | undefined;
  const open = kept && !isPast(ageOf(kept)) ? kept : undefined;
  const [seen, setSeen] = useState(open);
  if (open && open.paymentId !== seen?.paymentId) setSeen(open);
  const drop = () => void prompted.drop(what);
  return {
    payment: open ?? seen,
    ended(paymentId) {
      if (open?.paymentId === paymentId) drop();
    },
    forget() {
      drop();
      setSeen(undefined);
    },
  };
}
