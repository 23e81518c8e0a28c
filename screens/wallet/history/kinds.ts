import type { WalletTransaction } from '@/member-frame/data/cash';
import { colors } from '@/theme/colors';
import { shortDateWithYear, timeOfDay } from '@/utils/dates';
import { text } from '@/utils/json';

export interface Kind {
  symbol: string;
  ink: string;
  wash: string;
  label: string;
}

/** The symbols, colours and names for the types of cash transactions. */

const IN = { symbol: '+', ink: colors.greenVal, wash: colors.greenBg };
const EARNED = { symbol: '★', ink: colors.goldVal, wash: colors.goldBg };
const OUT = { symbol: '↑', ink: colors.red, wash: colors.redBg };
const OTHER: Kind = { symbol: '·', ink: colors.text2, wash: colors.bg3, label: 'Transaction' };

const TX_TYPES = new Map<string, Kind>([
  ['deposit', { ...IN, label: 'Deposit' }],
  ['topup', { ...IN, label: 'Top-Up' }],
  ['earned', { ...EARNED, label: 'Earned' }],
  ['quiz_win', { ...EARNED, label: 'Quiz Win' }],
  ['reward', { ...EARNED, label: 'Reward' }],
  ['withdraw', { ...OUT, label: 'Withdrawal' }],
  ['withdrawal', { ...OUT, label: 'Withdrawal' }],
  ['purchase', { ...OUT, label: 'Purchase' }],
  ['challenge_entry', { ...OUT, label: 'Challenge Entry' }],
  ['pool_entry', { ...OUT, label: 'Pool Entry' }],
]);

export const kindOf = (type: unknown): Kind => TX_TYPES.get(text(type).toLowerCase()) ?? OTHER;

type Status = { label: string; color: `#${string}` };

const DONE: Status = { label: 'Completed', color: colors.greenVal };

const TX_STATUSES = new Map<string, Status>([
  ['done', DONE],
  ['completed', DONE],
  ['pending', { label: 'Pending', color: colors.goldVal }],
  ['failed', { label: 'Failed', color: colors.red }],
  ['cancelled', { label: 'Cancelled', color: colors.red }],
]);

/** Returns how to show a status. An unknown one is shown as it was sent, not as "Completed". */
export const statusOf = ({ status }: WalletTransaction): Status =>
  TX_STATUSES.get(status.toLowerCase()) ?? { label: status, color: colors.text2 };

/** Returns "5 Mar 2026 · 14:05", or the date as it was sent if it is invalid. */
export const shortDateOf = ({ at, wire }: WalletTransaction): string =>
  at === undefined ? text(wire.date) : `${shortDateWithYear(at)} · ${timeOfDay(at)}`;
