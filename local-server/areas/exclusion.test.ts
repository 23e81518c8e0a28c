/** @jest-environment node */

import { DAY } from '@/local-server/kernel/days';
import { quietWorld } from '@/local-server/testWorld';
import { records } from '@/utils/json';
import { addDiamonds, balanceOf } from './diamonds';
import { addCash, cashOf, POTS, potOf } from './wallet';
import { withdrawableOf } from './withdrawals';

const PLAYER = 11;
const FRIEND = 12;
const PHONE = '0712 345 678';

const exclude = (days: number) => ['/settings/self-exclude', { days }] as const;

/** Returns a call for every kind of game that costs money. */
function paidEntries({ ask }: ReturnType<typeof quietWorld>, player = PLAYER) {
  const squad = { entry_fee: 0.5, required_members: 3, category_id: 1 };
  // The friend makes this squad and pays for it, so that the player has one to join by its code.
  // Tests that compare the friend's balance must allow for this.
  const { invite_code } = ask(FRIEND, '/squad/create/submit', squad);
  const battle = { category_id: 1, wager_amount: 10 };
  const { battle_id } = ask(FRIEND, '/api/battles/create', { ...battle, opponent_id: player });
  // Takes a pool that the player can still join. With a closed or already joined one, the call
  // could fail for a reason other than the exclusion.
  const pool = records(ask(player, '/api/pool/list').pools).find(
    ({ state, is_registered }) => state === 'open' && !is_registered,
  );
  const tournament = { name: 'Cup', category_id: 1, difficulty: 'easy', format: 'single_elim' };
  const entries: [path: string, params: object, parts?: Record<string, string>][] = [
    ['/api/mobile/quiz/start', { category_code: 'general', entry_fee: 0.5 }],
    ['/api/crash/start', { stake_usd: 1 }],
    ['/api/pool/join', { pool_id: pool?.id }],
    ['/api/battles/create', battle],
    ['/api/battles/accept', { battle_id }],
    ['/tournament/create/submit', { ...tournament, entry_fee: 50, max_players: 8 }],
    ['/squad/create/submit', squad],
    ['/squad/join/:code/submit', {}, { code: String(invite_code) }],
  ];
  return entries;
}

function richWorld() {
  const server = quietWorld();
  for (const id of [PLAYER, FRIEND]) addCash(server.world, id, 'deposit', 50_000, 'M-Pesa top-up');
  return server;
}

it('refuses every paid game until the date that the member chose', () => {
  const server = richWorld();
  const { world, ask, pass } = server;
  expect(ask(PLAYER, ...exclude(7))).toMatchObject({
    success: true,
    message: 'You are excluded from paid play until 12 January 2026.',
  });
  const deposits = potOf(world, PLAYER, 'deposit');
  for (const [path, params, parts] of paidEntries(server)) {
    const { error } = ask(PLAYER, path, params, parts);
    expect([path, error]).toEqual([path, expect.stringContaining('not to play for money until')]);
  }
  // A refusal must come before the charge, so eight refused calls leave the deposits as they were.
  expect(potOf(world, PLAYER, 'deposit')).toBe(deposits);
  expect(ask(PLAYER, '/api/quiz/practice/start')).toMatchObject({ success: true });

  // `isExcluded` asks whether the end is later than now, so the player may play again at the exact
  // moment when the 7 days are over.
  pass(7 * DAY);
  for (const [path, params, parts] of paidEntries(server)) {
    const reply = ask(PLAYER, path, params, parts);
    expect([path, reply.error]).toEqual([path, undefined]);
  }
  expect(potOf(world, PLAYER, 'deposit')).toBeLessThan(deposits);
});

