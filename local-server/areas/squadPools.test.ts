/** @jest-environment node */

import { DAY } from '@/local-server/kernel/days';
import { setPlain } from '@/local-server/kernel/plain';
import { startLocalServer } from '@/local-server/start';
import { signInAs } from '@/local-server/testClient';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import { accountById } from './accounts';
import { balance } from './money';
import type { Contest } from './pools/contest';
import { addCash, potOf } from './wallet';

const [ANNE, BEN, CARA, DAN] = [11, 12, 101, 103];
const MINUTE = 60_000;

/**
 * Replaced before each test. The helpers below read it when they are called, so they use the
 * current world.
 */
let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  server = quietWorld();
  // Amounts in the ledger are in cents, while entry fees in calls are not: a fee of 50 takes 5,000
  // of these 10,000.
  for (const id of [ANNE, BEN, CARA, DAN]) addCash(server.world, id, 'deposit', 10_000, 'Top-up');
});

// The plain setting lives outside the world, so a new world doesn't reset it. Without this, it
// would carry over into the next test.
afterEach(() => setPlain(false));

/** Leaves out the pots for tasks and clips, which get payments automatically. */
const cash = (id: number, world = server.world) =>
  potOf(world, id, 'deposit') + potOf(world, id, 'pool');
/**
 * Makes a squad for three at a fee of 50, unless a test overrides these choices.
 */
const create = (more = {}) =>
  server.ask(ANNE, '/squad/create/submit', { entry_fee: 50, required_members: 3, ...more });
const join = (id: number, code: unknown) =>
  server.ask(id, '/squad/join/:code/submit', {}, { code: String(code) });
const start = (id: number, squadId: unknown) =>
  server.ask(id, '/squad/:id/start', {}, { id: String(squadId) });
const readSquad = (id: number, squad_id: unknown) =>
  server.ask(id, '/squad/join-code', { squad_id });
/**
 * Gives one status for each place, including places without a player.
 */
const statuses = (id: number, squadId: unknown) =>
  records(readSquad(id, squadId).members).map(({ status }) => status);
const syncState = (id: number, squadId: unknown) =>
  server.ask(id, '/api/pool/sync-state/:id', {}, { id: String(squadId) });

