import { useRef, useState } from 'react';
import { useAction } from '../../../member-frame/kit/useAction';
import { useOnce } from '../../../member-frame/kit/useOnce';
import { usePolling } from '../../../member-frame/kit/usePolling';
import { grouped } from '../../../utils/currency';
import { mayBeDone } from '../../../utils/failure';
import { doneOrRefused, type OfferBalance, type OfferTopUp, workspaceApi } from '../calls';
import { NOT_MERCHANT } from '../gate';
import type { Newer } from '../useNewer';

export type Method = 'mpesa' | 'earnings';

const PAUSE_MS = 5_000;
/** Then the first answer ends the wait, whatever it says. */
const MOST_LOOKS = 20;

const UNSURE =
  'We lost the connection before the answer came. Look at the history before you try again: the money may have moved.';

interface Order {
  amount: number;
  method: Method;
  phone: string;
  /** The movements that the merchant had seen. */
  before: number[];
}

interface News {
  text: string;
  ok: boolean;
}

/** The balance that pays for offers, and the money on its way to it. */
export function useTopUp(
  load: Newer<OfferBalance | typeof NOT_MERCHANT>,
  /** The money is on its way. */
  sent: () => void,
) {
  const { data, show } = load;
  const balance = data === NOT_MERCHANT ? undefined : data;

  const [news, setNews] = useState<News>();
  const [awaited, setAwaited] = useState<number>();
  const looks = useRef(0);
  usePolling(
    () => {
      looks.current += 1;
      return workspaceApi.topUpStatus(awaited ?? 0);
    },
    {
      on: awaited !== undefined,
      of: awaited,
      pause: PAUSE_MS,
      heard(answer) {
        show(answer.balance);
        if (answer.txn.state === 'pending' && looks.current <= MOST_LOOKS) return;
        setAwaited(undefined);
        setNews(outcomeOf(answer.txn));
      },
    },
  );

  const sendOnce = useOnce(
    ({ amount, method, phone }: Order) =>
      doneOrRefused(workspaceApi.topUp(amount, method, method === 'mpesa' ? phone : undefined)),
    async ({ amount, method, before }) => {
      const now = await workspaceApi.offerBalance();
      show(now);
      const txn = now.history.find(
        (one) =>
          one.kind === 'topup' &&
          one.method === method &&
          one.amountKes === amount &&
          !before.includes(one.id),
      );
      return txn && { txn, balance: now };
    },
    UNSURE,
  );
  const sending = useAction(
    async (amount: number, method: Method, phone: string) => {
      setNews(undefined);
      try {
        const before = balance?.history.map(({ id }) => id) ?? [];
        return await sendOnce({ amount, method, phone, before });
      } catch (error) {
        // Nothing can be sent from here until the figures are there again.
        if (mayBeDone(error)) load.reload();
        // Another phone of the owner may have moved the same earnings.
        else load.refresh();
        throw error;
      }
    },
    {
      failure: 'Check your connection and try again.',
      done({ txn, balance: now }) {
        show(now);
        sent();
        if (txn.state === 'pending') {
          looks.current = 0;
          setAwaited(txn.id);
          setNews({ text: 'Check your phone and enter your M-Pesa PIN.', ok: true });
        } else setNews(outcomeOf(txn));
      },
    },
  );

  return {
    balance,
    sending: sending.busy,
    waiting: awaited !== undefined,
    news: sending.problem ? { text: sending.problem, ok: false } : news,
    send: sending.run,
    clear() {
      sending.clear();
      setNews(undefined);
    },
  };
}

function outcomeOf({ state, diamonds }: OfferTopUp): News {
  if (state === 'done') return { text: `${grouped(diamonds)} diamonds added.`, ok: true };
  if (state === 'failed') {
    return { text: 'The M-Pesa payment did not go through. Nothing was charged.', ok: false };
  }
  return {
    text: 'Still waiting for M-Pesa. The diamonds appear here once it confirms.',
    ok: true,
  };
}
