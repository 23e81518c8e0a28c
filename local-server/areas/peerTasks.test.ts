/** @jest-environment node */
import { record, records, type Wire } from '../../utils/json';
import { quietWorld } from '../testWorld';
import { balance, type Purse } from './money';

const [POSTER, HELPER, OTHER] = [11, 12, 103];

let server: ReturnType<typeof quietWorld>;

beforeEach(() => {
  server = quietWorld();
});

const ask = (userId: number, path: string, params: Wire = {}, id = 0): Wire =>
  server.ask(userId, path, params, { id: String(id) });

const act = (userId: number, action: string, id: number, params: Wire = {}) =>
  ask(userId, `/community-tasks/:id/${action}`, params, id);

const stateFor = (userId: number, id: number) =>
  record(ask(userId, '/api/community-tasks/:id/detail', {}, id).task);

const coins = (purse: Purse) => balance(server.world, purse);

function post(coin_reward: number): Wire {
  const task = { name: 'Read my letter', description: 'One page', task_type: 'other' };
  return ask(POSTER, '/community-tasks/create', { ...task, coin_reward });
}

test('coins are held from the posting on and go to whoever helped', () => {
  const [own, theirs] = [coins('coins 11'), coins('coins 12')];
  expect(post(own + 1).error).toBeTruthy();
  expect(post(9).error).toBeTruthy();
  const id = Number(post(100).task_id);
  expect(coins('coins 11')).toBe(own - 100);
  expect(coins(`reward ${id}`)).toBe(100);

  expect(act(POSTER, 'apply', id).error).toBeTruthy();
  expect(act(HELPER, 'apply', id)).toEqual({ success: true });
  expect(act(HELPER, 'apply', id).error).toBeTruthy();
  server.pass(90_000);
  expect(stateFor(HELPER, id)).toMatchObject({ state: 'submitted', is_helper: true });
  expect(ask(HELPER, '/api/community-tasks/:id/detail', {}, id).applications).toEqual([]);
  expect(records(ask(POSTER, '/api/community-tasks/:id/detail', {}, id).applications)).toHaveLength(
    1,
  );

  for (const userId of [HELPER, OTHER]) {
    expect(act(userId, 'approve', id).error).toBeTruthy();
  }
  expect(act(POSTER, 'cancel', id).error).toBeTruthy();
  expect(act(POSTER, 'approve', id)).toEqual({ success: true });
  expect(act(POSTER, 'approve', id).error).toBeTruthy();
  expect([coins(`reward ${id}`), coins('coins 12')]).toEqual([0, theirs + 100]);
});

test('a cancelled task gives the coins back, a disputed one keeps them', () => {
  const before = coins('coins 11');
  const [cancelled, disputed] = [Number(post(50).task_id), Number(post(30).task_id)];
  expect(act(OTHER, 'cancel', cancelled).error).toBeTruthy();
  expect(act(POSTER, 'cancel', cancelled)).toEqual({ success: true });
  expect(act(POSTER, 'cancel', cancelled).error).toBeTruthy();
  expect(coins('coins 11')).toBe(before - 30);

  act(HELPER, 'apply', disputed);
  server.pass(60_000);
  expect(act(OTHER, 'dispute', disputed, { reason: 'x' }).error).toBeTruthy();
  expect(act(HELPER, 'dispute', disputed, { reason: 'Nobody answers' })).toEqual({ success: true });
  server.pass(90_000);
  expect(stateFor(POSTER, disputed)).toMatchObject({ state: 'disputed', escrow_state: 'held' });
  expect(act(POSTER, 'approve', disputed).error).toBeTruthy();
  expect(coins(`reward ${disputed}`)).toBe(30);
});