test('two members and a bot play a squad, from its invitation code to its prizes', () => {
  const before = [ANNE, BEN].map((id) => cash(id));
  const { squad_id, invite_code } = create();
  expect(invite_code).toMatch(/^SQ-[0-9A-F]{8}$/);
  expect(statuses(ANNE, squad_id)).toEqual(['joined', 'empty', 'empty']);
  // Ben has not joined yet, so knowing the squad's ID isn't enough to read it.
  expect(readSquad(BEN, squad_id)).toHaveProperty('error');

  // Members who have joined can use the code again to open the squad, for free.
  for (const code of [String(invite_code).toLowerCase(), invite_code]) {
    expect(join(BEN, code)).toEqual({ success: true, squad_id });
  }
  expect([ANNE, BEN].map((id, index) => cash(id) - Number(before[index]))).toEqual([
    -5_000, -5_000,
  ]);
  // Two fees of 5,000, although Ben used the code twice.
  expect(balance(server.world, `pot ${squad_id}`)).toBe(10_000);

  // The squad still waits for its members two days later.
  server.pass(50 * 60 * MINUTE);
  // Ben isn't the host, and Cara isn't in the squad. After Anne has started it, Ben's same call
  // succeeds, because there is nothing left to start.
  expect(start(BEN, squad_id)).toHaveProperty('error');
  expect(start(CARA, squad_id)).toHaveProperty('error');
  expect(start(ANNE, squad_id)).toEqual({ success: true });
  expect(start(BEN, squad_id)).toEqual({ success: true });
  // The empty place is now pending, and a bot has it once the countdown of 60 seconds is over.
  expect(statuses(ANNE, squad_id)).toEqual(['joined', 'joined', 'pending']);
  expect(syncState(BEN, squad_id)).toMatchObject({ state: 'countdown', countdown: 60 });
  const pools = records(server.ask(BEN, '/api/pool/list').pools);
  expect(pools.find(({ id }) => id === squad_id)).toMatchObject({ is_registered: true });

  server.pass(MINUTE);
  expect(statuses(ANNE, squad_id)).toEqual(['joined', 'joined', 'joined']);
  expect(join(CARA, invite_code)).toHaveProperty('error');
  const contest = server.world.state.pools.list.find(({ id }) => id === squad_id) as Contest;
  // A seat without a userId belongs to a bot. Emptying its answers keeps it from scoring, so the
  // ranking depends only on Anne and Ben.
  for (const seat of contest.seats) if (!seat.userId) seat.given = {};
  for (const [index, { id, right }] of contest.asked.entries()) {
    const params = { question_id: id, answer_id: right };
    const path = '/api/pool/sync-answer/:id';
    // Both answer the first five questions correctly and Anne alone answers the rest, which puts
    // her first and Ben second.
    for (const player of index < 5 ? [ANNE, BEN] : [ANNE]) {
      server.ask(player, path, params, { id: String(squad_id) });
    }
    // Moves the clock on so that the next question is open when the loop asks for it.
    server.pass(16_000);
  }
  expect(syncState(BEN, squad_id)).toMatchObject({ state: 'completed' });
  expect(start(ANNE, squad_id)).toHaveProperty('error');
  // The code still opens the squad for its players after the round, without a new fee.
  expect(join(BEN, invite_code)).toEqual({ success: true, squad_id });
  const { entries } = server.ask(BEN, '/api/pool/results', { pool_id: squad_id });
  const prizes = records(entries).map(({ prize_won }) => Number(prize_won));
  // Three places at 50 make 150, of which 120 is paid out: 84 to the first player and 36 to the
  // second.
  expect(prizes).toEqual([84, 36, 0]);
  // Prizes minus fees, in cents: 8,400 - 5,000 = 3,400 for Anne and 3,600 - 5,000 = -1,400 for
  // Ben.
  expect([ANNE, BEN].map((id, index) => cash(id) - Number(before[index]))).toEqual([3_400, -1_400]);
  expect(balance(server.world, `pot ${squad_id}`)).toBe(0);
});

test('a full squad starts automatically and accepts nobody else, and members who leave before get a refund', () => {
  const { squad_id, invite_code } = create();
  join(BEN, invite_code);
  // Taken after Ben has paid, so the refund must show as a rise of 5,000.
  const before = cash(BEN);
  const leave = () => server.ask(BEN, '/api/pool/cancel/:id', {}, { id: String(squad_id) });
  expect(leave()).toEqual({ success: true, refunded: 50 });
  expect(cash(BEN)).toBe(before + 5_000);
  join(BEN, invite_code);
  // Cara takes the third place, and the countdown begins without a call to start.
  join(CARA, invite_code);
  expect(join(DAN, invite_code)).toHaveProperty('error');
  expect(statuses(BEN, squad_id)).toEqual(['joined', 'joined', 'joined']);
  expect(syncState(BEN, squad_id)).toMatchObject({ state: 'countdown', countdown: 60 });
  const { notifications } = server.ask(BEN, '/notifications/dropdown');
  expect(records(notifications)[0]).toMatchObject({
    title: 'Squad Pool is starting',
    url: `/pool-play?poolId=${squad_id}`,
  });
});

