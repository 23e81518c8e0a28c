/** @jest-environment node */

import { accountById } from '@/local-server/areas/accounts';
import { reportMessage } from '@/local-server/areas/chat/contacts';
import { deleteForEveryone } from '@/local-server/areas/chat/messages';
import type { Message } from '@/local-server/areas/chat/state';
import { raiseFlag } from '@/local-server/areas/flags';
import { merchantById } from '@/local-server/areas/shops';
import { proposeChange } from '@/local-server/areas/shops/merchants';
import type { Merchant, Review } from '@/local-server/areas/shops/state';
import { addCash, cashOf, inShillings } from '@/local-server/areas/wallet';
import { DAY, HOUR, kenyanDay } from '@/local-server/kernel/days';
import type { Account } from '@/local-server/kernel/world';
import { expectWithin, signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { record, records, type Wire } from '@/utils/json';

const ADMIN = '/api/v1/admin/community';
const GIF = 'R0lGODlhAQABAAAAACw=';
/**
 * The account behind the `friend` login. Tests sign in by that name, but look up cash and notices
 * by this id.
 */
const FRIEND = 12;
const MERCHANT = 14;

/**
 * As the tests change shops, claims and reports, each relies on starting from the seeded state:
 * one approves the views of the seeded video, and a later one finds them undecided.
 */
const { server, staff } = newServer('staff');

const ask = (path: string, params: object = {}): Promise<Wire> => staff(ADMIN + path, params);

/**
 * Joins title and body, as the tests only care that a member was told something. The latest notice
 * comes last.
 */
const noticesOf = (userId: number): string[] =>
  server.world.state.notifications.list
    .filter((notice) => notice.userId === userId)
    .map(({ title, body }) => `${title} ${body}`);

describe('earn claims', () => {
  // The reason is left out for approvals. Taking something back needs one, as the tests below
  // check.
  const decide = (kind: string, id: number, action: string, reason?: string) =>
    ask('/review/action', { kind, id, action, reason });

  test('a post is paid once, and the member sees each decision', async () => {
    const friend = await signInAs(server, 'friend');
    const post_url = 'https://www.tiktok.com/@brivano/video/99';
    await friend('/api/v1/community/earn/engagement/submit', { post_url, screenshot: GIF });
    const { rows, waiting } = await ask('/reviews', { kind: 'engagement', status: 'waiting' });
    // New claims join the end of the queue, so the last row is the one just sent.
    const row = records(rows).at(-1) as Wire;
    expect(row).toMatchObject({ url: post_url, handle: 'brian.kisumu', platform: 'TikTok' });
    expect(row.actions).toEqual(['approve', 'reject']);

    const before = cashOf(server.world, FRIEND);
    const id = Number(row.id);
    // Sent together, as when two members of staff decide at the same moment. One approval must
    // win, and the other must find the claim already decided.
    const [first, second] = await Promise.all([
      decide('engagement', id, 'approve'),
      decide('engagement', id, 'approve'),
    ]);
    expect([first.error, second.error]).toEqual([undefined, 'wrong_state']);
    // The same post with a slash and a tracking parameter added. It must count as the same link,
    // or a member could be paid again by sharing it differently.
    const shared = { post_url: `${post_url}/?is_from_webapp=1`, screenshot: GIF };
    expect(await friend('/api/v1/community/earn/engagement/submit', shared)).toMatchObject({
      error: 'already_sent',
    });
    // Measured after both approvals and the repeated claim, so 20 shillings proves that just one
    // payment was made.
    expect(inShillings(cashOf(server.world, FRIEND) - before)).toBe(20);
    const queue = await ask('/reviews', { kind: 'engagement', status: 'waiting' });
    // The first count was taken while the claim was waiting, so it must now be one lower.
    expect(record(queue.waiting).engagement).toBe(Number(record(waiting).engagement) - 1);

    // A blank reason is refused and must leave the payment alone. The reversal with a reason then
    // takes back exactly what was paid.
    expect(await decide('engagement', id, 'reverse', ' ')).toMatchObject({ success: false });
    await decide('engagement', id, 'reverse', 'The post was taken down.');
    expect(cashOf(server.world, FRIEND)).toBe(before);
    const { earn } = await friend('/api/v1/community/earn');
    const ownClaim = records(record(earn).claims).find((claim) => claim.id === id);
    // The reason has to reach the member twice: with the claim on the earn page, and in a notice.
    expect(ownClaim).toMatchObject({ state: 'reversed', reason: 'The post was taken down.' });
    expect(noticesOf(FRIEND).join('\n')).toContain('The post was taken down.');
  });

  test('staff cannot decide on their own claim', async () => {
    const post_url = 'https://www.tiktok.com/@brivano/video/98';
    const handle = { platform: 'tiktok', handle: 'achieng' };
    // The handle is saved first, so that the staff member has an account to claim with, like any
    // other member.
    await staff('/api/v1/community/earn/handle', handle);
    await staff('/api/v1/community/earn/engagement/submit', { post_url, screenshot: GIF });
    const claim = server.world.state.earn.claims.at(-1);
    // Makes sure that the claim really belongs to the signed-in staff member, so that the refusal
    // below is about ownership.
    expect(claim?.userId).toBe(13);
    expect(await decide('engagement', Number(claim?.id), 'approve')).toMatchObject({
      error: 'own_claim',
    });
  });

  test('a video and its views are paid for, and money that was spent is not taken back', async () => {
    const { rows } = await ask('/reviews', { kind: 'video' });
    const [video] = records(rows) as [Wire];
    // The post itself is already approved and paid, while its views still wait. That is why the
    // views can be decided and the whole video can be reversed.
    expect(video.actions).toEqual(['views_approve', 'views_reject', 'reverse']);
    const before = cashOf(server.world, FRIEND);
    const id = Number(video.id);
    await decide('video', id, 'views_approve');
    // The views add 50 shillings to the 50 already paid for the post, which gives the 100 in
    // `earned_kes` below.
    expect(inShillings(cashOf(server.world, FRIEND) - before)).toBe(50);
    const friend = await signInAs(server, 'friend');
    const { earn } = await friend('/api/v1/community/earn');
    expect(records(record(earn).videos)).toEqual([
      expect.objectContaining({ state: 'approved', views_state: 'approved', earned_kes: 100 }),
    ]);

    // Takes money out of the creator earnings without going through a withdrawal request. This is
    // enough for the reversal to be refused.
    addCash(server.world, FRIEND, 'creator', -10, 'Withdrawn');
    const refused = await decide('video', id, 'reverse', 'Bought views.');
    expect(refused).toMatchObject({ error: 'already_spent' });
    // A refused reversal must change nothing: the video stays approved and can still be reversed
    // later. The actions for views are gone because those were decided above.
    expect((await ask('/review', { kind: 'video', id })).row).toMatchObject({
      state: 'approved',
      actions: ['reverse'],
    });
  });

  test('a rejected video can be sent again if it meets all four rules', async () => {
    const friend = await signInAs(server, 'friend');
    // The video has to be reversed first, since a clip whose video still counts can't be sent
    // again.
    await decide('video', 4_851, 'reverse', 'The hashtag is missing.');
    const rules = { hashtag: true, tagged: true, shows_app: true, min_length: true };
    // `more` is spread last, so a test can untick one rule or choose another clip and keep the
    // rest valid.
    const send = (more: object) =>
      friend('/api/v1/community/earn/video/submit', {
        clip_id: 2,
        post_url: 'https://tiktok.com/2',
        ...rules,
        ...more,
      });
    expect(await send({ tagged: false })).toMatchObject({ error: 'unchecked' });
    expect(await send({ clip_id: 1 })).toMatchObject({ error: 'not_found' });
    // The new attempt starts from nothing: it waits for a decision and shows no earnings, whatever
    // the first one had earned. While it waits, the same clip is refused.
    expect(await send({})).toMatchObject({ video: { state: 'submitted', earned_kes: 0 } });
    expect(await send({})).toMatchObject({ error: 'already_sent' });
    // Staff who still have the first post open can't pay for the second one.
    expect(await decide('video', 4_851, 'approve')).toMatchObject({ error: 'not_found' });
  });

  test('a posted video still earns after its clip was deleted', async () => {
    const friend = await signInAs(server, 'friend');
    // Deleted before anything else, so the title expected below can't come from a clip that is
    // still there.
    await friend('/api/studio/delete-clip', { clip_id: 2 });
    // Rejecting the views leaves the 50 shillings for the post untouched and lets the member send
    // another screenshot, as the last request does.
    await decide('video', 4_851, 'views_reject', 'I can’t read the number.');
    const posted = { clip_id: 2, title: 'Nairobi in a minute', earned_kes: 50 };
    const { earn } = await friend('/api/v1/community/earn');
    expect(records(record(earn).videos)).toEqual([expect.objectContaining(posted)]);
    const views = { clip_id: 2, screenshot: GIF };
    expect(await friend('/api/v1/community/earn/video/views', views)).toMatchObject({
      video: { ...posted, views_state: 'submitted' },
    });
  });
});

test('members see a change to a shop once staff have approved it', async () => {
  const { world } = server;
  const shop = merchantById(world, 1) as Merchant;
  // Asks the server again at each call, as decided requests have to disappear from the list.
  const requests = async () => records((await ask('/store-changes')).requests);
  const review = (request_id: unknown, action: string, note?: string) =>
    ask('/store-changes/review', { request_id, action, note });

  // Kept from before the proposals, to show that neither proposing nor rejecting changes the shop.
  const { name } = shop;
  proposeChange(world, shop, MERCHANT, { name: 'Zawadi Grill', lat: -1.3, lng: 36.8 });
  const request = (await requests()).at(-1) as Wire;
  // The position is shown as its own field, next to the list of changes with their old and new
  // values.
  expect(request).toMatchObject({ merchant: name, requested_by: 'Hassan Ali', latitude: -1.3 });
  expect(records(request.changes)[0]).toMatchObject({
    label: 'Name',
    from: name,
    to: 'Zawadi Grill',
  });
  // A rejection needs a note, as the merchant is told the reason. Without one the request stays
  // open, so the next call can still reject it.
  expect(await review(request.id, 'reject')).toMatchObject({ success: false });
  await review(request.id, 'reject', 'That name is taken.');
  expect(shop.name).toBe(name);
  expect(noticesOf(MERCHANT).at(-1)).toContain('That name is taken.');

  // A rejection doesn't block the shop: the same name can be proposed again, as a new request.
  proposeChange(world, shop, MERCHANT, { name: 'Zawadi Grill' });
  const newRequest = (await requests()).at(-1) as Wire;
  await review(newRequest.id, 'approve');
  const member = await signInAs(server, 'member');
  // Checked through the page that members load, since the approval has to reach them and not just
  // the stored shop.
  const page = await member('/api/v1/community/merchant', { merchant_id: 1 });
  expect(JSON.stringify(page)).toContain('Zawadi Grill');
  // A request can be decided once. After that it is gone from the list and can't be found for a
  // second decision.
  expect(await review(newRequest.id, 'approve')).toMatchObject({ error: 'not_found' });
  expect((await requests()).map(({ id }) => id)).not.toContain(newRequest.id);
});

test('reports come from all over the app, and leave the queue when staff have decided', async () => {
  const member = await signInAs(server, 'member');
  const queue = async () => records((await ask('/reports')).reports);
  const before = (await queue()).length;
  // Account 11 is the signed-in member, so this picks a review that somebody else wrote.
  const [review] = server.world.state.market.reviews.filter(({ userId }) => userId !== 11);
  await member('/api/v1/community/review/report', { review_id: review?.id });
  // Sent twice on purpose. The queue may grow by one for the review and by one for the member
  // reported below, which makes two and not three.
  await member('/api/v1/community/review/report', { review_id: review?.id });
  const about = { target_model: 'res.users', target_id: 115 };
  await member('/report/submit', { ...about, reason: 'Asked me for money too.' });
  const reports = await queue();
  expect(reports).toHaveLength(before + 2);
  const latest = reports.find(({ details }) => details === 'Asked me for money too.');
  expect(latest).toMatchObject({ urgent: true });
  // Three members have now complained about this one, so he is flagged.
  const { users } = await ask('/users', { filter: 'flagged' });
  expect(records(users).map(({ id }) => id)).toContain(115);

  const decide = (note: string) =>
    ask('/report/action', { report_id: latest?.id, action: 'actioned', note });
  // A decision needs a note. The blank one must leave the report in the queue, or the next call
  // would have nothing to decide.
  expect(await decide(' ')).toMatchObject({ success: false });
  const remaining = records((await decide('Warned him by phone.')).reports);
  // Of the two new reports one is decided, so one more than at the start remains.
  expect(remaining).toHaveLength(before + 1);
  // The other reports about him are still urgent.
  expect(remaining[0]).toMatchObject({ urgent: true, target_user_id: 115 });
  expect(await decide('Warned him again.')).toMatchObject({ error: 'not_found' });

  const reported = reports.find(({ target_kind }) => target_kind === 'Review');
  // Looks at the shop's reviews as a member sees them, because acting on the report has to take
  // the review out of that list.
  const isVisible = async () =>
    records(
      (await member('/api/v1/community/merchant/reviews', { merchant_id: review?.merchantId }))
        .reviews,
    ).some(({ id }) => id === review?.id);
  expect(await isVisible()).toBe(true);
  const action = { report_id: reported?.id, action: 'actioned', note: 'An insult.' };
  expect(await ask('/report/action', action)).toMatchObject({ success: true });
  expect(await isVisible()).toBe(false);
});

test('staff can read what was reported even if its author has changed or deleted it', async () => {
  const member = await signInAs(server, 'member');
  const review = server.world.state.market.reviews.find(({ userId }) => userId === 12) as Review;
  // Changed before the report and again after it. The queue must show the words as they were when
  // the member reported them, not the later ones.
  review.body = 'Thieves, all of them';
  await member('/api/v1/community/review/report', { review_id: review.id });
  review.body = 'Lovely place';
  const { messages } = server.world.state.chat;
  const message = messages.find(({ senderId, body }) => senderId === 12 && body) as Message;
  // Reported before its author deletes it, so the report has to keep its own copy of the message.
  reportMessage(server.world, 11, { subjectType: 'message', subjectId: message.id });
  await deleteForEveryone(server.world, 12, message.id);
  const targets = records((await ask('/reports')).reports).map(({ target }) => String(target));
  // New reports of equal urgency come last, in the order they were made: first the review, then
  // the message.
  expect(targets.slice(-2)).toEqual([
    expect.stringContaining('Thieves'),
    expect.stringContaining(message.body),
  ]);
});

test('an urgent report is listed before hundreds of others', async () => {
  const { state, now } = server.world;
  const common = { kind: 'member', subjectId: 12, about: 12, words: '', reason: '' } as const;
  // These 300 come from one member, and below each gets a different person to be about, so no two
  // of them add up.
  const old = Array.from({ length: 300 }, (_, index) => ({ ...common, id: 9_000 + index, by: 11 }));
  // Replaces the seeded reports. The last two are about the same person and come from two
  // different members, which makes them urgent although they stand at the end.
  state.reports = [
    ...old.map((report) => ({ ...report, about: report.id, at: now() })),
    ...[11, 13].map((by) => ({ ...common, id: 9_900 + by, by, at: now() })),
  ];
  const { reports } = await ask('/reports');
  // The reply stops at 200 of the 302 reports: the two urgent ones and 198 others. Cutting the
  // list before sorting it would lose the urgent ones.
  expect(records(reports).map(({ urgent }) => urgent)).toEqual([
    true,
    true,
    ...Array.from({ length: 198 }, () => false),
  ]);
});

test('a member is found among 20,000, and cleared flags stay cleared', async () => {
  const { accounts } = server.world.state.accounts;
  // The copies get a name and contact details of their own, so that the searches below can match
  // only the one seeded member.
  const other = { ...accounts[0], name: 'Baraka Maina', email: '', phone: '' } as Account;
  for (let id = 50_000; id < 70_000; id += 1) accounts.push({ ...other, id });
  // The search covers all members unless `params` names another filter, which then wins because it
  // is spread last.
  const search = (params: object) =>
    expectWithin(1_000, () => ask('/users', { filter: 'all', ...params }));
  expect((await search({})).total).toBeGreaterThan(20_000);
  // Part of a name, part of an e-mail address in capitals, and one phone number in its local and
  // its international form. All four must lead to member 11 alone.
  for (const q of ['wanjiku k', 'MEMBER@', '0700000011', '+254 700 000011']) {
    expect(await search({ q })).toMatchObject({ total: 1, users: [{ id: 11 }] });
  }
  // The first digits of a number match too.
  expect((await search({ q: '0700 0000' })).total).toBeGreaterThan(1);
  const flagged = await search({ filter: 'flagged' });
  const [first] = records(flagged.users) as [Wire];
  expect(first.flags).toBe(1);
  const cleared = await ask('/user/clear-flags', {
    user_id: first.id,
    note: 'A misunderstanding.',
  });
  // Clearing brings the number of flags to 0 but keeps the history, with the note on the newest
  // entry.
  const history = records(record(cleared.user).flag_history);
  expect(cleared.user).toMatchObject({ flags: 0 });
  expect(history[0]).toMatchObject({ state: 'cleared', notes: 'A misunderstanding.' });
  // Asked again from the server, to show that the cleared member has left the flagged list and
  // nobody else has.
  expect((await search({ filter: 'flagged' })).total).toBe(Number(flagged.total) - 1);
});

test('flags of members who have deleted their account need no attention', async () => {
  const flagged = async () =>
    Number(record((await ask('/users-activity', { range: 'today' })).stats).flagged_accounts);
  // The seeded members may already have flags, so the test compares with this number and expects
  // no fixed one.
  const before = await flagged();
  raiseFlag(server.world, FRIEND, 'Reported by several members');
  expect(await flagged()).toBe(before + 1);
  // Marks the account as deleted directly. The flag raised above is left as it is, so the count
  // can fall only because deleted accounts are skipped.
  Object.assign(accountById(server.world, FRIEND) ?? {}, { deletedAt: server.world.now() });
  expect(await flagged()).toBe(before);
});

test('thirty days of activity end today', async () => {
  const { series, stats, recent } = await ask('/users-activity', { range: '30d' });
  const days = records(series);
  // Today is one of the thirty days, so the last entry must agree with today's figure in the
  // stats.
  expect(days).toHaveLength(30);
  // Only staff have signed in so far.
  expect(days.at(-1)).toMatchObject({ active: record(stats).active_today });
  const before = Number(record(stats).active_today);
  await signInAs(server, 'employer');
  // The second sign-in must not count: the figure is for members who were active, so it rises by
  // one and not by two.
  await signInAs(server, 'employer');
  const later = await ask('/users-activity', { range: 'today' });
  expect(record(later.stats).active_today).toBe(before + 1);
  expect(records(recent).length).toBeGreaterThan(0);

  // Late on the day before the last seven days.
  const lateThatDay = (kenyanDay(server.world.now()) - 6) * DAY - 3 * HOUR - 1;
  (accountById(server.world, FRIEND) as Account).joinedAt = lateThatDay;
  const week = record((await ask('/users-activity', { range: '7d' })).stats);
  // The list and the figure must draw the line at the same moment. A member who joined just before
  // it would show up as a difference if one of them used UTC days or counted back 168 hours.
  expect((await ask('/users', { filter: 'new' })).total).toBe(week.new_members);
});
