/**
 * What the app knows about an M-Pesa payment. Only the server can say that it is paid or has
 * failed. A lost reply changes neither.
 */
export interface PaymentState<PaymentId, Answer> {
  phase: Exclude<Phase, 'starting' | 'unsure'>;
  /** The server's id for the payment. Undefined until the server has accepted it. */
  paymentId?: PaymentId;
  /** The server's last reply about the payment. */
  answer?: Answer;
  /** When the prompt was sent, or when the screen opened on the payment. */
  promptedAt: number;
  /** How often the app has checked the payment, and since when. */
  checkCount: number;
  checkedSince: number;
  /** Counts the prompts: replies about an earlier one say nothing about the last. */
  promptCount: number;
}

export type Phase =
  /** Nothing was requested yet. */
  | 'ready'
  /** The server has been asked to send the prompt. */
  | 'starting'
  /** The server's reply was lost: a prompt may have been sent or not. */
  | 'unsure'
  /** The prompt is on the member's phone. */
  | 'waiting'
  /** Like `waiting`, but the app no longer checks automatically. */
  | 'overdue'
  | Outcome;

/** `review`: the money has arrived, but staff have to check it. */
export type Outcome = 'paid' | 'failed' | 'review';

interface WaitLength {
  /** Since the checks began. */
  ms: number;
  checkCount: number;
}

export interface Rules<Answer> {
  /** Returns what a reply means, or undefined while the payment is open. */
  outcomeOf: (answer: Answer) => Outcome | undefined;
  /** Whether to stop checking. Called after each check that didn't end the payment. */
  giveUp?: (wait: WaitLength) => boolean;
}

export type PaymentEvent<PaymentId, Answer> =
  | { type: 'opened'; paymentId: PaymentId | undefined; at: number }
  | { type: 'starting' }
  | { type: 'prompted'; paymentId: PaymentId; at: number }
  | { type: 'watching'; at: number }
  | { type: 'reply'; answer: Answer; at: number }
  | { type: 'no reply'; at: number };

/**
 * Returned instead of a payment's id if the money has already arrived, as after a lost reply. Then
 * there is nothing to wait for.
 */
export const ALREADY_PAID: number | string = -1;

export const NO_PAYMENT = {
  phase: 'ready',
  promptedAt: 0,
  checkCount: 0,
  checkedSince: 0,
  promptCount: 0,
} as const;

export function nextPaymentState<PaymentId, Answer>(
  state: PaymentState<PaymentId, Answer>,
  event: PaymentEvent<PaymentId, Answer>,
  rules: Rules<Answer>,
): PaymentState<PaymentId, Answer> {
  const { promptCount } = state;
  switch (event.type) {
    case 'starting':
      return { ...NO_PAYMENT, promptCount };
    case 'opened':
      if (event.paymentId === undefined) return { ...NO_PAYMENT, promptCount };
      return withPrompt({ ...NO_PAYMENT, promptCount }, event.paymentId, event.at);
    case 'prompted':
      if (event.paymentId === ALREADY_PAID) return { ...NO_PAYMENT, promptCount, phase: 'paid' };
      return withPrompt(state, event.paymentId, event.at);
    case 'watching':
      return withNewChecks(state, event.at);
    case 'reply':
      return withReply(state, event.answer, event.at, rules);
    case 'no reply':
      return withCheck(state, event.at, rules);
  }
}

function withPrompt<P, A>(state: PaymentState<P, A>, paymentId: P, at: number): PaymentState<P, A> {
  return { ...withNewChecks(state, at), paymentId, promptedAt: at };
}

function withNewChecks<P, A>(state: PaymentState<P, A>, at: number): PaymentState<P, A> {
  return {
    ...state,
    phase: 'waiting',
    checkCount: 0,
    checkedSince: at,
    promptCount: state.promptCount + 1,
  };
}

function withReply<P, A>(
  state: PaymentState<P, A>,
  answer: A,
  at: number,
  rules: Rules<A>,
): PaymentState<P, A> {
  // A late reply can't undo a payment.
  if (state.phase === 'paid') return state;
  const phase = rules.outcomeOf(answer);
  return phase ? { ...state, answer, phase } : withCheck({ ...state, answer }, at, rules);
}

function withCheck<P, A>(
  state: PaymentState<P, A>,
  at: number,
  { giveUp }: Rules<A>,
): PaymentState<P, A> {
  if (state.phase !== 'waiting') return state;
  const checkCount = state.checkCount + 1;
  const isOver = giveUp?.({ ms: at - state.checkedSince, checkCount });
  return { ...state, checkCount, phase: isOver ? 'overdue' : 'waiting' };
}

/**
 * Returns a function that reads the status of a payment. Each route has its own words for paid and
 * failed. Any other word means that the payment is still open.
 */
export function outcomeReader(paidWords: readonly string[], failedWords: readonly string[]) {
  return (word: unknown): Outcome | undefined => {
    if (paidWords.some((one) => one === word)) return 'paid';
    return failedWords.some((one) => one === word) ? 'failed' : undefined;
  };
}
