/** @jest-environment node */

import { potOf } from '@/local-server/areas/wallet';
import type { Account } from '@/local-server/kernel/world';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import type { Show } from './show';

/**
 * HOST must be the id of the account that planEvening picks as the host.
 */
const [ANNE, BEN, HOST] = [11, 12, 13];

let server: ReturnType<typeof quietWorld>;
let show: Show;

// The list request comes before the search for the evening show. The variable refers to the show
// in the world's state, not a copy, so tests see its changes and can edit it directly.
beforeEach(() => {
  server = quietWorld();
  server.ask(ANNE, '/api/live/list');
  show = server.world.state.liveShows.find(({ hostId }) => hostId === HOST) as Show;
  // Without bots, only members can win.
  show.seats = [];
});

const callShow = (id: number, path: string, params = {}, target = show) =>
  server.ask(id, path, params, { id: String(target.id) });
const status = (id: number, one = show) => callShow(id, '/api/live/:id/status', {}, one);
const succeeded = { success: true };

/**
 * A wrong choice is the option after the right one, wrapping at the end: with four options, 2
 * gives 3 and 4 gives 1.
 */
function answer(id: number, index: number, isRight: boolean, target = show) {
  const { id: question_id, right, answers: options } = target.asked[index] as Show['asked'][0];
  const choice = isRight ? right : (right % options.length) + 1;
  return callShow(id, '/live/:id/answer', { question_id, answer: 'abcd'[choice - 1] }, target);
}

test('two members play a quiz led by its host, and the first places are paid once', () => {
  expect(callShow(ANNE, '/live/:id/host/start')).toHaveProperty('error');
  for (const id of [ANNE, BEN]) expect(callShow(id, '/live/:id/join')).toEqual(succeeded);
  expect(callShow(HOST, '/live/:id/join')).toHaveProperty('error');
  expect(callShow(HOST, '/live/:id/host/start')).toEqual(succeeded);
  // Four seconds are more than the three that must pass before the host can move on, and still
  // within the time to answer.
  server.pass(4_000);

  const question = record(status(ANNE).current_question);
  expect(question).toMatchObject({ index: 0, total: 10, text: show.asked[0]?.text });
  expect(status(BEN).current_question).toEqual(question);
  // The right answer must not reach players while they can still answer.
  expect(JSON.stringify(status(BEN))).not.toContain('right');

  expect(answer(BEN, 0, false)).toMatchObject({ is_correct: false, total_score: 0 });
  // Only the first answer counts.
  expect(answer(BEN, 0, true)).toMatchObject({ is_correct: false, total_score: 0 });
  expect(answer(ANNE, 0, true)).toMatchObject({ is_correct: true, points_earned: 10 });
  expect(status(ANNE)).toMatchObject({ my_score: 10, my_answer: { is_correct: true } });

  // Ben is a player, not the host, so he can't move the quiz on.
  expect(callShow(BEN, '/live/:id/host/next')).toHaveProperty('error');
  expect(callShow(HOST, '/live/:id/host/next')).toEqual(succeeded);
  // A second tap doesn't skip a question.
  expect(callShow(HOST, '/live/:id/host/next')).toHaveProperty('error');
  // The first question is over, but Anne's answer to it was saved, so repeating the call returns
  // that result instead of a refusal.
  expect(answer(ANNE, 0, true)).toMatchObject({ is_correct: true });
  expect(status(ANNE)).toMatchObject({ current_question_index: 1 });
  // The saved answer belongs to the previous question, so it must not appear with the new one.
  expect(status(ANNE)).not.toHaveProperty('my_answer');
  // An answer is accepted up to 25 seconds after its question was shown, so 26 is just too late.
  // The show itself stays live.
  server.pass(26_000);
  expect(String(answer(BEN, 1, true).error)).toContain('time');

  const before = [ANNE, BEN].map((id) => potOf(server.world, id, 'pool'));
  expect(callShow(HOST, '/live/:id/host/end')).toEqual(succeeded);
  expect(callShow(HOST, '/live/:id/host/end')).toHaveProperty('error');
  expect(status(BEN)).toMatchObject({ state: 'ended', my_score: 0 });
  expect(records(status(BEN).leaderboard).map(({ score }) => score)).toEqual([10, 0]);
  // A player without points wins nothing.
  const after = [ANNE, BEN].map((id) => potOf(server.world, id, 'pool'));
  // Anne gets the first prize of 500 cents. Ben is second, but his score of 0 keeps him from the
  // 300.
  expect(after.map((cents, index) => cents - Number(before[index]))).toEqual([500, 0]);
});

