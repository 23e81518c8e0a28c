import { useRef } from 'react';
import { api } from '@/api/backend';
import type { WithdrawalDetails } from '@/api/methods/wallet';
import type { CashSource } from '@/member-frame/data/cash';
import { UNDONE_SINCE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { useMoney } from '@/utils/currency';
import { firstFilled, number, text } from '@/utils/json';
import { kenyanPhone, maskedPhone } from '@/utils/phone';
import { Refused, requireSuccess } from '@/utils/reply';
import type { WithdrawalParams } from '@/utils/routes/wallet';
import { centsOf, readPayouts } from './payouts';

export interface WithdrawalRequest {
  /** In US dollars. */
  amount: number;
  source: CashSource | '';
  phone: string;
  details: WithdrawalDetails;
}

/** Returns the details of a withdrawal from its request, for when the reply was lost. */
function paramsOf({ amount, phone, details }: WithdrawalRequest): WithdrawalParams {
  const { method = 'mobile' } = details;
  const isManual = method !== 'mobile';
  return {
    amount,
    method,
    manual: isManual,
    maskedPhone: isManual ? '' : maskedPhone(kenyanPhone(phone) ?? ''),
    destination: 'bank_name' in details ? details.bank_name : '',
  };
}

async function sendWithdrawal(request: WithdrawalRequest, net?: number): Promise<WithdrawalParams> {
  const { amount, phone, source, details } = request;
  const reply = requireSuccess(await api.withdraw(amount, phone, source, details));
  const params = paramsOf(request);
  return {
    ...params,
    amount: number(reply.amount, amount),
    net: typeof reply.net_amount === 'number' ? reply.net_amount : net,
    reference: text(reply.reference),
    maskedPhone: params.manual ? '' : text(firstFilled(reply.masked_phone, params.maskedPhone)),
    manual: reply.manual === true,
    businessDays: typeof reply.business_days === 'number' ? reply.business_days : undefined,
    destination: text(firstFilled(reply.destination, params.destination)),
  };
}

interface WithdrawalOptions {
  /**
   * The amount that the member receives, if known. Not part of the request, because a retry has to
   * send the same request.
   */
  net?: number;
  onDone: (payout: WithdrawalParams) => void;
  /** Called if the server says what the member has to do first. */
  onRefused: (reason: string) => void;
  forget: () => void;
}

/**
 * Sends each payout only once. If a reply was lost, looks up the payout before another can be sent.
 */
export function useWithdrawal({ net, onDone, onRefused, forget }: WithdrawalOptions) {
  const { fmtWalletUSD } = useMoney();
  // The payouts before the request. Undefined if the server doesn't list them.
  const listedIds = useRef<string[]>(undefined);
  const send = async (request: WithdrawalRequest): Promise<WithdrawalParams> => {
    const earlierIds = listedIds.current;
    return { ...(await sendWithdrawal(request, net)), earlierIds };
  };
  return useAction(send, {
    alert: 'Failed',
    failure: 'Withdrawal failed',
    draft: { args: [], forget },
    onFailure: (error) => {
      const reply = error instanceof Refused ? error.reply : {};
      const isPaywall = reply.paywall === true;
      if (isPaywall) onRefused(text(reply.error));
      return isPaywall;
    },
    onDone,
    once: {
      name: 'withdrawal',
      describe: ({ amount }) => [`your payout of ${fmtWalletUSD(amount)}`, 'requested'],
      list: async () => {
        const payouts = await readPayouts();
        listedIds.current = payouts.map(({ id }) => id);
        return payouts;
      },
      match: (newEntries, request) => {
        const matches = newEntries.filter(({ cents }) => cents === centsOf(request.amount));
        const payout = matches.find(({ state }) => state !== 'failed');
        // The money is back in the wallet. With the old key, the server would repeat its old reply.
        if (!payout) return matches[0] && UNDONE_SINCE;
        const newIds = newEntries.map(({ id }) => id);
        return {
          ...paramsOf(request),
          net: payout.netCents / 100,
          reference: payout.reference,
          earlierIds: listedIds.current?.filter((id) => !newIds.includes(id)),
        };
      },
      awayButton: 'See the payout',
    },
  });
}
