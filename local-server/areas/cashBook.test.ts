/** @jest-environment node */

import { DAY } from '@/local-server/kernel/days';
import { HttpFailure } from '@/local-server/kernel/http';
import { dice, quietWorld } from '@/local-server/testWorld';
import { number, record, records, type Wire } from '@/utils/json';
import { cashBookOf } from './cashBook';
import { addDiamonds, balanceOf, bucketBalance } from './diamonds';
import { balance, type Purse } from './money';
import { attemptOf } from './rounds/attempts';
import { addCash, paidCents, spendCash } from './wallet';

const PLAYERS = [11, 12];
const PHONES = ['0712345678', '0712345001', '0712345002', '0712345003', '0712345005'];
const SOURCES = ['', 'deposit', 'pool', 'task'];

/**
 * Replies give dollars as fractions; whole cents keep thousands of additions exact, so the
 * balances can be compared with strict equality.
 */
const cents = (dollars: unknown) => Math.round(number(dollars) * 100);

/** What a member must have according to the replies. */
interface Account {
  /**
   * Cash is in cents and leaves out top-ups and pool money, which expectAgreement adds from the
   * world's state.
   */
  cash: number;
  diamonds: number;
  silver: number;
  payments: number[];
  /**
   * A judged round may be submitted again, but must not change the account a second time.
   */
  rounds: Map<number, 'open' | 'judged'>;
}

