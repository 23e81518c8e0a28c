import { isUndone, passes, readTransactions } from '../../../member-frame/data/cash';
import { ENTERING, type Entry, enterRound, roundOf } from '../../../member-frame/data/rounds';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { refreshBalance } from '../../../services/balance';
import { pageCache } from '../../../services/pageCache';
import { useMoney } from '../../../utils/currency';
import type { Wire } from '../../../utils/json';
import type { Navigate } from '../../../utils/routes';

/** More transactions than a member can make while an entry has no reply. */
const LATEST = 50;

/** Returns the latest entry fees, without those of pools and squads, which can cost the same. */
const readFees = async () =>
  (await readTransactions(LATEST)).filter(
    (one) => passes(one, 'fees') && !one.type.includes('pool') && !isUndone(one),
  );

const isFeeOf = (amount: number, { fee }: Entry) => Math.round((amount + fee) * 100) === 0;

/**
 * The round that was paid for. If its questions never arrived, the reference and title of the fee's
 * transaction. The member needs the title, because another game can cost the same.
 */
type Entered = { sent: Wire } | { lostFee: string; title: string; of: Entry };

interface Ends {
  alert: { refused: string; failed: string };
  failure: string;
  refused?: (error: unknown) => boolean;
  /** Called only if the page still shows the entry that was paid. */
  done: (sent: Wire) => void;
}

/**
 * Pays for a round and starts it. Each start costs a fee, so it is never repeated automatically
 * after a lost reply: the wallet's transactions show whether the fee was taken.
 */
export function useEntering(shown: Entry, go: Navigate, { done, ...ends }: Ends) {
  const { fmtWalletUSD } = useMoney();

  function lead(entered: Entered, entry: Entry): void {
    if ('sent' in entered) {
      go('ready-room', roundOf(entered.sent, entry));
      return;
    }
    void refreshBalance();
    pageCache.invalidate();
    const { lostFee, title, of } = entered;
    const fee = fmtWalletUSD(of.fee);
    const taken = `${fee} was taken for “${title}”`;
    bvAlert(
      'Your round did not arrive',
      `${taken}, but the questions of your round of ${of.name} never reached your phone. Unless you have played for this fee, give Brivano support this reference: ${lostFee}.\n\nIf you start again, you pay ${fee} again.`,
      [
        { text: 'OK', style: 'cancel' },
        {
          text: 'Contact support',
          onPress: () =>
            go('support-tickets', {
              title: 'My round did not arrive',
              description: `${taken}, but my round of ${of.name} did not arrive. Reference: ${lostFee}`,
              category: 'quiz',
            }),
        },
      ],
    );
  }

  return useAction(async (entry: Entry): Promise<Entered> => ({ sent: await enterRound(entry) }), {
    ...ends,
    done(entered, [entry]) {
      const isShown = entry.code === shown.code && entry.fee === shown.fee;
      if ('sent' in entered && isShown) done(entered.sent);
      else lead(entered, entry);
    },
    once: {
      name: ENTERING,
      describe: ({ name, fee }) => [`your ${fmtWalletUSD(fee)} entry to ${name}`, 'paid'],
      list: readFees,
      match(fresh, entry) {
        // The oldest one: the member may have played another game for the same fee since.
        const taken = fresh.findLast(({ amount }) => isFeeOf(amount, entry));
        return taken && { lostFee: taken.reference, title: taken.title, of: entry };
      },
      again: 'Your wallet shows whether the fee was taken.',
      open: { title: 'See the round', lead, isUrgent: (entered) => 'lostFee' in entered },
    },
  });
}
