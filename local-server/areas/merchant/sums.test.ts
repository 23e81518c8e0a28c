/** @jest-environment node */

import { accountById } from '@/local-server/areas/accounts';
import { addDiamonds } from '@/local-server/areas/diamonds';
import { balance, moveMoney } from '@/local-server/areas/money';
import {
  offerProblem,
  payDiscount,
  redeemOffer,
  reverseRedemption,
} from '@/local-server/areas/redemptions';
import { merchantById } from '@/local-server/areas/shops';
import { offersOf } from '@/local-server/areas/shops/offers';
import type { Merchant } from '@/local-server/areas/shops/state';
import type { Account } from '@/local-server/kernel/world';
import { dice, quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';

const ME = '/api/v1/community/merchant/me';
const SHOP = 1;
const OWNER = 14;
const MEMBER = 11;
/**
 * The books are checked after each step, so a failure points to the step that caused it.
 */
const STEPS = 250;
/**
 * The last digits decide what M-Pesa does: pay, cancel, not answer, fail for lack of money, or pay
 * late.
 */
const PHONES = ['678', '678', '001', '002', '003', '005'].map((end) => `254712345${end}`);

// Takes random steps with one shop's money, then compares the balances with totals worked out
// separately from the list of moves, the payouts and the prompts. Balances and moves are in cents,
// while the routes speak in shillings, hence the factor of 100.
test('whatever a shop does with its money, no shilling or diamond is lost or counted twice', async () => {
  const roll = dice(3);
  const { world, askAndWait, pass } = quietWorld();
  const call = (path: string, params?: object) => askAndWait(OWNER, ME + path, params);
  // Returns undefined for an empty list, so the steps below have to cope with no top-up, offer or
  // redemption yet.
  const pick = <T>(choices: readonly T[]) => choices[roll(choices.length)];
  const shop = merchantById(world, SHOP) as Merchant;
  const member = accountById(world, MEMBER) as Account;
  // Gives the member enough diamonds to redeem offers during the run.
  addDiamonds(world, MEMBER, 10_000, 'Test');
  const topUps = () => world.state.prompts.filter(({ kind }) => kind === 'offer balance');
  // Adds up one column, leaving out the rows for which the last function returns true.
  const sum = (rows: unknown, name: string, unless: (row: Record<string, unknown>) => boolean) =>
    records(rows).reduce((total, row) => total + (unless(row) ? 0 : Number(row[name])), 0);

  // Withdrawals are listed twice to make them come up more often. Steps may be refused or find
  // nothing to do, and the checks must hold then too.
  const steps = [
    () => moveMoney(world, 'outside kes', `shop ${SHOP}`, 9_500 + roll(90_000), 'Order'),
    () => call('/payout/withdraw', { amount_kes: 50 + roll(900) }),
    () => call('/payout/withdraw', { amount_kes: 50 + roll(900) }),
    () => call('/offer-balance/topup', { amount_kes: 50 + roll(900), method: 'earnings' }),
    () => {
      const params = { amount_kes: 50 + roll(900), method: 'mpesa', phone: pick(PHONES) };
      return call('/offer-balance/topup', params);
    },
    () => call('/offer-balance/status', { txn_id: pick(topUps())?.id }),
    () => {
      const offer = pick(offersOf(world, SHOP));
      if (offer && !offerProblem(world, member, offer)) {
        const key = `${world.state.redemptions.made.length}`;
        payDiscount(world, redeemOffer(world, member, shop, offer, key));
      }
    },
    () => {
      const redemption = pick(
        world.state.redemptions.made.filter(({ merchantId }) => merchantId === SHOP),
      );
      if (redemption) reverseRedemption(world, redemption);
    },
    () => {
      // Changes how later withdrawals end, because the outcome depends on the last digits of the
      // phone.
      shop.payoutPhone = pick(PHONES);
    },
    () => pass(roll(200_000)),
  ];

  const payoutBefore = record((await call('/payout')).payout);
  // Adds back what was withdrawn before the test, because the list of withdrawals below includes
  // those too.
  const earnedBefore = balance(world, `shop ${SHOP}`) + Number(payoutBefore.withdrawn_kes) * 100;
  const moveCount = world.state.money.length;
  for (let step = 0; step < STEPS; step += 1) {
    await pick(steps)?.();
    const funds = record((await call('/offer-balance')).balance);
    const payout = record((await call('/payout')).payout);
    // Counts only orders and discounts. A move out of the shop for one of these reasons, such as a
    // reversed discount, is subtracted. Withdrawals and top-ups are left to the next sum.
    const earned = world.state.money.slice(moveCount).reduce((total, { from, to, why, amount }) => {
      if (!/^(Order|Discount)/.test(why)) return total;
      if (to === `shop ${SHOP}`) return total + amount;
      return from === `shop ${SHOP}` ? total - amount : total;
    }, earnedBefore);
    // A pending withdrawal counts as spent, and a failed one doesn't, so its money must be back in
    // the balance.
    const spent =
      sum(payout.withdrawals, 'amount_kes', ({ state }) => state === 'failed') +
      sum(funds.history, 'amount_kes', ({ method }) => method !== 'earnings');
    // For example, with 100,000 cents earned, a withdrawal of KSh 300 and a top-up of KSh 200 from
    // earnings, 50,000 cents must be left.
    expect(balance(world, `shop ${SHOP}`)).toBe(earned - spent * 100);
    expect(balance(world, `shop ${SHOP}`)).toBeGreaterThanOrEqual(0);
    // Only finished rows may add to the diamonds, so a top-up that is still waiting or has failed
    // must not.
    expect(sum(funds.history, 'diamonds', ({ state }) => state !== 'done')).toBe(funds.diamonds);
    expect(funds.diamonds).toBeGreaterThanOrEqual(0);
    const paidTopUps = topUps().filter(({ state }) => state === 'paid');
    // Names the rows to leave out, so the sum covers finished M-Pesa top-ups, which must match the
    // paid prompts.
    const isOther = ({ method, state }: Record<string, unknown>) =>
      method !== 'mpesa' || state !== 'done';
    expect(sum(funds.history, 'amount_kes', isOther)).toBe(
      paidTopUps.reduce((total, { amount }) => total + amount, 0),
    );
    // While a payout is pending, its own account holds the money: KSh 300 means 30,000 cents. Once
    // it is paid or has failed, nothing may stay there.
    for (const { id, state, amount } of world.state.payouts) {
      expect(balance(world, `payout ${id}`)).toBe(state === 'pending' ? amount * 100 : 0);
    }
  }
});
