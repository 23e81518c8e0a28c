import { isUndone, passesFilter, readTransactions } from '@/member-frame/data/cash';
import { type Entry, enterRound, ROUND_ENTRY, readyRoomParams } from '@/member-frame/data/rounds';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { refreshBalance } from '@/services/balance';
import { pageCache } from '@/services/pageCache';
import { useMoney } from '@/utils/currency';
import type { Wire } from '@/utils/json';
import type { Navigate } from '@/utils/routes';

/** More transactions than a member can make while an entry has no reply. */
const MAX_TRANSACTIONS = 50;

/** Returns the latest entry fees, without those of pools and squads, which can cost the same. */
const readFees = async () =>
  (await readTransactions(MAX_TRANSACTIONS)).filter(
    (one) => passesFilter(one, 'fees') && !one.type.includes('pool') && !isUndone(one),
  );

const isFeeOf = (amount: number, { fee }: Entry) => Math.round((amount + fee) * 100) === 0;

/**
 * The round that was paid for. If its questions never arrived, the reference and title of the fee's
 * transaction. The member needs the title, because another game can cost the same.
 */
type Result = { round: Wire } | { feeReference: string; title: string; entry: Entry };

interface Options {
  alert: { refused: string; failed: string };
  failure: string;
  onFailure?: (error: unknown) => boolean;
  /** Called only if the page still shows the entry that was paid. */
  onDone: (round: Wire) => void;
}

/**
 * Pays for a round and starts it. Each start costs a fee, so it is never repeated automatically
 * after a lost reply: the wallet's transactions show whether the fee was taken.
 */
export function useEntering(currentEntry: Entry, go: Navigate, { onDone, ...options }: Options) {
  const { fmtWalletUSD } = useMoney();

  function showResult(result: Result, entry: Entry): void {
    if ('round' in result) {
      go('ready-room', readyRoomParams(result.round, entry));
      return;
    }
    void refreshBalance();
    pageCache.invalidate();
    const { feeReference, title, entry: lostEntry } = result;
    const fee = fmtWalletUSD(lostEntry.fee);
    const chargeText = `${fee} was taken for “${title}”`;
    bvAlert(
      'Your round did not arrive',
      `${chargeText}, but the questions of your round of ${lostEntry.name} never reached your phone. Unless you have played for this fee, give Brivano support this reference: ${feeReference}.\n\nIf you start again, you pay ${fee} again.`,
      [
        { text: 'OK', style: 'cancel' },
        {
          text: 'Contact support',
          onPress: () =>
            go('support-tickets', {
              title: 'My round did not arrive',
              description: `${chargeText}, but my round of ${lostEntry.name} did not arrive. Reference: ${feeReference}`,
              category: 'quiz',
            }),
        },
      ],
    );
  }

  return useAction(async (entry: Entry): Promise<Result> => ({ round: await enterRound(entry) }), {
    ...options,
    onDone(result, [entry]) {
      const isCurrent = entry.code === currentEntry.code && entry.fee === currentEntry.fee;
      if ('round' in result && isCurrent) onDone(result.round);
      else showResult(result, entry);
    },
    once: {
      name: ROUND_ENTRY,
      describe: ({ name, fee }) => [`your ${fmtWalletUSD(fee)} entry to ${name}`, 'paid'],
      list: readFees,
      match(newEntries, entry) {
        // The oldest one: the member may have played another game for the same fee since.
        const charge = newEntries.findLast(({ amount }) => isFeeOf(amount, entry));
        return charge && { feeReference: charge.reference, title: charge.title, entry };
      },
      retryHint: 'Your wallet shows whether the fee was taken.',
      awayButton: {
        title: 'See the round',
        openPage: showResult,
        isUrgent: (result) => 'feeReference' in result,
      },
    },
  });
}