it('refunds entries for games that have not started', () => {
  const server = richWorld();
  const { world, ask } = server;
  // Read before `paidEntries` runs, since that already takes the friend's 50 cents for the squad.
  const before = [PLAYER, FRIEND].map((id) => cashOf(world, id));
  // Each dot stands for a slash. Four of the eight entries match: joining a pool, creating a
  // tournament, creating a squad and joining one.
  const poolEntries = paidEntries(server).filter(([path]) =>
    /^.(api.pool|squad|tournament)/.test(path),
  );
  for (const [path, params, parts] of poolEntries) ask(PLAYER, path, params, parts);
  // The tournament alone costs $50, or 5,000 cents. A larger drop shows that other entries were
  // charged too, so there is more than one to refund.
  expect(cashOf(world, PLAYER)).toBeLessThan(Number(before[0]) - 5_000);
  ask(PLAYER, ...exclude(7));
  const { notifications } = ask(PLAYER, '/notifications/dropdown');
  const titles = records(notifications).map(({ title }) => title);
  expect(titles.slice(0, 4)).toEqual(poolEntries.map(() => 'You chose not to play for money'));
  // The friend's own squad still waits for players.
  expect([PLAYER, FRIEND].map((id) => cashOf(world, id))).toEqual([
    before[0],
    Number(before[1]) - 50,
  ]);
});

it('offers no top-up to an excluded member who can’t pay', () => {
  const { ask } = quietWorld();
  ask(18, ...exclude(30));
  const start = { category_code: 'general', entry_fee: 0.5 };
  // `toEqual` allows no further fields, so the test fails if the reply also carries an offer to
  // top up.
  expect(ask(18, '/api/mobile/quiz/start', start)).toEqual({
    error: expect.stringContaining('not to play for money'),
    code: 'excluded',
  });
  const closed = (config_id: number) => ask(18, '/api/challenge/detail', { config_id }).closed;
  // An empty text means that the challenge is open. Config 1 stays open during the exclusion,
  // while config 2 gives the reason.
  expect([closed(1), closed(2)]).toEqual(['', expect.stringContaining('not to play for money')]);
});

it('lets excluded members withdraw their deposits without playing first', () => {
  const { world, ask } = quietWorld();
  addCash(world, 18, 'deposit', 1_000, 'M-Pesa top-up');
  const withdrawal = { amount: 10, method: 'mobile', phone: PHONE };
  expect(ask(18, '/api/wallet/withdraw', withdrawal)).toMatchObject({
    error: expect.stringContaining('Play a paid quiz'),
  });
  ask(18, ...exclude(7));
  expect(ask(18, '/api/wallet/info')).toMatchObject({ can_withdraw: true });
  expect(ask(18, '/api/wallet/withdraw', withdrawal)).toMatchObject({ success: true, amount: 10 });
  expect(cashOf(world, 18)).toBe(0);
});

it('pays out no prizes to members who never paid for a game', () => {
  const { world, ask } = quietWorld();
  addCash(world, 18, 'deposit', 1_000, 'M-Pesa top-up');
  addCash(world, 18, 'pool', 200_000, 'Gift box prize');
  ask(18, ...exclude(7));
  const withdraw = (amount: number, more = {}) =>
    ask(18, '/api/wallet/withdraw', { amount, method: 'mobile', phone: PHONE, ...more });
  expect(withdraw(5, { wallet_source: 'pool' })).toHaveProperty('error');
  // One dollar more than the deposits of $10 is refused, although the prize of 200,000 cents would
  // cover it. The refused requests take nothing, so the full $10 can still be withdrawn
  // afterwards.
  expect(withdraw(11)).toMatchObject({
    error: expect.stringMatching(/up to \$10\.00\. To withdraw prizes/),
  });
  expect(withdraw(10)).toMatchObject({ success: true });
});

it('pays no cash for diamonds that were a gift', () => {
  const { world, ask } = quietWorld();
  addDiamonds(world, 18, 1_000, 'Welcome to Brivano');
  // The first round runs before the exclusion and the second after it, because the member is
  // excluded at the end of each round.
  for (const _ of ['before', 'after']) {
    expect(ask(18, '/api/wallet/redeem-diamonds')).toMatchObject({
      error: expect.stringContaining('Play a paid quiz'),
    });
    ask(18, ...exclude(7));
  }
  expect([cashOf(world, 18), balanceOf(world, 18).earned]).toEqual([0, 1_000]);
});

