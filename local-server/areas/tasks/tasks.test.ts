/*
 * Plays members and employers against a test server and checks the replies, the notices and every
 * cent that moves. Each test starts with a new world at a fixed time, and deadlines are reached by
 * moving its clock with server.pass. The helpers build on `ask`: `qualify` applies and answers the
 * quiz, then `submit` or `prove` hands in work, and the employer decides on the id they return.
 * That order is needed, as work can only be submitted from a place on the task, and microtasks
 * have to be unlocked first. Where a reply does not tell enough, the tests read world.state
 * directly.
 */
import { questionsIn } from '@/local-server/areas/badges/bank';
import { addDiamonds, balanceOf } from '@/local-server/areas/diamonds';
import { balance, movesOf, type Purse } from '@/local-server/areas/money';
import { profileOf } from '@/local-server/areas/people/members';
import { playRound } from '@/local-server/areas/rounds';
import { addCash } from '@/local-server/areas/wallet';
import { DAY, HOUR } from '@/local-server/kernel/days';
import { setPlain } from '@/local-server/kernel/plain';
import type { World } from '@/local-server/kernel/world';
import { quietWorld } from '@/local-server/testWorld';
import { number, record, records, text, type Wire } from '@/utils/json';
import { questionsFor } from './questions';

/**
 * The employer is SAVANNA from the seeds, who posted the three tasks below. The stranger is COAST,
 * another employer, so a refusal for them shows that having tasks of one’s own is not enough.
 */
const [MEMBER, FRIEND, EMPLOYER, STRANGER] = [11, 12, 15, 14];
/**
 * The last row of the seeds: $12.40 for a piece, tier L1 with a fee of 20 diamonds, and 48 hours
 * for the work. Many sums below rest on these numbers.
 */
const RECEIPTS = 3046;
/**
 * The only seeded task with `queues: true`, so passing its quiz leads to the queue even while
 * places are free.
 */
const FRUIT = 3045;
/**
 * A microtask for 10 cents whose employer has to review the proofs. Those of 3007 are paid without
 * anybody’s help.
 */
const HOURS = 3006;

let server: ReturnType<typeof quietWorld>;
let world: World;

// The fixed start is 9:00 UTC on 5 January, which is noon in Kenya. The dates expected in notices,
// such as “7 Jan, 12:00”, are counted from there.
beforeEach(() => {
  server = quietWorld(Date.UTC(2026, 0, 5, 9));
  ({ world } = server);
});

/**
 * Short paths belong to the task area: 'apply' becomes '/api/tasks/apply'. A path that starts with
 * a slash is sent as it is, for the wallet, the billing or the badges.
 */
const ask = (userId: number, path: string, params: Record<string, unknown> = {}): Wire =>
  server.ask(userId, path.startsWith('/') ? path : `/api/tasks/${path}`, params, {
    id: String(params.id),
  });

/** Answers the first `rightCount` questions correctly, and the others wrongly. */
function answersFor(taskId: number, quiz: unknown, rightCount = 10) {
  const category = world.state.tasks.list.find(({ id }) => id === taskId)?.category ?? '';
  // The first answer to a question in the bank is the right one. It is remembered under the words
  // of the question, as the quiz that a member gets is matched by text and not by position.
  const rightAnswers = new Map(
    questionsFor(category).map(({ text: words, answers: [right] }) => [words, right]),
  );
  return records(record(quiz).questions).map(({ id, text: words, answers: options }, index) => {
    // Looks for the option with the right words. Any other option will do as the wrong one, so the
    // score is exactly `rightCount`: with 6, the questions 0 to 5 are right and the other four are
    // wrong.
    const right = records(options).find((option) => option.text === rightAnswers.get(text(words)));
    const wrong = records(options).find((option) => option !== right);
    return { question_id: id, answer_id: (index < rightCount ? right : wrong)?.id };
  });
}

/**
 * Goes the whole way from the application to the marked quiz, and pays the fee on the way. Without
 * a count all ten answers are right; 5 is enough to fail and 6 is enough to pass.
 */
function qualify(userId: number, taskId: number, rightCount?: number): Wire {
  const { attempt_id, quiz } = ask(userId, 'apply', { task_id: taskId });
  const quizAnswers = answersFor(taskId, quiz, rightCount);
  return ask(userId, 'quiz-complete', { task_id: taskId, attempt_id, answers: quizAnswers });
}

/**
 * Gives an empty object if the member has no place on the task, which is why tests compare with {}
 * after a place was lost.
 */
const placeIn = (userId: number, taskId: number) =>
  records(ask(userId, 'my-tasks').tasks).find(({ task_id }) => task_id === taskId) ?? {};

/**
 * Reads the id of a piece of work from the state. It has to be the last match, because several
 * proofs of a microtask may share one link, and the first match would give the same id for all of
 * them.
 */
const workIdAt = (userId: number, taskId: unknown, link: string) =>
  world.state.tasks.activities.findLast(
    (one) => one.userId === userId && one.taskId === taskId && one.url === link,
  )?.id;

/**
 * Finds the member’s place first, since submit-work wants the id of the place and not that of the
 * task. If the call is refused but the link was used before, activity_id is still that of the
 * older work, so it does not prove success; look at `success` or `error` for that.
 */
function submit(userId: number, taskId: number, link = 'https://drive.example.com/1'): Wire {
  const { participant_id } = placeIn(userId, taskId);
  const reply = ask(userId, 'submit-work', { participant_id, proof_url: link, notes: '' });
  return { ...reply, activity_id: workIdAt(userId, taskId, link) };
}

/** Submits a proof of a microtask. */
function prove(task_id: unknown, link = 'https://a.example.com/1'): Wire {
  // Unlike submit-work, this route takes the id of the task itself. The helper always acts as
  // MEMBER.
  const reply = ask(MEMBER, 'submit-activity', { task_id, proof_url: link });
  return { ...reply, activity_id: workIdAt(MEMBER, task_id, link) };
}

const lastNotice = (userId: number) =>
  world.state.notifications.list.findLast((notice) => notice.userId === userId);

const employerOf = (taskId: number) =>
  world.state.tasks.list.find(({ id }) => id === taskId)?.employerId ?? 0;

const cents = (purse: Purse) => balance(world, purse);

// Guards the words that people type most, also where case or form differ from the category: “Data
// entry” has to find “Data Entry”.
test.each(['Data entry', 'Writing', 'Video editing', 'Support', 'Onsite'])(
  'the popular search "%s" finds tasks',
  (search) => expect(number(ask(MEMBER, 'list', { search }).total)).toBeGreaterThan(0),
);

