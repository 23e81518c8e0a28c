/*
 * Checks that `bvAlert` stays silent when a reply belongs to a member who has left, but still
 * tells members that their own session has ended. A listener collects the titles in `alerts`,
 * which is emptied before each test.
 */
import { account } from '@/api/account';
import { api } from '@/api/backend';
import { fakeFetch, pendingReply } from '@/api/fakeFetch';
import { session } from '@/api/session';
import { bvAlert, onAlert } from './alert';

const alerts: string[] = [];
onAlert(({ title }) => alerts.push(title));
beforeEach(() => alerts.splice(0));

/** Does what a screen does when the member presses "Save". */
const save = () =>
  api.call('/api/save').then(
    () => bvAlert('Saved'),
    (error: Error) => bvAlert(error.message),
  );

test.each([
  ['a good reply', { result: { success: true } }],
  ['a refusal', { error: { message: 'Not now' } }],
  ['an ended session', { status: 401 }],
])('%s for the last member shows the next one no alert', async (_, reply) => {
  await session.begin('wanjiku');
  const slowReply = pendingReply<object>();
  fakeFetch({ '/api/save': () => slowReply.promise, '/api/other': { result: {} } });
  // The call begins in Wanjiku's session, and its reply comes in Brian's.
  const saving = save();
  await session.begin('brian');
  slowReply.answer(reply);
  await saving;
  expect(alerts).toEqual([]);
  // After a reply to a call of Brian's own, alerts are shown again.
  await api.call('/api/other');
  bvAlert('For Brian');
  expect(alerts).toEqual(['For Brian']);
});

test('tells members if a reply signs them out', async () => {
  await session.begin('wanjiku');
  const error = { data: { name: 'odoo.http.SessionExpiredException' } };
  fakeFetch({ '/api/save': { error } });
  await save();
  expect(alerts).toEqual(['Session expired']);
  // If this were true, `bvAlert` would drop the message.
  expect(account.isStale()).toBe(false);
});
