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
  NO_PAYMENT,
  nextWait,
  type Outcome,
  type PaymentEvent,
  type Phase,
  type Rules,
  type Wait,
} from './wait';

interface Options<Args extends unknown[], Payment, Answer, Entry extends Listed>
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
  start?: (...args: Args) => Promise<Payment>;
  /** For `start`, as in `useAction`: only one prompt is sent, even if the member changes pages. */
  once?: Once<Args, Payment, Entry>;
  /**
   * Returns whether a payment is for what this page shows. One that was found after a lost reply
   * can be for something else, such as another mission.
   */
  isOwn?: (...args: Args) => boolean;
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

export interface PaymentWait<Args extends unknown[], Payment, Answer>
  extends Omit<Wait<Payment, Answer>, 'phase' | 'checks' | 'since' | 'prompts'> {
  phase: Phase;
  /** Tells the member why no prompt was sent. */
  problem: string | undefined;
  /** Does nothing while a payment is open. Doesn't throw: `phase` tells the result. */
  start: (...args: Args) => Promise<void>;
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
   * Lets the member start a new payment, then calls `onStart`. Asks first while the last prompt can
   * still be approved.
   */
  startOver: (onStart?: () => void) => void;
}

/**
 * Follows one M-Pesa payment, from the request for the prompt until the server says whether it was
 * paid.
 */
export function usePayment<
  Payment extends string | number,
  Answer,
  Args extends unknown[] = [],
  Entry extends Listed = Listed,
>(options: Options<Args, Payment, Answer, Entry>): PaymentWait<Args, Payment, Answer> {
  const { open, outcome, first, pause, once, isOwn = () => true, alert, failure } = options;
  const openedPayment = open?.payment?.paymentId ?? options.opened;
  const [wait, dispatch] = useReducer(
    (current: Wait<Payment, Answer>, news: PaymentEvent<Payment, Answer>) =>
      nextWait(current, news, options),
    openedPayment === undefined
      ? NO_PAYMENT
      : { ...NO_PAYMENT, phase: 'waiting', payment: openedPayment },
  );
  const hasArrived = wait.phase === 'paid' || wait.phase === 'review';
  // Cached pages are older than the prompt or the payment.
  useEffectWhen((hasArrived || wait.phase === 'waiting') && wait.phase, pageCache.clear);
  const { checks: _, since: __, prompts, ...shown } = wait;
  useLayoutEffect(() => {
    dispatch({ type: 'opened', payment: openedPayment, at: serverNow() });
  }, [openedPayment]);
  const isEnded = hasArrived || wait.phase === 'failed';
  useEffectWhen(isEnded && wait.payment, () => wait.payment && open?.ended(wait.payment));

  const check = usePolling(
    async () => {
      if (wait.payment === undefined) throw new Error(ERROR_TEXT.request_failed);
      return options.check(wait.payment);
    },
    {
      onReply: (answer) => dispatch({ type: 'reply', answer, at: serverNow() }),
      onFailure: () => dispatch({ type: 'no reply', at: serverNow() }),
      on: wait.phase === 'waiting',
      subject: prompts,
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
  async function checkArrival(): Promise<Outcome | undefined> {
    const result = outcome(await check());
    return result === 'failed' ? undefined : result;
  }

  const { run: prompt, ...starting } = useAction<Args, Payment, Entry>(
    options.start ?? throwNotPossible,
    {
      once,
      alert,
      failure,
      onDone(payment, args) {
        if (isOwn(...args)) dispatch({ type: 'prompted', payment, at: serverNow() });
      },
    },
  );

  async function start(...args: Args): Promise<void> {
    if (wait.phase === 'waiting') return;
    const send = () => {
      dispatch({ type: 'starting' });
      return prompt(...args);
    };
    await (isOverdue ? startOver(send) : send());
  }

  const hasArrivedNow = useEffectEvent(() => hasArrived);
  const sending = useRef<Promise<'sent' | Outcome>>(undefined);

  async function promptAgain(): Promise<'sent' | Outcome> {
    const key = currentIdempotencyKey();
    const result = mayCome ? await checkArrival() : undefined;
    if (result) return result;
    const { payment } = wait;
    const { resend: send } = options;
    if (payment === undefined || !send) return throwNotPossible();
    const next = await withIdempotencyKey(key, () => send(payment)).catch((error: unknown) => {
      // The prompt may still have been sent.
      if (error instanceof Unconfirmed && !hasArrivedNow()) {
        dispatch({ type: 'watching', at: serverNow() });
      }
      throw error;
    });
    // The member may have paid with the earlier prompt meanwhile.
    if (hasArrivedNow()) return 'paid';
    dispatch({ type: 'prompted', payment: next ?? payment, at: serverNow() });
    return 'sent';
  }

  function resend(): Promise<'sent' | Outcome> {
    const request =
      sending.current ??
      promptAgain().finally(() => {
        sending.current = undefined;
      });
    sending.current = request;
    return request;
  }

  const goOn = () => dispatch({ type: 'watching', at: serverNow() });
  // Members often enter their PIN after the app has stopped checking.
  useAppResume(() => {
    if (isOverdue) goOn();
  });

  function startOver(onStart?: () => void): void {
    const go = () => {
      // The money may have arrived while the member was reading the question.
      if (hasArrivedNow()) return;
      open?.forget();
      onStart?.();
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
    if (starting.lostArgs) return 'unsure';
    return problem ? 'failed' : 'ready';
  }
  return { ...shown, phase: phaseNow(), problem, start, check, resend, goOn, startOver };
}

async function throwNotPossible(): Promise<never> {
  throw new Error(ERROR_TEXT.request_failed);
}