// Sends most steps twice, as an app does when it got no answer, and expects the second one to
// change nothing.
test('one fee, one result and one payment, however often a reply is lost', () => {
  const before = balanceOf(world, MEMBER).earned;
  const application = ask(MEMBER, 'apply', { task_id: RECEIPTS });
  const repeatedApplication = ask(MEMBER, 'apply', { task_id: RECEIPTS });
  expect(repeatedApplication).toEqual(application);
  // The fee of L1 is 20, and two applications have taken it once.
  expect(balanceOf(world, MEMBER).earned).toBe(before - 20);

  const params = { task_id: RECEIPTS, attempt_id: application.attempt_id };
  const quizAnswers = answersFor(RECEIPTS, application.quiz, 6);
  const quizReply = ask(MEMBER, 'quiz-complete', { ...params, answers: quizAnswers });
  expect(quizReply).toMatchObject({ passed: true, score: 6, total: 10, queued: false });
  // The second call brings no answers at all and still gets the first result, so the quiz was not
  // marked again.
  expect(ask(MEMBER, 'quiz-complete', { ...params, answers: [] })).toEqual(quizReply);
  // A member who has a place is let through without a quiz, and the balance in the next line shows
  // that there was no new fee either.
  expect(ask(MEMBER, 'apply', { task_id: RECEIPTS })).toMatchObject({ auto_qualified: true });
  expect(balanceOf(world, MEMBER).earned).toBe(before - 20);

  // A text that is no link is kept as a draft and does not use up the chance to submit. The real
  // link in the next line is accepted.
  expect(submit(MEMBER, RECEIPTS, 'my drive')).toMatchObject({ activity_state: 'draft' });
  const { activity_id } = submit(MEMBER, RECEIPTS);
  expect(submit(MEMBER, RECEIPTS).error).toMatch(/can’t submit work for this task now/);
  // Both purses are read before the first approval, so that the differences below hold only what
  // the approvals moved.
  const [wallet, escrow] = [cents('cash task 11'), cents(`escrow ${RECEIPTS}`)];
  expect(ask(EMPLOYER, 'activity/approve', { activity_id })).toMatchObject({ amount_paid: 12.4 });
  expect(ask(EMPLOYER, 'activity/approve', { activity_id })).toMatchObject({ success: true });
  expect(cents('cash task 11') - wallet).toBe(1_240);
  // The escrow pays the worker’s 1,240 cents and a fee of 15% on top, which is 186. The worker
  // gets the full price, and the second approval has moved nothing.
  expect(escrow - cents(`escrow ${RECEIPTS}`)).toBe(1_240 + 186);
  expect(placeIn(MEMBER, RECEIPTS)).toMatchObject({ state: 'paid' });
});

describe('on the plain server', () => {
  beforeEach(() => setPlain(true));
  // setPlain takes no world, so a new world does not undo it. Without this line, tests that run
  // later would still meet the plain server.
  afterEach(() => setPlain(false));

  test('each application costs its fee, and answers are marked once', () => {
    const before = balanceOf(world, MEMBER).earned;
    ask(MEMBER, 'apply', { task_id: RECEIPTS });
    expect(placeIn(MEMBER, RECEIPTS)).toMatchObject({ state: 'qualifying' });
    const { attempt_id, quiz } = ask(MEMBER, 'apply', { task_id: RECEIPTS });
    // Two applications at 20 diamonds make 40 here, where the usual server takes only 20. The
    // first quiz is given up for the second.
    expect(balanceOf(world, MEMBER).earned).toBe(before - 40);
    const params = { task_id: RECEIPTS, attempt_id, answers: answersFor(RECEIPTS, quiz) };
    expect(ask(MEMBER, 'quiz-complete', params)).toMatchObject({ passed: true });
    // The same call is refused the second time, while the usual server repeats its first reply.
    expect(ask(MEMBER, 'quiz-complete', params).error).toMatch(/no longer open/);
  });

  test('work that was sent back is still shown as submitted, and can be submitted again', () => {
    qualify(MEMBER, RECEIPTS);
    const { activity_id } = submit(MEMBER, RECEIPTS);
    ask(EMPLOYER, 'activity/revision', { activity_id, review_note: 'Add the prices.' });
    expect(placeIn(MEMBER, RECEIPTS)).toMatchObject({ state: 'submitted', stage: 'submitted' });
    expect(prove(RECEIPTS, 'https://drive.example.com/1')).toMatchObject({ activity_id });
  });
});

test('each proof of a microtask counts, even with the same link', () => {
  ask(MEMBER, 'unlock');
  ask(MEMBER, 'apply', { task_id: HOURS });
  // One link is sent three times. The set would be smaller than 3 if a proof had replaced an
  // earlier one.
  const ids = [1, 2, 3].map(() => prove(HOURS).activity_id);
  expect(new Set(ids).size).toBe(3);
});

test('only the employer of a task can review its work', () => {
  qualify(MEMBER, RECEIPTS);
  const { activity_id } = submit(MEMBER, RECEIPTS);
  // Remembered to show at the end that none of the refused calls, nor the attempt to cancel, has
  // moved any money.
  const escrow = cents(`escrow ${RECEIPTS}`);
  // The worker is in the list too: nobody may approve their own work. MEMBER can still read it,
  // with can_review false, whereas FRIEND cannot even do that.
  for (const userId of [MEMBER, FRIEND, STRANGER, 13]) {
    for (const action of ['approve', 'reject', 'revision']) {
      expect(ask(userId, `activity/${action}`, { activity_id }).error).toBeTruthy();
    }
  }
  expect(ask(MEMBER, 'activity/get', { activity_id })).toMatchObject({
    activity: { state: 'submitted', can_review: false },
  });
  expect(ask(FRIEND, 'activity/get', { activity_id }).error).toBeTruthy();
  expect(ask(STRANGER, 'cancel', { task_id: RECEIPTS }).error).toBeTruthy();
  expect(cents(`escrow ${RECEIPTS}`)).toBe(escrow);
});

