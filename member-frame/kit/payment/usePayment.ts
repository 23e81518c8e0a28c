import { useEffectEvent, useLayoutEffect, useReducer, useRef } from 'react';
import { currentIdempotencyKey, withIdempotencyKey } from '../../../api/request';
import { pageCache } from '../../../services/pageCache';
import { Unconfirmed } from '../../../utils/failure';
import { serverNow } from '../../../utils/time';
import { ERROR_TEXT } from '../errorText';
import type { Listed, Once } from '../once';
import { useAction } from '../useAction';
import { useAppResume } from '../useAppResume';
import { useEffectWhen } from '../useEffectWhen';
import { usePolling } from '../usePolling';
import { askForNewPayment } from './NewPayment';
import {
  after,
  type News,
  NO_PAYMENT,
  type Outcome,
  type Phase,
  type Rules,
  type Wait,
} from './wait';

interface Steps<Given extends unknown[], Payment, Answer, Entry extends Listed>
  extends Rules<Answer> {
  /** The payment whose prompt an earlier screen has sent. */
  opened?: Payment | undefined;
  /** The payment from `useOpenPayment`, which takes precedence over `opened`. */
  open?: {
    payment: { paymentId: Payment } | undefined;
    ended: (payment: Payment) => void;
    forget: () => void;
  };
  /** Asks the server to send the prompt. Throws with the server's message if it refuses. */
  start?: (...given: Given) => Promise<Payment>;
  /** For `start`, as in `useAction`: only one prompt is sent, even if the member changes pages. */
  once?: Once<Given, Payment, Entry>;
  /**
   * Returns whether a payment is for what this page shows. One that was found after a lost reply can
   * be for something else, such as another mission.
   */
  isOwn?: (...given: Given) => boolean;
  /**
   * The title of an alert that says why no prompt was sent, for pages that don't show `problem`.
   */
  alert?: string;
  failure?: string;
  check: (payment: Payment) => Promise<Answer>;
  /** Asks the server to send the prompt again. Returns the new payment if that creates one. */
  resend?: (payment: Payment) => Promise<Payment | undefined>;
  /** As in `usePolling`. */
  first?: number;
  pause: number | ((requests: number) => number);
}

export interface PaymentWait<Given extends unknown[], Payment, Answer>
  extends Omit<Wait<Payment, Answer>, 'phase' | 'checks' | 'since' | 'prompts'> {
  phase: Phase;
  /** Tells the member why no prompt was sent. */
  problem: string | undefined;
  /** Does nothing while a payment is open. Doesn't throw: `phase` tells the result. */
  start: (...given: Given) => Promise<void>;
  /** Checks the payment at once. Throws if the call fails, so use it in `useAction`. */
  check: () => Promise<Answer>;
  /**
   * Sends the prompt again. If the server says that the money has arrived, returns that instead.
   * Use it in `useAction`.
   */
  resend: () => Promise<'sent' | Outcome>;
  /** Starts checking automatically again after that has stopped. Sends no prompt. */
  goOn: () => void;
  /**
   * Lets the member start a new payment, then calls `lead`. Asks first while the last prompt can
   * still be approved.
   */
  startOver: (lead?: () => void) => void;
}

/**
 * Follows one M-Pesa payment, from the request for the prompt until the server says whether it was
 * paid.
 */
export function usePayment<
  Payment extends string | number,
  Answer,
  Given extends unknown[] = [],
  Entry extends Listed = Listed,
