/*
 * Runs raw notification data, from values that aren't records to an empty record, through the
 * parser and compares the resulting target.
 */
import { parseNotificationNavigation } from './notificationTarget';

const to = (screen: string, params?: object) => ({ screen, params });

// A usable screen beats the type: 'wallet' with type 'quiz' gives the wallet. A number or an empty
// string falls back to the type, where 'constructor', a name that plain objects inherit, must not
// count as mapped.
test.each<[data: unknown, target: object | undefined]>([
  [undefined, undefined],
  [null, undefined],
  ['wallet', undefined],
  [{ screen: 'community-order', params: { orderId: 3 } }, to('community-order', { orderId: 3 })],
  [{ screen: 'wallet', type: 'quiz' }, to('wallet')],
  [{ screen: 'wallet', params: 'orderId=3' }, to('wallet')],
  [{ screen: 'wallet', params: [3] }, to('wallet')],
  [{ screen: 'logout' }, undefined],
  [{ screen: 7, type: 'quiz' }, to('quiz')],
  [{ screen: '', type: 'gift_box' }, to('gifts')],
  [{ type: 'daily_reward' }, to('rewards')],
  [{ type: 'referral' }, to('referral')],
  [{ type: 'wallet' }, to('wallet')],
  [{ type: 'chat', conversationId: '4' }, to('notifications')],
  [{ type: 'constructor' }, to('notifications')],
  [{}, to('notifications')],
])('a notification with %j', (data, target) => {
  expect(parseNotificationNavigation(data)).toEqual(target);
});
