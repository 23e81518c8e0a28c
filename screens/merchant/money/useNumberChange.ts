import { useState } from 'react';
import { useCodeRecipient } from '@/member-frame/kit/forms/useCodeRecipient';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { type MerchantPayout, orUnconfirmed, workspaceApi } from '@/screens/merchant/calls';
import { NOT_MERCHANT } from '@/screens/merchant/gate';

export type NewNumber = Awaited<ReturnType<typeof workspaceApi.confirmNumberChange>>;

/** Changes the payout number: sends a code to the new number, which the owner then enters. */
export function useNumberChange(load: AsyncState<MerchantPayout | typeof NOT_MERCHANT>) {
  const [phone, setPhone] = useState('');
  const [sentTo, setSentTo] = useCodeRecipient('payout number');
  const [code, setCode] = useState('');
  const [newNumber, setNewNumber] = useState<NewNumber>();

  const sending = useAction(workspaceApi.startNumberChange, {
    alert: 'Code not sent',
    failure: 'Try again.',
    onDone: (destination) => {
      setSentTo(destination);
      setCode('');
    },
  });

  const confirming = useAction(
    (enteredCode: string, _holdBefore?: string): Promise<NewNumber> =>
      orUnconfirmed(workspaceApi.confirmNumberChange(enteredCode)),
    {
      alert: 'Not changed',
      failure: 'Try again.',
      once: {
        name: 'payout number',
        describe: () => ['your payout number', 'changed'],
        // Each change pauses payouts again. If the reply was lost, a new pause shows that it
        // worked.
        check: async (_, holdBefore) => {
          const { payoutPhoneMasked, holdUntil } = await workspaceApi.payout();
          if (!holdUntil || holdUntil === holdBefore) return NOTHING_DONE;
          return { payoutPhoneMasked, holdUntil };
        },
        // The code is never stored on the phone.
        stored: (_, holdBefore) => ['', holdBefore],
      },
      onDone: (result) => {
        setNewNumber(result);
        setSentTo('');
      },
    },
  );
  const currentHold = load.data === NOT_MERCHANT ? undefined : load.data?.holdUntil;
  const startAgain = () => {
    setSentTo('');
    setCode('');
  };

  return {
    phone,
    setPhone,
    sentTo,
    code,
    setCode,
    newNumber,
    sending,
    confirm: () => void confirming.run(code, currentHold),
    isConfirming: confirming.busy,
    // The number isn't stored, so the owner enters it again after a restart.
    sendAgain: () => (phone ? void sending.run(phone) : startAgain()),
    startAgain,
  };
}
