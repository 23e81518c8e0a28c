import { passes, readTransactions } from '../../../member-frame/data/cash';
import { type Entered, type Entry, enterRound } from '../../../member-frame/data/rounds';
import { useAction } from '../../../member-frame/kit/useAction';
import { useMoney } from '../../../utils/currency';
import type { Wire } from '../../../utils/json';
import type { Navigate } from '../../../utils/routes';

/** More than a member moves while one entry has no answer. */
const LATEST = 50;

const readFees = async () =>
  (await readTransactions(LATEST)).filter((movement) => passes(movement, 'fees'));

const isFeeOf = (amount: number, { fee }: Entry) => Math.round((amount + fee) * 100) === 0;

/** What the ready room is opened with. */
export const roundOf = (sent: Wire, { name, fee }: Entry) => ({
  configId: sent.config_id,
  quizData: sent,
  categoryName: name,
  entryFee: fee,
});

interface Ends {
  alert: { refused: string; failed: string };
  failure: string;
  refused?: (error: unknown) => boolean;
  done: (round: Entered) => void;
}

/** Pays for a round and begins it, once; who has left meanwhile is led into it. */
export function useEntering(go: Navigate, ends: Ends) {
  const { fmtWalletUSD } = useMoney();
  return useAction(enterRound, {
    ...ends,
    once: {
      name: 'quiz round',
      told: ({ name, fee }) => [
        `your ${fee > 0 ? `${fmtWalletUSD(fee)} ` : ''}round of ${name}`,
        'opened',
        'It waits for you.',
      ],
      look: readFees,
      find: (fresh, entry) =>
        fresh.some(({ amount }) => isFeeOf(amount, entry)) ? enterRound(entry) : undefined,
      open: {
        title: 'Play it',
        lead: ({ sent }, entry) => go('ready-room', roundOf(sent, entry)),
      },
    },
  });
}
