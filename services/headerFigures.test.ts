/*
 * Checks that `refreshFigures` fills the shared `figures` store one figure at a time, and that a
 * stored referral code belongs to one member. Replies are mocked on `api`, and `account.setMember`
 * decides whose figures are loaded.
 */
import { account } from '@/api/account';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import type { Reply } from '@/utils/reply';
import { figures, refreshFigures } from './headerFigures';

const getUnreadCount = jest.spyOn(api, 'getUnreadCount');

beforeEach(() => account.setMember(3));
afterEach(() => account.setMember(undefined));

test('shows each figure as soon as it is loaded, and keeps it if loading fails later', async () => {
  const reply = pendingReply<Reply>();
  getUnreadCount.mockReturnValueOnce(reply.promise);
  jest.spyOn(api, 'call').mockResolvedValue({ referral_code: 'ZURI42' });
  const reading = refreshFigures();
  await new Promise(process.nextTick);
  expect(figures.get()).toEqual({ unreadCount: 0, referralCode: 'ZURI42' });
  reply.answer({ count: 2 });
  await reading;
  // A refusal can carry a count too. This 0 must not replace the 2 from before.
  getUnreadCount.mockResolvedValueOnce({ success: false, count: 0 });
  await refreshFigures();
  expect(figures.get()).toEqual({ unreadCount: 2, referralCode: 'ZURI42' });
});

test('shows the stored referral code without a connection, but not to the next member', async () => {
  getUnreadCount.mockRejectedValue(new Error('No line'));
  const ask = jest.spyOn(api, 'call').mockResolvedValue({ referral_code: 'ZURI42' });
  await refreshFigures();
  ask.mockRejectedValue(new Error('No line'));
  const codeOf = async (uid: number) => {
    account.setMember(uid);
    await refreshFigures();
    return figures.get().referralCode;
  };
  // Member 4 comes first and finds no code, since it was stored for member 3. Back at 3 the
  // request still fails, so the code comes from the phone.
  expect([await codeOf(4), await codeOf(3)]).toEqual(['', 'ZURI42']);
});
