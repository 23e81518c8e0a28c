/** @jest-environment node */
import { existsSync } from 'node:fs';
import { basename, join } from 'node:path';
import { DAY } from '@/local-server/kernel/days';
import type { Account } from '@/local-server/kernel/world';
import { type Ask, askWith, signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import { accountById } from './accounts';
import { answerRequest } from './chat/contacts';
import { createGroup, listConversations, memberViews, openDirectChat } from './chat/conversations';
import { sendMessage } from './chat/messages';
import { balanceOf } from './diamonds';
import { conversationsOf } from './messages/channels';
import { balance, moveMoney } from './money';
import { merchantById } from './shops';
import { jobOf } from './shops/merchants';
import type { Merchant } from './shops/state';
import { isOffered, spotsLeft } from './tasks/funds';
import type { Task } from './tasks/state';
import { addCash, cashOf } from './wallet';

/**
 * The member whose account is deleted in most tests. `signInAs(server, 'verify')` signs in as this
 * same member.
 */
const MEMBER = 17;
const FRIEND = 12;
const password = 'karibu2026';

describe('an account that can be deleted', () => {
  const { server, printed, friend } = newServer('friend');

  // Takes the six digits at the end of the last printed entry. Call it right after asking for a
  // code, because a later entry would hide it.
  const lastCode = () => printed.at(-1)?.match(/\d{6}$/)?.[0];

  // Signs up with a code and without a password. Each call uses the same phone number, so a second
  // call shows what happens when a deleted member comes back.
  async function signUp(): Promise<{ uid: number; ask: Ask }> {
    const phone = '0712 999 111';
    await friend('/api/otp/send', { phone });
    const params = { phone, code: lastCode(), name: 'Otieno', create_account: true };
    const { uid, session_id } = await friend('/api/otp/verify', params);
    return { uid: Number(uid), ask: askWith(server, String(session_id)) };
  }

  it('is deleted with a code if it has no password, and its sessions end', async () => {
    const { uid, ask } = await signUp();
    expect(await ask('/api/account/can-delete')).toMatchObject({
      otp: true,
      phone_hint: '0712 *** 111',
    });
    // An account without a password must not accept an empty one as a match.
    expect(await ask('/api/account/delete', { password: '' })).toMatchObject({ success: false });
    expect(await ask('/api/account/delete', { otp: '000000' })).toMatchObject({ success: false });
    expect(await ask('/api/account/delete-otp')).toEqual({ success: true });
    const otp = lastCode();
    expect(await ask('/api/account/delete', { otp })).toEqual({ success: true });

    // The reply was lost, and the member tries again.
    await expect(ask('/api/account/delete', { otp })).rejects.toThrow('Session expired');
    await expect(ask('/api/profile/me')).rejects.toThrow('Session expired');
    // Searches the whole account record, since a name or number could remain in any field. The
    // number is written without its leading 0, so that it matches both 0712999111 and
    // 254712999111.
    expect(JSON.stringify(accountById(server.world, uid))).not.toMatch(/Otieno|712999111/);
    const newUser = await signUp();
    // The phone number can be used again, but it leads to a new account and doesn't revive the
    // deleted one.
    expect(newUser.uid).not.toBe(uid);
  });

  it('keeps its self-exclusion for the member’s next account, which gets no second welcome bonus', async () => {
    const { uid, ask } = await signUp();
    // Shows that the first account did get the bonus. Without this, the zero for the second
    // account would prove nothing.
    expect(balanceOf(server.world, uid).total).toBeGreaterThan(0);
    await ask('/settings/self-exclude', { days: 30 });
    await ask('/api/account/delete-otp');
    expect(await ask('/api/account/delete', { otp: lastCode() })).toEqual({ success: true });
    const newUser = await signUp();
    expect(balanceOf(server.world, newUser.uid).total).toBe(0);
    const round = { category_code: 'general', entry_fee: 0.5 };
    // The exclusion was set on the deleted account, yet the new one with the same phone number is
    // refused too.
    expect(await newUser.ask('/api/mobile/quiz/start', round)).toMatchObject({
      error: expect.stringContaining('not to play for money'),
    });
  });

  it('is deleted with the password, signed out on every phone, and leaves no personal data', async () => {
    // This session stays idle until the end, when it must have ended through a deletion that was
    // made in the other one.
    const askOnOtherPhone = await signInAs(server, 'verify');
    const ask = await signInAs(server, 'verify');
    expect(await ask('/api/account/can-delete')).toMatchObject({ otp: false });
    expect(await ask('/api/account/delete', { password: 'a guess' })).toMatchObject({
      success: false,
    });
    const { links } = server.world.state;
    // Leaves personal data outside the account record: the email of a linked login here, a player
    // name and a team name below. The search through the state after the deletion looks for each
    // of them.
    links.push({ userId: MEMBER, provider: 'google', email: 'verify@example.com' });
    await ask('/friend-quiz/githeri/submit', { player_name: 'Mercy Wambui', answers: [1] });
    const { share_url } = await ask('/api/spills/create', { prompt: 'Tell me' });
    // The last part of the share link is the token, so a link that ends in `/abc` gives
    // `/api/spills/abc`.
    const spill = `/api/spills/${String(share_url).split('/').pop()}`;
    expect(await friend(spill)).toEqual({ prompt: 'Tell me' });
    await ask('/api/teams/create', { name: 'Nobody’s' });
    expect(await ask('/api/account/delete', { password })).toEqual({ success: true });
    // Nobody would read the message.
    expect(await friend(`${spill}/send`, { message: 'Hi' })).toMatchObject({ success: false });
    const state = JSON.stringify(server.world.state);
    // Searches the complete state as text, which also finds copies in places that no other check
    // looks at.
    expect(state).not.toMatch(/Nobody’s|Mercy Wambui|mercy_wambui|verify@example|254700000017/);

    await expect(askOnOtherPhone('/api/profile/me')).rejects.toThrow('Session expired');
    const login = { login: 'verify@example.com', password };
    expect(await friend('/api/mobile/auth/login', login)).toMatchObject({ success: false });
    // The account lives on as “Deleted member” in the chats of others, but it must not turn up in
    // the list of people.
    const { data } = await friend('/api/v1/community/people', { limit: 200 });
    expect(records(record(data).people).map(({ name }) => name)).not.toContain('Deleted member');
  });

  it('takes its public links, quizzes and missions with it, but others keep their chats', async () => {
    const ask = await signInAs(server, 'verify');
    const { world } = server;
    const mercy = accountById(world, MEMBER) as Account;
    const { id: conversationId } = openDirectChat(world, mercy, FRIEND);
    const draft = { conversationId, clientMessageId: 'a', type: 'text', body: 'Habari' } as const;
    await sendMessage(world, mercy, draft);
    answerRequest(world, FRIEND, conversationId, true);
    // This message goes to the older direct messages, which have a list of their own. That is why
    // two lists are checked after the deletion.
    await ask('/api/dm/send', { partner_id: FRIEND, message: 'Habari' });
    const { share_token: quiz } = await ask('/api/friend-quiz/save', {
      title: 'How well do you know Mercy?',
      questions: [{ question: 'Tea or coffee?', options: ['Tea', 'Coffee'], correct: 0 }],
    });
    const { share_url } = await ask('/api/spills/create', { prompt: 'Tell Mercy' });
    const { data: mission } = await ask('/api/v1/community/mission/create', {
      title: 'Fees for Mercy',
      goal_kes: 1_000,
      deadline: new Date(Date.now() + 5 * DAY).toISOString().slice(0, 10),
      beneficiary_name: 'Mercy',
      beneficiary_phone: '0712 345 678',
    });
    const contribute = () =>
      friend(`/api/v1/community/mission/${record(mission).id}/contribute`, {
        amount_kes: 100,
        phone: '0712 345 678',
        acknowledged: true,
      });
    const spill = `/api/spills/${String(share_url).split('/').at(-1)}`;
    expect(await friend(spill)).toMatchObject({ prompt: 'Tell Mercy' });
    const football = '/api/v1/community/event/4';
    await ask(`${football}/rsvp`, { state: 'going' });
    // The same request is sent twice. It fails while the member holds a place at the event, and
    // works once the deletion has freed that place.
    const join = () => friend(`${football}/rsvp`, { state: 'going' });
    expect(await join()).toMatchObject({ success: false });

    expect(await ask('/api/account/delete', { password })).toEqual({ success: true });
    expect(await friend(spill)).toMatchObject({ success: false });
    expect(await friend('/api/friend-quiz/data', { token: quiz })).toMatchObject({
      success: false,
    });
    expect(await contribute()).toMatchObject({ success: false });
    expect(await join()).toMatchObject({ success: true });

    // The friend keeps both chats with their last message. Only the name of the other person
    // changes.
    const chat = { other: expect.objectContaining({ name: 'Deleted member' }), lastBody: 'Habari' };
    expect(listConversations(world, FRIEND, false)).toContainEqual(expect.objectContaining(chat));
    const oldChat = { partner_name: 'Deleted member', last_message: 'Habari' };
    expect(conversationsOf(world, FRIEND)).toContainEqual(expect.objectContaining(oldChat));
    // An old chat can still be read, but it takes no new messages.
    const reply = { partner_id: MEMBER, message: 'Are you there?' };
    expect(await friend('/api/dm/send', reply)).toMatchObject({ success: false });
  });
});

type Server = ReturnType<typeof quietWorld>;

/**
 * Deposits $10.00 (1_000 cents) and pays $0.50 to play, so the rest no longer counts as a deposit
 * that was never used. That case has a refusal of its own below.
 */
const playForMoney = ({ world, ask }: Server) => {
  addCash(world, MEMBER, 'deposit', 1_000, 'M-Pesa top-up');
  ask(MEMBER, '/api/mobile/quiz/start', { category_code: 'general', entry_fee: 0.5 });
};
/**
 * Gives shop 1 to the member and leaves the other shops without an owner (id 0), so that whatever
 * blocks the deletion comes from this one shop.
 */
const giveFirstShop = ({ world }: Server) => {
  for (const shop of world.state.market.merchants) shop.ownerId = shop.id === 1 ? MEMBER : 0;
};

// Each case puts one obstacle in the member's way. The second text is part of the expected
// refusal, so a deletion that is refused for another reason fails the test.
it.each<[what: string, words: string, prepare: (server: Server) => void]>([
  [
    'an order',
    'an order that is not finished',
    ({ world }) => Object.assign(world.state.orders[0] ?? {}, { userId: MEMBER, state: 'ready' }),
  ],
  [
    'a refund on its way',
    'refund for a cancelled order',
    ({ world }) => {
      const [order] = world.state.orders;
      Object.assign(order ?? {}, { userId: MEMBER, state: 'cancelled' });
      // Puts KSh 1 (100 cents) on the order's own account in the books. While money is left there,
      // the refund has not gone out.
      moveMoney(world, 'outside kes', `order ${order?.id}`, 100, 'Order');
    },
  ],
  [
    "an order at the member's shop",
    'shop has orders',
    (server) => {
      giveFirstShop(server);
      Object.assign(server.world.state.orders[0] ?? {}, { merchantId: 1, state: 'paid' });
    },
  ],
  [
    "the earnings of the member's shop",
    'shop has earnings',
    (server) => {
      giveFirstShop(server);
      // Without orders, the refusal can only be about the earnings. Unfinished orders have their
      // own case above.
      server.world.state.orders = [];
      moveMoney(server.world, 'outside kes', 'shop 1', 100_000, 'Sales');
    },
  ],
  ['cash', 'money in your wallet', playForMoney],
  [
    'a deposit that was never used to play',
    'turn on Self-Exclusion',
    ({ world }) => addCash(world, MEMBER, 'deposit', 1_000, 'M-Pesa top-up'),
  ],
  [
    'an open M-Pesa request',
    'M-Pesa request',
    ({ ask }) => ask(MEMBER, '/wallet/topup', { amount: 100, phone: '0712 345 678' }),
  ],
  [
    'a payout on its way',
    'payout to you is on its way',
    (server) => {
      playForMoney(server);
      const bank = { bank_name: 'KCB', bank_account: '1234567', bank_holder: 'Mercy' };
      // $10.00 less the fee of $0.50 is $9.50, so this withdrawal empties the wallet, and the
      // refusal is about the payout and not about remaining cash.
      server.ask(MEMBER, '/api/wallet/withdraw', { amount: 9.5, method: 'bank', ...bank });
    },
  ],
  [
    'an entry in a game that is not over',
    'a game that is not over (Pool entry: Squad Pool',
    ({ world, ask }) => {
      // The 100 cents are exactly the entry fee of $1, so the wallet is empty afterwards. What
      // blocks the deletion is the entry in a pool that still waits for two more members.
      addCash(world, MEMBER, 'deposit', 100, 'M-Pesa top-up');
      ask(MEMBER, '/squad/create/submit', { entry_fee: 1, required_members: 3, category_id: 1 });
    },
  ],
  [
    'work that has not been paid yet',
    'not been paid yet',
    ({ world }) => Object.assign(world.state.tasks.activities.at(-1) ?? {}, { userId: MEMBER }),
  ],
  [
    "money in the member's mission",
    'Your mission still holds money',
    ({ world }) => {
      const [mission] = world.state.missions;
      Object.assign(mission ?? {}, { organiserId: MEMBER });
      // Like orders and shops, a mission has its own account in the books, and even KSh 1 on it
      // blocks the deletion of the organiser.
      moveMoney(world, 'outside kes', `mission ${mission?.id}`, 100, 'Contribution');
    },
  ],
])('%s prevents the deletion of the account', (_what, words, prepare) => {
  const server = quietWorld();
  prepare(server);
  const refusal = { error: expect.stringContaining(words) };
  // Obstacles are checked before the way of confirming: this member has a password, yet asking for
  // a code names the obstacle and not the password. The password sent below is the right one, so
  // it can't be the cause either.
  expect(server.ask(MEMBER, '/api/account/delete-otp')).toEqual(refusal);
  expect(server.ask(MEMBER, '/api/account/delete', { password })).toEqual(refusal);
  expect(accountById(server.world, MEMBER)?.deletedAt).toBeUndefined();
});

it('a deleted member’s friend can still withdraw what they won in a paid game against them', () => {
  const { world, ask } = quietWorld();
  const { people, friendQuizzes } = world.state;
  people.follows.push({ by: MEMBER, who: FRIEND });
  // Both get 100 cents, exactly the stake of $1.00. The member loses the game, so their wallet is
  // empty and doesn't block the deletion.
  for (const id of [MEMBER, FRIEND]) addCash(world, id, 'deposit', 100, 'M-Pesa top-up');
  const friend = accountById(world, FRIEND)?.name;
  const questions = [{ topic: 'Football', stake: '$1.00 each', friend }];
  const { share_token } = ask(MEMBER, '/api/friend-quiz/save', { title: 'Football', questions });
  const token = { token: String(share_token) };
  // The question was given only as a topic, so the right answers have to be read from the saved
  // quiz. A wrong answer is another choice that exists: 0 becomes 1 and anything else becomes 0,
  // so [0, 2] turns into [1, 0].
  const right = friendQuizzes.at(-1)?.questions.map(({ correct }) => correct) ?? [];
  const wrong = right.map((index) => (index === 0 ? 1 : 0));
  for (const [id, answers] of [
    [MEMBER, wrong],
    [FRIEND, right],
  ] as const) {
    ask(id, '/friend-quiz/:token/submit', { player_name: 'Me', answers }, token);
  }
  // Counts the friend's games for money. If the deletion took the shared game away, this count
  // would drop although the friend did play.
  const plays = () => ask(FRIEND, '/api/wallet/info').paid_plays;
  const before = plays();
  expect(before).toBeGreaterThan(0);
  expect(ask(MEMBER, '/api/account/delete', { password })).toEqual({ success: true });
  expect(plays()).toBe(before);
});

it('a deleted account gets no more money, from approvals or from payments that come due later', () => {
  const { world, ask, pass } = quietWorld();
  const { earn, studio, peerTasks } = world.state;
  const details = { platform: 'tiktok', reason: '', at: world.now(), screenshot: '' } as const;
  // Both submissions still wait for staff, so an approval after the deletion would pay the member
  // if nothing prevented it.
  const submission = { ...details, userId: MEMBER, state: 'submitted' } as const;
  const postUrl = 'https://tiktok.com/@mercy/video/1';
  earn.claims.push({ ...submission, id: 1, postUrl, amount: 0 });
  const video = { viewsState: 'none', clipId: 9, title: 'Tea', checked: [], payments: [] } as const;
  // `as const` makes the type of the `payments` above readonly, so the video gets a new list that
  // can be added to.
  earn.videos.push({ ...submission, ...video, id: 2, postUrl, payments: [] });
  // Make the member the best creator of the week, and owe them a bounty for invited friends.
  const steps = { tasker: { at: world.now() } };
  for (const userId of [105, 115, 116, 18, 16]) {
    earn.invites.push({ by: MEMBER, userId, at: world.now(), steps });
  }
  const proof = { url: postUrl, state: 'submitted', at: world.now() } as const;
  studio.proofs.push({ activityId: 1, ownerId: MEMBER, name: '', screenshot: '', proof });
  const task = peerTasks.find(({ posterId }) => posterId === FRIEND);
  ask(MEMBER, '/community-tasks/:id/apply', {}, { id: String(task?.id) });
  // The application is not accepted at once. After 40 seconds and a request by the friend, the
  // member has the task.
  pass(40_000);
  ask(FRIEND, '/api/community-tasks', { tab: 'posted' });
  expect(task).toMatchObject({ state: 'assigned', helperId: MEMBER });
  // The member holds a place on a task. Deleting the account must free it.
  const job = world.state.tasks.list.find(
    (one) => one.tier === 'L1' && isOffered(world, one),
  ) as Task;
  // Counted before and after the member takes a place, to show that such a place really is
  // subtracted. Only then does the return to the first number prove that the deletion frees it.
  const places = spotsLeft(world, job);
  const place = {
    id: 3,
    taskId: job.id,
    userId: MEMBER,
    state: 'active',
    at: world.now(),
  } as const;
  world.state.tasks.places.push({ ...place, activeAt: world.now() });
  expect(spotsLeft(world, job)).toBe(places - 1);

  const balances = () => [cashOf(world, MEMBER), balanceOf(world, MEMBER).total];
  expect(ask(MEMBER, '/api/account/delete', { password })).toEqual({ success: true });
  // Read after the deletion, because the deletion itself may change the balances. What counts is
  // that nothing is added from here on.
  const before = balances();
  expect(spotsLeft(world, job)).toBe(places);
  for (const [kind, id] of [
    ['engagement', 1],
    ['video', 2],
  ]) {
    // Account 13 belongs to staff. Approving is refused because the money would go to a deleted
    // account, while rejecting still works, so that staff can close the submission.
    const decide = (action: string) =>
      ask(13, '/api/v1/admin/community/review/action', { kind, id, action, reason: 'Gone' });
    expect(decide('approve')).toEqual({ error: 'account_deleted' });
    expect(decide('reject')).toMatchObject({ success: true });
  }
  // Twenty days go past the end of the creators' week, and the request after them comes before the
  // balances are compared, so payments that came due would show.
  pass(20 * DAY);
  ask(FRIEND, '/api/studio/stats');
  expect(balances()).toEqual(before);
  // There is one first prize in the books, and the unchanged balances above show that the deleted
  // member didn't get it.
  const prizes = world.state.money.filter(({ why }) => why === 'Creator Week: place 1');
  expect(prizes).toHaveLength(1);
  // The member who posted the task can still get the diamonds back.
  const cancelled = ask(FRIEND, '/community-tasks/:id/cancel', {}, { id: String(task?.id) });
  expect(cancelled).toEqual({ success: true });
});

it('a deleted account is not counted any more, and staff see it as inactive', () => {
  const { world, ask } = quietWorld();
  const STAFF = 13;
  const desk = (path: string, params = {}) => ask(STAFF, `/api/v1/admin/community/${path}`, params);
  const memberCounts = () => [
    desk('users', { filter: 'all' }).total,
    record(desk('users-activity', { range: '7d' }).stats).total_members,
  ];
  const before = memberCounts();
  // Only sets the mark of a deletion and doesn't go through the API, so the change in the counts
  // comes from `deletedAt` alone.
  Object.assign(accountById(world, MEMBER) ?? {}, { deletedAt: world.now() });
  expect(memberCounts()).toEqual(before.map((count) => Number(count) - 1));
  expect(desk('user', { user_id: MEMBER })).toMatchObject({ user: { active: false } });
});

it('members see beforehand which money they would lose, and their support tickets are deleted too', () => {
  const { world, ask } = quietWorld();
  // With nothing to lose, the reply is an empty text and not an amount of zero.
  expect(ask(MEMBER, '/api/account/can-delete')).toMatchObject({ lost: '' });
  // Amounts are in cents: 3_900 + 9_900 = 13_800, which is the $138.00 below.
  addCash(world, MEMBER, 'task', 3_900, 'Work');
  addCash(world, MEMBER, 'creator', 9_900, 'Clips');
  giveFirstShop({ world, ask } as Server);
  // Unfinished orders at the shop would block the deletion.
  world.state.orders = [];
  // Pays out all but 9_000 cents, whatever the sample shop has earned: with 50_000 it would take
  // 41_000. The remaining KSh 90 is listed beside the dollars and not converted.
  moveMoney(world, 'shop 1', 'outside kes', balance(world, 'shop 1') - 9_000, 'Payout');
  expect(ask(MEMBER, '/api/account/can-delete')).toMatchObject({ lost: '$138.00 and KSh 90' });
  const ticket = { title: 'My number', category: 'account', priority: 'low' };
  ask(MEMBER, '/api/support/tickets/create', { ...ticket, description: 'It is 0711 222 333.' });
  // This goes through although money is lost. Pay for work and small shop earnings only lead to
  // the warning above, unlike deposits and larger earnings, which block the deletion.
  expect(ask(MEMBER, '/api/account/delete', { password })).toEqual({ success: true });
  expect(JSON.stringify(world.state)).not.toContain('0711 222 333');
});

it('members with a password cannot confirm with a code', () => {
  const { world, ask } = quietWorld();
  const refusal = { error: 'Confirm with your password.' };
  const mercy = accountById(world, MEMBER) as Account;
  const { password: hash } = mercy;
  // Takes the password away for one request and then puts the same hash back, so the two replies
  // differ for no other reason.
  mercy.password = '';
  expect(ask(MEMBER, '/api/account/delete-otp')).toEqual({ success: true });
  mercy.password = hash;
  expect(ask(MEMBER, '/api/account/delete-otp')).toEqual(refusal);
  // The refusal is about the password and not about a wrong code, so having a password rules out
  // codes from the start, even after one was sent.
  expect(ask(MEMBER, '/api/account/delete', { otp: '123456' })).toEqual(refusal);
});

it('a deleted member leaves their groups, and another member becomes the admin', () => {
  const { world, ask } = quietWorld();
  const mercy = accountById(world, MEMBER) as Account;
  const { id } = createGroup(world, mercy, 'Harambee', [FRIEND, 11]);
  expect(ask(MEMBER, '/api/account/delete', { password })).toEqual({ success: true });
  // The friend, first in the list of those added, takes over as admin. `toMatchObject` also
  // compares the length of a list, so this fails if the deleted member is still in the group.
  expect(memberViews(world, FRIEND, id)).toMatchObject([
    { userId: FRIEND, role: 'admin' },
    { userId: 11, role: 'member' },
  ]);
});

it('the photo of an ID is deleted too, even if the application was never submitted', async () => {
  const { world, ask } = quietWorld();
  const PATH = '/api/v1/community/merchant-application';
  ask(MEMBER, `${PATH}/start`);
  const photo = { name: 'id.gif', data: 'R0lGODlhAQABAAAAACw=' };
  // Saves the photo and returns its place on disk, made from the last part of the stored path. If
  // no photo was stored, this would be the folder itself, which exists, so the last check would
  // fail.
  const uploadFront = () => {
    ask(MEMBER, `${PATH}/save`, { step: 5, values: { id_front: photo } });
    const { papers } = world.state.applications.find(({ userId }) => userId === MEMBER) ?? {};
    return join(world.folder, basename(papers?.id_front?.path ?? ''));
  };
  const [first, second] = [uploadFront(), uploadFront()];
  // Each upload gets its own file, and a new one removes the one it replaces at once. That leaves
  // only the second for the deletion.
  expect([first, second].map(existsSync)).toEqual([false, true]);
  expect(ask(MEMBER, '/api/account/delete', { password })).toEqual({ success: true });
  expect(existsSync(second)).toBe(false);
});

it('every picture that was sent as proof is deleted too, even if a newer one replaced it', async () => {
  const { world, ask } = quietWorld();
  // Gathers names while the pictures are sent, because the state no longer mentions a picture that
  // was replaced. A set, since the same name is found again after later submissions.
  const files = new Set<string>();
  const submit = (path: string, params: object, userId = MEMBER) => {
    expect(ask(userId, path, params)).toMatchObject({ success: true });
    // Takes only names of at least 30 characters before `.gif`, so pictures with short names are
    // not counted.
    for (const [, name = ''] of JSON.stringify(world.state).matchAll(/media\/([\w-]{30,}\.gif)/g)) {
      files.add(join(world.folder, name));
    }
  };
  const EARN = '/api/v1/community/earn';
  ask(MEMBER, `${EARN}/handle`, { platform: 'tiktok', handle: 'mercy' });
  const post_url = 'https://www.tiktok.com/@brivano/video/1';
  const screenshot = 'R0lGODlhAQABAAAAACw=';
  submit(`${EARN}/engagement/submit`, { post_url, screenshot });
  const tiktok_url = 'https://www.tiktok.com/@mercy/video/2';
  const challenge = { activity_id: 5, tiktok_url, whatsapp_screenshot_b64: screenshot };
  submit('/api/creator-challenge/submit-proof', challenge);
  const { clip_id } = ask(MEMBER, '/api/studio/save-clip', { topic_name: 'Tea' });
  // The second cover replaces the first, and the deletion must remove both files.
  for (const _ of [1, 2]) submit('/api/studio/update-clip', { clip_id, cover_b64: screenshot });
  const details = { platform: 'tiktok', postUrl: tiktok_url, reason: '', at: world.now() } as const;
  const video = { ...details, id: 1, userId: MEMBER, clipId: Number(clip_id), title: 'Tea' };
  const reviewed = { state: 'approved', viewsState: 'rejected', screenshot: '' } as const;
  world.state.earn.videos.push({ ...video, ...reviewed, checked: [], payments: [] });
  for (const _ of [1, 2]) {
    submit(`${EARN}/video/views`, { clip_id, screenshot });
    // Back to `rejected`, the state in which the first screenshot was accepted, so that the next
    // round can send another one.
    Object.assign(world.state.earn.videos.at(-1) ?? {}, { viewsState: 'rejected' });
  }
  const { token } = ask(MEMBER, '/api/dares/send', { dare_id: 9_312, recipient_name: 'Brian' });
  const answer = { token, action: 'accept', responder_name: 'Brian' };
  // The friend sends this picture, but it answers the member's dare, so it goes with the member's
  // account.
  submit('/api/dares/respond', { ...answer, proof_b64: screenshot }, FRIEND);
  // One each for the engagement, the challenge and the dare, and two each for the cover and the
  // views: 3 + 4 = 7. If the search had found no names, the empty list at the end would prove
  // nothing.
  expect(files.size).toBe(7);
  expect(ask(MEMBER, '/api/account/delete', { password })).toEqual({ success: true });
  // Gives the event loop a turn, since files may still be on their way out when the reply is
  // there.
  await new Promise(setImmediate);
  expect([...files].filter(existsSync)).toEqual([]);
});

it('the papers of a deleted member’s shops go too, and staff no longer have to review a new shop', () => {
  const { world, ask } = quietWorld();
  const { applications, market, orders } = world.state;
  // Takes shops without orders, because unfinished orders would block the deletion. The sample
  // world must have at least two of them, as the cast below hides a missing one.
  const isNew = ({ id }: Merchant) => !orders.some(({ merchantId }) => merchantId === id);
  const [shop, waitingShop] = market.merchants.filter(isNew) as [Merchant, Merchant];
  Object.assign(shop, { ownerId: MEMBER, state: 'approved' });
  Object.assign(waitingShop, { ownerId: MEMBER, state: 'pending_review' });
  const answers = { id_number: '27182818' };
  for (const { id: merchantId, owner } of [shop, waitingShop]) {
    // The ID number is stored twice, with the shop and in the answers of the application. Both
    // copies have to go.
    owner.idNumber = '27182818';
    const application = { id: merchantId, userId: MEMBER, merchantId, step: 9, answers };
    applications.push({ ...application, papers: {}, files: {}, photos: [] });
  }
  expect(ask(MEMBER, '/api/account/delete', { password })).toEqual({ success: true });
  expect(JSON.stringify(world.state)).not.toContain('27182818');
  // A shop that was open stays on record without an owner. The one that still waited for approval
  // is removed altogether, as checked below.
  expect(shop).toMatchObject({ state: 'left', ownerId: 0 });
  // Staff can't open the shop again: nobody would see its orders.
  const reactivated = { merchant_id: shop.id, action: 'reactivate' };
  expect(ask(13, '/api/v1/admin/community/merchant/set-state', reactivated)).toEqual({
    error: 'wrong_state',
  });
  expect(merchantById(world, waitingShop.id)).toBeUndefined();
  // The list for staff must still load when one of its shops has no owner and another is gone.
  expect(ask(13, '/api/v1/admin/community/merchants', { status: 'all' })).toMatchObject({
    success: true,
  });
});

it('the employees of a deleted member’s shop lose their access and are told, and invitations end', () => {
  const { world, ask } = quietWorld();
  const { market, notifications, orders } = world.state;
  const isNew = ({ id }: Merchant) => !orders.some(({ merchantId }) => merchantId === id);
  const shop = market.merchants.find(isNew) as Merchant;
  Object.assign(shop, { ownerId: MEMBER, state: 'approved' });
  const helper = { merchantId: shop.id, phone: '', invitedBy: MEMBER };
  // One helper already works at the shop and the other is only invited. The first loses the job
  // and gets a message, while the invitation of the second disappears.
  market.helpers = [
    { ...helper, id: 1, userId: FRIEND, state: 'working' },
    { ...helper, id: 2, userId: 13, state: 'invited' },
  ];
  expect(ask(MEMBER, '/api/account/delete', { password })).toEqual({ success: true });
  expect(jobOf(world, FRIEND)).toBeUndefined();
  expect(ask(13, '/api/v1/community/merchant/staff-invites')).toMatchObject({ invites: [] });
  expect(notifications.list.at(-1)).toMatchObject({
    userId: FRIEND,
    body: 'Its owner has left Brivano.',
  });
});