test('a member who misses the start of a squad gets a refund', () => {
  const before = cash(BEN);
  const { squad_id, invite_code } = create();
  join(BEN, invite_code);
  const { notifications } = server.ask(ANNE, '/notifications/dropdown');
  // The maker hears about each arrival. Anne and Ben make two of three.
  expect(records(notifications)[0]).toMatchObject({
    title: expect.stringMatching(/ joined your squad$/),
    message: '2 of 3 players have joined.',
    url: `/squad-pool-invite?squadId=${squad_id}`,
  });
  server.pass(50 * 60 * MINUTE);
  start(ANNE, squad_id);
  server.pass(MINUTE);
  const contest = server.world.state.pools.list.find(({ id }) => id === squad_id) as Contest;
  // The cast tells TypeScript that there is a first question. Otherwise the destructured value
  // could be undefined.
  const [{ id, right }] = contest.asked as [Contest['asked'][0]];
  const params = { question_id: id, answer_id: right };
  // Anne answers correctly, so this round isn't one in which everybody gets a refund for want of a
  // right answer. Ben's refund can then only come from his absence.
  server.ask(ANNE, '/api/pool/sync-answer/:id', params, { id: String(squad_id) });
  // Long enough for the whole round to end, so that it can be settled.
  server.pass(50 * MINUTE);
  syncState(ANNE, squad_id);
  expect(cash(BEN)).toBe(before);
  const notices = records(server.ask(BEN, '/notifications/dropdown').notifications);
  expect(notices[0]).toMatchObject({ title: 'You missed Squad Pool' });
  // A pool whose entry was refunded isn't in the member's history, and its price is still shown.
  expect(server.ask(BEN, '/api/pool/history').entries).toEqual([]);
  const pools = records(server.ask(BEN, '/api/pool/list').pools);
  expect(pools.find((pool) => pool.id === squad_id)).toMatchObject({ entry_fee: 50 });
  expect(balance(server.world, `pot ${squad_id}`)).toBe(0);
});

/**
 * A member who has no power-ups yet has no entry here, which counts as 0.
 */
const countSkips = (id: number) => server.world.state.powerups[id]?.skip ?? 0;

// The columns are the case, whether the maker answers correctly, what the friend does, and how
// many rewards the maker gets. A reward is one skip and 25 XP.
test.each([
  ['a friend plays', true, 'right', 1],
  ['the friend does not play', true, 'none', 0],
  ['all entries are refunded, because nobody had a right answer', false, 'wrong', 0],
])('the reward of its maker if %s', (_, isMakerRight, friendAnswer, rewardCount) => {
  const xp = () => server.ask(ANNE, '/api/mobile/ambassador/dashboard').hosting_xp;
  const before = [countSkips(ANNE), Number(xp())] as const;
  const { squad_id, invite_code } = create();
  join(BEN, invite_code);
  start(ANNE, squad_id);
  server.pass(MINUTE);
  readSquad(ANNE, squad_id);
  const contest = server.world.state.pools.list.find(({ id }) => id === squad_id) as Contest;
  // Without this, a bot could give a right answer and spoil the case in which nobody has one.
  for (const seat of contest.seats) if (!seat.userId) seat.given = {};
  const [{ id: questionId, right, answers }] = contest.asked as [Contest['asked'][0]];
  const play = (id: number, isRight: boolean) => {
    // Picks the next answer and wraps around at the end, so it is always a wrong one: with four
    // answers, 2 becomes 3 and 4 becomes 1.
    const answer_id = isRight ? right : (right % answers.length) + 1;
    const params = { question_id: questionId, answer_id };
    server.ask(id, '/api/pool/sync-answer/:id', params, { id: String(squad_id) });
  };
  play(ANNE, isMakerRight);
  if (friendAnswer !== 'none') play(BEN, friendAnswer === 'right');
  // Nothing is given while the round is still running.
  expect([countSkips(ANNE), xp()]).toEqual(before);
  server.pass(50 * MINUTE);
  // Anne reads the settled squad twice and Ben once, to show that reading it again doesn't repeat
  // the reward.
  for (const id of [ANNE, ANNE, BEN]) readSquad(id, squad_id);
  expect([countSkips(ANNE), xp()]).toEqual([before[0] + rewardCount, before[1] + 25 * rewardCount]);
});

const lastNotice = (id: number) =>
  records(server.ask(id, '/notifications/dropdown').notifications)[0];