test('after thousands of steps on several phones, all balances agree', () => {
  const { world, ask: askServer, pass } = quietWorld();
  const roll = dice(7);
  // After this time, everything in the seeds that can expire has expired.
  pass(60 * DAY);
  // An empty list gives undefined in spite of the type T, so callers fall back to 0 or return
  // early.
  const pick = <T>(list: readonly T[]): T => list[roll(list.length)] as T;
  // Random steps often ask for something that the server refuses. Such a refusal becomes a reply
  // with an error, and the run goes on; other exceptions still stop the test.
  const ask = (userId: number, path: string, params: object = {}): Wire => {
    try {
      return askServer(userId, path, params);
    } catch (error) {
      if (error instanceof HttpFailure) return { error: error.message };
      throw error;
    }
  };
  /** Returns what the member paid and won in pools, and the automatic payments to creators. */
  const poolCashOf = (userId: number) =>
    world.state.money
      .filter(
        ({ from, to }) =>
          `${from} ${to}`.includes('pot ') ||
          (from === 'outside usd' && to.startsWith('cash creator')),
      )
      .reduce((total, { from, to, amount }) => {
        // The space before the id matters: " 11" matches a purse of member 11, but not one of
        // member 111.
        if (from.startsWith('cash') && from.endsWith(` ${userId}`)) return total - amount;
        return to.startsWith('cash') && to.endsWith(` ${userId}`) ? total + amount : total;
      }, 0);
  /** Returns the extra diamonds that rounds have paid during events. */
  const eventDiamondsOf = (userId: number) =>
    world.state.eventWins.list
      .filter((win) => win.userId === userId)
      .reduce((total, { coins }) => total + coins, 0);
  const accounts = new Map(
    PLAYERS.map((id): [number, Account] => {
      addDiamonds(world, id, 5_000, 'Test');
      // The pool money so far is taken out here because expectAgreement adds the whole pool total
      // again. With a balance of 600 cents and a pool total of -100, cash starts at 700, and 700 -
      // 100 gives 600.
      const cash = cents(ask(id, '/api/wallet/balance').balance) - poolCashOf(id);
      const { earned: diamonds } = balanceOf(world, id);
      const silver = bucketBalance(world, id, 'silver');
      return [id, { cash, diamonds, silver, payments: [], rounds: new Map() }];
    }),
  );
  // Whatever earlier prompts have paid is already in the opening cash, so expectAgreement must not
  // count them as new top-ups.
  const paidBefore = new Set(world.state.prompts.map(({ id }) => id));

  // Steps update the account from the replies alone, so that a wrong reply shows up as a
  // difference from the ledger. Top-ups and pools can settle later than the request, which is why
  // their steps leave the cash as it is.
  const steps: ((id: number, account: Account) => void)[] = [
    (id, account) => {
      const reply = ask(id, '/wallet/topup', { amount: 10 + roll(2_000), phone: pick(PHONES) });
      account.payments.push(number(reply.payment_id));
    },
    (id, account) => {
      // The status path is listed twice to be picked twice as often as a retry.
      const path = pick(['/wallet/topup/status', '/wallet/topup/status', '/api/payment/retry']);
      ask(id, path, { payment_id: pick(account.payments) ?? 0 });
    },
    (id, account) => {
      const entry_fee = pick([0, 0.5, 1, 1.5, 2]);
      const reply = ask(id, '/api/mobile/quiz/start', { category_code: 'kenya', entry_fee });
      const attempt = number(reply.attempt_id);
      // A start can hand back a round that is already known. Its fee was subtracted the first
      // time, so it must not be subtracted again.
      if (!attempt || account.rounds.has(attempt)) return;
      account.rounds.set(attempt, 'open');
      account.cash -= cents(reply.fee_deducted);
    },
    (id) => {
      // The round can belong to either player, so members also send answers to rounds that are not
      // their own. No balance may change through this.
      const attempt_id = pick([...(accounts.get(pick(PLAYERS)) as Account).rounds.keys()]) ?? 0;
      const answer = { question_id: 1 + roll(11), answer_id: 1 + roll(4) };
      ask(id, '/api/mobile/quiz/check', { attempt_id, ...answer });
    },
    (id, account) => {
      const attempt_id = pick([...account.rounds.keys()]);
      if (!attempt_id) return;
      // About two submissions in three are all right. The others pick answers by chance, so some
      // of these can be right too.
      const isRight = roll(3) > 0;
      const answers = attemptOf(world, id, attempt_id).asked.map((question) => ({
        question_id: question.id,
        answer_id: isRight ? question.right : 1 + roll(4),
      }));
      const reply = ask(id, '/api/mobile/quiz/submit', { attempt_id, answers });
      // The reply to a repeated submission is not added. If the server paid the prize twice, the
      // balances would differ at the next check.
      if (account.rounds.get(attempt_id) === 'judged') return;
      account.rounds.set(attempt_id, 'judged');
      account.cash += cents(reply.kes_won);
      account.diamonds += number(reply.coins_earned);
      // Only rounds without a fee pay silver: a score of 3 adds 3,000.
      if (!attemptOf(world, id, attempt_id).fee) account.silver += number(reply.score) * 1_000;
    },
    (id, account) => {
      if (!ask(id, '/api/wallet/redeem-diamonds').success) return;
      // One redemption swaps 1,000 diamonds for 1,000 cents, which is 10 dollars.
      account.diamonds -= 1_000;
      account.cash += 1_000;
    },
    (id, account) => {
      const method = pick(['mobile', 'mobile', 'bank', 'paypal']);
      const reply = ask(id, '/api/wallet/withdraw', {
        amount: (1 + roll(3_000)) / 100,
        wallet_source: pick(SOURCES),
        phone: PHONES[0],
        method,
        bank_name: 'Equity',
        bank_account: '0123456789',
        bank_holder: 'A B',
        paypal_email: 'a@example.com',
      });
      // The amount in the reply counts, not the one in the request, and a refused withdrawal
      // leaves the cash unchanged.
      if (reply.success) account.cash -= cents(reply.amount);
    },
    (id) => {
      const pool_id = pick(records(ask(id, '/api/pool/list').pools))?.id;
      ask(id, '/api/pool/join', { pool_id });
    },
    () => pass(roll(10) ? roll(20_000) : roll(2 * DAY)),
  ];

  // Compares the total balance, the sum of the single wallets and the sum of the cash book with
  // one another and with the account. Diamonds and silver are compared with the account directly.
  function expectAgreement(id: number, account: Account): void {
    const wallet = ask(id, '/api/wallet/balance');
    const topUps = world.state.prompts
      .filter(
        (prompt) =>
          prompt.userId === id &&
          prompt.kind === 'topup' &&
          prompt.state === 'paid' &&
          !paidBefore.has(prompt.id),
      )
      .reduce((total, { about }) => total + paidCents(number(record(about).shillings)), 0);
    const parts = Object.entries(record(wallet.wallets)).filter(([name]) =>
      name.endsWith('_wallet'),
    );
    const { earned } = balanceOf(world, id);
    expect({
      wallet: cents(wallet.balance),
      parts: parts.reduce((total, [, part]) => total + cents(part), 0),
      book: cashBookOf(world, id).reduce((total, { amount }) => total + cents(amount), 0),
      diamonds: earned,
      silver: bucketBalance(world, id, 'silver'),
    }).toEqual({
      wallet: account.cash + topUps + poolCashOf(id),
      parts: cents(wallet.balance),
      book: cents(wallet.balance),
      diamonds: account.diamonds + eventDiamondsOf(id),
      silver: account.silver,
    });
  }

  for (let step = 0; step < 1_500; step += 1) {
    const id = pick(PLAYERS);
    pick(steps)(id, accounts.get(id) as Account);
    // Both players are checked, not just the one who made the step, so a step that changes the
    // other member's money is noticed within 100 steps.
    if (step % 100 === 0) for (const [who, account] of accounts) expectAgreement(who, account);
  }
  for (const [id, account] of accounts) expectAgreement(id, account);

  // Money comes in from the outside purses, so these may fall below zero. A negative balance in
  // another purse means that money was spent which was not there.
  const purses = new Set<Purse>(world.state.money.flatMap(({ from, to }) => [from, to]));
  const overdrawn = [...purses].filter(
    (purse) => !purse.startsWith('outside') && balance(world, purse) < 0,
  );
  expect(overdrawn).toEqual([]);
});

test('two payments at the same time are two rows, each with all the wallets that it was paid from', () => {
  const { world } = quietWorld();
  for (const pot of ['deposit', 'pool'] as const) addCash(world, 17, pot, 500, 'Test');
  // The first payment takes 300 of the 500 cents in deposits. The second takes the remaining 200
  // and another 100 from the pool winnings, and being the latest it is the first row below.
  for (const _ of [1, 2]) spendCash(world, 17, 300, 'Quiz entry: Crash quiz');
  expect(cashBookOf(world, 17).slice(0, 2)).toMatchObject([
    { amount: -3, wallet: 'My Deposits, Pool Winnings' },
    { amount: -3, wallet: 'My Deposits' },
  ]);
});

test('a payment after midnight in Kenya counts for the new day', () => {
  // 22:00 UTC on Monday, 5 January is 01:00 on Tuesday in Kenya, so the 5 dollars belong to
  // Tuesday.
  const { world, ask } = quietWorld(Date.UTC(2026, 0, 5, 22));
  addCash(world, 17, 'deposit', 500, 'Test');
  expect(ask(17, '/api/cash-flow/period', { period: '2d' }).daily).toEqual([
    { day: 'Mon', amount: 0 },
    { day: 'Tue', amount: 5 },
  ]);
});
