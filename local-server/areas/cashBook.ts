import { toServerTime } from '../../utils/time';
import { area } from '../kernel/area';
import { pageParams, textParam } from '../kernel/params';
import { member, type RpcRoutes } from '../kernel/routes';
import type { World } from '../kernel/world';
import { type Cashout, cashoutsOf } from './cashouts';
import { movesOf, type Purse } from './money';
import { hearPhones } from './payments';
import { POTS, type Pot, purseOf } from './wallet';

/** What members read of the ledger: every movement of their cash, as one row. */

const WALLETS: Record<Pot, { name: string; income: string }> = {
  deposit: { name: 'My Deposits', income: 'deposit' },
  pool: { name: 'Pool Winnings', income: 'pool_win' },
  task: { name: 'Task Earnings', income: 'task_earning' },
  plendo: { name: 'Brivano Savings', income: 'savings_earning' },
  creator: { name: 'Creator Wallet', income: 'creator_earning' },
};

function typeOf(pot: Pot, amount: number, other: Purse): string {
  if (other.startsWith('cashout')) return 'withdrawal';
  const isOutside = other === 'outside usd';
  if (amount < 0) return isOutside ? 'taken_back' : 'entry_fee';
  // An entry that is paid back goes where it was taken from.
  return pot === 'deposit' && !isOutside ? 'refund' : WALLETS[pot].income;
}

/** A withdrawal can draw on several pots, and each of them bears its own part of the fee. */
function feeOf(cashout: Cashout | undefined, pot: Pot): number {
  const part = cashout?.parts.find((one) => one.pot === pot);
  return part ? part.fee + part.tax : 0;
}

/** The latest first. */
export function cashBookOf(world: World, userId: number) {
  hearPhones(world);
  const cashouts = cashoutsOf(world, userId);
  const rows = POTS.flatMap((pot) =>
    movesOf(world, purseOf(userId, pot)).map(({ id, amount, other, why, at }) => {
      const cashout = cashouts.find((one) => other === `cashout ${one.id}`);
      const fee = feeOf(cashout, pot);
      return {
        id,
        name: why,
        type: typeOf(pot, amount, other),
        ref: cashout ? `W${cashout.id}` : `T${id}`,
        amount: amount / 100,
        date: toServerTime(at),
        wallet: WALLETS[pot].name,
        status: cashout && !cashout.sent ? 'Processing' : 'Completed',
        fee: fee / 100,
        net: (Math.abs(amount) - fee) / 100,
      };
    }),
  );
  return rows.sort((a, b) => b.id - a.id);
}

const routes: RpcRoutes = {
  '/api/wallet/transactions': member(({ world, caller }, params) => {
    const { offset, limit } = pageParams(params, 20);
    const wanted = textParam(params, 'filter_type').toLowerCase();
    const rows = cashBookOf(world, caller.id).filter(
      ({ type }) => !wanted || wanted === 'all' || type.includes(wanted),
    );
    return {
      success: true,
      transactions: rows.slice(offset, offset + limit),
      total: rows.length,
      has_more: offset + limit < rows.length,
    };
  }),
};

export default area({ routes });