test('members who hide or block others are only known by their tasks to people who work on them', () => {
  const countMatches = (userId: number) => ask(userId, 'list', { search: 'photos of shops' }).total;
  addCash(world, MEMBER, 'deposit', 20, 'Test');
  const task = { name: 'Take photos of shops', description: 'Ten shops in Kariokor, from outside' };
  const price = { gate_tier: 'L1', per_activity_amount: 5, funded_count: 2 };
  const { task_id } = ask(MEMBER, 'create', { ...task, ...price });
  // This place is what sets STRANGER apart from EMPLOYER and FRIEND in the rest of the test. It is
  // taken before the profile is hidden and before the block.
  qualify(STRANGER, Number(task_id));
  profileOf(world, MEMBER).settings.profileVisibility = 'nobody';
  const nameFor = (userId: number) => record(ask(userId, 'detail', { task_id }).task).employer_name;
  expect([EMPLOYER, STRANGER].map(nameFor)).toEqual(['A member', 'Wanjiku Kamau']);
  world.state.chat.blocks = [FRIEND, STRANGER].map((who) => ({ by: MEMBER, who }));
  // FRIEND is blocked and has no place, so the task is gone from the search. STRANGER is blocked
  // as well but works on it, and EMPLOYER is not blocked, so both still find it.
  expect([FRIEND, STRANGER, EMPLOYER].map(countMatches)).toEqual([0, 1, 1]);
  for (const path of ['detail', 'apply', 'employer-profile']) {
    const about = { task_id, employer_id: MEMBER };
    expect(ask(FRIEND, path, about).error).toMatch(/could not find|not found/);
    expect(ask(STRANGER, path, about).error).toBeUndefined();
  }
  // A block does not take away work that was begun: the place can still be used to submit.
  expect(submit(STRANGER, Number(task_id))).toMatchObject({ success: true });
});

test('a failed quiz costs its fee, and the next one costs it again', () => {
  const before = balanceOf(world, MEMBER).earned;
  // Five right answers of ten are one too few. The failed member has no place and may apply again
  // at once, and each of the two quizzes costs 20.
  expect(qualify(MEMBER, RECEIPTS, 5)).toMatchObject({ passed: false, score: 5 });
  expect(ask(MEMBER, 'detail', { task_id: RECEIPTS })).toMatchObject({ already_joined: false });
  expect(qualify(MEMBER, RECEIPTS)).toMatchObject({ passed: true });
  expect(balanceOf(world, MEMBER).earned).toBe(before - 40);
});

test('members are told if the task was closed during their quiz', () => {
  const { attempt_id, quiz } = ask(MEMBER, 'apply', { task_id: RECEIPTS });
  ask(EMPLOYER, 'cancel', { task_id: RECEIPTS });
  // The answers are all right, so it is only the closed task that stands in the way. toEqual makes
  // sure that the reply holds nothing besides the error.
  const params = { task_id: RECEIPTS, attempt_id, answers: answersFor(RECEIPTS, quiz) };
  expect(ask(MEMBER, 'quiz-complete', params)).toEqual({ error: expect.stringMatching(/closed/) });
});

/**
 * A task with a single place, for $20 and 15%, so $23 are held for it. It has no category, and
 * tests about full or finished tasks depend on its one place.
 */
const MENU = {
  name: 'Design a menu',
  description: 'One page with twenty dishes.',
  gate_tier: 'L1',
  per_activity_amount: 20,
  funded_count: 1,
};

test('a new employer tops up and posts a task, pays for work and gets the rest back', () => {
  const deposits = () => cents(`cash deposit ${FRIEND}`);
  const before = deposits();
  const menus = { ...MENU, funded_count: 2 };
  // Two pieces at $20 are $40, and with 15% on top $46. The refusal names both the price and what
  // is there, so the employer knows how much to add.
  expect(ask(FRIEND, 'create', menus)).toMatchObject({
    error: expect.stringMatching(/needs \$46\.00, and My Deposits has \$8\.16/),
  });
  const { payment_id } = ask(FRIEND, '/wallet/topup', { amount: 6_500, phone: '0712345678' });
  // The status is asked twice, but the deposit grows only once, by 5,000 cents: 6,500 shillings at
  // 130 to the dollar.
  for (const _ of [1, 2]) ask(FRIEND, '/wallet/topup/status', { payment_id });
  expect(deposits() - before).toBe(5_000);

  const task_id = number(ask(FRIEND, 'create', menus).task_id);
  expect(before + 5_000 - deposits()).toBe(4_600);
  qualify(MEMBER, task_id);
  ask(FRIEND, 'activity/approve', { activity_id: submit(MEMBER, task_id).activity_id });
  const readBilling = () => ask(FRIEND, '/api/employer/billing');
  const listAmounts = () => {
    const { transactions } = ask(FRIEND, '/api/employer/billing/history');
    return records(transactions).map(({ amount }) => number(amount));
  };
  const sum = () => listAmounts().reduce((total, amount) => total + amount, 0);
  // One of two pieces is paid: $20 for the worker and $3 as the fee are spent, and the other $23
  // are still held.
  expect(readBilling()).toMatchObject({ escrow_balance: 23, total_spent: 23 });
  expect(sum()).toBeCloseTo(23, 5);

  ask(FRIEND, 'cancel', { task_id });
  expect(before + 5_000 - deposits()).toBe(2_300);
  // From newest to oldest: $23 back, the fee, the pay, and $46 put in at the start. Together they
  // make 0, which is what is held after the task was cancelled.
  expect(listAmounts()).toEqual([-23, -3, -20, 46]);
  expect(readBilling()).toMatchObject({ escrow_balance: 0, total_spent: 23 });
});

test('a member buys and passes the test for a badge, which opens a Skilled task', async () => {
  // Task 3025 pays $180, which makes it L2, and its row asks for a Tech badge.
  const [translationTaskId, badge_id] = [3025, 4];
  const detail = () => ask(MEMBER, 'detail', { task_id: translationTaskId });
  expect(detail()).toMatchObject({
    can_participate: false,
    gate_reason: expect.stringContaining('Tech badge'),
    task: { gate_tier: 'L2', badge_required_label: 'Tech badge', matched: false },
  });
  expect(ask(MEMBER, '/api/badge/purchase', { badge_id })).toEqual({ success: true });
  const { attempt_id, questions } = ask(MEMBER, '/api/assessment/start', { badge_id });
  // Works like answersFor, but with the bank of the badge test: there too, the first answer is the
  // right one.
  const right = new Map(questionsIn('Tech').map(({ text: words, answers }) => [words, answers[0]]));
  const rightAnswers = records(questions).map(({ id, text: words, answers: options }) => ({
    question_id: id,
    answer_id: records(options).find((option) => option.text === right.get(text(words)))?.id,
  }));
  const testReply = ask(MEMBER, '/api/assessment/submit', { attempt_id, answers: rightAnswers });
  expect(testReply).toMatchObject({ passed: true });
  expect(await server.askAndWait(MEMBER, '/api/v1/community/me')).toMatchObject({
    data: { badges: expect.arrayContaining([expect.objectContaining({ label: 'Phone Smart' })]) },
  });

  expect(detail()).toMatchObject({ can_participate: true });
  expect(qualify(MEMBER, translationTaskId)).toMatchObject({ passed: true, queued: false });
  const { activity_id } = submit(MEMBER, translationTaskId);
  const before = cents('cash task 11');
  ask(employerOf(translationTaskId), 'activity/approve', { activity_id });
  // The worker gets all of the $180, without a fee taken off.
  expect(cents('cash task 11') - before).toBe(18_000);
});

