import { useEffectEvent, useState } from 'react';
import { useAction } from '../../../member-frame/kit/useAction';
import type { AsyncState } from '../../../member-frame/kit/useAsync';
import { useOnce } from '../../../member-frame/kit/useOnce';
import { doneOrRefused, type MerchantPayout, WorkspaceError, workspaceApi } from '../calls';
import type { NOT_MERCHANT } from '../gate';

const UNSURE =
  'We got no answer and can’t tell yet whether the money went out. Look at your balance and payout history before you try again.';
const FAILED = 'M-Pesa did not take the payout. The money is back in your balance.';

/** Refusals after which the page no longer tells what the server knows. */
const OUTDATING = ['balance', 'payout_failed', 'hold'];

type Sent = Pick<MerchantPayout['withdrawals'][number], 'amountKes' | 'state'>;

interface Asked {
  amountKes: number;
  /** The payouts that the page showed. */
  before: number[];
}

/**
 * Sends earnings to the owner's phone. The call carries no key, so after a lost answer the payouts
 * are looked through for it, and the next try waits until the page shows how things stand.
 */
export function useWithdrawal(
  load: AsyncState<MerchantPayout | typeof NOT_MERCHANT>,
  done: (sent: Sent) => void,
) {
  const [doubted, setDoubted] = useState<unknown>();

  const sendOnce = useOnce(
    async ({ amountKes }: Asked): Promise<Sent> => {
      const { sent } = await doneOrRefused(workspaceApi.withdraw(amountKes));
      return { amountKes, state: sent ? 'paid' : 'pending' };
    },
    async ({ amountKes, before }) => {
      const { withdrawals } = await workspaceApi.payout();
      return withdrawals.find((one) => one.amountKes === amountKes && !before.includes(one.id));
    },
    UNSURE,
  );

  const readAgain = useEffectEvent((isUnsure: boolean) => {
    if (isUnsure) setDoubted(load.data);
    load.refresh();
  });

  const sending = useAction(
    async (amountKes: number, { withdrawals }: MerchantPayout) => {
      try {
        const sent = await sendOnce({ amountKes, before: withdrawals.map(({ id }) => id) });
        if (sent.state === 'failed') throw new WorkspaceError('payout_failed', FAILED);
        return sent;
      } catch (error) {
        const isRefusal = error instanceof WorkspaceError;
        if (!isRefusal || OUTDATING.includes(error.code)) readAgain(!isRefusal);
        throw error;
      }
    },
    { failure: 'Check your connection and try again.', done },
  );
  return { ...sending, unsure: doubted !== undefined && doubted === load.data };
}
