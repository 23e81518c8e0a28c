/*
 * Sends a cash payout and, if its answer is lost, recognises it later in the list of transactions.
 * useLasting gets the three parts for this: send makes the request, list reads the payouts on
 * record, and find compares fresh ones with the request by amount. Amounts are compared in whole
 * cents.
 */
import { api } from '../../../api/backend';
import type { PayoutDetails } from '../../../api/routes/wallet';
import {
  type CashSource,
  readTransactions,
  type WalletTransaction,
} from '../../../member-frame/data/cash';
import { useLasting } from '../../../member-frame/kit/useLasting';
import { filled, number, text } from '../../../utils/json';
import { kenyanPhone, maskedPhone } from '../../../utils/phone';
import { succeeded } from '../../../utils/reply';
import type { PayoutParams } from '../../../utils/routes/wallet';

const UNSURE =
  'We lost the connection and can’t tell yet whether your payout was made. Try again in a moment: it won’t be paid twice.';

/** More than a member moves while one payout has no answer. */
const LATEST = 50;

export interface PayoutRequest {
  /** US dollars. */
  amount: number;
  source: CashSource | '';
  phone: string;
  details: PayoutDetails;
}

interface Listed {
  /** The reference, which all parts of one payout share. */
  id: string;
  cents: number;
}

/**
 * Rounding is needed because 1.15 * 100 gives 114.99999999999999, which would never equal 115.
 */
const centsOf = (dollars: number) => Math.round(dollars * 100);

/**
 * Adds up the parts of each payout, since one request can be split. Parts of -3 and -2 dollars
 * with the same ref become one entry of 500 cents, which a request for 5 dollars matches. Unsplit,
 * neither part would.
 */
function payoutsIn(movements: readonly WalletTransaction[]): Listed[] {
  const sums = new Map<string, number>();
  for (const { type, ref, id, amount } of movements) {
    if (!type.toLowerCase().includes('withdraw')) continue;
    // An empty ref falls back to the transaction's own id, so that unrelated transactions without
    // a ref aren't summed together.
    const name = ref || id;
    sums.set(name, (sums.get(name) ?? 0) + centsOf(Math.abs(amount)));
  }
  return [...sums].map(([id, cents]) => ({ id, cents }));
}

/** What the request itself tells of a payout whose answer was lost. */
function told({ amount, phone, details }: PayoutRequest): PayoutParams {
  const { method = 'mobile' } = details;
  const manual = method !== 'mobile';
  return {
    amount,
    method,
    manual,
    maskedPhone: manual ? '' : maskedPhone(kenyanPhone(phone) ?? ''),
    destination: 'bank_name' in details ? details.bank_name : '',
  };
}

/**
 * Values in the reply win over those of the request, which only fill the gaps. The masked phone
 * stays empty for a manual method, whatever the reply holds.
 */
async function send(request: PayoutRequest): Promise<PayoutParams> {
  const { amount, phone, source, details } = request;
  const reply = succeeded(await api.withdraw(amount, phone, source, details));
  const asked = told(request);
  return {
    ...asked,
    amount: number(reply.amount, amount),
    maskedPhone: asked.manual ? '' : text(filled(reply.masked_phone, asked.maskedPhone)),
    manual: reply.manual === true,
    businessDays: typeof reply.business_days === 'number' ? reply.business_days : undefined,
    destination: text(filled(reply.destination, asked.destination)),
  };
}

/** Pays out once: one without an answer is looked for before another can be sent. */
export const usePayout = () =>
  useLasting<PayoutRequest, PayoutParams, Listed>({
    kind: 'cash payout',
    send,
    list: async () => payoutsIn(await readTransactions(LATEST)),
    // A match returns what the request tells, because a listed entry has only an id and a sum.
    find: (request, fresh) =>
      fresh.some(({ cents }) => cents === centsOf(request.amount)) ? told(request) : undefined,
    unsure: UNSURE,
  });