test('a day of microtasks costs 2 diamonds, and opening them includes the first day', () => {
  const [photoTaskId, sentenceTaskId] = [3005, 3007];
  const diamonds = () => balanceOf(world, MEMBER).earned;
  const feeOf = (task_id: number) => record(ask(MEMBER, 'detail', { task_id }).task).diamond_entry;
  const before = diamonds();
  ask(MEMBER, 'unlock');
  expect(feeOf(HOURS)).toBe(0);
  ask(MEMBER, 'apply', { task_id: HOURS });
  // Only the 20 diamonds for opening microtasks are gone. The application on the same day has cost
  // nothing more.
  expect(before - diamonds()).toBe(20);
  server.pass(DAY);
  expect(feeOf(photoTaskId)).toBe(2);
  for (const task_id of [photoTaskId, sentenceTaskId]) ask(MEMBER, 'apply', { task_id });
  // A day later, two applications have added 2 diamonds and not 4, as the fee is for the day and
  // not for the task.
  expect(before - diamonds()).toBe(22);
});

test('microtasks of clients without a login are paid within a minute, and stay in the history', () => {
  // This task belongs to MEDIA through its `more`, while HOURS belongs to an employer who has to
  // decide in person. That is why one is paid after a minute and the other still waits.
  const sentenceTaskId = 3007;
  ask(MEMBER, 'unlock');
  for (const task_id of [sentenceTaskId, HOURS]) {
    ask(MEMBER, 'apply', { task_id });
    ask(MEMBER, 'submit-activity', { task_id, proof_url: 'https://a.example.com/1' });
  }
  server.pass(60_000);
  const states = (task_id: number) =>
    records(ask(MEMBER, 'activities', { task_id }).activities).map(({ state }) => state);
  expect([states(sentenceTaskId), states(HOURS)]).toEqual([['paid'], ['submitted']]);
  expect(world.state.notifications.list.at(-1)).toMatchObject({
    title: 'You have been paid',
    body: expect.stringMatching(/^\$0\.10 for /),
  });
  server.pass(DAY);
  // Looks again a day later, to see that paid work is still listed under its task.
  expect(states(sentenceTaskId)).toEqual(['paid']);
});

test('an invited member counts for their inviter when the first proof is paid', () => {
  const sentenceTaskId = 3007;
  // Picks an invitation by MEMBER where the step for tasks is still missing. The invited member
  // then does the work, with 100 diamonds to pay for opening microtasks.
  const invite = world.state.earn.invites.find(({ by, steps }) => by === MEMBER && !steps?.tasker);
  const { userId = 0 } = invite ?? {};
  addDiamonds(world, userId, 100, 'Test');
  ask(userId, 'unlock');
  expect(ask(userId, 'gate-status')).toMatchObject({ current_tier: 'L1', has_badge: false });
  ask(userId, 'apply', { task_id: sentenceTaskId });
  ask(userId, 'submit-activity', { task_id: sentenceTaskId, proof_url: 'https://a.example.com/1' });
  // Submitting is not enough: the step is missing until the proof is paid a minute later.
  expect(invite?.steps?.tasker).toBeUndefined();
  server.pass(60_000);
  ask(userId, 'activities');
  expect(invite?.steps?.tasker).toBeDefined();
});

test('workers only see what the employer of a new task has entered', () => {
  const { task_id } = ask(EMPLOYER, 'create', MENU);
  const { task } = ask(MEMBER, 'detail', { task_id });
  // The cards show the platform where a task has no category.
  expect(task).toMatchObject({ name: MENU.name, category: '', platform: '' });
});

test('a place is free again if its worker runs out of time, and both are told', () => {
  const { task_id } = ask(EMPLOYER, 'create', MENU);
  const posting = () =>
    records(ask(EMPLOYER, '/api/employer/my-postings').tasks).find(({ id }) => id === task_id);
  expect(qualify(MEMBER, number(task_id))).toMatchObject({ passed: true });
  expect(posting()).toMatchObject({ state: 'full' });
  // One millisecond before the end of 72 hours the place still exists, and with the next one it is
  // gone. Tasks made through 'create' give 72 hours here, unlike the 48 of most seeded ones.
  server.pass(72 * HOUR - 1);
  expect(placeIn(MEMBER, number(task_id))).toMatchObject({ state: 'active' });
  server.pass(1);
  expect(placeIn(MEMBER, number(task_id))).toEqual({});
  expect(posting()).toMatchObject({ state: 'open' });
  for (const userId of [MEMBER, EMPLOYER]) {
    expect(lastNotice(userId)?.body).toMatch(/^No work was submitted in time for “Design a menu”/);
  }
  // FRIEND gets the place at once and not a spot in the queue, which shows that it is really free
  // again. After another 72 hours without work, cancelling leaves nothing in the escrow.
  expect(qualify(FRIEND, number(task_id))).toMatchObject({ passed: true, queued: false });
  server.pass(72 * HOUR);
  ask(EMPLOYER, 'cancel', { task_id });
  expect(posting()).toMatchObject({ state: 'closed' });
  expect(cents(`escrow ${number(task_id)}`)).toBe(0);
});

test('workers on a closed task can use the rest of their time, and then lose their place', () => {
  qualify(MEMBER, RECEIPTS);
  server.pass(10 * HOUR);
  // Cancelled twice, but the worker is told only once.
  for (const _ of [1, 2]) ask(EMPLOYER, 'cancel', { task_id: RECEIPTS });
  const closingNotices = world.state.notifications.list.filter(
    ({ userId, title }) => userId === MEMBER && title === 'A task was closed',
  );
  expect(closingNotices).toHaveLength(1);
  expect(ask(FRIEND, 'detail', { task_id: RECEIPTS }).task).toMatchObject({ closes_in: 'Closed' });
  // 12:00 in Kenya, and 48 hours
  expect(lastNotice(MEMBER)?.body).toMatch(/until 7 Jan, 12:00/);
  // 10 and 37 hours make 47 of the 48, so one is left. Closing the task has neither stopped the
  // clock nor started it again.
  server.pass(37 * HOUR);
  expect(placeIn(MEMBER, RECEIPTS)).toMatchObject({ state: 'active', due_in: '1 hour' });
  server.pass(HOUR);
  expect(placeIn(MEMBER, RECEIPTS)).toEqual({});
  const notices = world.state.notifications.list.filter(({ body }) =>
    /^No work.* 200 receipts/.test(body),
  );
  // On a closed task nobody can take the lost place, so the worker’s notice must not offer it. The
  // employer hears that the money is back instead.
  expect(notices).toMatchObject([
    { userId: MEMBER, body: expect.not.stringContaining('free for somebody else') },
    { userId: EMPLOYER, body: expect.stringContaining('back in My Deposits') },
  ]);
  expect(ask(MEMBER, 'room-data', { task_id: RECEIPTS }).error).toMatch(/don’t have a place/);
  expect(cents(`escrow ${RECEIPTS}`)).toBe(0);
});

