/** @jest-environment node */

import { DAY } from '@/local-server/kernel/days';
import { quietWorld } from '@/local-server/testWorld';
import { record, records, type Wire } from '@/utils/json';
import { accountById } from './accounts';
import { addDiamonds, bucketBalance } from './diamonds';

/**
 * `OTHER` is an outsider in most tests, but the last test relies on this account acting by itself
 * as a bot.
 */
const [POSTER, HELPER, OTHER, STAFF] = [11, 12, 103, 13];

let server: ReturnType<typeof quietWorld>;

beforeEach(() => {
  server = quietWorld();
});

/**
 * The default `id` of 0 is for paths that have no `:id` in them.
 */
const ask = (userId: number, path: string, params: Wire = {}, id = 0): Wire =>
  server.ask(userId, path, params, { id: String(id) });

const act = (userId: number, action: string, id: number, params: Wire = {}) =>
  ask(userId, `/community-tasks/:id/${action}`, params, id);

const taskFor = (userId: number, id: number) =>
  record(ask(userId, '/api/community-tasks/:id/detail', {}, id).task);

/**
 * Counts the earned bucket alone, so diamonds added to the promo bucket don't show up here.
 */
const diamonds = (userId: number) => bucketBalance(server.world, userId, 'earned');

function postTask(coin_reward: number): Wire {
  const task = { name: 'Read my letter', description: 'One page', task_type: 'other' };
  return ask(POSTER, '/community-tasks/create', { ...task, coin_reward });
}

test('diamonds are held when a task is posted, and go to the helper', () => {
  // Later amounts are compared with these starting balances, so the test doesn't depend on what
  // the accounts are seeded with.
  const [posterHad, helperHad] = [diamonds(POSTER), diamonds(HELPER)];
  // Gold is part of the sum in the header, but can't pay for tasks.
  addDiamonds(server.world, POSTER, 500, 'Test', { bucket: 'promo' });
  // With the 500 promo diamonds the poster would have enough for this, so the refusal shows that
  // only earned ones count.
  expect(postTask(posterHad + 1).error).toContain('Diamonds');
  expect(postTask(9).error).toBeTruthy();
  const id = Number(postTask(100).task_id);
  // The reward leaves the poster's balance on posting, before anybody has applied.
  expect(diamonds(POSTER)).toBe(posterHad - 100);

  expect(act(POSTER, 'apply', id).error).toBeTruthy();
  expect(act(HELPER, 'apply', id)).toEqual({ success: true });
  expect(act(HELPER, 'apply', id).error).toBeTruthy();
  // No request accepts the application. The passing of time is enough for the helper to get the
  // task.
  server.pass(90_000);
  // Only the poster can say when a helper who is a member has finished.
  expect(taskFor(HELPER, id)).toMatchObject({ state: 'in_progress', is_helper: true });
  const url = `/community-task-detail?taskId=${id}`;
  expect(server.world.state.notifications.list.slice(-2)).toMatchObject([
    { userId: HELPER, title: 'The task is yours', body: '“Read my letter”', url },
    { userId: POSTER, title: expect.stringContaining('is your helper now'), url },
  ]);
  // The helper sees an empty list of applications, while the poster sees the one that was made.
  expect(ask(HELPER, '/api/community-tasks/:id/detail', {}, id).applications).toEqual([]);
  expect(records(ask(POSTER, '/api/community-tasks/:id/detail', {}, id).applications)).toHaveLength(
    1,
  );

  for (const userId of [HELPER, OTHER]) {
    expect(act(userId, 'approve', id).error).toBeTruthy();
  }
  // Once a helper has the task, the poster can no longer take the diamonds back by cancelling.
  expect(act(POSTER, 'cancel', id).error).toBeTruthy();
  expect(act(POSTER, 'approve', id)).toEqual({ success: true });
  // A second approval must fail, or the helper would be paid twice: 200 instead of 100.
  expect(act(POSTER, 'approve', id).error).toBeTruthy();
  expect([diamonds(POSTER), diamonds(HELPER)]).toEqual([posterHad - 100, helperHad + 100]);
});

test('the diamonds that a helper earned do not expire, even if the poster had to use them soon', () => {
  // These diamonds last 100 seconds, and the task is approved a day later, so they would be long
  // gone if they kept their first expiry.
  const expiry = { endsAt: server.world.now() + 100_000 };
  addDiamonds(server.world, POSTER, 100, 'From a friend', expiry);
  const before = diamonds(HELPER);
  const id = Number(postTask(100).task_id);
  act(HELPER, 'apply', id);
  server.pass(DAY);
  act(POSTER, 'approve', id);
  // Checks right after the approval and again four days later, so a new but short expiry would be
  // noticed too.
  for (const days of [0, 4]) {
    server.pass(days * DAY);
    // `diamonds` reads the state directly. A request goes first, so that the server can catch up
    // with the time that has passed.
    taskFor(HELPER, id);
    expect(diamonds(HELPER)).toBe(before + 100);
  }
});

test('a cancelled task gives the diamonds back', () => {
  const before = diamonds(POSTER);
  const id = Number(postTask(50).task_id);
  expect(act(OTHER, 'cancel', id).error).toBeTruthy();
  expect(act(POSTER, 'cancel', id)).toEqual({ success: true });
  expect(act(POSTER, 'cancel', id).error).toBeTruthy();
  expect(diamonds(POSTER)).toBe(before);
});

