/*
 * Tests the pure functions behind the inbox: ages and day groups, filters, and the page that a
 * notification opens. Fixed times are passed in place of the server's clock, so the results don't
 * depend on when the tests run. The list of kinds comes from the local server, which ties the
 * inbox's own table to what is sent.
 */
import { KINDS } from '@/local-server/areas/notifications';
import { toNotification } from '@/member-frame/data/members';
import { toServerTime } from '@/utils/time';
import { filterNotifications, groupByDay, kindOf, openerOf } from './inbox';

/**
 * Months count from 0, so this is ten past midnight on 6 March, local time. Five minutes ago is
 * still today, but 40 minutes ago is yesterday.
 */
const now = new Date(2026, 2, 6, 0, 10).getTime();
const news = (id: number, minutesAgo: number, kind?: string) =>
  toNotification({ id, kind, created_at: toServerTime(now - minutesAgo * 60_000) });

test('says how long ago a notification came, by the time of the load', () => {
  // The notification stays the same and only the time of the load moves, here by 20 hours of
  // 3,600,000 ms.
  const timesAt = (at: number) => groupByDay([news(1, 0)], at).map(({ age }) => age);
  expect(timesAt(now)).toEqual(['just now']);
  expect(timesAt(now + 20 * 3600_000)).toEqual(['20 hrs ago']);
});

test('keeps the order of the days, with one heading for each', () => {
  const unreadable = toNotification({ id: 4, created_at: 'soon' });
  // Days follow their first appearance, not the clock: 1 (23:30) starts "Yesterday", 2 (00:05)
  // starts "Today" and 4 has no readable time. Then 3 (23:20) joins 1, so it moves ahead of 2 and
  // gets no heading.
  const rows = groupByDay([news(1, 40), news(2, 5), unreadable, news(3, 50)], now);
  expect(rows.map(({ notification, day }) => [notification.id, day])).toEqual([
    [1, 'Yesterday'],
    [3, undefined],
    [2, 'Today'],
    [4, 'Earlier'],
  ]);
});

test('a filter can include several kinds, and “Updates” includes unknown ones', () => {
  // The inbox has no entry for "lottery", so it counts as system news.
  const notifications = ['offer', 'redemption', 'quiz', 'system', 'lottery'].map((kind, id) =>
    news(id, 1, kind),
  );
  const kinds = (filter: Parameters<typeof filterNotifications>[0]) =>
    filterNotifications(filter, notifications).map(({ kind }) => kind);
  expect(kinds('Offers')).toEqual(['offer', 'redemption']);
  expect(kinds('Updates')).toEqual(['system', 'lottery']);
});

test('every kind that the server sends opens a page, except system news', () => {
  // A kind that the server lists but the inbox lacks is treated as system news, which has no
  // route, so it would appear here and fail the test.
  const kindsWithoutPage = KINDS.filter((kind) => !kindOf(news(1, 1, kind)).route);
  expect(kindsWithoutPage).toEqual(['system']);
});

// Order, item, battle and squad ids become numbers, but a conversation id stays text even if it is
// all digits, as "4001" shows. Without a url, the quiz page opens.
test.each([
  ['/friend-quiz-play?token=t0k', ['friend-quiz-play', { token: 't0k' }]],
  ['/community-order?orderId=7004', ['community-order', { orderId: 7004 }]],
  ['/merchant-listing?itemId=501', ['merchant-listing', { itemId: 501 }]],
  ['/community-thread?conversationId=4001', ['community-thread', { conversationId: '4001' }]],
  ['/community-thread?conversationId=9b2f-41', ['community-thread', { conversationId: '9b2f-41' }]],
  ['/battles', ['battles']],
  ['/battle-play?battleId=7', ['battle-play', { battleId: 7 }]],
  ['/squad-pool-invite?squadId=7', ['squad-pool-invite', { squadId: 7 }]],
  ['/category-detail?categoryCode=food', ['category-detail', { categoryCode: 'food' }]],
  [
    '/community-course-checkout?tierCode=standard',
    ['community-course-checkout', { tierCode: 'standard' }],
  ],
  [undefined, ['community-quizzes']],
])('a quiz at %s opens %j', (url, route) => {
  const go = jest.fn();
  // If no opener is returned, go is never called and lastCall is undefined, so the comparison
  // fails.
  openerOf(toNotification({ kind: 'quiz', url }))?.(go);
  expect(go.mock.lastCall).toEqual(route);
});
