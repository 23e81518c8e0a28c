import {
  findSquad,
  MIN_SQUAD_FEE,
  type SquadEntry,
  useSquadJoining,
} from '@/member-frame/data/squads';
import { useAction } from '@/member-frame/kit/useAction';
import { formatMoney } from '@/screens/compete/crash/look';
import { bvAlert } from '@/services/alert';
import type { Forward, Navigate } from '@/utils/routes';

const FORFEIT = 'If you miss the round, you can lose your entry.';

/** For a squad whose fee isn't known. The server only sends it to members of the squad. */
const UNKNOWN_FEE = `You pay the entry from My Deposits as soon as you join. The host chose the amount, between ${formatMoney(MIN_SQUAD_FEE)} and $200. Ask the person who invited you how much it is before you join.`;

interface JoiningOptions {
  /** In US dollars; 0 while it isn't known. */
  fee?: number;
  failure: string;
  awayButton?: string;
  onDone: (entry: SquadEntry, code: string) => void;
  go: Navigate;
  /** Opens the squad, if the member is already in it. */
  forward: Forward;
}

/** Joins a squad with its code. This costs money, so the member is asked each time. */
export function useJoining({ fee = 0, go, forward, onDone, ...options }: JoiningOptions) {
  const { busy, problem, clear, run } = useSquadJoining({
    ...options,
    fee,
    go,
    onDone: (entry, [code]) => onDone(entry, code),
  });
  const askToJoin = (code: string) => {
    const price = fee > 0 && formatMoney(fee);
    const terms = price ? `Your entry of ${price} leaves My Deposits right away.` : UNKNOWN_FEE;
    bvAlert('Join this squad pool?', `${terms}\n\n${FORFEIT}`, [
      { text: 'Cancel', style: 'cancel' },
      { text: price ? `Pay ${price} & Join` : 'Pay & Join', onPress: () => run(code) },
    ]);
  };
  // Members who are already in the squad go straight to it, without the question about money.
  const finding = useAction(
    async (code: string) => ({ code, id: await findSquad(code).catch(() => 0) }),
    {
      onDone: ({ code, id }) =>
        id ? forward('squad-pool-invite', { squadId: id }) : askToJoin(code),
    },
  );
  return {
    busy: finding.busy || busy,
    problem,
    clear,
    run: (code: string) => void finding.run(code.trim()),
  };
}

/** Returns a sentence about what the member has paid. */
export const paidSentence = ({ paidFee }: SquadEntry): string =>
  `${paidFee === undefined ? 'The entry' : formatMoney(paidFee)} has left My Deposits.`;
