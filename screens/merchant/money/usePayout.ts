/*
 * Requests a payout through useAction, and passes along in `once` what is needed to find that
 * request again among the withdrawals.
 */
import { UNDONE_SINCE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { type MerchantPayout, orUnconfirmed, workspaceApi } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';

export type SentPayout = Pick<MerchantPayout['withdrawals'][number], 'id' | 'amountKes' | 'state'>;

/** Sends earnings to the owner's phone. */
export const usePayout = (onDone: (payout: SentPayout) => void) =>
  useAction(
    async ({ amountKes }: Pick<SentPayout, 'amountKes'>): Promise<SentPayout> => {
      const { isSent, payout } = await orUnconfirmed(workspaceApi.withdraw(amountKes));
      // The id comes from the list in the answer: out of withdrawals 7, 9 and 8, the highest, 9,
      // is taken as this payout.
      const id = Math.max(...payout.withdrawals.map((one) => one.id));
      return { id, amountKes, state: isSent ? 'paid' : 'pending' };
    },
    {
      once: {
        name: 'shop payout',
        describe: ({ amountKes }) => [`your payout of ${shillings(amountKes)}`, 'requested'],
        list: async () => (await workspaceApi.payout()).withdrawals,
        // For 500 shillings, a failed and a paid entry give the paid one, a failed entry alone
        // gives UNDONE_SINCE, and no entry of 500 gives undefined.
        match(newEntries, { amountKes }) {
          const matches = newEntries.filter((one) => one.amountKes === amountKes);
          // If M-Pesa rejected the payout, the money is back in the balance.
          return matches.find(({ state }) => state !== 'failed') ?? (matches[0] && UNDONE_SINCE);
        },
      },
      onDone,
    },
  );
