/** @jest-environment node */
import { record, records } from '@/utils/json';
import { accountById } from './areas/accounts';
import { createGroup } from './areas/chat/conversations';
import { addDiamonds } from './areas/diamonds';
import type { Account } from './kernel/world';
import { quietWorld } from './testWorld';

/**
 * PEST makes the calls, and VICTIM is the one whose inbox and chats are counted.
 */
const [VICTIM, PEST] = [11, 12];
/**
 * Well above the limits of 10 and 20 that the tests expect. The limit for comments is 60, so that
 * test doubles it.
 */
const TIMES = 40;

let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  // A new world for each test, so that calls counted towards a limit in one test can't use it up
  // in the next.
  server = quietWorld();
});

const asPest = (path: string, params: object, pathParams = {}) =>
  server.ask(PEST, path, params, pathParams);

/** What one member can do to another for free, each time a little differently. */
const PRANKS: Record<string, (turn: number) => unknown> = {
  'challenges to a battle': () =>
    asPest('/api/battles/create', { category_id: 1, wager_amount: 0, opponent_id: VICTIM }),
  'challenges to a quiz': (turn) =>
    asPest('/api/friend-quiz/save', {
      title: `Quiz ${turn}`,
      questions: [{ topic: 'Science', stake: 'Free', friend: 'Wanjiku Kamau' }],
    }),
  'replies in a discussion': (turn) => {
    // Finds the discussion that the test starts as VICTIM before the pranks run.
    const discussion = server.world.state.discussions.find(({ userId }) => userId === VICTIM);
    return asPest('/discussion/reply', { thread_id: discussion?.id, body: `Hm ${turn}` });
  },
  'anonymous messages': (turn) =>
    asPest('/api/spills/:token/send', { message: `Boo ${turn}` }, { token: 'tell-wanjiku' }),
  'diamonds that are taken back': (turn) => {
    // A new key for each turn makes this a new transfer, not a repeat of the last one.
    const transfer = { idempotency_key: `${turn}`, amount: 5, recipient_id: VICTIM };
    const { id } = record(asPest('/api/v1/diamonds/send', transfer).transfer);
    return asPest('/api/v1/diamonds/cancel', { transfer_id: id });
  },
  'a new name for each follow': (turn) => {
    // The new name makes each turn differ, so a check for identical notifications would not be
    // enough to stop this.
    asPest('/api/v1/community/me/update', { first_name: `Otieno ${turn}` });
    return asPest('/follow/toggle', { user_id: VICTIM });
  },
};

test.each(Object.keys(PRANKS))('nobody can fill somebody’s inbox with %s', (name) => {
  const inbox = () =>
    server.world.state.notifications.list.filter(({ userId }) => userId === VICTIM).length;
  const { world } = server;
  addDiamonds(world, PEST, 5, 'Quizzes');
  server.ask(VICTIM, '/discussion/create', {
    title: 'Lunch',
    body: 'Where do you eat lunch?',
    tags: '',
  });
  // Counted after the setup, so that only what the pranks add is measured.
  const before = inbox();
  const replies = Array.from({ length: TIMES }, (_, turn) => PRANKS[name]?.(turn));
  // Without this, a prank that is refused from the start would pass the test without proving a
  // limit.
  expect(replies[0]).toHaveProperty('success', true);
  // An upper bound, not an exact count, since the pranks reach the inbox by different routes.
  expect(inbox() - before).toBeLessThanOrEqual(10);
});

test('nobody can fill somebody’s chats with new groups', () => {
  const { world } = server;
  const create = (title: string) =>
    createGroup(world, accountById(world, PEST) as Account, title, [VICTIM]);
  // Groups without a name are refused and must not use up the limit: after 40 of them, ten good
  // ones still succeed, and the eleventh is the first to hit it.
  for (let turn = 0; turn < TIMES; turn += 1) expect(() => create('')).toThrow('a name');
  for (let turn = 0; turn < 10; turn += 1) create(`Lunch ${turn}`);
  expect(() => create('Lunch again')).toThrow('Try again in an hour');
  // One millisecond more than an hour.
  server.pass(3_600_001);
  expect(() => create('Lunch again')).not.toThrow();
});

test.each([
  ['battle', '/api/battles/create', { wager_amount: 10 }, { wager_amount: 0 }],
  ['quiz', '/api/friend-quiz/save', { topic: 'Gossip' }, { topic: 'Science' }],
])(
  'only the challenges that a member gets count towards the limit: %s',
  (_, path, refusedTerms, freeTerms) => {
    // One body serves both routes: the terms stand at the top level, where a battle has its wager,
    // and in the question, where a quiz has its topic.
    const challenge = (terms: object) =>
      asPest(path, {
        category_id: 1,
        opponent_id: VICTIM,
        questions: [{ stake: 'Free', friend: 'Wanjiku Kamau', ...terms }],
        ...terms,
      });
    // If refused challenges counted, these 40 would use up the limit and the free one below would
    // fail.
    for (let turn = 0; turn < TIMES; turn += 1) {
      expect(challenge(refusedTerms)).toHaveProperty('error');
    }
    expect(challenge(freeTerms)).toHaveProperty('success', true);
  },
);

test('nobody can fill the inbox of a spill, whose maker can’t block them', () => {
  const messages = () => server.world.state.spills[0]?.messages.length ?? 0;
  const before = messages();
  for (let turn = 0; turn < TIMES; turn += 1) PRANKS['anonymous messages']?.(turn);
  // Of 40 messages, 20 are kept. The exact number also shows that the limit doesn't cut in too
  // early.
  expect(messages() - before).toBe(20);
  server.pass(3_600_000);
  expect(PRANKS['anonymous messages']?.(TIMES)).toEqual({ success: true });
});

test('nobody can write thousands of comments, which each reader would download', () => {
  const list = (path: string, params = {}) => record(server.ask(PEST, path, params));
  const [activity] = records(list('/feed/load', { filter: 'all' }).activities);
  const about = { activity_id: activity?.id };
  const before = records(list('/comment/list', about).comments).length;
  // 80 comments are tried, and 60 are kept.
  for (let turn = 0; turn < 2 * TIMES; turn += 1) asPest('/comment/add', { ...about, body: 'Hm' });
  expect(records(list('/comment/list', about).comments).length - before).toBe(60);
});

test('nobody can fill the queue of staff with reports, or phones with M-Pesa prompts', () => {
  // These are references to the live arrays, so `reports.length` and `prompts` below include what
  // the calls add.
  const { reports, prompts, accounts } = server.world.state;
  const before = reports.length;
  // Two reasons for each account give enough different reports to pass the limit without repeating
  // one.
  for (const { id } of accounts.accounts) {
    for (const kind of ['spam', 'fraud']) {
      asPest('/report/submit', { target_model: 'res.users', target_id: id, reason: kind });
    }
  }
  expect(reports.length - before).toBe(20);
  for (let turn = 0; turn < TIMES; turn += 1) {
    // The amounts run from 500 to 539, so no two requests are the same. The phone is typed in its
    // local form but stored with 254 in front, which is what the filter below looks for.
    asPest('/wallet/topup', { amount: 500 + turn, phone: '0712000111' });
  }
  expect(prompts.filter(({ phone }) => phone === '254712000111')).toHaveLength(20);
});