test('a closed task still pays for work that its employer has not reviewed yet', () => {
  qualify(MEMBER, RECEIPTS);
  const { activity_id } = submit(MEMBER, RECEIPTS);
  // Closing must not take away the money for work that is already submitted, or the approval in
  // the next line could not be paid.
  ask(EMPLOYER, 'cancel', { task_id: RECEIPTS });
  expect(ask(EMPLOYER, 'activity/approve', { activity_id })).toMatchObject({ success: true });
});

test('a proof that was sent back on another day is listed, submitted again and paid', () => {
  ask(MEMBER, 'unlock');
  ask(MEMBER, 'apply', { task_id: HOURS });
  const { activity_id } = prove(HOURS);
  server.pass(DAY);
  ask(employerOf(HOURS), 'activity/revision', { activity_id, review_note: 'Too dark' });
  const proofs = () => records(ask(MEMBER, 'activities', { task_id: HOURS }).activities);
  expect(proofs()).toMatchObject([{ state: 'revision', review_note: 'Too dark' }]);
  // The proof goes in a day after the unlock, without a new application, and keeps its id. It
  // counts as the same piece of work and not as a second one.
  expect(prove(HOURS)).toMatchObject({ success: true, activity_id });
  expect(ask(employerOf(HOURS), 'activity/approve', { activity_id })).toMatchObject({
    amount_paid: 0.1,
  });
});

test('a microtask that was sent back says until when it can be submitted, which counts once it is closed', () => {
  ask(MEMBER, 'unlock');
  ask(MEMBER, 'apply', { task_id: HOURS });
  const { activity_id } = prove(HOURS);
  const employer = employerOf(HOURS);
  ask(employer, 'activity/revision', { activity_id, review_note: 'Too dark' });
  expect(lastNotice(MEMBER)?.body).toMatch(
    /“Too dark”\nYou can submit it again until 7 Jan, 12:00/,
  );
  // After 47 of the 48 hours, closing repeats the deadline that was given with the revision
  // instead of setting a new one. One more hour then ends the place.
  server.pass(47 * HOUR);
  ask(employer, 'cancel', { task_id: HOURS });
  expect(lastNotice(MEMBER)?.body).toMatch(
    / was closed\. You can still submit your work until 7 Jan, 12:00/,
  );
  server.pass(HOUR);
  expect(placeIn(MEMBER, HOURS)).toEqual({});
  expect(world.state.notifications.list).toContainEqual(
    expect.objectContaining({ userId: MEMBER, title: 'You ran out of time for a task' }),
  );
});

test('the task room accepts work until it was rejected twice', () => {
  qualify(MEMBER, RECEIPTS);
  const task = () => ask(MEMBER, 'detail', { task_id: RECEIPTS }).task;
  // The first rejection leaves the task room open, so the second round can submit again. After the
  // second one the room is closed, and the notice points to the support instead of another try.
  for (const linkName of ['once', 'twice']) {
    expect(task()).toMatchObject({ can_submit: true });
    const { activity_id } = submit(MEMBER, RECEIPTS, `https://a.example.com/${linkName}`);
    expect(task()).toMatchObject({ can_submit: false });
    ask(EMPLOYER, 'activity/reject', { activity_id, review_note: 'Empty' });
  }
  expect(ask(MEMBER, 'room-data', { task_id: RECEIPTS }).error).toMatch(/rejected/);
  const notice = { body: expect.stringMatching(/“Empty”\n.*support/), url: '/support-tickets' };
  expect(lastNotice(MEMBER)).toMatchObject(notice);
});

test('new proofs of a microtask do not replace one that was sent back, and each is paid', () => {
  ask(MEMBER, 'unlock');
  ask(MEMBER, 'apply', { task_id: HOURS });
  const sendProof = (number: number) => prove(HOURS, `https://a.example.com/${number}`).activity_id;
  const firstId = sendProof(1);
  ask(employerOf(HOURS), 'activity/revision', { activity_id: firstId });
  const secondId = sendProof(2);
  // A new link is a new proof, even while another one is waiting to be done again. Only the link
  // that was used before leads back to the first proof, as the next line shows.
  expect(secondId).not.toBe(firstId);
  expect(sendProof(1)).toBe(firstId);
  const before = cents('cash task 11');
  ask(employerOf(HOURS), 'activity/revision', { activity_id: secondId });
  // Only the second proof is still with the worker. Sending a third one does not settle it, so the
  // deadline stays until the second link is sent again.
  expect(deadlinesOf(MEMBER)).toEqual(['Your work was sent back: 48 hours left']);
  sendProof(3);
  expect(deadlinesOf(MEMBER)).toHaveLength(1);
  sendProof(2);
  expect(deadlinesOf(MEMBER)).toEqual([]);
  for (const activity_id of [firstId, secondId])
    ask(employerOf(HOURS), 'activity/approve', { activity_id });
  // Two approved proofs at 10 cents each. The third was never approved and adds nothing.
  expect(cents('cash task 11') - before).toBe(20);
});

test('the only proof of a full microtask can be submitted again with another link', () => {
  const microtask = { ...MENU, gate_tier: 'L0', per_activity_amount: 0.5 };
  const { task_id } = ask(EMPLOYER, 'create', microtask);
  ask(MEMBER, 'unlock');
  ask(MEMBER, 'apply', { task_id });
  const { activity_id } = prove(task_id);
  // The task has one place, and the proof that waits for its review fills it.
  expect(prove(task_id, 'https://a.example.com/2').error).toMatch(/places on this task are taken/);
  ask(EMPLOYER, 'activity/revision', { activity_id, review_note: 'Too dark' });
  // Here another link does replace the proof that was sent back, because there is no room for a
  // new one. While places are free, it would have become a proof of its own.
  expect(prove(task_id, 'https://a.example.com/2')).toMatchObject({ activity_id });
  const before = cents('cash task 11');
  ask(EMPLOYER, 'activity/approve', { activity_id });
  expect(cents('cash task 11') - before).toBe(50);
});

test('the worker who completes a microtask is only told about the pay', () => {
  const microtask = { ...MENU, gate_tier: 'L0', per_activity_amount: 0.5 };
  const { task_id } = ask(EMPLOYER, 'create', microtask);
  ask(MEMBER, 'unlock');
  ask(MEMBER, 'apply', { task_id });
  ask(EMPLOYER, 'activity/approve', { activity_id: prove(task_id).activity_id });
  // The approval also finishes the task, but a message about its end must not cover the one about
  // the pay.
  expect(lastNotice(MEMBER)?.title).toBe('You have been paid');
  expect(placeIn(MEMBER, number(task_id))).toMatchObject({ state: 'paid' });
  server.pass(DAY);
  expect(ask(MEMBER, 'detail', { task_id }).task).toMatchObject({ can_submit: false });
  expect(ask(MEMBER, 'activities', { task_id }).activities).toHaveLength(1);
});

