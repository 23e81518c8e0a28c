/*
 * Derives from one transaction what a receipt shows and what it shares, without rendering
 * anything. `receiptOf` combines the kind and status from the lookup tables with a long date, and
 * `view` settles the small differences between dialog and page. The amount leaves here unsigned,
 * with its direction in `isIncoming`.
 */
import type { WalletTransaction } from '@/member-frame/data/cash';
import { dayAndMonth, timeOfDay } from '@/utils/dates';
import { firstFilled, firstPresent, text } from '@/utils/json';
import { type Kind, kindOf, statusOf } from './kinds';

/** A receipt has slightly different texts in a dialog and on its own page. */
export type ReceiptView = 'dialog' | 'page';

/** Returns a date such as "5 March 2026 at 14:05". */
function longDateOf({ at, wire }: WalletTransaction): string {
  // Without a usable time the date is shown as it was sent, or as a dash if there is none.
  if (at === undefined) return text(firstFilled(wire.date, wire.create_date)) || '—';
  return `${dayAndMonth(at)} ${new Date(at).getFullYear()} at ${timeOfDay(at)}`;
}

interface Receipt {
  kind: Kind;
  isIncoming: boolean;
  /** In US dollars, never negative. */
  amount: number;
  status: ReturnType<typeof statusOf>;
  /**
   * The labels must differ within a receipt, since `ReceiptCard` uses them as keys.
   */
  rows: (readonly [label: string, value: string])[];
  /** Returns the text to share. `amount` is already formatted. */
  shareText: (amount: string) => string;
}

export function receiptOf(movement: WalletTransaction, view: ReceiptView): Receipt {
  const { wire, reference, challenge, wallet, rank } = movement;
  const isPage = view === 'page';
  // Only the page falls back on `transaction_type`. In the dialog a missing type counts as a
  // deposit, but an empty one stays empty and ends up as "Transaction".
  const type = isPage
    ? firstFilled(wire.type, wire.transaction_type, 'deposit')
    : firstPresent(wire.type, 'deposit');
  const kind = kindOf(type);
  const status = statusOf(movement);
  const when = longDateOf(movement);
  const isIncoming = movement.amount >= 0;
  // A rank of 0 becomes an empty string, and the filter below drops rows with an empty value. The
  // dashes in the other rows keep those from being dropped.
  const lastRow = isPage ? ['Rank', rank ? String(rank) : ''] : ['Wallet', wallet];
  const rows = [
    ['Type', kind.label],
    ['Description', text(firstFilled(wire.name, wire.description)) || '—'],
    ['Challenge', challenge],
    ['Date', when],
    ['Reference', reference || '—'],
    ['Status', status.label],
    lastRow as [string, string],
  ] as const;
  return {
    kind,
    isIncoming,
    amount: Math.abs(movement.amount),
    status,
    rows: rows.filter(([, value]) => value),
    // Only incoming amounts get a sign: "Deposit: +$12.50", but "Withdrawal: $12.50".
    shareText: (amount) =>
      [
        isPage ? 'Brivano Transaction' : 'Brivano Receipt',
        `${kind.label}: ${isIncoming ? '+' : ''}${amount}`,
        when,
        `Ref: ${reference || (isPage ? 'N/A' : '—')}`,
        `Status: ${status.label}`,
      ].join('\n'),
  };
}
