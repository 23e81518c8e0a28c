/** @jest-environment node */

import { DAY } from '@/local-server/kernel/days';
import { dice, quietWorld } from '@/local-server/testWorld';
import { number, record, records, type Wire } from '@/utils/json';
import { addDiamonds } from './diamonds';
import { balance } from './money';
import { attemptOf } from './rounds/attempts';
import { addCash } from './wallet';

const MEMBERS = [11, 12];
const PHONES = ['0712345678', '0712345001', '0712345002', '0712345003', '0712345005'];

/**
 * Balances are compared as whole cents, because a product such as 0.29 * 100 is
 * 28.999999999999996.
 */
const cents = (dollars: unknown) => Math.round(number(dollars) * 100);
const sumOf = (rows: Wire[]) => rows.reduce((sum, { amount }) => sum + number(amount), 0);

/**
 * How a step changed the balances of the member who made it. Balances that are left out must not
 * change.
 */
interface BalanceChange {
  cash?: number;
  coins?: number;
  silver?: number;
}

// Makes 1,000 random steps with two members. Each step returns the change that its replies
// promise, and the loop at the end compares this with the balances of both members, so a step that
// touches the other member fails too.
test('whatever members buy, claim and play, all pages show the same balances', () => {
  const { world, ask, list, pass } = quietWorld();
  const roll = dice(5);
  const pick = <T>(choices: readonly T[]): T => choices[roll(choices.length)] as T;
  // With a name, the rows come from that field of the reply. Without one, the reply itself is the
  // list.
  const anyOf = (id: number, path: string, name?: string): Wire =>
    record(pick(name ? records(ask(id, path)[name]) : list(id, path)));
  for (const id of MEMBERS) {
    addDiamonds(world, id, 1_500, 'Test');
    addCash(world, id, 'task', 700, 'Test');
    addCash(world, id, 'deposit', 20_000, 'Test');
  }
  // Reads the balances through the routes that members use, not from the state, so the replies
  // themselves are tested.
  const figures = (id: number) => {
    const coins = ask(id, '/api/coin/wallet');
    return {
      cash: cents(ask(id, '/api/wallet/balance').balance),
      coins: number(coins.balance),
      silver: number(coins.balance_silver),
    };
  };
  // Shared by both members, so a status call can ask about a purchase that the other member made.
  const purchases: number[] = [];

  /** After a step that returns undefined, only the ledgers are checked. */
  const steps: ((id: number) => BalanceChange | undefined)[] = [
    (id) => {
      // A refused purchase returns an empty change, which means that no balance may move.
      const { id: reward_id, price } = anyOf(id, '/api/coin-shop/items');
      return ask(id, '/coin-shop/redeem', { reward_id }).success ? { coins: -number(price) } : {};
    },
    (id) => {
      const { id: powerup_id, price } = anyOf(id, '/api/powerups/shop');
      // Odd quantities are mixed in. Whatever the server decides, the coins must agree with its
      // reply: unchanged after a refusal, and price times quantity after a success.
      const quantity = pick([1, 2, 0, -1, 1.5, 11]);
      const { success } = ask(id, '/powerup/buy', { powerup_id, quantity });
      return success ? { coins: -number(price) * quantity } : {};
    },
    (id) => {
      const { cost, eligible, affordable } = ask(id, '/boost/check-profile');
      const { success = false } = ask(id, '/boost/profile-ajax');
      // The check has to predict exactly whether the boost that follows succeeds.
      expect(success).toBe(eligible && affordable);
      return success ? { coins: -number(cost) } : {};
    },
    (id) => {
      const { can_claim, next_reward } = ask(id, '/api/daily-rewards');
      // A reply without `coins` falls back to the promised reward, so a refused claim is compared
      // by its success alone.
      const { success = false, coins = next_reward } = ask(id, '/api/daily-rewards/claim');
      expect([success, coins]).toEqual([can_claim, next_reward]);
      return success ? undefined : {};
    },
    (id) => {
      const { attempt_id } = ask(id, '/api/quiz/practice/start');
      if (!attempt_id) return {};
      // The right answers come from the server's state. Two thirds of the answers use them and the
      // others are a random choice from 1 to 4, so scores vary.
      const answers = attemptOf(world, id, number(attempt_id)).asked.map((question) => ({
        question_id: question.id,
        answer_id: roll(3) ? question.right : 1 + roll(4),
      }));
      ask(id, '/api/mobile/quiz/submit', { attempt_id, answers });
      return undefined;
    },
    (id) => {
      const box = anyOf(id, '/gift-box/pending', 'boxes');
      if (!box.id) return {};
      const pathParams = { id: String(box.id) };
      const reply = ask(id, '/gift-box/open/:id', {}, pathParams);
      // Opening a box again must give the same prize, not a new draw.
      expect(ask(id, '/gift-box/open/:id', {}, pathParams)).toEqual(reply);
      const other = MEMBERS.find((member) => member !== id) ?? 0;
      expect(ask(other, '/gift-box/claim/:id', {}, pathParams)).toHaveProperty('error');
      // Half of the boxes are opened but not claimed, which must not change the cash.
      if (roll(2)) return {};
      // The loop runs once for each letter, so the claim is sent three times, while the expected
      // change holds the prize once.
      for (const _ of 'two') ask(id, '/gift-box/claim/:id', {}, pathParams);
      return { cash: cents(reply.prize) };
    },
    (id) => {
      const tier_code = pick(['standard', 'premium', 'free']);
      const phone = pick(PHONES);
      const reply = ask(id, '/api/v1/membership/purchase', { tier_code, phone });
      purchases.push(number(reply.membership_id));
      // Cash is taken at once only if earnings cover the price. A reused purchase must not be
      // charged again. The 300 is in cents.
      const isPaid = reply.covered_by_earnings === true && !reply.reused;
      return isPaid ? { cash: -300 } : {};
    },
    (id) => {
      const membership_id = pick(purchases) ?? 0;
      ask(id, '/api/v1/membership/purchase/status', { membership_id });
      return undefined;
    },
    (id) => {
      const { id: pool_id, entry_fee } = anyOf(id, '/api/pool/list', 'pools');
      // The entry may cost less than the listed fee, so the step measures what was paid and checks
      // that it is no more than the fee, or nothing after a refusal.
      const before = figures(id).cash;
      const { success } = ask(id, '/api/pool/join', { pool_id });
      const paid = before - figures(id).cash;
      expect(paid).toBeLessThanOrEqual(success ? cents(entry_fee) : 0);
      return { cash: -paid };
    },
    (id) => {
      const pool = anyOf(id, '/api/pool/list', 'pools');
      const { refunded } = ask(id, '/api/pool/cancel/:id', {}, { id: String(pool.id) });
      return { cash: cents(refunded) };
    },
  ];

  for (let step = 0; step < 1_000; step += 1) {
    // Eleven of twelve steps move the clock by less than nine seconds, and the others by up to a
    // day, so both quick repeats and new days occur.
    pass(roll(12) ? roll(9_000) : roll(DAY));
    const id = pick(MEMBERS);
    // Read after the clock has moved, so that anything that falls due in that time isn't taken for
    // an effect of the step.
    const before = MEMBERS.map(figures);
    const change = pick(steps)(id);
    for (const [index, member] of MEMBERS.entries()) {
      const current = figures(member);
      const { cash = 0, coins = 0, silver = 0 } = (member === id && change) || {};
      const previous = before[index] ?? current;
      const expected = {
        cash: previous.cash + cash,
        coins: previous.coins + coins,
        silver: previous.silver + silver,
      };
      // An undefined change excuses only the member who made the step. The other one is still
      // compared.
      if (member !== id || change) expect(current).toEqual(expected);
      // Reading the whole ledger is slow, so it happens at every 50th step. It is read in five
      // pages of 200 rows, which covers up to 1,000 transactions.
      if (step % 50) continue;
      const transactions = (path: string) =>
        [0, 200, 400, 600, 800].flatMap((offset) =>
          records(ask(member, path, { limit: 200, offset }).transactions),
        );
      // This ledger lists coins and silver together, so its sum is compared with both.
      expect(sumOf(transactions('/api/coin/transactions'))).toBe(current.coins + current.silver);
      expect(cents(sumOf(transactions('/api/wallet/transactions')))).toBe(current.cash);
    }
  }
  const settledPools = world.state.pools.list.filter(({ settled }) => settled);
  // Once a pool is settled, its pot must be empty. Filtering instead of counting makes a failure
  // print the pools concerned.
  expect(settledPools.filter(({ id }) => balance(world, `pot ${id}`) !== 0)).toEqual([]);
});
