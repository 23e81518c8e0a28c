/*
 * Asks the member to confirm, cancels the place through the backend and then reports the refund.
 * confirmLeaving only opens the dialog; the request starts when the destructive button passes the
 * id to run. After a success, onDone shows the refund and then calls onLeft, so that the owner of
 * the card can update itself.
 */
import { api } from '@/api/backend';
import type { QuizPool } from '@/member-frame/data/pools';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { useMoney } from '@/utils/currency';
import { maybeNumber } from '@/utils/json';
import { requireSuccess } from '@/utils/reply';

interface PoolLeaving extends Pick<QuizPool, 'id' | 'name' | 'fee'> {
  onLeft: () => void;
}

/** Cancels a place in a pool that hasn't started. The member is asked first. */
export function usePoolLeaving({ id, name, fee, onLeft }: PoolLeaving) {
  const { fmtWalletUSD } = useMoney();
  const { busy, run } = useAction((poolId: number) => api.cancelPool(poolId).then(requireSuccess), {
    alert: 'Error',
    failure: 'Could not cancel',
    once: {
      name: `cancelling pool ${id}`,
      describe: () => [
        `your place in ${name || 'the pool'}`,
        'cancelled',
        'Your entry fee was refunded.',
      ],
      // The list also leaves out pools that are over, and squads after the member has left.
      check: async () => {
        const syncState = await api.getPoolSyncState(id);
        // Only an explicit 'not_entered' counts as a finished cancellation. Any other code, or no
        // state, gives undefined.
        return syncState?.code === 'not_entered' ? { success: true } : undefined;
      },
    },
    onDone: ({ refunded }) => {
      // The amount in the reply wins over the fee on the card. A refund of 0 is kept, since ??
      // passes over only null and undefined.
      const refund = maybeNumber(refunded ?? fee);
      const refundText = refund === undefined ? 'Your entry fee was' : fmtWalletUSD(refund);
      bvAlert('Cancelled', `${refundText} refunded to your wallet.`);
      onLeft();
    },
  });
  // The space is part of the text, so the sentence reads well with or without an amount.
  const feeText = fee === undefined ? '' : `${fmtWalletUSD(fee)} `;
  const confirmLeaving = () =>
    bvAlert('Cancel Booking?', `Your ${feeText}entry fee will be refunded.`, [
      { text: 'Keep Booking', style: 'cancel' },
      { text: 'Cancel & Refund', style: 'destructive', onPress: () => run(id) },
    ]);
  return { busy, confirmLeaving };
}
