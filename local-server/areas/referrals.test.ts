/** @jest-environment node */

import { quietWorld } from '@/local-server/testWorld';
import { records } from '@/utils/json';
import { openAccount } from './accounts';
import { balanceOf } from './diamonds';
import { openContest } from './pools/contest';
import { type Invite, invitesOf, joinByCode, payReward } from './referrals';
import { addCash } from './wallet';

/**
 * Member ids from the sample data. Anne is the inviter in these tests, and her code is the one in
 * `addNewcomer`.
 */
const [ANNE, EVE] = [11, 14];
const HOUR = 3_600_000;
/**
 * The type and bucket that `payReward` gives its entries, joined by a space as in `countRewards`.
 */
const REWARD_TYPE = 'earn_referral promo';

let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  // A new world for each test, so rewards and invites from one test can't change the figures of
  // the next.
  server = quietWorld();
});

/**
 * The whole Gold balance, including what clips bring, unlike `countRewards`.
 */
const gold = (id: number) => balanceOf(server.world, id).promo;
/** Returns only the Gold for inviting friends. Clips bring Gold too. */
const countRewards = (id: number) =>
  server.world.state.diamonds.entries
    .filter(({ userId, type, bucket }) => userId === id && `${type} ${bucket}` === REWARD_TYPE)
    .reduce((total, { amount }) => total + amount, 0);

function addNewcomer(): number {
  const { id } = openAccount(server.world, { name: 'Zuri' });
  // The code is in lower case on purpose of the lookup, which turns it into capitals before
  // comparing.
  joinByCode(server.world, 'karibu11', id);
  return id;
}

test('a round without an answer brings no referral reward', () => {
  // One newcomer plays all three rounds, so the amounts are running totals. An empty round and one
  // with `answer_id` 0 bring nothing, and the first real answer brings 50 to each side.
  const id = addNewcomer();
  const before = countRewards(ANNE);
  for (const [answers, paid] of [
    [[], 0],
    [[{ question_id: 1, answer_id: 0 }], 0],
    [[{ question_id: 1, answer_id: 1 }], 50],
  ] as const) {
    const { attempt_id } = server.ask(id, '/api/mobile/quiz/start', { category_code: 'general' });
    server.ask(id, '/api/mobile/quiz/submit', { attempt_id, answers });
    // Submitting doesn't pay by itself. The reward comes from `catchUp` in the referrals area, so
    // the tests make another request before they count.
    server.ask(ANNE, '/affiliate/stats');
    expect([countRewards(ANNE) - before, countRewards(id)]).toEqual([paid, paid]);
  }
});

test('a finished diamond quiz rewards both members', () => {
  const id = addNewcomer();
  const before = countRewards(ANNE);
  const submit = (answers: object[]) => {
    const { attempt_id } = server.ask(id, '/api/v1/community/quiz/start', { category_id: 1 });
    server.ask(id, '/api/v1/community/quiz/submit', { attempt_id, answers });
    server.ask(ANNE, '/affiliate/stats');
    return countRewards(ANNE) - before;
  };
  // The empty quiz has to come first, because an invite is paid only once and a later check for 0
  // would fail.
  expect(submit([])).toBe(0);
  expect(submit([{ question_id: 1, answer_id: 1 }])).toBe(50);
});

test('playing the friend quiz whose link brought the new member rewards both', () => {
  const id = addNewcomer();
  const before = countRewards(ANNE);
  const submission = { player_name: 'Zuri', answers: [1] };
  // The last argument fills `:token` in the path, and the submission is the body.
  server.ask(id, '/friend-quiz/:token/submit', submission, { token: 'githeri' });
  server.ask(ANNE, '/affiliate/stats');
  expect([countRewards(ANNE) - before, countRewards(id)]).toEqual([50, 50]);
});

test('the studio shows the Gold for each step of an invited friend once, like the wallet', () => {
  const before = gold(ANNE);
  const stats = () => server.ask(ANNE, '/api/studio/stats');
  const id = addNewcomer();
  expect(stats()).toMatchObject({ funnel_signups: 1, funnel_solo_tests: 0, gold: 11 });
  // Gives the newcomer money for the entry fees of the two rounds below.
  addCash(server.world, id, 'deposit', 500, 'M-Pesa top-up');
  // The second round has to leave every figure unchanged, which shows that a step is paid only
  // once.
  for (const _ of [1, 2]) {
    const paidRound = { category_code: 'general', entry_fee: 0.5 };
    const { attempt_id } = server.ask(id, '/api/mobile/quiz/start', paidRound);
    server.ask(id, '/api/mobile/quiz/submit', { attempt_id, answers: [] });
    expect(stats()).toMatchObject({
      gold: 13,
      funnel_solo_tests: 1,
      funnel_paid: { site_visits: 1, signups: 10, solo_tests: 2 },
    });
  }
  // 13 is 1 for the visit, 10 for joining and 2 for the first round. The rounds have no answers,
  // so the referral reward of 50 isn't part of it.
  expect(gold(ANNE) - before).toBe(13);
});

test('the notification and the list show the reward that the wallet receives', () => {
  const id = addNewcomer();
  const lastInvite = () => records(server.ask(ANNE, '/affiliate/stats').invited).at(-1);
  expect(lastInvite()).toMatchObject({ state: 'Joined' });
  // Called directly, without a round. It sets `paidAt`, so later requests don't pay this invite
  // again.
  payReward(server.world, invitesOf(server.world, ANNE).at(-1) as Invite);
  for (const userId of [ANNE, id]) {
    const { notifications } = server.ask(userId, '/notifications/dropdown');
    // Matches both texts, the inviter's and the newcomer's, since each names the same amount.
    const message = expect.stringMatching(/ 50 Gold\b/);
    expect(notifications).toContainEqual(expect.objectContaining({ message }));
  }
  expect(lastInvite()).toMatchObject({ state: 'Paid', reward: '+50 ◇' });
});

test('a pool counts as a first round too, once it is over', () => {
  const { world } = server;
  const id = addNewcomer();
  const before = countRewards(ANNE);
  const pool = openContest(world, { name: 'Free', fee: 0, startsAt: world.now() });
  server.ask(id, '/api/pool/join', { pool_id: pool.id });
  const question_id = pool.asked[0]?.id;
  const params = { question_id, answer_id: 1 };
  server.ask(id, '/api/pool/sync-answer/:id', params, { id: String(pool.id) });
  server.ask(ANNE, '/affiliate/stats');
  // The answer is in, but `hasPlayed` ignores a pool until it is over, so nothing has been paid
  // yet.
  expect(countRewards(ANNE)).toBe(before);
  server.pass(HOUR);
  // Anne already had three paid invites in the sample data, and the newcomer makes four.
  expect(server.ask(ANNE, '/affiliate/stats')).toMatchObject({ signup_count: 4, tested_count: 4 });
  expect(countRewards(ANNE)).toBe(before + 50);
});

test('tournaments without players bring no higher host level', () => {
  const params = { category_id: 1, difficulty: 'mixed', format: 'single_elim', max_players: 8 };
  // Six free tournaments that nobody joins, so hosting alone has to leave the points at 0.
  for (let index = 0; index < 6; index += 1) {
    server.ask(EVE, '/tournament/create/submit', { ...params, name: `Cup ${index}`, entry_fee: 0 });
  }
  const dashboard = server.ask(EVE, '/api/mobile/ambassador/dashboard');
  expect(dashboard).toMatchObject({ hosting_xp: 0, host_level: 'newcomer' });
});
