/** @jest-environment node */
import { record, records } from '../../../utils/json';
import { quietWorld } from '../../testWorld';
import { balance } from '../money';
import { addCash } from '../wallet';

const [ANNE, BEN, EVE] = [11, 12, 14];
const MINUTE = 60_000;

let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  server = quietWorld();
  for (const id of [ANNE, BEN]) addCash(server.world, id, 'deposit', 10_000, 'Top-up');
});

const cash = () =>
  [ANNE, BEN].flatMap((id) => [
    balance(server.world, `cash deposit ${id}`),
    balance(server.world, `cash pool ${id}`),
  ]);
const list = (id: number) => server.ask(id, '/api/battles/list');
const act = (id: number, verb: string, battle_id: number) =>
  server.ask(id, `/api/battles/${verb}`, { battle_id });
const detail = (id: number, battle: number) => record(act(id, 'detail', battle).battle);

function challenge(more: object = {}): number {
  const asked = { category_id: 1, wager_amount: 10, ...more };
  return Number(server.ask(ANNE, '/api/battles/create', asked).battle_id);
}

test.each([
  [[7, 4], [-1_000, 1_800, -1_000, 0], { result: 'challenger_win', winner_id: ANNE }],
  [[3, 9], [-1_000, 0, -1_000, 1_800], { result: 'opponent_win', winner_id: BEN }],
  [[5, 5], [0, 0, 0, 0], { result: 'tie', winner_id: null }],
])('a battle that ends %j pays once, and both are told the same', (scores, moved, result) => {
  const before = cash();
  const id = challenge();
  expect(detail(ANNE, id)).toMatchObject({ state: 'pending', opponent_name: '' });
  expect(cash()).toEqual(before);
  expect(records(list(BEN).pending_received).map((one) => one.id)).toContain(id);
  expect(act(BEN, 'accept', id)).toEqual({ success: true });
  expect(act(BEN, 'accept', id)).toEqual({ success: true });
  expect(detail(BEN, id)).toMatchObject({ state: 'in_progress' });
  expect(detail(BEN, id)).not.toHaveProperty('challenger_score');
  const battle = server.world.state.battles.list.find((one) => one.id === id);
  Object.assign(battle ?? {}, { scores });

  server.pass(2 * MINUTE);
  expect(detail(ANNE, id)).toMatchObject({ state: 'completed', ...result });
  expect(detail(BEN, id)).toEqual(detail(ANNE, id));
  expect(cash().map((now, at) => now - Number(before[at]))).toEqual(moved);
  expect(balance(server.world, `pot ${id}`)).toBe(0);
  const [news] = records(server.ask(ANNE, '/notifications/dropdown').notifications);
  expect(news).toMatchObject({ url: '/battles' });
});

test('somebody takes up what nobody answers, and no third member gets near it', () => {
  const id = challenge();
  for (const verb of ['detail', 'accept', 'decline'])
    expect(act(EVE, verb, id)).toHaveProperty('error');
  expect(act(ANNE, 'accept', id)).toHaveProperty('error');
  expect(act(BEN, 'decline', id)).toEqual({ success: true });
  server.pass(MINUTE);
  expect(detail(ANNE, id)).toMatchObject({ state: 'in_progress' });
  expect(act(BEN, 'accept', id)).toHaveProperty('error');
  server.pass(2 * MINUTE);
  expect(detail(ANNE, id)).toMatchObject({ state: 'completed' });
  expect(balance(server.world, `pot ${id}`)).toBe(0);
});

test.each([
  ['declined', () => act(BEN, 'decline', challenge({ opponent_id: BEN }))],
  [
    'left unanswered for a day',
    () => [challenge({ opponent_id: BEN }), server.pass(1_440 * MINUTE)],
  ],
])('a challenge to one member costs nothing when it is %s', (_, end) => {
  const before = cash();
  end();
  expect(list(ANNE).active).toEqual([]);
  expect(cash()).toEqual(before);
});

test('who takes no challenges gets none, not even from the service’s own players', () => {
  server.ask(BEN, '/settings/privacy', { challenge_invites: false });
  const { sessions } = server.world.state.accounts;
  for (const userId of [ANNE, BEN]) Object.assign(sessions, { [userId]: { userId } });
  server.pass(6 * 60 * MINUTE);
  expect(records(list(ANNE).pending_received)).not.toEqual([]);
  expect(records(list(BEN).pending_received)).toEqual([]);
});

test('nobody battles with money that they don’t have, or for a fee that is not on offer', () => {
  const before = cash();
  for (const wager_amount of [-10, 0.005, 11, 1e9]) expect(challenge({ wager_amount })).toBeNaN();
  const [id, other] = [challenge({ wager_amount: 100 }), challenge({ wager_amount: 100 })];
  addCash(server.world, BEN, 'deposit', -(before[2] ?? 0), 'Spent');
  expect(String(act(BEN, 'accept', id).error)).toContain('not enough money');
  expect(detail(ANNE, id)).toMatchObject({ state: 'pending' });

  addCash(server.world, BEN, 'deposit', 20_000, 'Top-up');
  expect(act(BEN, 'accept', id)).toEqual({ success: true });
  // The money for the second one went into the first.
  expect(act(BEN, 'accept', other)).toHaveProperty('error');
  expect(records(list(ANNE).active).map((one) => one.id)).toEqual([id]);
  expect(challenge({ wager_amount: 100 })).toBeNaN();
});

test('a challenge still finds the other player after they changed their address', () => {
  const ben = server.world.state.accounts.accounts.find(({ id }) => id === BEN);
  Object.assign(ben ?? {}, { email: 'ben@example.com' });
  const id = challenge();
  expect(records(list(BEN).pending_received).map((one) => one.id)).toContain(id);
});