test('a squad that is not full within a week refunds its entries', () => {
  const before = [ANNE, BEN].map((id) => cash(id));
  const { squad_id, invite_code } = create();
  join(BEN, invite_code);
  // Just short of a week, the squad is still open and has no fixed start. The remaining 0.1 of a
  // day completes the week.
  server.pass(6.9 * DAY);
  const pools = records(server.ask(BEN, '/api/pool/list').pools);
  expect(pools.find(({ id }) => id === squad_id)).toMatchObject({
    start_time_display: 'When full',
  });
  server.pass(0.1 * DAY);
  for (const id of [ANNE, BEN]) {
    expect(lastNotice(id)).toMatchObject({
      title: 'Squad Pool did not get enough players',
      message: 'Your entry to Squad Pool went back to My Deposits.',
    });
  }
  // Anne gets her fee back too. Making the squad costs her nothing if it doesn't fill.
  expect([ANNE, BEN].map((id) => cash(id))).toEqual(before);
  expect(server.ask(BEN, '/api/squads').squads).toEqual([]);
  expect(join(BEN, invite_code)).toHaveProperty('error');
});

test('a squad is listed only for its players, with the prize of a full one', () => {
  const { squad_id } = create();
  const findSquad = (id: number) =>
    records(server.ask(id, '/api/pool/list').pools).find((pool) => pool.id === squad_id);
  // The prize is that of three fees, though only Anne has paid: 150 with 120 paid out.
  expect(findSquad(ANNE)).toMatchObject({ entry_count: 1, max_players: 3, prize_pool: 120 });
  expect(findSquad(BEN)).toBeUndefined();
  // Before the start there is no round to follow, so even the maker gets an error.
  expect(String(syncState(ANNE, squad_id).error)).toContain('all places are taken');
});

test('on the plain server, only the reply about the round shows whether a squad has started', () => {
  // Set before the squad is made, so that all of its calls run on the plain server.
  setPlain(true);
  const { squad_id, invite_code } = create();
  join(BEN, invite_code);
  // The list gives only the ID here, so it can't show whether the squad has started.
  expect(server.ask(BEN, '/api/squads').squads).toEqual([{ id: squad_id }]);
  expect(start(ANNE, squad_id)).toEqual({ success: true });
  // The squad has started by now, but on the plain server Ben's call is still refused. On the
  // normal server the same call succeeds, as the first test shows.
  expect(start(BEN, squad_id)).toHaveProperty('error');
  expect(readSquad(BEN, squad_id)).not.toHaveProperty('state');
  expect(syncState(BEN, squad_id)).toMatchObject({ state: 'countdown' });
});

test('a squad continues without its maker, and members who have paid can always open it again', () => {
  const { squad_id, invite_code } = create({ required_members: 5 });
  join(BEN, invite_code);
  // The block comes after Ben has paid, so it must not keep him out of his own squad. A member who
  // is blocked before joining is refused, as the next test shows.
  server.ask(ANNE, '/user/block', { user_id: BEN });
  expect(join(BEN, invite_code)).toEqual({ success: true, squad_id });

  // When the host leaves, Ben takes over, which is why he can start the squad below.
  server.ask(ANNE, '/api/pool/cancel/:id', {}, { id: String(squad_id) });
  expect(lastNotice(BEN)).toMatchObject({
    title: expect.stringMatching(/ has left Squad Pool$/),
    url: `/squad-pool-invite?squadId=${squad_id}`,
  });
  // Marks Anne's account as deleted. Cara can still join, so the invitation no longer depends on
  // the first maker.
  Object.assign(accountById(server.world, ANNE) ?? {}, { deletedAt: server.world.now() });
  expect(join(CARA, invite_code)).toEqual({ success: true, squad_id });
  expect(start(BEN, squad_id)).toEqual({ success: true });
  const { list } = server.world.state.pools;
  expect(list.find(({ id }) => id === squad_id)).toMatchObject({ hostId: BEN });
});

