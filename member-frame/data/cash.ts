import { api } from '../../api/backend';
import { Unread } from '../../utils/failure';
import { filled, isRecord, number, present, record, text, type Wire } from '../../utils/json';
import { answered } from '../../utils/reply';
import type { Id } from '../../utils/routes/params';
import { serverTime } from '../../utils/time';
import { rowsOf } from './unwrap';

/** The cash wallet, its parts and its ledger. All amounts are US dollars. */

export type CashSource = 'deposit' | 'pool' | 'task' | 'plendo' | 'creator';

export interface SubWallet {
  key: CashSource;
  label: string;
  amount: number;
  /** From here on it can be withdrawn. */
  floor: number;
  /** Has no floor. */
  instant: boolean;
  /** Prizes can be withdrawn after a paid game, and there was none yet. */
  waits: boolean;
}

export const WAITS = 'Play a paid quiz first';

interface Kind {
  key: CashSource;
  label: string;
  floor: number;
}

const SUB_WALLETS: readonly Kind[] = [
  { key: 'deposit', label: 'My Deposits', floor: 0 },
  { key: 'pool', label: 'Pool Winnings', floor: 0 },
  { key: 'task', label: 'Task Earnings', floor: 40 },
  { key: 'plendo', label: 'Brivano Savings', floor: 40 },
  { key: 'creator', label: 'Creator Wallet', floor: 100 },
];

const isInstant = (key: CashSource) => key === 'deposit' || key === 'pool';

/**
 * Reads the five from the `wallets` of the balance, or from the withdrawal information, which alone
 * knows the paid games.
 */
export function toSubWallets(given: unknown): SubWallet[] {
  const sent = record(given);
  return SUB_WALLETS.map(({ key, label, floor }) => ({
    key,
    label,
    amount: number(sent[`${key}_wallet`]),
    floor: isInstant(key) ? 0 : number(present(sent[`${key}_floor`]), floor),
    instant: isInstant(key),
    waits: key === 'pool' && sent.paid_plays === 0,
  }));
}

/** Some servers name only the sum. */
const hasSubWallets = (sent: Wire): boolean =>
  SUB_WALLETS.some(({ key }) => present(sent[`${key}_wallet`]) !== undefined);

type Lock = Pick<SubWallet, 'instant' | 'waits' | 'amount' | 'floor'>;

export const isUnlocked = ({ instant, waits, amount, floor }: Lock): boolean =>
  !waits && (instant || amount >= floor);

/** What a payment or a payout leaves of a wallet that it locks, when it is taken from these in their order. */
export function lockedBy(dollars: number, drawn: SubWallet[]): SubWallet | undefined {
  let open = Math.round(dollars * 100);
  for (const wallet of drawn) {
    if (open <= 0) return undefined;
    const left = Math.round(wallet.amount * 100) - open;
    if (left > 0) {
      const locks = isUnlocked(wallet) && left < wallet.floor * 100;
      return locks ? { ...wallet, amount: left / 100 } : undefined;
    }
    open = -left;
  }
  return undefined;
}

/** What is told of withdrawals. */
export const readInfo = async (): Promise<Wire> => {
  const reply = answered(await api.getWalletInfo());
  return isRecord(reply) ? reply : {};
};

export interface Cash {
  total: number;
  wallets: SubWallet[];
  /** As the server sent them, for the pages that are opened with them. */
  sent: Wire | undefined;
}

export async function readCash(): Promise<Cash> {
  const { balance, cash_balance, wallets } = answered(await api.getWalletBalance());
  const total = present(balance, cash_balance);
  // Nothing said is not the same as nothing there.
  if (total === undefined) throw new Unread();
  const sent = wallets ? record(wallets) : undefined;
  return { total: number(total), wallets: toSubWallets(sent ?? {}), sent };
}

/** What can be withdrawn now: never more than there is in all. */
export function availableIn({ total, wallets }: Pick<Cash, 'total' | 'wallets'>): number {
  const open = wallets.filter(isUnlocked).reduce((sum, { amount }) => sum + amount, 0);
  return Math.min(open, total);
}

/** The same by the withdrawal information, which may name only the sum. */
export function availableBy(info: Wire): number {
  const total = number(info.balance);
  return hasSubWallets(info) ? availableIn({ total, wallets: toSubWallets(info) }) : total;
}

/** The sub-wallet from which most can be withdrawn now. */
export const fullestIn = ({ wallets }: Pick<Cash, 'wallets'>): SubWallet =>
  wallets.filter(isUnlocked).reduce((most, one) => (one.amount > most.amount ? one : most));

/** One movement of the cash wallet. */
export interface WalletTransaction {
  id: string;
  title: string;
  description: string;
  /** Such as "deposit", "withdrawal", "entry_fee"; `TRANSACTION_FILTERS` sort them. */
  type: string;
  ref: string;
  /** What a receipt names it by; empty when there is nothing to name it by. */
  reference: string;
  /** Below 0 for money that left. */
  amount: number;
  /** Milliseconds, when it is known. */
  at: number | undefined;
  /** The quiz or pool that it belongs to, and the member's place in that. */
  challenge: string;
  rank: number;
  /** The sub-wallet, by its name for members. */
  wallet: string;
  /** Such as "Completed", "Processing"; `stateOf` reads it. */
  status: string;
  fee: number;
  /** What is left of the amount after the fee. */
  net: number;
  /** What a search looks through, in lower case. */
  searched: string;
  /** As the server sent it, for a page that is opened with it. */
  sent: Wire;
}

export function toTransaction(given: unknown, place = 0): WalletTransaction {
  const sent = record(given);
  const [name, description] = [text(sent.name), text(sent.description)];
  const ref = text(filled(sent.ref, sent.reference));
  const date = filled(sent.date, sent.create_date);
  const amount = number(sent.amount);
  const at = serverTime(date);
  return {
    id: text(sent.id) || `${ref} ${text(date)} ${place}`,
    title: name || description || 'Transaction',
    description,
    type: text(sent.type),
    ref,
    reference: text(filled(sent.reference, ref, sent.id && `TXN-${text(sent.id)}`)),
    amount,
    at: Number.isNaN(at) ? undefined : at,
    challenge: text(sent.challenge),
    rank: number(sent.rank),
    wallet: text(sent.wallet),
    status: text(sent.status) || 'Completed',
    fee: number(sent.fee),
    net: number(present(sent.net), amount),
    searched: `${name} ${description} ${ref}`.toLowerCase(),
    sent,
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

/** It came to nothing, so no money has left. */
export const isUndone = ({ status }: WalletTransaction): boolean => /fail|cancel/i.test(status);

export async function readTransaction(id: Id): Promise<WalletTransaction> {
  const reply: Wire = answered(await api.getTransactionDetail(id));
  const sent = record(reply.transaction ?? reply);
  if (present(sent.id, sent.amount, sent.name) === undefined) throw new Error('not_found');
  return toTransaction(sent);
}

/** How many movements the wallet shows. */
export const LATEST_MOVEMENTS = 20;

/** The latest first. */
export async function readTransactions(
  limit = LATEST_MOVEMENTS,
  offset = 0,
  filter = 'all',
): Promise<WalletTransaction[]> {
  const reply = await api.getTransactions(limit, offset, filter);
  return rowsOf(reply, 'transactions').map(toTransaction);
}