test('a worker who was chosen is told, and until when the work is due', () => {
  // The member’s application is part of the starting world, so the test begins without applying.
  const farmerTaskId = 3004;
  expect(placeIn(MEMBER, farmerTaskId)).toMatchObject({ state: 'applied' });
  // The choice falls on 6 January, and 48 hours for the work lead to 8 January.
  server.pass(DAY + HOUR);
  expect(placeIn(MEMBER, farmerTaskId)).toMatchObject({ state: 'active' });
  expect(world.state.notifications.list).toContainEqual(
    expect.objectContaining({
      userId: MEMBER,
      title: 'You got the task',
      body: expect.stringMatching(/^Submit your work for “Ask twenty farmers.* by 8 Jan/),
    }),
  );
});

/**
 * Lists the open task deadlines in a member’s inbox as “title: time left”. Tests further up use it
 * too, which works because their bodies run only after the whole module has been loaded.
 */
const deadlinesOf = (userId: number) =>
  records(ask(userId, '/notifications/dropdown', { limit: 100 }).notifications)
    .filter(({ is_action, notification_type }) => is_action && notification_type === 'task')
    .map(({ title, due_label }) => `${title}: ${due_label}`);

test('the inbox only shows the deadline to the side that has to act', () => {
  const task_id = number(ask(EMPLOYER, 'create', MENU).task_id);
  qualify(MEMBER, task_id);
  submit(MEMBER, task_id);
  server.pass(HOUR);
  // One of the 72 hours for the review is over.
  expect(deadlinesOf(EMPLOYER)).toEqual(['Work to review: 71 hours left']);
  const [{ id: activity_id } = { id: 0 }] = world.state.tasks.activities.slice(-1);
  ask(EMPLOYER, 'activity/revision', { activity_id, review_note: 'Too dark' });
  expect(deadlinesOf(EMPLOYER)).toEqual([]);
  server.pass(12 * HOUR);
  // The worker’s 72 hours begin when the work is sent back: 12 of them are gone, so 60 are left.
  // Counted from the submission, an hour earlier, it would be 59.
  expect(deadlinesOf(MEMBER)).toEqual(['Your work was sent back: 60 hours left']);
  expect(placeIn(MEMBER, task_id)).toMatchObject({ deadline_text: '60 hours left' });
  submit(MEMBER, task_id, 'https://drive.example.com/2');
  expect(deadlinesOf(MEMBER)).toEqual([]);
});

test('members in a queue move up and get the task', () => {
  // The queue moves with the clock: from place 4 to 2 in the first minute, and to the task itself
  // in the second.
  expect(qualify(MEMBER, FRUIT)).toMatchObject({ queued: true, queue_position: 4 });
  server.pass(60_000);
  const status = () => ask(MEMBER, 'queue-status', { task_id: FRUIT });
  expect(status()).toMatchObject({ queued: true, queue_position: 2 });
  server.pass(60_000);
  expect(status()).toMatchObject({ queued: false, enrolled: true, state: 'active' });
});

test('a member who is blocked while waiting for a task does not get it', () => {
  qualify(MEMBER, FRUIT);
  world.state.chat.blocks = [{ by: employerOf(FRUIT), who: MEMBER }];
  // The same two minutes that give the member the task in the test before. The notice only says
  // that the task is closed and does not mention the block.
  server.pass(120_000);
  expect(placeIn(MEMBER, FRUIT)).toEqual({});
  expect(lastNotice(MEMBER)?.body).toMatch(/ is closed\. You can no longer work on it\.$/);
});

test('members who wait for the last place are told when the task is done', () => {
  const task_id = number(ask(EMPLOYER, 'create', MENU).task_id);
  // FRIEND begins the quiz while the place is free, and MEMBER takes it in the meantime. So FRIEND
  // passes but has to wait, as the first in the queue.
  const { attempt_id, quiz } = ask(FRIEND, 'apply', { task_id });
  qualify(MEMBER, task_id);
  const params = { task_id, attempt_id, answers: answersFor(task_id, quiz) };
  expect(ask(FRIEND, 'quiz-complete', params)).toMatchObject({ queued: true, queue_position: 1 });
  ask(EMPLOYER, 'activity/approve', { activity_id: submit(MEMBER, task_id).activity_id });
  // With the only piece paid the task is done, and waiting has no point any more. The place of the
  // one who was paid stays, in the state 'paid'.
  expect(placeIn(FRIEND, task_id)).toEqual({});
  expect(lastNotice(FRIEND)?.body).toBe('“Design a menu” is closed. You can no longer work on it.');
  expect(placeIn(MEMBER, task_id)).toMatchObject({ state: 'paid' });
});

test('finishing a round moves a member up by one in the queue', () => {
  qualify(MEMBER, FRUIT);
  // A second is too short for the queue to move by itself, so the step from 4 to 3 comes from the
  // rounds. Two of them move the member up by one only, and asking twice changes nothing.
  server.pass(1_000);
  playRound(world, MEMBER, 'general', 0, 3);
  playRound(world, MEMBER, 'sports', 0, 9);
  const status = () => ask(MEMBER, 'queue-status', { task_id: FRUIT });
  for (const _ of [1, 2]) expect(status()).toMatchObject({ queue_position: 3, queue_total: 4 });
});

