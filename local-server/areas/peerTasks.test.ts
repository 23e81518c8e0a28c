/** @jest-environment node */
import { record, records, type Wire } from '../../utils/json';
import { quietWorld } from '../testWorld';
import { addDiamonds, sum } from './diamonds';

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

const diamonds = (userId: number) => sum(server.world, userId, 'earned');

function post(coin_reward: number): Wire {
  const task = { name: 'Read my letter', description: 'One page', task_type: 'other' };
  return ask(POSTER, '/community-tasks/create', { ...task, coin_reward });
}

test('diamonds are held from the posting on and go to whoever helped', () => {
  const [own, theirs] = [diamonds(POSTER), diamonds(HELPER)];
  // Gold stands in the header's sum too, and pays for none.
  addDiamonds(server.world, POSTER, 500, 'Test', { bucket: 'promo' });
  expect(post(own + 1).error).toContain('Diamonds');
  expect(post(9).error).toBeTruthy();
  const id = Number(post(100).task_id);
  expect(diamonds(POSTER)).toBe(own - 100);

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
  expect([diamonds(POSTER), diamonds(HELPER)]).toEqual([own - 100, theirs + 100]);
});

test('a cancelled task gives the diamonds back, a disputed one keeps them', () => {
  const before = diamonds(POSTER);
  const [cancelled, disputed] = [Number(post(50).task_id), Number(post(30).task_id)];
  expect(act(OTHER, 'cancel', cancelled).error).toBeTruthy();
  expect(act(POSTER, 'cancel', cancelled)).toEqual({ success: true });
  expect(act(POSTER, 'cancel', cancelled).error).toBeTruthy();
  expect(diamonds(POSTER)).toBe(before - 30);

  act(HELPER, 'apply', disputed);
  server.pass(60_000);
  expect(act(OTHER, 'dispute', disputed, { reason: 'x' }).error).toBeTruthy();
  expect(act(HELPER, 'dispute', disputed, { reason: 'Nobody answers' })).toEqual({ success: true });
  server.pass(90_000);
  expect(stateFor(POSTER, disputed)).toMatchObject({ state: 'disputed', escrow_state: 'held' });
  expect(act(POSTER, 'approve', disputed).error).toBeTruthy();
  expect(diamonds(POSTER)).toBe(before - 30);
});
