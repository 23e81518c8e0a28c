/** @jest-environment node */

import { DAY, endOfDay } from '@/local-server/kernel/days';
import { quietWorld } from '@/local-server/testWorld';
import { records } from '@/utils/json';
import { potOf } from './wallet';

const [ANNE, BEN] = [11, 12];

let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  // A new world for each test keeps prizes and finished games from carrying over.
  server = quietWorld();
});

const progress = () => server.ask(ANNE, '/gift-box/progress');
const pending = () => records(server.ask(ANNE, '/gift-box/pending').boxes);
/**
 * The routes take the box from the id in the path, which is text there, hence String.
 */
const call = (action: 'open' | 'claim', id: unknown, userId = ANNE) =>
  server.ask(userId, `/gift-box/${action}/:id`, { position: 0 }, { id: String(id) });

test('a gift box gives one prize, however often it is opened and claimed', () => {
  const id = progress().pending_box_id;
  const before = potOf(server.world, ANNE, 'pool');
  expect(call('claim', id).error).toMatch(/Open/);
  // Boxes are looked up among the caller's own, so another member's box counts as not found.
  expect(call('open', id, BEN).error).toMatch(/not found/);

  const box = call('open', id);
  expect(box).toMatchObject({ reward: { name: `$${Number(box.prize).toFixed(2)}` } });
  expect(call('open', id)).toEqual(box);
  expect(potOf(server.world, ANNE, 'pool')).toBe(before);
  // Twice the 30 days that a box lasts. An opened box stays listed, without an expiry time,
  // because its prize is already drawn.
  server.pass(60 * DAY);
  expect(pending()).toEqual([{ id }]);

  for (const _ of [1, 2]) expect(call('claim', id)).toEqual({ success: true });
  // The second claim also reports success but adds nothing. Prizes are in dollars and the pot is
  // in cents.
  expect(potOf(server.world, ANNE, 'pool')).toBe(before + Number(box.prize) * 100);
  expect(call('open', id).error).toMatch(/already/);
  expect(pending()).toEqual([]);
  expect(progress()).toMatchObject({ total_won: box.prize, has_pending_box: false });
});

test('five games with answers fill a box, which expires if nobody opens it', () => {
  const { current, total_earned: earned } = progress();
  const session = { userId: ANNE, seenAt: server.world.now() };
  // The area's catch-up fills boxes only for members with a session. Without this one, the
  // notification below wouldn't arrive before Anne's next look at her boxes.
  Object.assign(server.world.state.accounts.sessions, { anne: session });
  const news = () =>
    records(server.ask(ANNE, '/notifications/dropdown').notifications).filter(
      ({ url, title }) => url === '/gifts' && title === 'A gift box is ready to open',
    );
  const before = news().length;
  const finish = (answers: object[]) => {
    const { attempt_id } = server.ask(ANNE, '/api/mobile/quiz/start', { category_code: 'food' });
    // A game that has started but isn't submitted must not count yet.
    expect(progress().total_earned).toBe(earned);
    server.ask(ANNE, '/api/mobile/quiz/submit', { attempt_id, answers });
  };
  // Games without answers don't count, so five of them leave the progress unchanged.
  for (let played = 0; played < 5; played += 1) finish([]);
  expect(progress()).toMatchObject({ current, total_earned: earned });
  // Plays only what is missing: from a progress of 2, three more games fill the box.
  for (let played = Number(current); played < 5; played += 1) {
    finish([{ question_id: 1, answer_id: 1 }]);
  }
  // Members are notified even if they never look at their gift boxes.
  expect(news()).toHaveLength(before + 1);
  expect(progress()).toMatchObject({ current: 0, total_earned: Number(earned) + 1 });
  // Asking for the progress checks for full boxes again, which must not give or announce the same
  // box twice.
  expect(news()).toHaveLength(before + 1);
  const id = pending().at(-1)?.id;
  const now = server.world.now();
  // Stops one minute before the box expires, so the two minutes added below end one minute after
  // it.
  server.pass(endOfDay(now + 30 * DAY) - 60_000 - now);
  // Midnight in Kenya, in UTC.
  const expires_at = expect.stringMatching(/ 20:59:59$/);
  expect(pending()).toContainEqual({ id, expires_at });
  server.pass(120_000);
  expect(pending()).toEqual([]);
  expect(call('open', id).error).toMatch(/expired/);
});