test('the next member to join a squad that everybody left becomes its host, even if its last host blocked them', () => {
  const { squad_id, invite_code } = create();
  server.ask(ANNE, '/user/block', { user_id: BEN });
  expect(join(BEN, invite_code)).toHaveProperty('error');
  // Anne was the only player, so the squad is now empty, but its code still works. Her block stops
  // counting once she has left.
  server.ask(ANNE, '/api/pool/cancel/:id', {}, { id: String(squad_id) });
  expect(join(BEN, invite_code)).toEqual({ success: true, squad_id });
  const { list } = server.world.state.pools;
  expect(list.find(({ id }) => id === squad_id)).toMatchObject({ hostId: BEN });
  expect(start(BEN, squad_id)).toEqual({ success: true });
});

test('a squad is refused if its choices are invalid or its maker cannot pay for it', () => {
  const before = cash(ANNE);
  // Each entry changes one choice and leaves the others valid, so a refusal can be traced to it.
  // The last fee, 200, would take 20,000 cents, twice Anne's top-up.
  for (const wrongChoice of [
    { entry_fee: 0 },
    { entry_fee: -50 },
    { entry_fee: 500 },
    { required_members: 1 },
    { required_members: 1e9 },
    { category_id: 999 },
    { entry_fee: 200 },
  ]) {
    expect(create(wrongChoice)).toHaveProperty('error');
  }
  // A refusal must leave nothing behind: no charge here, and no squad in the list below.
  expect(cash(ANNE)).toBe(before);
  expect(server.ask(ANNE, '/api/squads')).toEqual({ success: true, squads: [] });
  expect(join(ANNE, 'SQ-00000000')).toHaveProperty('error');
  // A fee below one and a squad of ten are both accepted.
  const { squad_id } = create({ entry_fee: 0.5, required_members: 10, category_id: 5 });
  // The spaces around the name must be gone when it is saved.
  const group = { group_name: ' Quiz Night Crew ' };
  const path = '/squad/:id/save-group';
  expect(server.ask(ANNE, path, group, { id: String(squad_id) })).toMatchObject({
    group_name: 'Quiz Night Crew',
  });
  // Ben isn't in this squad, so he can't name it.
  expect(server.ask(BEN, path, group, { id: String(squad_id) })).toHaveProperty('error');
  expect(records(server.ask(ANNE, '/api/squads').squads)[0]).toMatchObject({
    id: squad_id,
    name: 'Quiz Night Crew',
    entry_fee: 0.5,
  });
});

test('joining fifty times at once takes one entry fee and one place', async () => {
  // Uses a real server, so that the calls arrive at the same time. Port 0 lets the system choose a
  // free one.
  const local = await startLocalServer({ port: 0, print: () => {} });
  try {
    // This server has a world of its own, without the top-ups from beforeEach, so `cash` gets the
    // world as an argument.
    const { world } = local;
    addCash(world, ANNE, 'deposit', 10_000, 'Top-up');
    // Ben can afford ten entries. If he had money for just one, a second charge would fail and the
    // test would not notice the attempt.
    addCash(world, BEN, 'deposit', 50_000, 'Top-up');
    const [anne, ben] = await Promise.all([signInAs(local, 'member'), signInAs(local, 'friend')]);
    const squad = await anne('/squad/create/submit', { entry_fee: 50, required_members: 10 });
    const before = cash(BEN, world);
    const path = `/squad/join/${squad.invite_code}/submit`;
    // All fifty calls are sent before any reply is awaited.
    const replies = await Promise.all(Array.from({ length: 50 }, () => ben(path)));
    expect(replies.every((reply) => record(reply).squad_id === squad.squad_id)).toBe(true);
    expect(cash(BEN, world)).toBe(before - 5_000);
    // One fee from Anne and one from Ben.
    expect(balance(world, `pot ${squad.squad_id}`)).toBe(10_000);
  } finally {
    // Runs even if a check fails, so that the server doesn't stay open after the test.
    await local.stop();
  }
});
