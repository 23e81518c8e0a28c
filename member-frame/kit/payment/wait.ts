/**
 * What the app knows about an M-Pesa payment. Only the server can say that it is paid or has
 * failed. A lost reply changes neither.
 */
export interface Wait<Payment, Answer> {
  phase: Exclude<Phase, 'starting' | 'unsure'>;
  /** The server's id for the payment. Undefined until the server has accepted it. */
  payment?: Payment;
  /** The server's last reply about the payment. */
  answer?: Answer;
  /** When the prompt was sent, or when the screen opened on the payment. */
  promptedAt: number;
  /** How often the app has checked the payment, and since when. */
  checks: number;
  since: number;
  /** Counts the prompts: replies about an earlier one say nothing about the last. */
  prompts: number;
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

interface Waited {
  /** Since the checks began. */
  ms: number;
  checks: number;
}

export interface Rules<Answer> {
  /** Returns what a reply means, or undefined while the payment is open. */
  outcome: (answer: Answer) => Outcome | undefined;
  /** Whether to stop checking. Called after each check that didn't end the payment. */
  giveUp?: (waited: Waited) => boolean;
}

export type PaymentEvent<Payment, Answer> =
  | { type: 'opened'; payment: Payment | undefined; at: number }
  | { type: 'starting' }
  | { type: 'prompted'; payment: Payment; at: number }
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
  checks: 0,
  since: 0,
  prompts: 0,
} as const;

export function nextWait<Payment, Answer>(
  wait: Wait<Payment, Answer>,
  news: PaymentEvent<Payment, Answer>,
  rules: Rules<Answer>,
): Wait<Payment, Answer> {
  const { prompts } = wait;
  switch (news.type) {
    case 'starting':
      return { ...NO_PAYMENT, prompts };
    case 'opened':
      if (news.payment === undefined) return { ...NO_PAYMENT, prompts };
      return withPrompt({ ...NO_PAYMENT, prompts }, news.payment, news.at);
    case 'prompted':
      if (news.payment === ALREADY_PAID) return { ...NO_PAYMENT, prompts, phase: 'paid' };
      return withPrompt(wait, news.payment, news.at);
    case 'watching':
      return withNewChecks(wait, news.at);
    case 'reply':
      return withReply(wait, news.answer, news.at, rules);
    case 'no reply':
      return withCheck(wait, news.at, rules);
  }
}

function withPrompt<P, A>(wait: Wait<P, A>, payment: P, at: number): Wait<P, A> {
  return { ...withNewChecks(wait, at), payment, promptedAt: at };
}

function withNewChecks<P, A>(wait: Wait<P, A>, at: number): Wait<P, A> {
  return { ...wait, phase: 'waiting', checks: 0, since: at, prompts: wait.prompts + 1 };
}

function withReply<P, A>(wait: Wait<P, A>, answer: A, at: number, rules: Rules<A>): Wait<P, A> {
  // A late reply can't undo a payment.
  if (wait.phase === 'paid') return wait;
  const phase = rules.outcome(answer);
  return phase ? { ...wait, answer, phase } : withCheck({ ...wait, answer }, at, rules);
}

function withCheck<P, A>(wait: Wait<P, A>, at: number, { giveUp }: Rules<A>): Wait<P, A> {
  if (wait.phase !== 'waiting') return wait;
  const checks = wait.checks + 1;
  const isOver = giveUp?.({ ms: at - wait.since, checks });
  return { ...wait, checks, phase: isOver ? 'overdue' : 'waiting' };
}

/**
 * Returns a function that reads the status of a payment. Each route has its own words for paid and
 * failed. Any other word means that the payment is still open.
 */
export function outcomeReader(paid: readonly string[], failed: readonly string[]) {
  return (word: unknown): Outcome | undefined => {
    if (paid.some((one) => one === word)) return 'paid';
    return failed.some((one) => one === word) ? 'failed' : undefined;
  };
}
