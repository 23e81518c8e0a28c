import { useEffect, useLayoutEffect, useReducer, useRef } from 'react';
import { kept } from '../../../services/kept';
import { mayBeDone, messageOf, Unanswered } from '../../../utils/failure';
import { ERROR_TEXT } from '../errorText';
import { usePolling } from '../usePolling';
import { usePrompt } from './usePrompt';
import { after, isOpen, type News, NO_PAYMENT, type Outcome, type Rules, type Wait } from './wait';

interface Steps<Given extends unknown[], Payment, Answer> extends Rules<Answer> {
  /** The payment whose prompt an earlier screen had sent. */
  opened?: Payment;
  /** Has the prompt sent; fails with the server's words when that refuses. */
  start?: (...given: Given) => Promise<Payment>;
  /** Finds the payment of a start whose answer was lost; none when there is none. */
  find?: () => Promise<Payment | undefined>;
  check: (payment: Payment) => Promise<Answer>;
  /** Has the prompt sent again; gives the new payment where that makes one. */
  resend?: (payment: Payment) => Promise<Payment | undefined>;
  /** As in `usePolling`. */
  first?: number;
  pause: number | ((looks: number) => number);
  foreground?: boolean;
}

export interface PaymentWait<Given extends unknown[], Payment, Answer>
  extends Omit<Wait<Payment, Answer>, 'looks' | 'since' | 'prompts'> {
  /** Does nothing while a payment is open; how it ended stands in the phase. */
  start: (...given: Given) => Promise<void>;
  /** Asks at once, for `useAction`; fails when the call does. */
  check: () => Promise<Answer>;
  /**
   * Sends the prompt again, for `useAction`, unless the server says that the money has come after
   * all; that is then the answer.
   */
  resend: () => Promise<'sent' | Outcome>;
  /** Looks on by itself after it was given up; sends nothing. */
  goOn: () => void;
}

/** One payment by M-Pesa, from the request for the prompt to the server's word on the money. */
export function usePayment<Payment extends string | number, Answer, Given extends unknown[] = []>(
  steps: Steps<Given, Payment, Answer>,
): PaymentWait<Given, Payment, Answer> {
  const { opened, outcome, first, pause, foreground } = steps;
  const [wait, tell] = useReducer(
    (now: Wait<Payment, Answer>, news: News<Payment, Answer>) => after(now, news, steps),
    opened === undefined ? NO_PAYMENT : { ...NO_PAYMENT, phase: 'waiting', payment: opened },
  );
  // What earlier pages have read is older than the prompt, or than the money.
  useEffect(() => {
    if (wait.phase === 'waiting' || wait.phase === 'paid' || wait.phase === 'review') kept.drop();
  }, [wait.phase]);
  const { looks: _, since: __, prompts, ...shown } = wait;
  useLayoutEffect(() => {
    if (opened !== undefined) tell({ type: 'opened', payment: opened, at: Date.now() });
  }, [opened]);

  const check = usePolling(
    async () => {
      if (wait.payment === undefined) throw new Error(ERROR_TEXT.request_failed);
      return steps.check(wait.payment);
    },
    {
      heard: (answer) => tell({ type: 'heard', answer, at: Date.now() }),
      missed: () => tell({ type: 'missed', at: Date.now() }),
      on: wait.phase === 'waiting',
      of: prompts,
      first,
      pause,
      foreground,
    },
  );

  /** An open payment may have come through since the last look; then nothing is sent again. */
  async function arrived(): Promise<Outcome | undefined> {
    if (!isOpen(wait.phase) || wait.payment === undefined) return undefined;
    const answer = await check().catch((error: unknown) => {
      throw new Unanswered(messageOf(error));
    });
    const now = outcome(answer);
    return now === 'failed' ? undefined : now;
  }

  const prompt = usePrompt(steps.start ?? cannot, steps.find);
  const sending = useRef<Promise<'sent' | Outcome>>(undefined);

  function once(send: () => Promise<'sent'>): Promise<'sent' | Outcome> {
    sending.current ??= arrived()
      .then((now) => now ?? send())
      .finally(() => {
        sending.current = undefined;
      });
    return sending.current;
  }

  async function start(...given: Given): Promise<void> {
    if (sending.current || wait.phase === 'waiting') return;
    tell({ type: 'starting' });
    await once(async () => {
      tell({ type: 'prompted', payment: await prompt(...given), at: Date.now() });
      return 'sent';
    }).catch((error: unknown) => {
      const problem = messageOf(error) || ERROR_TEXT.request_failed;
      tell({ type: mayBeDone(error) ? 'lost' : 'refused', problem });
    });
  }

  function resend(): Promise<'sent' | Outcome> {
    return once(async () => {
      const { payment } = wait;
      if (payment === undefined || !steps.resend) return cannot();
      try {
        const next = await steps.resend(payment);
        tell({ type: 'prompted', payment: next ?? payment, at: Date.now() });
        return 'sent';
      } catch (error) {
        // The prompt may have gone out all the same.
        if (mayBeDone(error)) tell({ type: 'watching', at: Date.now() });
        throw error;
      }
    });
  }

  const goOn = () => tell({ type: 'watching', at: Date.now() });

  return { ...shown, start, check, resend, goOn };
}

async function cannot(): Promise<never> {
  throw new Error(ERROR_TEXT.request_failed);
}