test('a show without a host runs automatically, and one whose host has left ends', () => {
  const names = (list: unknown) => records(list).map(({ name }) => name);
  expect(names(server.ask(ANNE, '/api/live/list').live_now)).toEqual(['Quick-Fire Live']);
  // Finds the running show, because planShows opens it before the one that starts next.
  const hostless = server.world.state.liveShows.find(({ hostId }) => !hostId) as Show;
  expect(callShow(ANNE, '/live/:id/join', {}, hostless)).toEqual(succeeded);
  expect(answer(ANNE, 0, true, hostless)).toMatchObject({ is_correct: true });
  // One full turn: 20 seconds to answer and 5 more for phones that ask late. The world's clock
  // must start within the first turn for these checks to hold.
  server.pass(25_000);
  expect(status(ANNE, hostless)).toMatchObject({ current_question_index: 1, my_score: 10 });
  callShow(HOST, '/live/:id/host/start');
  // Longer than both limits: ten questions of 25 seconds take just over four minutes, and a show
  // with a host ends after 15 minutes without a new question.
  server.pass(16 * 60_000);
  expect(status(ANNE, hostless)).toMatchObject({ state: 'ended', my_score: 10 });
  expect(status(ANNE)).toMatchObject({ state: 'ended' });
  expect(callShow(ANNE, '/live/:id/join')).toHaveProperty('error');
  expect(server.ask(ANNE, '/api/live/:id/status', {}, { id: '7' })).toEqual({ state: 'not_found' });
});

test('the host of each evening show is notified once, with a link to the controls', () => {
  const calls = () =>
    server.world.state.notifications.list.filter(
      ({ url }) => url === `/live-quiz-host?quizId=${show.id}`,
    );
  // Moves the clock to a given time, then asks twice, so that a notification sent on each request
  // would show up as a duplicate.
  const goTo = (ms: number) => {
    server.pass(ms - server.world.now());
    for (const _ of [1, 2]) server.ask(ANNE, '/api/live/list');
  };
  // The host is notified from ten minutes before the start, so eleven is too early and nine is in
  // time.
  goTo(show.startsAt - 11 * 60_000);
  expect(calls()).toEqual([]);
  goTo(show.startsAt - 9 * 60_000);
  expect(calls()).toMatchObject([{ userId: HOST }]);
  // The host did not come, so the show moves to the next day.
  goTo(show.startsAt + 61 * 60_000);
  expect(calls()).toHaveLength(1);
  // The start time is read again here and is now that of the next evening, for which the host
  // hasn't been notified yet.
  goTo(show.startsAt);
  expect(calls()).toHaveLength(2);
});

test('evening shows go on if the host changes their email address, and stop if nobody can host them', () => {
  const { accounts, liveShows } = server.world.state;
  const host = accounts.accounts.find(({ id }) => id === HOST) as Account;
  // Ends the evening show and removes all others, so each call begins with one ended show. The
  // request then plans a new one if it can: a count of 2 means it did, and 1 means only the ended
  // show is left.
  const countEvenings = () => {
    show.endedAt = server.world.now();
    server.world.state.liveShows = liveShows.filter((one) => one === show);
    server.ask(ANNE, '/api/live/list');
    return server.world.state.liveShows.filter(({ hostId }) => hostId === HOST).length;
  };
  host.email = 'achieng@example.com';
  expect(countEvenings()).toBe(2);
  // The host is found by this flag, not by email address, so clearing it leaves nobody to host.
  host.isSystem = false;
  expect(countEvenings()).toBe(1);
});
