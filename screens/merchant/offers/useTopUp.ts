import { useRef, useState } from 'react';
import { useAction } from '../../../member-frame/kit/useAction';
import { usePolling } from '../../../member-frame/kit/usePolling';
import { grouped } from '../../../utils/currency';
import { doneOrRefused, type OfferBalance, type OfferTopUp, workspaceApi } from '../calls';
import { NOT_MERCHANT } from '../gate';
import { shillings } from '../texts';
import type { Newer } from '../useNewer';

export type Method = 'mpesa' | 'earnings';

const PAUSE_MS = 5_000;
/** Then the first answer ends the wait, whatever it says. */
const MOST_LOOKS = 20;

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
      isBehind: true,
      heard(answer) {
        show(answer.balance);
        if (answer.txn.state === 'pending' && looks.current <= MOST_LOOKS) return;
        setAwaited(undefined);
        setNews(outcomeOf(answer.txn));
      },
    },
  );

  const sending = useAction(
    async (amount: number, method: Method, phone: string | undefined): Promise<OfferTopUp> => {
      const { txn, balance: now } = await doneOrRefused(workspaceApi.topUp(amount, method, phone));
      show(now);
      return txn;
    },
    {
      once: {
        name: 'offer balance',
        told: (amount, method) =>
          method === 'mpesa'
            ? [`the M-Pesa prompt for ${shillings(amount)}`, 'sent']
            : [`your top-up of ${shillings(amount)}`, 'made'],
        look: async () => {
          const now = await workspaceApi.offerBalance();
          show(now);
          return now.history.filter(({ kind }) => kind === 'topup');
        },
        find: (fresh, amount, method) =>
          fresh.find((one) => one.method === method && one.amountKes === amount),
      },
      done(txn) {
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
    send(amount: number, method: Method, phone: string) {
      setNews(undefined);
      return sending.run(amount, method, method === 'mpesa' ? phone : undefined);
    },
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
