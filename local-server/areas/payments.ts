import { area } from '@/local-server/kernel/area';
import { HOUR } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { limitTries } from '@/local-server/kernel/limits';
import { Refusal } from '@/local-server/kernel/routes';
import { codeFor } from '@/local-server/kernel/secrets';
import type { State, World } from '@/local-server/kernel/world';
import { kenyanPhone } from '@/utils/phone';
import { hasLeft } from './accounts';
import { shillings } from './money';
import { notify } from './notifications';

const LIFE_MS = 5 * 60_000;
const LATE_MS = 60_000;
/** After this time, the phone's owner has read the prompt and typed the PIN. */
const ANSWER_MS = 10_000;

/** How a payment ends, by the last digits of the phone number. All other numbers pay. */
const ENDINGS: Record<string, [Reason, string] | 'silent' | 'late'> = {
  '001': ['cancelled', 'The payment was cancelled on the phone.'],
  '002': 'silent',
  '003': ['no_funds', 'There is not enough money in that M-Pesa account.'],
  // Pays after a minute, even if the member has stopped waiting.
  '005': 'late',
};

type Reason = 'cancelled' | 'no_funds' | 'expired' | 'refused';

interface Charge<About> {
  phone: string;
  /** Whole shillings. */
  amount: number;
  /** What the phone shows beside the amount. */
  what: string;
  /** What `onPaid` needs to know about the purchase. */
  about: About;
  /** Asking again with the same key returns the first prompt instead of sending a new one. */
  key?: string;
}

export interface Prompt<About = unknown> extends Charge<About> {
  id: number;
  kind: string;
  userId: number;
  state: 'pending' | 'paid' | 'failed';
  reason?: Reason;
  /** Why it failed, in words for the member. */
  message: string;
  /** M-Pesa's own code for a payment that was made. */
  receipt: string;
  checks: number;
  sentAt: number;
  endedAt?: number;
}

interface Handlers<About> {
  /**
   * Gives the member what they bought. If this throws a `Refusal`, the payment fails and the money
   * goes back. After any other error nothing has changed, and the next check tries again.
   */
  onPaid(world: World, prompt: Prompt<About>): void;
  onFailed?(world: World, prompt: Prompt<About>): void;
  /**
   * Returns the page that a notification about the payment opens. By default, this is the wallet.
   */
  page?(about: About): string;
}

declare module '@/local-server/kernel/world' {
  interface State {
    prompts: Prompt[];
  }
}

/**
 * The `check` function of each kind of payment. The state is plain data, so it only has their
 * names.
 */
const checkByKind = new Map<string, (world: World, userId: number, id: number) => unknown>();

const endingOf = ({ phone }: Prompt) => ENDINGS[phone.slice(-3)];

/**
 * Whether the payment can still be approved on the phone. Members who cancelled it in the app still
 * have the prompt there.
 */
const isOpen = (prompt: Prompt): boolean =>
  prompt.state === 'pending' ||
  (prompt.state === 'failed' && prompt.reason === 'cancelled' && endingOf(prompt) === 'late');

/**
 * Completes payments that were approved while the app was closed, or whose prompt the app never
 * heard of because the reply was lost.
 */
function completePayments(world: World): void {
  const duePrompts = world.state.prompts.filter(
    (prompt) => isOpen(prompt) && world.now() >= prompt.sentAt + ANSWER_MS,
  );
  for (const { kind, userId, id } of duePrompts) checkByKind.get(kind)?.(world, userId, id);
}

/**
 * Defines something that members pay for by M-Pesa:
 *
 *     const ticket = addPayments<{ eventId: number }>('ticket', {
 *       onPaid: (world, { userId, about }) => admit(world, userId, about.eventId),
 *     });
 *
 * `ticket.sendPrompt` sends the prompt to a phone, and `ticket.check` tells whether it was paid.
 */
