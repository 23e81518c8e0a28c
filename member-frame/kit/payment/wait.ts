/**
 * What a phone knows of one payment by M-Pesa. Only the server's word makes it paid or failed; a
 * call that gets no answer changes neither.
 */
export interface Wait<Payment, Answer> {
  phase: Exclude<Phase, 'starting' | 'unsure'>;
  /** By which the server knows the payment; none before it has taken it on. */
  payment?: Payment;
  /** The last thing that the server said of it. */
  answer?: Answer;
  /** When the prompt went out, or the screen opened on it. */
  promptedAt: number;
  /** The looks since then, and when they began. */
  looks: number;
  since: number;
  /** Counts the prompts: what was asked about an earlier one says nothing about the last. */
  prompts: number;
}

export type Phase =
  /** Nothing has been asked for. */
  | 'ready'
  /** The server is asked to send the prompt. */
  | 'starting'
  /** It didn't answer: a prompt may be on its way or not. */
  | 'unsure'
  /** The prompt is on the member's phone. */
  | 'waiting'
  /** As before, but nobody looks by itself any more. */
  | 'overdue'
  | Outcome;

/** `review`: the money arrived, and a person has to look at it. */
export type Outcome = 'paid' | 'failed' | 'review';

interface Waited {
  /** Since the prompt went out. */
  ms: number;
  looks: number;
  /** Whether the last look got an answer. */
  heard: boolean;
}

export interface Rules<Answer> {
  /** What an answer means; nothing while the payment is open. */
  outcome: (answer: Answer) => Outcome | undefined;
  /** Whether to stop looking; asked after each look that settled nothing. */
  giveUp?: (waited: Waited) => boolean;
}

export type News<Payment, Answer> =
  | { type: 'opened'; payment: Payment | undefined; at: number }
  | { type: 'starting' }
  | { type: 'prompted'; payment: Payment; at: number }
  | { type: 'watching'; at: number }
  | { type: 'heard'; answer: Answer; at: number }
  | { type: 'missed'; at: number };

/**
 * In place of a payment, where the money itself was found, as after a lost answer: there is nothing
 * to wait for.
 */
export const ARRIVED: number | string = -1;

export const NO_PAYMENT = {
  phase: 'ready',
  promptedAt: 0,
  looks: 0,
  since: 0,
  prompts: 0,
} as const;

export function after<Payment, Answer>(
  wait: Wait<Payment, Answer>,
  news: News<Payment, Answer>,
  rules: Rules<Answer>,
): Wait<Payment, Answer> {
  const { prompts } = wait;
  switch (news.type) {
    case 'starting':
      // The last one may still come, should this one be refused.
      return wait.phase === 'overdue' ? wait : { ...NO_PAYMENT, prompts };
    case 'opened':
      if (news.payment === undefined) return { ...NO_PAYMENT, prompts };
      return prompted({ ...NO_PAYMENT, prompts }, news.payment, news.at);
    case 'prompted':
      if (news.payment === ARRIVED) return { ...NO_PAYMENT, prompts, phase: 'paid' };
      return prompted(wait, news.payment, news.at);
    case 'watching':
      return watched(wait, news.at);
    case 'heard':
      return heard(wait, news.answer, news.at, rules);
    case 'missed':
      return looked(wait, { heard: false, at: news.at }, rules);
  }
}

function prompted<P, A>(wait: Wait<P, A>, payment: P, at: number): Wait<P, A> {
  return { ...watched(wait, at), payment, promptedAt: at };
}

function watched<P, A>(wait: Wait<P, A>, at: number): Wait<P, A> {
  return { ...wait, phase: 'waiting', looks: 0, since: at, prompts: wait.prompts + 1 };
}

function heard<P, A>(wait: Wait<P, A>, answer: A, at: number, rules: Rules<A>): Wait<P, A> {
  // Money that has moved is not taken back by an answer that was slow.
  if (wait.phase === 'paid') return wait;
  const phase = rules.outcome(answer);
  return phase
    ? { ...wait, answer, phase }
    : looked({ ...wait, answer }, { heard: true, at }, rules);
}

function looked<P, A>(
  wait: Wait<P, A>,
  look: { heard: boolean; at: number },
  { giveUp }: Rules<A>,
): Wait<P, A> {
  if (wait.phase !== 'waiting') return wait;
  const looks = wait.looks + 1;
  const over = giveUp?.({ ms: look.at - wait.since, looks, heard: look.heard });
  return { ...wait, looks, phase: over ? 'overdue' : 'waiting' };
}

/** Reads the server's words for a payment; each route has its own, and any other keeps it open. */
export function byWord(paid: readonly string[], failed: readonly string[]) {
  return (word: unknown): Outcome | undefined => {
    if (paid.some((known) => known === word)) return 'paid';
    return failed.some((known) => known === word) ? 'failed' : undefined;
  };
}
