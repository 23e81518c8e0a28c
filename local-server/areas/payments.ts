import { kenyanPhone } from '../../utils/phone';
import { area } from '../kernel/area';
import { newId } from '../kernel/ids';
import { Refusal } from '../kernel/routes';
import { codeFor } from '../kernel/secrets';
import type { World } from '../kernel/world';
import { hasLeft } from './accounts';
import { shillings } from './money';
import { notify } from './notifications';

const LIFE_MS = 5 * 60_000;
const LATE_MS = 60_000;
/** By then the phone's owner has read the prompt and typed the PIN. */
const ANSWER_MS = 10_000;

/** What the phone's owner does, by the last digits of the number; all others pay. */
const ENDINGS: Record<string, [Reason, string] | 'silent' | 'late'> = {
  '001': ['cancelled', 'The payment was cancelled on the phone.'],
  '002': 'silent',
  '003': ['no_funds', 'There is not enough money in that M-Pesa account.'],
  // Pays after a minute, also when the member has stopped waiting by then.
  '005': 'late',
};

type Reason = 'cancelled' | 'no_funds' | 'expired' | 'refused';

interface Asking<About> {
  phone: string;
  /** Whole shillings. */
  amount: number;
  /** What the phone shows beside the amount. */
  what: string;
  /** What the purchase needs to know when it is paid. */
  about: About;
  /** The caller's name for this payment: the same one again is the same prompt. */
  key?: string;
}

