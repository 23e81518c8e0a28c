/*
 * Turns the ledger moves of a member's pots into one row for each payment, and serves these rows
 * as a filtered list, as single transactions and as totals by day. Everything builds on
 * cashBookOf, which works the rows out anew from the world for each request, so nothing here has
 * to be kept in step with the ledger. The type that typeOf gives a row decides which filters and
 * totals it falls under. The ledger counts in cents and the rows in dollars, so sums go back to
 * cents before they are added.
 */
import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { choiceParam, pageParams, textParam } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { kenyanDate, serverTime, toServerTime } from '@/utils/time';
import { movesOf } from './money';
import { POTS, type Pot, purseOf } from './wallet';
import { amountOf, netOf, referenceOf, withdrawalsOf } from './withdrawals';

/** The ledger as members see it: one row for each payment. */

const WALLETS: Record<Pot, { name: string; incomeType: string }> = {
  deposit: { name: 'My Deposits', incomeType: 'deposit' },
  pool: { name: 'Pool Winnings', incomeType: 'quiz_win' },
  task: { name: 'Task Earnings', incomeType: 'earned' },
  plendo: { name: 'Brivano Savings', incomeType: 'earned' },
  creator: { name: 'Creator Wallet', incomeType: 'earned' },
};

type Move = ReturnType<typeof movesOf>[number] & { pot: Pot };

/**
 * The order of the checks matters. A withdrawal is recognised before the sign is looked at, and a
 * pool entry before the test for a pot, which would call it a challenge entry. For money coming
 * in, 500 from outside into deposits is a deposit, while 500 from elsewhere into deposits is a
 * refund.
 */
function typeOf({ pot, amount, other, why }: Move): string {
  if (other.startsWith('withdrawal')) return 'withdrawal';
  const isOutside = other === 'outside usd';
  if (amount < 0) {
    if (isOutside) return 'taken_back';
    if (why.startsWith('Pool entry')) return 'pool_entry';
    return other.startsWith('pot') || why.startsWith('Quiz entry') ? 'challenge_entry' : 'purchase';
  }
  // A refunded entry fee goes back to the pot that it came from.
  return pot === 'deposit' && !isOutside ? 'refund' : WALLETS[pot].incomeType;
}

/** Returns a member's payments, latest first. A payment from several pots is one row. */
export function cashBookOf(world: World, userId: number) {
  const withdrawals = withdrawalsOf(world, userId);
  const payments = new Map<number, Move[]>();
  for (const pot of POTS) {
    for (const move of movesOf(world, purseOf(userId, pot))) {
      // Moves with the same withId are parts of one payment. They are collected in the order of
      // POTS, which also decides the order of the wallet names and which part comes first.
      const parts = payments.get(move.withId) ?? [];
      payments.set(move.withId, [...parts, { ...move, pot }]);
    }
  }
  const rows = [...payments.values()].map((parts) => {
    // A group is created together with its first move, so it is never empty. The id, type and
    // reference of the whole row come from this part.
    const first = parts[0] as Move;
    const { id, other, why, at } = first;
    const amount = parts.reduce((sum, part) => sum + part.amount, 0);
    const withdrawal = withdrawals.find((one) => other === `withdrawal ${one.id}`);
    // The fee is what the withdrawal loses on its way out. For 1,000 cents with 950 net, the row
    // shows a fee of 0.5 and a net of 9.5; other payments have no fee.
    const fee = withdrawal ? amountOf(withdrawal) - netOf(withdrawal) : 0;
    const ref = withdrawal ? referenceOf(withdrawal) : `T${id}`;
    return {
      id,
      name: why,
      type: typeOf(first),
      ref,
      reference: ref,
      amount: amount / 100,
      date: toServerTime(at),
      wallet: parts.map((part) => WALLETS[part.pot].name).join(', '),
      status: withdrawal && !withdrawal.sent ? 'Processing' : 'Completed',
      fee: fee / 100,
      net: (Math.abs(amount) - fee) / 100,
    };
  });
  // Payments with equal dates are ordered by id, so that pages stay stable.
  return rows.sort((a, b) => b.date.localeCompare(a.date) || b.id - a.id);
}

