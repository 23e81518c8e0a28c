import { useEffect, useState } from 'react';
import { unanswered } from '../../../services/unanswered';
import { useStore } from '../../../utils/store';

/** A payment whose prompt has gone out, with what a page says of it. */
export interface Prompted {
  paymentId: string | number;
}

const LONGEST_MS = 24 * 3_600_000;

/** Nobody can answer a prompt of that age any more, whatever the server knows of it. */
export const isPast = (ageMs: number): boolean => ageMs >= LONGEST_MS;

const nameOf = (what: string): string => unanswered.nameOf(`payment ${what}`);

/**
 * Keeps it for the account until it is paid or has failed. What each page needs that asks for money
 * for the same: it opens on the payment, also after the app was started anew.
 */
export function keepOpen<P extends Prompted>(what: string, payment: P): void {
  void unanswered.keep(nameOf(what), { ...payment, at: Date.now() });
}

export interface OpenPayment<P extends Prompted = Prompted> {
  /** Stays here for the page that followed it, also when it has ended. */
  payment: P | undefined;
  /** The server has said how it ended. */
  ended: (paymentId: P['paymentId']) => void;
  /** For "Pay once more", without which no second prompt is sent. */
  forget: () => void;
}

/** The payment that is open for `what`, from whatever page or run. */
export function useOpenPayment<P extends Prompted>(what: string): OpenPayment<P> {
  const name = nameOf(what);
  const open = useStore(unanswered.store, (all) => openIn<P>(all[name]));
  const [seen, setSeen] = useState(open);
  if (open && open.paymentId !== seen?.paymentId) setSeen(open);
  useEffect(() => void unanswered.read(), []);
  const drop = () => void unanswered.keep(name, undefined);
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

function openIn<P>(kept: unknown): P | undefined {
  const open = kept as (P & { at: number }) | undefined;
  return open && !isPast(Date.now() - open.at) ? open : undefined;
}