test('work can be sent back twice, and is paid if nobody reviews it within three days', () => {
  qualify(MEMBER, RECEIPTS);
  let { activity_id } = submit(MEMBER, RECEIPTS, 'https://a.example.com');
  for (const link of ['https://b.example.com', 'https://c.example.com']) {
    const revision = { activity_id, review_note: 'Add the prices.' };
    expect(ask(EMPLOYER, 'activity/revision', revision).success).toBe(true);
    expect(records(ask(MEMBER, 'room-data', { task_id: RECEIPTS }).steps)).toContainEqual(
      expect.objectContaining({
        active: true,
        sub: expect.stringMatching(
          /^Your work was sent back: “Add the prices.”\nYou can submit it again until /,
        ),
      }),
    );
    // The link is a new one each time, but the id stays: work that was sent back is replaced and
    // not added.
    expect(submit(MEMBER, RECEIPTS, link)).toMatchObject({ activity_id });
  }
  // A third revision is refused, so only approving or rejecting is left. The rejection then gives
  // the worker 48 hours for one more try.
  expect(ask(EMPLOYER, 'activity/revision', { activity_id }).error).toBeTruthy();
  ask(EMPLOYER, 'activity/reject', { activity_id });
  // Two days from noon in Kenya
  expect(lastNotice(MEMBER)?.body).toMatch(/You can submit it one more time until 7 Jan, 12:00/);
  // The brackets are needed, since a line that starts with a brace would be read as a block.
  ({ activity_id } = submit(MEMBER, RECEIPTS, 'https://d.example.com'));
  // Counts only what came from an escrow, so prizes and other money in the same purse stay out of
  // the comparison.
  const taskPayments = () =>
    movesOf(world, 'cash task 11').flatMap(({ other, amount }) =>
      other.startsWith('escrow') ? amount : [],
    );
  const before = taskPayments();
  // Noon in Kenya, three days on
  expect(lastNotice(EMPLOYER)?.body).toMatch(/Review it by 8 Jan, 12:00/);
  server.pass(72 * HOUR);
  expect(ask(MEMBER, 'activity/get', { activity_id })).toMatchObject({
    activity: { state: 'paid', is_auto_approved: true, amount_paid: 12.4 },
  });
  expect(lastNotice(EMPLOYER)?.title).toBe('Work was paid automatically');
  // Work from the seeds came due too.
  expect(taskPayments().sort()).toEqual([...before, 1_240, 1_000].sort());
});

test('the wallet includes pay that has come due before any task page is opened', () => {
  const { ask: askServer, pass } = quietWorld();
  const wallet = () => record(askServer(MEMBER, '/api/wallet/balance').wallets).task_wallet;
  pass(4 * DAY);
  // The wallet is read before any route of the task area is called. If it left out pay that had
  // come due, the call to 'activities' would settle it and the second reading would be higher.
  const before = wallet();
  askServer(MEMBER, '/api/tasks/activities');
  expect(wallet()).toBe(before);
});

test('a prize in the task wallet does not count as pay for a task', () => {
  const earned = () => record(ask(MEMBER, 'activities').stats).earned;
  expect(earned()).toBe(12.5);
  // Puts $7 into the same purse as the pay, with a reason that is no task. The $12.50 come from
  // paid work in the starting world.
  addCash(world, MEMBER, 'task', 700, 'Creator Week: place 3');
  expect(earned()).toBe(12.5);
});

test('thousands of steps by workers and employers neither create nor lose a cent', () => {
  // A fixed start makes each run take the same steps, so a failure can be repeated. The first roll
  // gives 5 × 48,271 = 241,355, and with 4 as the limit a 3, which picks STRANGER. The products
  // stay far below 2^53, so no digits are lost.
  let seed = 5;
  const roll = (below: number) => {
    seed = (seed * 48_271) % 2_147_483_647;
    return seed % below;
  };
  const memberIds = [MEMBER, FRIEND, EMPLOYER, STRANGER];
  // Plenty of diamonds, so that fees do not bring the steps to a halt.
  for (const id of memberIds) addDiamonds(world, id, 50_000, 'Test');
  const { tasks } = world.state;
  const taskIds = [RECEIPTS, FRUIT, 3041, 3005];
  const successCounts: Record<string, number> = {};
  for (let step = 0; step < 4_000; step += 1) {
    const userId = memberIds[roll(4)] as number;
    const task_id = taskIds[roll(taskIds.length)] as number;
    // Any piece of work, whoever it belongs to. Many steps are therefore refused, which is part of
    // the test: a refusal must not move money either.
    const activity_id = tasks.activities[roll(tasks.activities.length)]?.id;
    // Each step is a function, so only the one that is picked below runs. A cancellation goes
    // through for one roll in twenty, as otherwise most tasks would soon be closed.
    const steps: [string, () => Wire][] = [
      ['qualify', () => qualify(userId, task_id)],
      ['submit', () => submit(userId, task_id, `https://work.example.com/${step}`)],
      ['approve', () => ask(userId, 'activity/approve', { activity_id })],
      ['reject', () => ask(userId, 'activity/reject', { activity_id, review_note: 'No' })],
      ['revision', () => ask(userId, 'activity/revision', { activity_id })],
      ['unlock', () => ask(userId, 'unlock')],
      ['cancel', () => (roll(20) ? {} : ask(userId, 'cancel', { task_id }))],
      [
        'create',
        () => {
          // A pay of $5 suits both tiers: 500 cents are the most for L0 and the least for L1.
          const reply = ask(userId, 'create', {
            name: 'Test',
            description: 'Test',
            gate_tier: roll(2) ? 'L1' : 'L0',
            per_activity_amount: 5,
            funded_count: 1 + roll(3),
          });
          // New tasks join the pool, so later steps can apply for them, submit to them and cancel
          // them.
          if (reply.task_id) taskIds.push(number(reply.task_id));
          return reply;
        },
      ],
    ];
    const [name, run] = steps[roll(steps.length)] as [string, () => Wire];
    if (run().success) successCounts[name] = (successCounts[name] ?? 0) + 1;
    // Half an hour on average, so 4,000 steps cover about 83 days. Deadlines, automatic payments
    // and the ends of tasks all fall within that time.
    server.pass(roll(HOUR));
  }
  // Each of the eight kinds of step has to succeed at least once. Without this check, the sums
  // below could hold just because nothing had happened.
  expect(Object.keys(successCounts)).toHaveLength(8);
  const purses = new Set(world.state.money.flatMap(({ from, to }) => [from, to]));
  // Purses whose name begins with “outside” are left out. None of the others may be below zero.
  const balances = [...purses].filter((purse) => !purse.startsWith('outside')).map(cents);
  expect(Math.min(...balances)).toBeGreaterThanOrEqual(0);
  const paidWork = tasks.activities.filter(({ paidAt }) => paidAt !== undefined);
  for (const task of tasks.list) {
    // What was put into a task is held, was paid out with its fee, or went back.
    const moves = world.state.money.filter((move) =>
      [move.from, move.to].includes(`escrow ${task.id}`),
    );
    const payments = moves.filter(({ from }) => from === `escrow ${task.id}`);
    const workerPayments = payments.filter(({ to }) => to.startsWith('cash task'));
    const pieceCount = paidWork.filter(({ taskId }) => taskId === task.id).length;
    // Each paid piece has exactly one payment of the full price, so no work is paid twice or
    // forgotten. The next line expects one fee for each of them.
    expect(workerPayments.map(({ amount }) => amount)).toEqual(Array(pieceCount).fill(task.cents));
    expect(payments.filter(({ to }) => to === 'fees usd')).toHaveLength(pieceCount);
    // Adds what came into the escrow and takes off what left it. The result has to be the balance
    // that the money module reports.
    const total = moves.reduce(
      (sum, { to, amount }) => sum + (to.startsWith('escrow') ? amount : -amount),
      0,
    );
    expect(cents(`escrow ${task.id}`)).toBe(total);
  }

  // Every employer closes their own tasks, and 30 days let all places and reviews run out. After
  // that, no escrow may still hold anything.
  for (const { id, employerId } of tasks.list) ask(employerId, 'cancel', { task_id: id });
  server.pass(30 * 24 * HOUR);
  ask(EMPLOYER, 'my-posted');
  expect(tasks.list.filter(({ id }) => cents(`escrow ${id}`) > 0)).toEqual([]);
});

