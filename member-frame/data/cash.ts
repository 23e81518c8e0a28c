import { api } from '@/api/backend';
import { ReadFailed } from '@/utils/failure';
import { firstFilled, firstPresent, number, record, text, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import type { Id } from '@/utils/routes/params';
import { serverTime } from '@/utils/time';
import { rowsOf } from './unwrap';

/** The cash wallet, its sub-wallets and its transactions. All amounts are in US dollars. */

export type CashSource = 'deposit' | 'pool' | 'task' | 'plendo' | 'creator';

export interface SubWallet {
  key: CashSource;
  label: string;
  amount: number;
  /** Money can only be withdrawn once the balance has reached this. 0 if there is no minimum. */
  floor: number;
  /** The member has to play a paid quiz before they can withdraw prizes. */
  needsPaidQuiz: boolean;
}

export const NEEDS_PAID_QUIZ = 'Play a paid quiz first';

interface SubWalletKind {
  key: CashSource;
  label: string;
  floor: number;
}

const SUB_WALLETS: readonly SubWalletKind[] = [
  { key: 'deposit', label: 'My Deposits', floor: 0 },
  { key: 'pool', label: 'Pool Winnings', floor: 0 },
  { key: 'task', label: 'Task Earnings', floor: 40 },
  { key: 'plendo', label: 'Brivano Savings', floor: 40 },
  { key: 'creator', label: 'Creator Wallet', floor: 100 },
];

/**
 * Reads the five sub-wallets from the `wallets` of the balance, or from the withdrawal information.
 * Only the second says whether the member has played a paid quiz.
 */
export function toSubWallets(data: unknown): SubWallet[] {
  const wire = record(data);
  return SUB_WALLETS.map(({ key, label, floor }) => ({
    key,
    label,
    amount: number(wire[`${key}_wallet`]),
    floor: floor && number(firstPresent(wire[`${key}_floor`]), floor),
    needsPaidQuiz: key === 'pool' && wire.paid_plays === 0,
  }));
}

/** Some servers send only the total. */
const hasSubWallets = (data: Wire): boolean =>
  SUB_WALLETS.some(({ key }) => firstPresent(data[`${key}_wallet`]) !== undefined);

type Lock = Pick<SubWallet, 'needsPaidQuiz' | 'amount' | 'floor'>;

export const isUnlocked = ({ needsPaidQuiz, amount, floor }: Lock): boolean =>
  !needsPaidQuiz && amount >= floor;

/**
 * Returns the sub-wallet that a payment or a payout would lock, with the amount left in it. The
 * money is taken from the `wallets` in order.
 */
export function findLockedWallet(dollars: number, wallets: SubWallet[]): SubWallet | undefined {
  let dueCents = Math.round(dollars * 100);
  for (const wallet of wallets) {
    if (dueCents <= 0) return undefined;
    const left = Math.round(wallet.amount * 100) - dueCents;
    if (left > 0) {
      const isLocked = isUnlocked(wallet) && left < wallet.floor * 100;
      return isLocked ? { ...wallet, amount: left / 100 } : undefined;
    }
    dueCents = -left;
  }
  return undefined;
}

/** Loads the withdrawal information. */
export const readWithdrawalInfo = async (): Promise<Wire> =>
  requireReply(await api.getWalletInfo());

export interface Cash {
  total: number;
  wallets: SubWallet[];
  /** The sub-wallets as the server sent them, for pages that take them as params. */
  wire: Wire | undefined;
}

export async function readCash(): Promise<Cash> {
  const { balance, cash_balance, wallets } = requireReply(await api.getWalletBalance());
  const total = firstPresent(balance, cash_balance);
  // A reply without a balance doesn't mean that the wallet is empty.
  if (total === undefined) throw new ReadFailed();
  const data = wallets ? record(wallets) : undefined;
  return { total: number(total), wallets: toSubWallets(data ?? {}), wire: data };
}

/** Returns what can be withdrawn now. This is never more than the total. */
export function availableIn({ total, wallets }: Pick<Cash, 'total' | 'wallets'>): number {
  const unlocked = wallets.filter(isUnlocked).reduce((sum, { amount }) => sum + amount, 0);
  return Math.min(unlocked, total);
}

/**
 * Returns what can be withdrawn now, from the withdrawal information. It may have only the total.
 */
export function availableFromInfo(info: Wire): number {
  const total = number(info.balance);
  return hasSubWallets(info) ? availableIn({ total, wallets: toSubWallets(info) }) : total;
}

/** Returns the sub-wallet from which the most can be withdrawn now. */
export const fullestWalletIn = ({ wallets }: Pick<Cash, 'wallets'>): SubWallet =>
  wallets.filter(isUnlocked).reduce((most, one) => (one.amount > most.amount ? one : most));

/** A transaction of the cash wallet. */
export interface WalletTransaction {
  id: string;
  title: string;
  description: string;
  /** Such as "deposit", "withdrawal" or "entry_fee". `TRANSACTION_FILTERS` groups them. */
  type: string;
  ref: string;
  /** The reference on the receipt, or "". */
  reference: string;
  /** Negative if money left the wallet. */
  amount: number;
  /** In milliseconds. Undefined if the time is unknown. */
  at: number | undefined;
  /** The quiz or pool that the money is for, and the member's rank in it. */
  challenge: string;
  rank: number;
  /** The name of the sub-wallet, as members see it. */
  wallet: string;
  /** Such as "Completed" or "Processing". Use `stateOf` to read it. */
  status: string;
  fee: number;
  /** What is left of the amount after the fee. */
  net: number;
  /** The text that a search looks in, in lower case. */
  searchText: string;
  /** The transaction as the server sent it, for pages that take it as params. */
  wire: Wire;
}

export function toTransaction(data: unknown): WalletTransaction {
  const wire = record(data);
  const [name, description] = [text(wire.name), text(wire.description)];
  const ref = text(firstFilled(wire.ref, wire.reference));
  const date = firstFilled(wire.date, wire.create_date);
  const amount = number(wire.amount);
  const at = serverTime(date);
  return {
    id: text(wire.id) || `${ref} ${text(date)} ${amount}`,
    title: name || description || 'Transaction',
    description,
    type: text(wire.type),
    ref,
    reference: text(firstFilled(wire.reference, ref, wire.id && `TXN-${text(wire.id)}`)),
    amount,
    at: Number.isNaN(at) ? undefined : at,
    challenge: text(wire.challenge),
    rank: number(wire.rank),
    wallet: text(wire.wallet),
    status: text(wire.status) || 'Completed',
    fee: number(wire.fee),
    net: number(firstPresent(wire.net), amount),
    searchText: `${name} ${description} ${ref}`.toLowerCase(),
    wire,
  };
}

export const TRANSACTION_FILTERS = [
  { key: 'all', label: 'All', words: [''] },
  { key: 'in', label: 'Money in', words: ['deposit', 'topup', 'top_up'] },
  { key: 'withdrawals', label: 'Withdrawals', words: ['withdraw'] },
  { key: 'earned', label: 'Earned', words: ['earn', 'task', 'win', 'pool'] },
  { key: 'fees', label: 'Fees', words: ['entry', 'fee', 'stake'] },
] as const;

export type TransactionFilter = (typeof TRANSACTION_FILTERS)[number]['key'];

/** Returns whether a filter includes the transaction. Several filters can include the same one. */
export function passesFilter({ type }: WalletTransaction, filter: TransactionFilter): boolean {
  const words = TRANSACTION_FILTERS.find(({ key }) => key === filter)?.words ?? [];
  return words.some((word) => type.toLowerCase().includes(word));
}

export function stateOf({ status }: WalletTransaction): 'completed' | 'processing' | 'open' {
  const word = status.toLowerCase();
  if (word.includes('complete')) return 'completed';
  return word.includes('process') ? 'processing' : 'open';
}

/** Returns whether the money was moved. Servers say "done" or "Completed". */
export const isMoved = ({ status }: WalletTransaction): boolean => /done|complete/i.test(status);

/** Returns whether the transaction failed or was cancelled, so that no money was moved. */
export const isUndone = ({ status }: WalletTransaction): boolean => /fail|cancel/i.test(status);

export async function readTransaction(id: Id): Promise<WalletTransaction> {
  const reply: Wire = requireReply(await api.getTransactionDetail(id));
  const data = record(reply.transaction ?? reply);
  if (firstPresent(data.id, data.amount, data.name) === undefined) throw new Error('not_found');
  return toTransaction(data);
}

/** How many transactions the wallet shows. */
export const TRANSACTION_COUNT = 20;

/** Returns the latest transactions first. */
export async function readTransactions(
  limit = TRANSACTION_COUNT,
  offset = 0,
  filter = 'all',
): Promise<WalletTransaction[]> {
  const reply = await api.getTransactions(limit, offset, filter);
  const transactions = rowsOf(reply, 'transactions').map(toTransaction);
  // Rows without an id can be equal. Counts from the oldest, so that a new row changes no other id:
  // after a lost reply, the ids show what is new.
  return transactions.map((one, index) => {
    const olderCount = transactions.slice(index + 1).filter(({ id }) => id === one.id).length;
    return olderCount > 0 ? { ...one, id: `${one.id} ${olderCount}` } : one;
  });
}
