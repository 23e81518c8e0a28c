import { api } from '../../../api/backend';
import type { WithdrawalDetails } from '../../../api/methods/wallet';
import {
  type CashSource,
  isUndone,
  passesFilter,
  readTransactions,
  type WalletTransaction,
} from '../../../member-frame/data/cash';
import { useAction } from '../../../member-frame/kit/useAction';
import { useMoney } from '../../../utils/currency';
import { firstFilled, number, text } from '../../../utils/json';
import { kenyanPhone, maskedPhone } from '../../../utils/phone';
import { Refused, requireSuccess } from '../../../utils/reply';
import type { WithdrawalParams } from '../../../utils/routes/wallet';

/** More transactions than a member makes while the reply to one withdrawal is missing. */
const LATEST_COUNT = 50;

export interface WithdrawalRequest {
  /** In US dollars. */
  amount: number;
  source: CashSource | '';
  phone: string;
  details: WithdrawalDetails;
}

interface ListedWithdrawal {
  /** The reference, which all parts of one withdrawal share. */
  id: string;
  cents: number;
  /** The cents that the member receives. */
  net: number;
}

const centsOf = (dollars: number) => Math.round(dollars * 100);

function withdrawalsIn(movements: readonly WalletTransaction[]): ListedWithdrawal[] {
  const withdrawals = new Map<string, ListedWithdrawal>();
  for (const movement of movements) {
    if (!passesFilter(movement, 'withdrawals') || isUndone(movement)) continue;
    const { ref, id: partId, amount, net } = movement;
    const id = ref || partId;
    const withdrawal = withdrawals.get(id) ?? { id, cents: 0, net: 0 };
    withdrawal.cents += centsOf(Math.abs(amount));
    withdrawal.net += centsOf(Math.abs(net));
    withdrawals.set(id, withdrawal);
  }
  return [...withdrawals.values()];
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
  return useAction((request: WithdrawalRequest) => sendWithdrawal(request, net), {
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
      list: async () => withdrawalsIn(await readTransactions(LATEST_COUNT)),
      match: (newEntries, request) => {
        const payout = newEntries.find(({ cents }) => cents === centsOf(request.amount));
        return payout && { ...paramsOf(request), net: payout.net / 100, reference: payout.id };
      },
      awayButton: 'See the payout',
    },
  });
}