export function addPayments<About extends object>(kind: string, handlers: Handlers<About>) {
  if (checkByKind.has(kind)) throw new Error(`Two areas take payments for "${kind}"`);

  function ownPrompt(world: World, userId: number, id: number): Prompt<About> {
    const prompt = world.state.prompts.find((one) => one.id === id && one.kind === kind);
    if (prompt?.userId !== userId) {
      throw new Refusal('payment_not_found', 'We could not find that payment.');
    }
    return prompt as Prompt<About>;
  }

  type Ending = Pick<Prompt, 'state'> & Partial<Prompt<About>>;

  function applyEnding(world: World, prompt: Prompt<About>, ending: Ending): void {
    Object.assign(prompt, ending, { endedAt: world.now() });
    if (prompt.state === 'paid') handlers.onPaid(world, prompt);
    else handlers.onFailed?.(world, prompt);
  }

  /**
   * Runs `applyEnding` on a copy of the state first, so that nothing changes if it throws. The copy
   * can't replace the state, because the caller still changes objects in it.
   */
  function endPayment(world: World, prompt: Prompt<About>, ending: Ending): void {
    if (!world.isSeeding) {
      // Faster than `structuredClone`, above all in tests.
      const state: State = JSON.parse(JSON.stringify(world.state));
      const copy: World = { ...world, state, print() {}, push() {} };
      applyEnding(copy, ownPrompt(copy, prompt.userId, prompt.id), ending);
    }
    applyEnding(world, prompt, ending);
  }

  function confirmPayment(world: World, prompt: Prompt<About>): void {
    try {
      if (hasLeft(world, prompt.userId)) throw new Refusal('This account was deleted.');
      endPayment(world, prompt, { state: 'paid', message: '', receipt: receiptOf(prompt.id) });
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      const words = error.message || 'That can no longer be bought.';
      const message = `${words} Your money is on its way back.`;
      endPayment(world, prompt, failure('refused', message));
      const { userId, amount, what, about } = prompt;
      if (hasLeft(world, userId)) return;
      // Members who approve a prompt late have left the page that would tell them.
      const cost = `${shillings(amount)} for ${what}.`;
      const url = handlers.page?.(about);
      notify(world, userId, 'money', 'Your money is on its way back', `${cost} ${words}`, { url });
    }
  }

  const payments = {
    /** Returns the prompts that were sent for a member. */
    of: (world: World, userId: number) =>
      world.state.prompts.filter(
        (prompt): prompt is Prompt<About> => prompt.kind === kind && prompt.userId === userId,
      ),

    /** Sends a prompt to a phone. */
    sendPrompt(world: World, userId: number, charge: Charge<About>): Prompt<About> {
      const { key, amount } = charge;
      const existing = world.state.prompts.find(
        (one) => key && one.key === key && one.kind === kind && one.userId === userId,
      );
      if (existing) return existing as Prompt<About>;
      const phone = payingPhone(charge.phone);
      limitPrompts(world, userId);
      if (!Number.isInteger(amount) || amount < 1) throw new Refusal('invalid_amount');
      const prompt: Prompt<About> = {
        ...charge,
        phone,
        id: newId(world),
        kind,
        userId,
        state: 'pending',
        message: '',
        receipt: '',
        checks: 0,
        sentAt: world.now(),
      };
      world.state.prompts.push(prompt);
      printPrompt(world, prompt);
      return prompt;
    },

    /** Sends the prompt again, with these changes. Does nothing if it was already paid. */
    resendPrompt(
      world: World,
      userId: number,
      id: number,
      changes: Partial<Pick<Charge<About>, 'phone' | 'amount' | 'about'>> = {},
    ): Prompt<About> {
      const prompt = ownPrompt(world, userId, id);
      if (prompt.state === 'paid') return prompt;
      const phone = payingPhone(changes.phone ?? prompt.phone);
      limitPrompts(world, userId);
      const sentAt = world.now();
      Object.assign(prompt, changes, { phone, state: 'pending', message: '', checks: 0, sentAt });
      delete prompt.reason;
      delete prompt.endedAt;
      printPrompt(world, prompt);
      return prompt;
    },

    /**
     * Returns the prompt, and ends it first if the phone's owner has paid or refused. They have
     * done so by the second check, or after `ANSWER_MS`.
     */
    check(world: World, userId: number, id: number): Prompt<About> {
      const prompt = ownPrompt(world, userId, id);
      const ending = endingOf(prompt);
      if (prompt.state === 'paid') return prompt;
      if (ending === 'late') {
        if (isOpen(prompt) && world.now() >= prompt.sentAt + LATE_MS) confirmPayment(world, prompt);
        return prompt;
      }
      if (prompt.state !== 'pending') return prompt;
      prompt.checks += 1;
      const age = world.now() - prompt.sentAt;
      if (ending !== 'silent' && (prompt.checks > 1 || age >= ANSWER_MS)) {
        if (ending) endPayment(world, prompt, failure(...ending));
        else confirmPayment(world, prompt);
      } else if (age >= LIFE_MS) {
        endPayment(world, prompt, failure('expired', 'The payment was not approved in time.'));
      }
      return prompt;
    },

    /** Stops waiting for the payment. It may still be approved on the phone. */
    cancel(world: World, userId: number, id: number): Prompt<About> {
      const prompt = ownPrompt(world, userId, id);
      if (prompt.state === 'pending') {
        endPayment(world, prompt, failure('cancelled', 'The payment was cancelled.'));
      }
      return prompt;
    },
  };
  checkByKind.set(kind, payments.check);
  return payments;
}

/** The phone can belong to somebody else, who may approve a prompt just to be left alone. */
const limitPrompts = (world: World, userId: number): void =>
  limitTries(
    world,
    `prompts for ${userId}`,
    20,
    HOUR,
    'You have asked for many M-Pesa prompts. Try again in an hour.',
  );

export function payingPhone(input: string): string {
  const phone = kenyanPhone(input);
  if (phone) return phone;
  throw new Refusal('invalid_phone', 'Enter an M-Pesa number, such as 0712 345 678.');
}

const failure = (reason: Reason, message: string) =>
  ({ state: 'failed', reason, message }) as const;

/**
 * Returns M-Pesa's code for a payment. It stays the same if a crash undid the payment and it is
 * made again.
 */
export const receiptOf = (id: number): string => `S${codeFor(`receipt ${id}`, 9)}`;

function printPrompt(world: World, { phone, amount, what }: Prompt): void {
  world.print(`M-Pesa prompt to +${phone}: KSh ${amount} for ${what}`);
}

export default area({
  seed: () => ({ prompts: [] }),
  // Runs before every call, so that every page shows what was paid for and no cart still has it.
  catchUp: completePayments,
});