>(steps: Steps<Given, Payment, Answer, Entry>): PaymentWait<Given, Payment, Answer> {
  const { open, outcome, first, pause, once, isOwn = () => true, alert, failure } = steps;
  const opened = open?.payment?.paymentId ?? steps.opened;
  const [wait, tell] = useReducer(
    (now: Wait<Payment, Answer>, news: News<Payment, Answer>) => after(now, news, steps),
    opened === undefined ? NO_PAYMENT : { ...NO_PAYMENT, phase: 'waiting', payment: opened },
  );
  const hasArrived = wait.phase === 'paid' || wait.phase === 'review';
  // Cached pages are older than the prompt or the payment.
  useEffectWhen((hasArrived || wait.phase === 'waiting') && wait.phase, pageCache.clear);
  const { checks: _, since: __, prompts, ...shown } = wait;
  useLayoutEffect(() => {
    tell({ type: 'opened', payment: opened, at: serverNow() });
  }, [opened]);
  const isEnded = hasArrived || wait.phase === 'failed';
  useEffectWhen(isEnded && wait.payment, () => wait.payment && open?.ended(wait.payment));

  const check = usePolling(
    async () => {
      if (wait.payment === undefined) throw new Error(ERROR_TEXT.request_failed);
      return steps.check(wait.payment);
    },
    {
      onReply: (answer) => tell({ type: 'reply', answer, at: serverNow() }),
      onFailure: () => tell({ type: 'no reply', at: serverNow() }),
      on: wait.phase === 'waiting',
      of: prompts,
      first,
      pause,
      isBehind: true,
    },
  );

  const isOverdue = wait.phase === 'overdue';
  /** The member can still approve the last prompt. */
  const mayCome = wait.phase === 'waiting' || isOverdue;

  /**
   * Checks whether an open payment has arrived since the last check. If so, no new prompt is sent.
   */
  async function arrived(): Promise<Outcome | undefined> {
    const now = outcome(await check());
    return now === 'failed' ? undefined : now;
  }

  const { run: prompt, ...starting } = useAction<Given, Payment, Entry>(steps.start ?? cannot, {
    once,
    alert,
    failure,
    done(payment, asked) {
      if (isOwn(...asked)) tell({ type: 'prompted', payment, at: serverNow() });
    },
  });

  async function start(...given: Given): Promise<void> {
    if (wait.phase === 'waiting') return;
    const send = () => {
      tell({ type: 'starting' });
      return prompt(...given);
    };
    await (isOverdue ? startOver(send) : send());
  }

  const hasArrivedNow = useEffectEvent(() => hasArrived);
  const sending = useRef<Promise<'sent' | Outcome>>(undefined);

  async function promptAgain(): Promise<'sent' | Outcome> {
    const key = currentIdempotencyKey();
    const now = mayCome ? await arrived() : undefined;
    if (now) return now;
    const { payment } = wait;
    const { resend: send } = steps;
    if (payment === undefined || !send) return cannot();
    const next = await withIdempotencyKey(key, () => send(payment)).catch((error: unknown) => {
      // The prompt may still have been sent.
      if (error instanceof Unconfirmed && !hasArrivedNow()) {
        tell({ type: 'watching', at: serverNow() });
      }
      throw error;
    });
    // The member may have paid with the earlier prompt meanwhile.
    if (hasArrivedNow()) return 'paid';
    tell({ type: 'prompted', payment: next ?? payment, at: serverNow() });
    return 'sent';
  }

  function resend(): Promise<'sent' | Outcome> {
    const now =
      sending.current ??
      promptAgain().finally(() => {
        sending.current = undefined;
      });
    sending.current = now;
    return now;
  }

  const goOn = () => tell({ type: 'watching', at: serverNow() });
  // Members often enter their PIN after the app has stopped checking.
  useAppResume(() => {
    if (isOverdue) goOn();
  });

  function startOver(lead?: () => void): void {
    const go = () => {
      // The money may have arrived while the member was reading the question.
      if (hasArrivedNow()) return;
      open?.forget();
      lead?.();
    };
    if (mayCome) {
      check().catch(() => undefined);
      askForNewPayment(go);
    } else go();
  }

  const problem = wait.phase === 'ready' ? starting.problem : undefined;
  function phaseNow(): Phase {
    if (starting.busy) return 'starting';
    if (wait.phase !== 'ready') return wait.phase;
    if (starting.lost) return 'unsure';
    return problem ? 'failed' : 'ready';
  }
  return { ...shown, phase: phaseNow(), problem, start, check, resend, goOn, startOver };
}

async function cannot(): Promise<never> {
  throw new Error(ERROR_TEXT.request_failed);
}