test('an employer gets back exactly what an expired task did not spend', () => {
  const before = cents(`cash deposit ${EMPLOYER}`);
  const { task_id } = ask(EMPLOYER, 'create', {
    name: 'Count matatus',
    description: 'One stage, one hour.',
    gate_tier: 'L1',
    per_activity_amount: 5.03,
    funded_count: 3,
  });
  // 3 × $5.03 and 15%, rounded once
  expect(before - cents(`cash deposit ${EMPLOYER}`)).toBe(1_735);
  qualify(MEMBER, number(task_id));
  const { activity_id } = submit(MEMBER, number(task_id));
  expect(ask(EMPLOYER, 'activity/approve', { activity_id })).toMatchObject({ amount_paid: 5.03 });
  server.pass(31 * 24 * HOUR);
  ask(EMPLOYER, 'my-posted');
  expect(cents(`escrow ${task_id}`)).toBe(0);
  const payments = world.state.money.filter(({ from }) => from === `escrow ${task_id}`);
  // The pay, the fee of 75 and the rest: 1,735 − 503 − 75 = 1,157 cents, the $11.57 in the notice.
  // Rounding the fee for each piece would have held only 3 × 578 = 1,734, which is why the rest is
  // counted from the real sum.
  expect(payments.map(({ amount }) => amount)).toEqual([503, 75, 1_735 - 578]);
  expect(lastNotice(EMPLOYER)?.body).toBe(
    '“Count matatus” has ended. $11.57 that was held for it is back in My Deposits.',
  );
});

test('a task is no longer active when all its work is paid', () => {
  const { task_id } = ask(EMPLOYER, 'create', MENU);
  const countActive = () => number(ask(EMPLOYER, '/api/employer/billing').active_tasks);
  const before = countActive();
  // The task has one place, so this single piece of work is all there is to pay, and approving it
  // closes the task without a cancellation.
  qualify(MEMBER, number(task_id));
  ask(EMPLOYER, 'activity/approve', {
    activity_id: submit(MEMBER, number(task_id)).activity_id,
  });
  expect(before - countActive()).toBe(1);
  const postings = records(ask(EMPLOYER, '/api/employer/my-postings').tasks);
  expect(postings.find(({ id }) => id === task_id)).toMatchObject({ state: 'closed' });
});

test('the payments of an employer add up to what is held for their tasks', () => {
  qualify(MEMBER, RECEIPTS);
  const { activity_id } = submit(MEMBER, RECEIPTS);
  ask(EMPLOYER, 'activity/approve', { activity_id });
  ask(EMPLOYER, 'cancel', { task_id: RECEIPTS });
  const { transactions } = ask(EMPLOYER, '/api/employer/billing/history');
  // Money put in counts as positive, and pay, fees and refunds as negative. What remains has to be
  // what is still held for all of the employer’s tasks.
  const sum = records(transactions).reduce((total, { amount }) => total + number(amount), 0);
  expect(sum).toBeCloseTo(number(ask(EMPLOYER, '/api/employer/billing').escrow_balance), 5);
});

test('an employer is told why a note was refused', () => {
  const [waitingWork] = records(ask(EMPLOYER, 'activity/queue').activities);
  // The route for rejecting passes no limit of its own for the note, so 6,000 characters run into
  // the general one of 5,000.
  const about = { activity_id: waitingWork?.id, review_note: 'x'.repeat(6_000) };
  expect(ask(EMPLOYER, 'activity/reject', about).error).toMatch(/up to 5,000 characters/);
});

test('an invoice covers a month in Kenya, and has the date that was announced', () => {
  // server.pass takes a length of time, so the present is subtracted from the date. 20:00 UTC is
  // 23:00 in Kenya, still 31 January, and the work is submitted in that month.
  server.pass(Date.UTC(2026, 0, 31, 20) - world.now());
  const { task_id } = ask(EMPLOYER, 'create', {
    name: 'Count matatus',
    description: 'One stage, one hour.',
    gate_tier: 'L1',
    per_activity_amount: 10,
    funded_count: 1,
  });
  qualify(MEMBER, number(task_id));
  const { activity_id } = submit(MEMBER, number(task_id));
  // One in the morning on 1 February, in Kenya
  server.pass(Date.UTC(2026, 0, 31, 22) - world.now());
  ask(EMPLOYER, 'activity/approve', { activity_id });
  const invoices = () => records(ask(EMPLOYER, '/api/employer/billing/invoices').invoices);
  const nextDate = () => ask(EMPLOYER, '/api/employer/billing').next_invoice_date;
  // The approval counts for February, as it was already 1 February in Kenya while UTC still had
  // January. The invoice for it is due on the first day of the month after.
  expect(nextDate()).toBe('2026-03-01');
  expect(invoices().map(({ name }) => name)).not.toContain('Invoice 2026-02');
  // 22:00 UTC on 28 February is one in the morning on 1 March in Kenya, so the month has just
  // ended. The amount is $10 and 15%.
  server.pass(Date.UTC(2026, 1, 28, 22) - world.now());
  const invoice = { name: 'Invoice 2026-02', date: '2026-03-01', amount: 11.5, state: 'paid' };
  expect(invoices()).toContainEqual(expect.objectContaining(invoice));
  // Nothing has been paid in March so far, so no further invoice is announced.
  expect(nextDate()).toBeUndefined();
});

test('work on a task without a budget cannot be approved, and is never paid automatically', () => {
  const { activities, unfunded_count } = ask(EMPLOYER, 'activity/queue');
  // The starting world holds one such piece in this employer’s queue, and the count in the reply
  // has to agree with it.
  const unfundedWork = records(activities).filter(({ can_fund }) => can_fund === false);
  expect(unfundedWork).toHaveLength(1);
  expect(unfunded_count).toBe(1);
  const activity_id = unfundedWork[0]?.id;
  expect(ask(EMPLOYER, 'activity/approve', { activity_id }).error).toMatch(/no budget/);
  // Well past the 72 hours after which other work is paid by itself. This piece stays submitted,
  // with nothing paid.
  server.pass(100 * HOUR);
  expect(ask(EMPLOYER, 'activity/get', { activity_id })).toMatchObject({
    activity: { state: 'submitted', amount_paid: 0 },
  });
});