type Row = ReturnType<typeof cashBookOf>[number];

const isEarned = ({ type }: Row) => type === 'earned' || type === 'quiz_win';
/** Refunds are shown together with what was spent. */
const isSpent = ({ type, amount }: Row) =>
  type === 'refund' || (amount < 0 && type !== 'withdrawal');

const FILTERS = {
  all: () => true,
  deposit: ({ type }: Row) => type === 'deposit',
  withdraw: ({ type }: Row) => type === 'withdrawal',
  earned: isEarned,
  spent: isSpent,
} satisfies Record<string, (row: Row) => boolean>;

const KINDS = Object.keys(FILTERS) as (keyof typeof FILTERS)[];

/** Dollars. */
const dollarsIn = (rows: Row[], filter: (row: Row) => boolean = FILTERS.all) => {
  // Rounding each row to cents avoids drift: 0.1 and 0.2 add up to 30 cents, which is exactly 0.3.
  const cents = rows.filter(filter).reduce((sum, row) => sum + Math.round(row.amount * 100), 0);
  return cents / 100;
};

/** Sums up the member's last days, and the change on each day. Days are in Kenyan time. */
function cashFlowOf(world: World, userId: number, days: number) {
  // Oldest first, ending with today: 30 days start 29 days ago.
  const dates = Array.from({ length: days }, (_, ago) => world.now() - (days - 1 - ago) * DAY);
  const firstDate = kenyanDate(dates[0] ?? world.now());
  const rows = cashBookOf(world, userId)
    .map((row) => ({ ...row, day: kenyanDate(serverTime(row.date)) }))
    .filter(({ day }) => day >= firstDate);
  // Withdrawals and spending are negative in the rows and are turned positive here. A refund can
  // fall into the period when its payment does not, so spending is kept from going below 0.
  return {
    deposits: dollarsIn(rows, FILTERS.deposit),
    withdrawals: -dollarsIn(rows, FILTERS.withdraw),
    earnings: dollarsIn(rows, isEarned),
    spending: Math.max(0, -dollarsIn(rows, isSpent)),
    daily: dates.map((ms) => ({
      day: WEEKDAYS[new Date(kenyanDate(ms)).getUTCDay()],
      amount: dollarsIn(rows.filter(({ day }) => day === kenyanDate(ms))),
    })),
  };
}

/**
 * Sunday must stay first, because getUTCDay returns 0 for it.
 */
const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

const MAX_DAYS = 365;

const rpcRoutes: RpcRoutes = {
  '/api/wallet/transactions': member(({ world, caller }, params) => {
    const { offset, limit } = pageParams(params, 20);
    const kind = params.filter_type ? choiceParam(params, 'filter_type', KINDS) : 'all';
    const rows = cashBookOf(world, caller.id).filter((row) => FILTERS[kind](row));
    // The total and has_more count the filtered rows: with 45 of them, offset 40 and limit 20,
    // nothing more follows.
    return {
      success: true,
      transactions: rows.slice(offset, offset + limit),
      ...extraFields({ total: rows.length, has_more: offset + limit < rows.length }),
    };
  }),

  '/wallet/transaction/:id': member(({ world, caller, pathParams }) => {
    // Only the caller's own rows are searched, so the id of another member's payment is refused
    // just like an unknown one.
    const transaction = cashBookOf(world, caller.id).find(({ id }) => String(id) === pathParams.id);
    if (!transaction) throw new Refusal('We could not find that transaction.');
    return { success: true, transaction };
  }),

  '/api/cash-flow/period': member(({ world, caller }, params) => {
    // "7d" gives 7 days, and a missing or differently written period gives 30. The next line
    // raises "0d" to 1 and lowers "999d" to 365.
    const requestedDays = Number(/^(\d{1,3})d$/.exec(textParam(params, 'period'))?.[1] ?? 30);
    const days = Math.min(MAX_DAYS, Math.max(1, requestedDays));
    return { success: true, ...cashFlowOf(world, caller.id, days) };
  }),
};

export default area({ rpcRoutes });
