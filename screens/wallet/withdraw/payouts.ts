import {
  isMoved,
  isUndone,
  passesFilter,
  readTransactions,
  type WalletTransaction,
} from '@/member-frame/data/cash';
import { firstFilled } from '@/utils/json';

/** More transactions than a member makes while the reply to one withdrawal is missing. */
const LATEST_COUNT = 50;

/** A withdrawal in the list of transactions. */
export interface Payout {
  id: string;
  /** The reference on its receipt. Servers may only know it once the money is sent. */
  reference: string;
  cents: number;
  /** What the member receives after the fee. */
  netCents: number;
  /** In milliseconds. Undefined if the time is unknown. */
  at: number | undefined;
  state: 'processing' | 'completed' | 'failed';
}

export const centsOf = (dollars: number): number => Math.round(dollars * 100);

const sumInCents = (amounts: number[]) =>
  amounts.reduce((sum, amount) => sum + centsOf(Math.abs(amount)), 0);

function stateOf(parts: WalletTransaction[]): Payout['state'] {
  if (parts.every(isUndone)) return 'failed';
  // Without a status, nobody knows whether the money was sent.
  const isSent = parts.every((part) => firstFilled(part.wire.status) && isMoved(part));
  return isSent ? 'completed' : 'processing';
}

// A payout from several wallets can have a transaction for each, with the same reference.
const isSamePayout = (one: WalletTransaction, other: WalletTransaction) =>
  one.id === other.id || (one.ref !== '' && one.ref === other.ref);

/** Returns the latest payouts first. */
export async function readPayouts(): Promise<Payout[]> {
  const transactions = await readTransactions(LATEST_COUNT);
  const withdrawals = transactions.filter((one) => passesFilter(one, 'withdrawals'));
  return withdrawals
    .filter((one) => withdrawals.find((other) => isSamePayout(one, other)) === one)
    .map((one) => {
      const parts = withdrawals.filter((other) => isSamePayout(one, other));
      return {
        id: one.id,
        reference: one.reference,
        cents: sumInCents(parts.map(({ amount }) => amount)),
        netCents: sumInCents(parts.map(({ net }) => net)),
        at: one.at,
        state: stateOf(parts),
      };
    });
}

interface PayoutQuery {
  reference: string;
  /** In US dollars. */
  amount: number;
  /** The payouts that were listed before this one was requested. */
  earlierIds: unknown;
}

/** Finds a payout by its reference or else by its amount. */
export async function findPayout(query: PayoutQuery): Promise<Payout | undefined> {
  const { reference, amount, earlierIds } = query;
  const payouts = await readPayouts();
  const isNew = ({ id }: Payout) => Array.isArray(earlierIds) && !earlierIds.includes(id);
  return (
    payouts.find((one) => reference && one.reference === reference) ??
    // The member may have withdrawn the same amount again since.
    payouts.findLast((one) => one.cents === centsOf(amount) && isNew(one))
  );
}