test('refunded diamonds can be used for as long as before', () => {
  // The diamonds have two days left when they are held. They are refunded on day three, past their
  // first expiry, and must get those two days again: all 100 are there at once, and none after two
  // more days.
  addDiamonds(server.world, POSTER, 100, 'From a friend', { endsAt: server.world.now() + 2 * DAY });
  const otherDiamonds = diamonds(POSTER) - 100;
  const id = Number(postTask(100).task_id);
  server.pass(3 * DAY);
  act(POSTER, 'cancel', id);
  for (const left of [100, 0]) {
    ask(POSTER, '/api/coin/wallet');
    expect(diamonds(POSTER)).toBe(otherDiamonds + left);
    server.pass(2 * DAY);
  }
});

describe('a disputed task', () => {
  const before = { [POSTER]: 0, [HELPER]: 0 };
  let id = 0;

  beforeEach(() => {
    // Measured before the task is posted, so a full refund counts as a gain of 0 and a paid task
    // as -31 for the poster.
    for (const userId of [POSTER, HELPER]) before[userId] = diamonds(userId);
    id = Number(postTask(31).task_id);
    act(HELPER, 'apply', id);
    server.pass(60_000);
  });

  // Finds a report by its exact reason, so each dispute that a test looks up needs words of its
  // own.
  const disputeOf = (reason: string) =>
    records(ask(STAFF, '/api/v1/admin/community/reports').reports).find(
      ({ details }) => details === reason,
    );

  const gains = () => [POSTER, HELPER].map((userId) => diamonds(userId) - (before[userId] ?? 0));

  // “actioned” sides with whoever opened the dispute and “dismissed” with the other member. If the
  // helper opened it and staff choose “actioned”, the 31 diamonds are released to the helper,
  // which gives gains of -31 and 31.
  test.each([
    [POSTER, 'actioned', 'refunded', [0, 0]],
    [POSTER, 'dismissed', 'released', [-31, 31]],
    [HELPER, 'actioned', 'released', [-31, 31]],
    [HELPER, 'dismissed', 'refunded', [0, 0]],
  ])(
    'opened by member %i waits until staff decide who gets the diamonds (%s)',
    (by, action, escrowState, expectedGains) => {
      expect(act(OTHER, 'dispute', id, { reason: 'x' }).error).toBeTruthy();
      expect(act(by, 'dispute', id, { reason: 'Nobody answers' })).toEqual({ success: true });
      // Time alone must not settle a dispute: after four days the diamonds are still held.
      server.pass(4 * DAY);
      expect(taskFor(POSTER, id)).toMatchObject({ state: 'disputed', escrow_state: 'held' });
      expect(act(POSTER, 'approve', id).error).toBeTruthy();
      const dispute = disputeOf('Nobody answers');
      expect(dispute?.reason).toMatch(/“Action taken” gives the diamonds to the reporter/);
      expect(dispute?.target).not.toContain('diamonds');
      const decision = { report_id: dispute?.id, action, note: 'Asked both.' };
      ask(STAFF, '/api/v1/admin/community/report/action', decision);
      expect(taskFor(POSTER, id)).toMatchObject({ escrow_state: escrowState });
      expect(gains()).toEqual(expectedGains);
      for (const userId of [POSTER, HELPER]) {
        const notices = server.world.state.notifications.list.filter(
          (notice) => notice.userId === userId && notice.title.includes('dispute'),
        );
        // Both members get the same number of notices, whoever opened the dispute and whoever won
        // it.
        expect(notices).toHaveLength(2);
      }
    },
  );

  test('is refunded if the helper deletes their account', () => {
    act(POSTER, 'dispute', id, { reason: 'Nothing came' });
    // Marks the account as deleted directly in the state. The refund then has to happen by the
    // time the next request is answered.
    Object.assign(accountById(server.world, HELPER) ?? {}, { deletedAt: server.world.now() });
    expect(taskFor(POSTER, id)).toMatchObject({ state: 'cancelled', escrow_state: 'refunded' });
    expect(gains()).toEqual([0, 0]);
    expect(disputeOf('Nothing came')).toBeUndefined();
  });

  test('cannot be decided by staff who are part of it', () => {
    // The task from `beforeEach` already has a helper, so staff need another one to apply for.
    const taskId = Number(postTask(31).task_id);
    act(STAFF, 'apply', taskId);
    server.pass(60_000);
    act(POSTER, 'dispute', taskId, { reason: 'Nothing came' });
    const { id: report_id } = record(disputeOf('Nothing came'));
    // The poster opened this dispute, so dismissing it would release the diamonds to the helper,
    // who is the same staff member.
    const decision = { report_id, action: 'dismissed', note: 'I did it.' };
    const reply = ask(STAFF, '/api/v1/admin/community/report/action', decision);
    expect(reply).toMatchObject({ error: 'own_dispute' });
    expect(taskFor(POSTER, taskId)).toMatchObject({ state: 'disputed' });
  });
});

test('bots submit their work, and pay members who have helped them', () => {
  const before = diamonds(HELPER);
  const id = Number(postTask(50).task_id);
  act(OTHER, 'apply', id);
  // This is a task that the bot itself posted, so both directions are tested at once: the bot
  // works for a member, and a member works for the bot.
  const botTask = server.world.state.peerTasks.find(({ posterId }) => posterId === OTHER);
  act(HELPER, 'apply', Number(botTask?.id));
  server.pass(10 * 60_000);
  // A bot hands in its work without a request, but the poster must still approve it.
  expect(taskFor(POSTER, id)).toMatchObject({ state: 'submitted' });
  expect(taskFor(HELPER, Number(botTask?.id))).toMatchObject({ state: 'completed' });
  // If the bot had no task, `Number(undefined)` would make the expected sum `NaN`, and the test
  // would fail rather than pass by accident.
  expect(diamonds(HELPER)).toBe(before + Number(botTask?.coins));
});
