/*
 * Tops up the balance that pays for offers, from sending the request to telling how the payment
 * ended. When a sent top-up comes back pending, its id is kept and the payment hook checks on it;
 * a pending one found in the history is followed in the same way. Each reply with a balance is
 * passed to show, so the screen keeps up with the checks. Sending, waiting and the result all
 * write to one message, and a problem with sending is shown in place of it.
 */
import { useState } from 'react';
import { outcomeReader } from '@/member-frame/kit/payment/paymentState';
import { isPromptExpired } from '@/member-frame/kit/payment/pendingPayment';
import { usePayment } from '@/member-frame/kit/payment/usePayment';
import { useAction } from '@/member-frame/kit/useAction';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import {
  type OfferBalance,
  type OfferTopUp,
  orUnconfirmed,
  workspaceApi,
} from '@/screens/merchant/calls';
import { NOT_MERCHANT } from '@/screens/merchant/gate';
import { shillings } from '@/screens/merchant/texts';
import type { Updatable } from '@/screens/merchant/useUpdatable';
import { formatWhole } from '@/utils/currency';
import { serverNow, serverTime } from '@/utils/time';

export type Method = 'mpesa' | 'earnings';

const PAUSE_MS = 5_000;
/** M-Pesa has usually confirmed the payment after this many checks. */
const USUAL_CHECKS = 20;
const LATE_PAUSE_MS = 30_000;

interface TopUpRequest {
  /** In shillings. */
  amount: number;
  method: Method;
  phone: string | undefined;
}

interface Message {
  text: string;
  ok: boolean;
}

/** The balance that pays for offers, and its top-ups. */
export function useTopUp(
  load: Updatable<OfferBalance | typeof NOT_MERCHANT>,
  /** Called when the server has accepted a top-up. */
  onSent: () => void,
) {
  const { data, show } = load;
  const balance = data === NOT_MERCHANT ? undefined : data;

  const [message, setMessage] = useState<Message>();
  const [promptedId, setPromptedId] = useState<number>();
  // The top-up may have been started on another phone, or before the app was closed.
  const lastId = useLastDefined(promptedId ?? balance?.history.find(isPending)?.id);
  // Set by startOver to the top-up being followed. Without it, an entry still pending in the
  // history would be picked up again at once. A later top-up has another id, so it is followed as
  // usual.
  const [dismissedId, setDismissedId] = useState<number>();
  const { phase, answer, startOver } = usePayment({
    promptedPaymentId: lastId === dismissedId ? undefined : lastId,
    async check(id): Promise<Pick<OfferTopUp, 'state' | 'diamonds'>> {
      // A top-up sent from here has a status call of its own. One found in the history is looked
      // up in a freshly loaded balance instead.
      if (id === promptedId) {
        const reply = await workspaceApi.topUpStatus(id);
        show(reply.balance);
        return reply.topUp;
      }
      const latest = await workspaceApi.offerBalance();
      show(latest);
      // UNKNOWN fills in when the entry is not in the latest history, so that outcomeOf still gets
      // an object with a state to read.
      return latest.history.find((one) => one.kind === 'topup' && one.id === id) ?? UNKNOWN;
    },
    outcomeOf: ({ state }) => readOutcome(state),
    // With 19 checks done the pause is 5,000 ms; from 20 on it is 30,000 ms, which spares the
    // server when a payment takes long.
    pause: (checks) => (checks < USUAL_CHECKS ? PAUSE_MS : LATE_PAUSE_MS),
  });
  // Holds the id rather than plain true, so the value also changes when one top-up follows
  // another.
  const waitingId = phase === 'waiting' && lastId;
  useEffectWhen(waitingId, () => setMessage(PROMPTED));
  // The delay is 20 × 5,000 = 100,000 ms, the length of all the short pauses together.
  useEffectWhen(waitingId, () => setMessage(STILL_WAITING), USUAL_CHECKS * PAUSE_MS);
  useEffectWhen(
    answer && readOutcome(answer.state) && answer,
    () => answer && setMessage(resultMessageOf(answer)),
  );

  const sending = useAction(
    async ({ amount, method, phone }: TopUpRequest): Promise<OfferTopUp> => {
      const reply = await orUnconfirmed(workspaceApi.topUp(amount, method, phone));
      show(reply.balance);
      return reply.topUp;
    },
    {
      once: {
        name: 'offer balance',
        describe: ({ amount, method }) =>
          method === 'mpesa'
            ? [`the M-Pesa prompt for ${shillings(amount)}`, 'sent']
            : [`your top-up of ${shillings(amount)}`, 'made'],
        // Reads the history again and keeps only top-ups, as other kinds of entries must not be
        // taken for the one that was sent.
        list: async () => {
          const latest = await workspaceApi.offerBalance();
          show(latest);
          return latest.history.filter(({ kind }) => kind === 'topup');
        },
        // Both method and amount must agree: a new M-Pesa entry of 500 does not match a request
        // for 500 from earnings.
        match: (newEntries, { amount, method }) =>
          newEntries.find((one) => one.method === method && one.amountKes === amount),
      },
      onDone(topUp) {
        onSent();
        // A pending top-up is handed to the payment hook through its id. One that is already
        // settled, as there is nothing to wait for, shows its result here.
        if (topUp.state === 'pending') setPromptedId(topUp.id);
        else setMessage(resultMessageOf(topUp));
      },
    },
  );

  return {
    balance,
    isSending: sending.busy,
    isWaiting: phase === 'waiting',
    startOver: () =>
      startOver(() => {
        setDismissedId(lastId);
        setMessage(undefined);
      }),
    message: sending.problem ? { text: sending.problem, ok: false } : message,
    send(amount: number, method: Method, phone: string) {
      setMessage(undefined);
      // The phone goes along only for M-Pesa; with earnings it is undefined, whatever was typed.
      return sending.run({ amount, method, phone: method === 'mpesa' ? phone : undefined });
    },
    clear() {
      sending.clear();
      setMessage(undefined);
    },
  };
}

/**
 * Only an M-Pesa top-up whose prompt has not expired is worth waiting for, so an old entry left
 * pending starts no wait. The age is taken from the server's time, which keeps a wrong clock on
 * the phone from changing the answer.
 */
const isPending = ({ kind, method, state, at }: OfferBalance['history'][number]): boolean =>
  kind === 'topup' &&
  method === 'mpesa' &&
  state === 'pending' &&
  !isPromptExpired(serverNow() - serverTime(at));

const UNKNOWN = { state: '', diamonds: 0 };

const readOutcome = outcomeReader(['done'], ['failed']);

const PROMPTED = { text: 'Check your phone and enter your M-Pesa PIN.', ok: true };
const STILL_WAITING = {
  text: 'Still waiting for M-Pesa. The diamonds appear here once it confirms.',
  ok: true,
};

/**
 * Each state other than 'failed' gives the text for success, so callers must not pass a top-up
 * that is still open. That is why onDone tests for 'pending' first, and the effect above waits
 * until readOutcome finds an outcome.
 */
const resultMessageOf = ({ state, diamonds }: Pick<OfferTopUp, 'state' | 'diamonds'>): Message =>
  state === 'failed'
    ? { text: 'The M-Pesa payment did not go through. Nothing was charged.', ok: false }
    : { text: `${formatWhole(diamonds)} diamonds added.`, ok: true };