it('pays out no prize that was won for free, even if the member plays with it', () => {
  const server = quietWorld();
  const { world, ask, pass } = server;
  addCash(world, FRIEND, 'deposit', 50_000, 'M-Pesa top-up');
  addCash(world, 18, 'pool', 16_200, 'Gift box prize');
  // Splits off the quiz, which comes first in the list, because a member without deposits can't
  // pay for it. The default `['']` only matters for an empty list.
  const [[round, paidRound] = [''], ...others] = paidEntries(server, 18);
  expect(() => ask(18, round, paidRound)).toThrow('Insufficient balance in My Deposits');
  for (const [path, params, parts] of others) ask(18, path, params, parts);
  const game = world.state.crash.at(-1);
  const game_id = game?.id;
  ask(18, '/api/crash/answer', { game_id, answer_id: 10 + (game?.asked[0]?.right ?? 0) });
  expect(ask(18, '/api/crash/cashout', { game_id })).toMatchObject({ success: true });
  pass(2 * DAY);

  const withdraw = (wallet_source = '') =>
    ask(18, '/api/wallet/withdraw', { amount: 1, wallet_source, method: 'mobile', phone: PHONE });
  // Entries paid from a free prize don't count as paid plays, however many there were.
  expect(ask(18, '/api/wallet/info')).toMatchObject({ can_withdraw: false, paid_plays: 0 });
  for (const source of ['', ...POTS]) expect(withdraw(source)).toHaveProperty('error');
  ask(18, ...exclude(7));
  // Repeats the check for no named pot and for each pot, because an exclusion opens deposits for
  // withdrawal and must not open prize money with them.
  for (const source of ['', ...POTS]) expect(withdraw(source)).toHaveProperty('error');
  expect(withdrawableOf(world, 18)).toBe(0);
});

it('lets members withdraw deposits again after their exclusion', () => {
  const { world, ask, pass } = quietWorld();
  addCash(world, 18, 'deposit', 1_000, 'M-Pesa top-up');
  addCash(world, 18, 'pool', 1_000, 'Gift box prize');
  const withdraw = (wallet_source: string) =>
    ask(18, '/api/wallet/withdraw', { amount: 5, wallet_source, method: 'mobile', phone: PHONE });
  ask(18, ...exclude(7));
  expect(withdraw('deposit')).toMatchObject({ success: true });
  pass(7 * DAY);
  // Two withdrawals of $5 use up the 1,000 cents of deposits. The second comes when the exclusion
  // has ended, and still needs no paid game.
  expect(withdraw('deposit')).toMatchObject({ success: true });
  expect(withdraw('pool')).toHaveProperty('error');
});

it('does not count a battle as a paid game if its entries were refunded', () => {
  const { world, ask, pass } = quietWorld();
  const [ANNE, BEN] = [11, 12];
  // Removes the earlier rounds, so that none of them can count as a paid play and the 0 below
  // depends on the battle alone.
  world.state.rounds.attempts = [];
  for (const id of [ANNE, BEN]) addCash(world, id, 'deposit', 1_000, 'M-Pesa top-up');
  const params = { category_id: 1, wager_amount: 10, opponent_id: BEN };
  const { battle_id } = ask(ANNE, '/api/battles/create', params);
  expect(ask(BEN, '/api/battles/accept', { battle_id })).toEqual({ success: true });
  pass(DAY);
  expect(ask(ANNE, '/api/battles/detail', { battle_id })).toMatchObject({
    battle: { state: 'completed' },
  });
  expect(ask(ANNE, '/api/wallet/info')).toMatchObject({ can_withdraw: false, paid_plays: 0 });
});

it('never shortens an exclusion', () => {
  const { ask, pass } = quietWorld();
  const { message } = ask(PLAYER, ...exclude(90));
  pass(DAY);
  // The exclusion ends on day 90. From day 1, 7 days would end it on day 8, so the later end stays
  // and the message is the same; 180 days end on day 181 and change it. A period of 1 day is not
  // in `PERIODS` and is refused.
  expect(ask(PLAYER, ...exclude(7))).toEqual({ success: true, message });
  expect(ask(PLAYER, ...exclude(180)).message).not.toBe(message);
  expect(ask(PLAYER, ...exclude(1))).toMatchObject({ error: expect.any(String) });
});

it('cancels a paid challenge that nobody has accepted', () => {
  const server = richWorld();
  const { ask } = server;
  const { battle_id } = ask(PLAYER, '/api/battles/create', { category_id: 1, wager_amount: 10 });
  ask(PLAYER, ...exclude(30));
  // This challenge names no opponent and is still open when its maker is excluded. Afterwards, not
  // even the maker can load it.
  expect(ask(PLAYER, '/api/battles/detail', { battle_id })).toMatchObject({
    error: expect.any(String),
  });
});
