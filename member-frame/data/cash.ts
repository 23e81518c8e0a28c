import { api } from '../../api/backend';
import { Unread } from '../../utils/failure';
import { list, number, present, record, records, text, type Wire } from '../../utils/json';
import { answered } from '../../utils/reply';
import { serverTime } from '../../utils/time';

/** The cash wallet, its parts and its ledger. All amounts are US dollars. */

export type CashSource = 'deposit' | 'pool' | 'task' | 'plendo' | 'creator';

export interface SubWallet {
  key: CashSource;
  label: string;
  amount: number;
  /** From here on it can be withdrawn. */
  floor: number;
  /** Never locked. */
  instant: boolean;
}

interface Kind {
  key: CashSource;
  label: string;
  floor: number;
}

export const SUB_WALLETS: readonly Kind[] = [
  { key: 'deposit', label: 'My Deposits', floor: 0 },
  { key: 'pool', label: 'Pool Winnings', floor: 0 },
  { key: 'task', label: 'Task Earnings', floor: 40 },
  { key: 'plendo', label: 'Brivano Savings', floor: 40 },
  { key: 'creator', label: 'Creator Wallet', floor: 100 },
];

const isInstant = (key: CashSource) => key === 'deposit' || key === 'pool';

/** Reads the five from the `wallets` of the balance, or from the withdrawal information. */
export function toSubWallets(given: unknown): SubWallet[] {
  const sent = record(given);
  return SUB_WALLETS.map(({ key, label, floor }) => ({
    key,
    label,
    amount: number(sent[`${key}_wallet`]),
    floor: isInstant(key) ? 0 : number(present(sent[`${key}_floor`]), floor),
    instant: isInstant(key),
  }));
}

type Lock = Pick<SubWallet, 'instant' | 'amount' | 'floor'>;

export const isUnlocked = ({ instant, amount, floor }: Lock): boolean => instant || amount >= floor;

export interface Cash {
  total: number;
  wallets: SubWallet[];
  /** As the server sent them, for the pages that are opened with them. */
  sent: Wire | undefined;
}

export async function readCash(): Promise<Cash> {
  const { balance, wallets } = answered(await api.getWalletBalance());
  // Nothing said is not the same as nothing there.
  if (present(balance) === undefined) throw new Unread();
  const sent = wallets ? record(wallets) : undefined;
  return { total: number(balance), wallets: toSubWallets(sent ?? {}), sent };
}

/** What can be withdrawn now: never more than there is in all. */
export function availableIn({ total, wallets }: Pick<Cash, 'total' | 'wallets'>): number {
  const open = wallets.filter(isUnlocked).reduce((sum, { amount }) => sum + amount, 0);
  return Math.min(open, total);
}

/** One movement of the cash wallet. */
export interface WalletTransaction {
  id: string;
  title: string;
  description: string;
  /** Such as "deposit", "withdrawal", "entry_fee"; `TRANSACTION_FILTERS` sort them. */
  type: string;
  ref: string;
  /** Below 0 for money that left. */
  amount: number;
  /** Milliseconds, when it is known. */
  at: number | undefined;
  /** The sub-wallet, by its name for members. */
  wallet: string;
  /** Such as "Completed", "Processing"; `stateOf` reads it. */
  status: string;
  fee: number;
  /** What is left of the amount after the fee. */
  net: number;
  /** What a search looks through, in lower case. */
  searched: string;
}

export function toTransaction(given: unknown, place = 0): WalletTransaction {
  const sent = record(given);
  const [name, description, ref] = [text(sent.name), text(sent.description), text(sent.ref)];
  const amount = number(sent.amount);
  const at = serverTime(sent.date);
  return {
    id: text(sent.id) || `${ref} ${text(sent.date)} ${place}`,
    title: name || description || 'Transaction',
    description,
    type: text(sent.type),
    ref,
    amount,
    at: Number.isNaN(at) ? undefined : at,
    wallet: text(sent.wallet),
    status: text(sent.status) || 'Completed',
    fee: number(sent.fee),
    net: number(present(sent.net), amount),
    searched: `${name} ${description} ${ref}`.toLowerCase(),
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

/** A movement can pass several filters. */
export function passes({ type }: WalletTransaction, filter: TransactionFilter): boolean {
  const words = TRANSACTION_FILTERS.find(({ key }) => key === filter)?.words ?? [];
  return words.some((word) => type.toLowerCase().includes(word));
}

export function stateOf({ status }: WalletTransaction): 'completed' | 'processing' | 'open' {
  const word = status.toLowerCase();
  if (word.includes('complete')) return 'completed';
  return word.includes('process') ? 'processing' : 'open';
}

/** The latest first. */
export async function readTransactions(
  limit = 20,
  offset = 0,
  filter = 'all',
): Promise<WalletTransaction[]> {
  const reply: unknown = await api.getTransactions(limit, offset, filter);
  const sent = Array.isArray(reply) ? reply : list(answered(record(reply)).transactions);
  return records(sent).map(toTransaction);
}
