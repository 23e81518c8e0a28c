import { UNDONE_SINCE } from '../../../member-frame/kit/once';
import { useAction } from '../../../member-frame/kit/useAction';
import { doneOrRefused, type MerchantPayout, workspaceApi } from '../calls';
import { shillings } from '../texts';

export type SentPayout = Pick<MerchantPayout['withdrawals'][number], 'id' | 'amountKes' | 'state'>;

/** Sends earnings to the owner's phone. */
export const usePayout = (onDone: (payout: SentPayout) => void) =>
  useAction(
    async ({ amountKes }: Pick<SentPayout, 'amountKes'>): Promise<SentPayout> => {
      const { sent, payout } = await doneOrRefused(workspaceApi.withdraw(amountKes));
      const id = Math.max(...payout.withdrawals.map((one) => one.id));
      return { id, amountKes, state: sent ? 'paid' : 'pending' };
    },
    {
      once: {
        name: 'shop payout',
        describe: ({ amountKes }) => [`your payout of ${shillings(amountKes)}`, 'requested'],
        list: async () => (await workspaceApi.payout()).withdrawals,
        match(fresh, { amountKes }) {
          const same = fresh.filter((one) => one.amountKes === amountKes);
          // If M-Pesa rejected the payout, the money is back in the balance.
          return same.find(({ state }) => state !== 'failed') ?? (same[0] && UNDONE_SINCE);
        },
      },
      onDone,
    },
  );