export interface Prompt<About = unknown> extends Asking<About> {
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

interface Steps<About> {
  /**
   * Hands over what was bought. When it throws, nothing has changed, and the next check tries
   * again; after a refusal the payment has failed and the money goes back.
   */
  paid(world: World, prompt: Prompt<About>): void;
  failed?(world: World, prompt: Prompt<About>): void;
  /** The page that shows what the money was for; without one, the wallet. */
  page?(about: About): string;
}

declare module '../kernel/world' {
  interface State {
    prompts: Prompt[];
  }
}

/** How each kind is looked at; the state, being plain data, only names them. */
const kinds = new Map<string, (world: World, userId: number, id: number) => unknown>();

const endingOf = ({ phone }: Prompt) => ENDINGS[phone.slice(-3)];

/** A member who gave up waiting still has the prompt on the phone. */
const isOpen = (prompt: Prompt): boolean =>
  prompt.state === 'pending' ||
  (prompt.state === 'failed' && prompt.reason === 'cancelled' && endingOf(prompt) === 'late');

/** Phones answer too where the app was closed, or never heard that the prompt had gone out. */
function hearPhones(world: World): void {
  const left = world.state.prompts.filter(
    (prompt) => isOpen(prompt) && world.now() >= prompt.sentAt + ANSWER_MS,
  );
  for (const { kind, userId, id } of left) kinds.get(kind)?.(world, userId, id);
}

/**
 * One kind of thing that members pay for by M-Pesa:
 *
 *     const ticket = payable<{ eventId: number }>('ticket', {
 *       paid: (world, { userId, about }) => admit(world, userId, about.eventId),
 *     });
 *
 * `ticket.ask` sends the prompt to a phone, and every `ticket.check` moves it on.
 */
export function payable<About extends object>(kind: string, steps: Steps<About>) {
  if (kinds.has(kind)) throw new Error(`Two areas take payments for "${kind}"`);

  function own(world: World, userId: number, id: number): Prompt<About> {
    const prompt = world.state.prompts.find((known) => known.id === id && known.kind === kind);
    if (prompt?.userId !== userId) {
      throw new Refusal('payment_not_found', 'We could not find that payment.');
    }
    return prompt as Prompt<About>;
  }

  type Ending = Pick<Prompt, 'state'> & Partial<Prompt<About>>;

  function finish(world: World, prompt: Prompt<About>, ending: Ending): void {
    Object.assign(prompt, ending, { endedAt: world.now() });
    if (prompt.state === 'paid') steps.paid(world, prompt);
    else steps.failed?.(world, prompt);
  }

  /**
   * The step and the mark that it ran stand or fall together: it is tried on a copy first. The
   * state itself stays the same object, for the rest of the call still changes things in it.
   */
  function end(world: World, prompt: Prompt<About>, ending: Ending): void {
    const copy: World = { ...world, state: structuredClone(world.state), say() {}, push() {} };
    finish(copy, own(copy, prompt.userId, prompt.id), ending);
    finish(world, prompt, ending);
  }

  function pay(world: World, prompt: Prompt<About>): void {
    try {
      if (hasLeft(world, prompt.userId)) throw new Refusal('This account was deleted.');
      end(world, prompt, { state: 'paid', message: '', receipt: receiptOf(prompt.id) });
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      const words = error.message || 'That can no longer be bought.';
      const message = `${words} Your money is on its way back.`;
      end(world, prompt, failure('refused', message));
      const { userId, amount, what, about } = prompt;
      if (hasLeft(world, userId)) return;
      // Members who approve a prompt late look at no page that would say it.
      const sum = `${shillings(amount)} for ${what}.`;
      const url = steps.page?.(about);
      notify(world, userId, 'money', 'Payment on its way back', `${sum} ${words}`, { url });
    }
  }

  const payments = {
    /** What a member has been asked for. */
    of: (world: World, userId: number) =>
      world.state.prompts.filter(
        (prompt): prompt is Prompt<About> => prompt.kind === kind && prompt.userId === userId,
      ),

    /** Sends a prompt to a phone. */
    ask(world: World, userId: number, asking: Asking<About>): Prompt<About> {
      const { key, amount, what } = asking;
      const same = world.state.prompts.find(
        (known) => key && known.key === key && known.kind === kind && known.userId === userId,
      );
      if (same) return same as Prompt<About>;
      const phone = payingPhone(asking.phone);
      if (!Number.isInteger(amount) || amount < 1) throw new Refusal('invalid_amount');
      const prompt: Prompt<About> = {
        ...asking,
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
      send(world, phone, amount, what);
      return prompt;
    },

    /** Sends the prompt once more, with what has changed since. One that was paid stays paid. */
    askAgain(
      world: World,
      userId: number,
      id: number,
      changed: Partial<Pick<Asking<About>, 'phone' | 'amount' | 'about'>> = {},
    ): Prompt<About> {
      const prompt = own(world, userId, id);
      if (prompt.state === 'paid') return prompt;
      const phone = payingPhone(changed.phone ?? prompt.phone);
      const sentAt = world.now();
      Object.assign(prompt, changed, { phone, state: 'pending', message: '', checks: 0, sentAt });
      delete prompt.reason;
      delete prompt.endedAt;
      send(world, prompt.phone, prompt.amount, prompt.what);
      return prompt;
    },

    /** Where the payment stands. The phone answers before the second look, or after a while. */
    check(world: World, userId: number, id: number): Prompt<About> {
      const prompt = own(world, userId, id);
      const ending = endingOf(prompt);
      if (prompt.state === 'paid') return prompt;
      if (ending === 'late') {
        if (isOpen(prompt) && world.now() >= prompt.sentAt + LATE_MS) pay(world, prompt);
        return prompt;
      }
      if (prompt.state !== 'pending') return prompt;
      prompt.checks += 1;
      const age = world.now() - prompt.sentAt;
      if (ending !== 'silent' && (prompt.checks > 1 || age >= ANSWER_MS)) {
        if (ending) end(world, prompt, failure(...ending));
        else pay(world, prompt);
      } else if (age >= LIFE_MS) {
        end(world, prompt, failure('expired', 'The payment was not approved in time.'));
      }
      return prompt;
    },

    /** The member waits no longer. A prompt that lies on the phone can still be approved. */
    cancel(world: World, userId: number, id: number): Prompt<About> {
      const prompt = own(world, userId, id);
      if (prompt.state === 'pending') {
        end(world, prompt, failure('cancelled', 'The payment was cancelled.'));
      }
      return prompt;
    },
  };
  kinds.set(kind, payments.check);
  return payments;
}

export function payingPhone(typed: string): string {
  const phone = kenyanPhone(typed);
  if (phone) return phone;
  throw new Refusal('invalid_phone', 'Enter an M-Pesa number, such as 0712 345 678.');
}

const failure = (reason: Reason, message: string) =>
  ({ state: 'failed', reason, message }) as const;

/** M-Pesa's code: the same one for the same payment, also after a crash that took back the first. */
export const receiptOf = (id: number): string => `S${codeFor(`receipt ${id}`, 9)}`;

function send(world: World, phone: string, amount: number, what: string): void {
  world.say(`M-Pesa prompt to +${phone}: KSh ${amount} for ${what}`);
}

export default area({
  seed: () => ({ prompts: [] }),
  // Before every call: what was paid for stands on every page, and is in no cart any more.
  catchUp: hearPhones,
});
