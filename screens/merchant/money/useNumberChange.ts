import { useState } from 'react';
import { useAction } from '../../../member-frame/kit/useAction';
import type { AsyncState } from '../../../member-frame/kit/useAsync';
import { useOnce } from '../../../member-frame/kit/useOnce';
import { doneOrRefused, type MerchantPayout, WorkspaceError, workspaceApi } from '../calls';
import { NOT_MERCHANT } from '../gate';

const UNSURE =
  'We got no answer and can’t tell yet whether the number has changed. Try again in a moment.';

export type Changed = Awaited<ReturnType<typeof workspaceApi.payoutNumberConfirm>>;

interface Asked {
  typed: string;
  holdBefore?: string;
}

/** The steps to a new payout number: a code is sent to it, and comes back. */
export function useNumberChange(load: AsyncState<MerchantPayout | typeof NOT_MERCHANT>) {
  const [phone, setPhone] = useState('');
  const [sentTo, setSentTo] = useState('');
  const [code, setCode] = useState('');
  const [changed, setChanged] = useState<Changed>();

  const sending = useAction(workspaceApi.payoutNumberStart, {
    alert: 'Code not sent',
    failure: 'Try again.',
    done: (destination) => {
      setSentTo(destination);
      setCode('');
    },
  });

  // Each change starts a hold of its own: by that it is known when its answer was lost.
  const confirmOnce = useOnce(
    ({ typed }: Asked): Promise<Changed> => doneOrRefused(workspaceApi.payoutNumberConfirm(typed)),
    async ({ holdBefore }) => {
      const { payoutPhoneMasked, holdUntil } = await workspaceApi.payout();
      if (!holdUntil || holdUntil === holdBefore) return undefined;
      return { payoutPhoneMasked, holdUntil };
    },
    UNSURE,
  );
  const confirming = useAction(
    (typed: string) => {
      const holdBefore = load.data === NOT_MERCHANT ? undefined : load.data?.holdUntil;
      return confirmOnce({ typed, holdBefore }).catch((error) => {
        if (!(error instanceof WorkspaceError)) load.refresh();
        throw error;
      });
    },
    { alert: 'Not changed', failure: 'Try again.', done: setChanged },
  );

  return {
    phone,
    setPhone,
    sentTo,
    code,
    setCode,
    changed,
    sending,
    confirming,
    startAgain() {
      setSentTo('');
      setCode('');
    },
  };
}
