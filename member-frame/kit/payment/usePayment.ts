import { useEffectEvent, useLayoutEffect, useReducer, useRef } from 'react';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { ERROR_TEXT } from '@/member-frame/kit/errorText';
import type { ListEntry, Once } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { useAppResume } from '@/member-frame/kit/useAppResume';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { usePolling } from '@/member-frame/kit/usePolling';
import { pageCache } from '@/services/pageCache';
import { NoReply } from '@/utils/failure';
import { serverNow } from '@/utils/time';
import { askForNewPayment } from './NewPayment';
import {
  NO_PAYMENT,
  nextPaymentState,
  type Outcome,
  type PaymentEvent,
  type PaymentState,
  type Phase,
  type Rules,
} from './paymentState';

interface Options<Args extends unknown[], PaymentId, Answer, Entry extends ListEntry>
  extends Rules<Answer> {
  /** The payment whose prompt an earlier screen has sent. */
  promptedPaymentId?: PaymentId | undefined;
  /** The payment from `usePendingPayment`, which takes precedence over `promptedPaymentId`. */
  pending?: {
    payment: { paymentId: PaymentId } | undefined;
    markEnded: (paymentId: PaymentId) => void;
    forget: () => void;
  };
  /** Asks the server to send the prompt. Throws with the server's message if it refuses. */
  start?: (...args: Args) => Promise<PaymentId>;
  /** For `start`, as in `useAction`: only one prompt is sent, even if the member changes pages. */
  once?: Once<Args, PaymentId, Entry>;
  /**
   * Returns whether a payment is for what this page shows. One that was found after a lost reply
   * can be for something else, such as another mission.
   */
  isForPage?: (...args: Args) => boolean;
  /**
   * The title of an alert that says why no prompt was sent, for pages that don't show `problem`.
   */
  alert?: string;
  failure?: string;
  check: (paymentId: PaymentId) => Promise<Answer>;
  /** Asks the server to send the prompt again. Returns the new payment if that creates one. */
  resend?: (paymentId: PaymentId) => Promise<PaymentId | undefined>;
  /** As in `usePolling`. */
  firstPause?: number;
  pause: number | ((requestCount: number) => number);
}

export interface PaymentWait<Args extends unknown[], PaymentId, Answer>
  extends Omit<
    PaymentState<PaymentId, Answer>,
    'phase' | 'checkCount' | 'checkedSince' | 'promptCount'
  > {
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
  keepChecking: () => void;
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
  PaymentId extends string | number,
  Answer,
  Args extends unknown[] = [],
  Entry extends ListEntry = ListEntry,
>(options: Options<Args, PaymentId, Answer, Entry>): PaymentWait<Args, PaymentId, Answer> {
  const { pending, outcomeOf, firstPause, pause, once, isForPage, alert, failure } = options;
  const promptedPaymentId = pending?.payment?.paymentId ?? options.promptedPaymentId;
  const [state, dispatch] = useReducer(
    (current: PaymentState<PaymentId, Answer>, event: PaymentEvent<PaymentId, Answer>) =>
      nextPaymentState(current, event, options),
    promptedPaymentId === undefined
      ? NO_PAYMENT
      : { ...NO_PAYMENT, phase: 'waiting', paymentId: promptedPaymentId },
  );
  const hasArrived = state.phase === 'paid' || state.phase === 'review';
  // Cached pages are older than the prompt or the payment.
  useEffectWhen((hasArrived || state.phase === 'waiting') && state.phase, pageCache.clear);
  const { checkCount: _, checkedSince: __, promptCount, ...visibleState } = state;
  useLayoutEffect(() => {
    dispatch({ type: 'opened', paymentId: promptedPaymentId, at: serverNow() });
  }, [promptedPaymentId]);
  const isEnded = hasArrived || state.phase === 'failed';
  useEffectWhen(
    isEnded && state.paymentId,
    () => state.paymentId && pending?.markEnded(state.paymentId),
  );

  const check = usePolling(
    async () => {
      if (state.paymentId === undefined) throw new Error(ERROR_TEXT.request_failed);
      return options.check(state.paymentId);
    },
    {
      onReply: (answer) => dispatch({ type: 'reply', answer, at: serverNow() }),
      onFailure: () => dispatch({ type: 'no reply', at: serverNow() }),
      isOn: state.phase === 'waiting',
      subject: promptCount,
      firstPause,
      pause,
      runsInBackground: true,
    },
  );

  const isOverdue = state.phase === 'overdue';
  /** The member can still approve the last prompt. */
  const canStillPay = state.phase === 'waiting' || isOverdue;

  /**
   * Checks whether an open payment has arrived since the last check. If so, no new prompt is sent.
   */
  async function checkArrival(): Promise<Outcome | undefined> {
    const result = outcomeOf(await check());
    return result === 'failed' ? undefined : result;
  }

  const { run: sendPrompt, ...starting } = useAction<Args, PaymentId, Entry>(
    options.start ?? throwNotPossible,
    {
      once,
      alert,
      failure,
      onDone(paymentId, args) {
        if (!isForPage || isForPage(...args))
          dispatch({ type: 'prompted', paymentId, at: serverNow() });
      },
    },
  );

  async function start(...args: Args): Promise<void> {
    if (state.phase === 'waiting') return;
    const send = () => {
      dispatch({ type: 'starting' });
      return sendPrompt(...args);
    };
    await (isOverdue ? startOver(send) : send());
  }

  const hasArrivedNow = useEffectEvent(() => hasArrived);
  const sending = useRef<Promise<'sent' | Outcome>>(undefined);

  async function promptAgain(): Promise<'sent' | Outcome> {
    const key = currentIdempotencyKey();
    const result = canStillPay ? await checkArrival() : undefined;
    if (result) return result;
    const { paymentId } = state;
    const { resend: send } = options;
    if (paymentId === undefined || !send) return throwNotPossible();
    const newPaymentId = await withIdempotencyKey(key, () => send(paymentId)).catch(
      (error: unknown) => {
        // The prompt may still have been sent.
        if (error instanceof NoReply && !hasArrivedNow()) {
          dispatch({ type: 'watching', at: serverNow() });
        }
        throw error;
      },
    );
    // The member may have paid with the earlier prompt meanwhile.
    if (hasArrivedNow()) return 'paid';
    dispatch({ type: 'prompted', paymentId: newPaymentId ?? paymentId, at: serverNow() });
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

  const keepChecking = () => dispatch({ type: 'watching', at: serverNow() });
  // Members often enter their PIN after the app has stopped checking.
  useAppResume(() => {
    if (isOverdue) keepChecking();
  });

  function startOver(onStart?: () => void): void {
    const startNew = () => {
      // The money may have arrived while the member was reading the question.
      if (hasArrivedNow()) return;
      pending?.forget();
      onStart?.();
    };
    if (canStillPay) {
      check().catch(() => undefined);
      askForNewPayment(startNew);
    } else startNew();
  }

  const problem = state.phase === 'ready' ? starting.problem : undefined;
  function currentPhase(): Phase {
    if (starting.busy) return 'starting';
    if (state.phase !== 'ready') return state.phase;
    if (starting.lostArgs) return 'unsure';
    return problem ? 'failed' : 'ready';
  }
  return {
    ...visibleState,
    phase: currentPhase(),
    problem,
    start,
    check,
    resend,
    keepChecking,
    startOver,
  };
}

async function throwNotPossible(): Promise<never> {
  throw new Error(ERROR_TEXT.request_failed);
}
