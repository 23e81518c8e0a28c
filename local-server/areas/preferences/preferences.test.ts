/** @jest-environment node */

import { notify } from '@/local-server/areas/notifications';
import { playRound } from '@/local-server/areas/rounds';
import { addCash } from '@/local-server/areas/wallet';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import { SWITCHES } from './switches';

const ANNE = 11;
const FRIEND = 12;
const PREFS = '/api/settings/prefs';

let server: ReturnType<typeof quietWorld>;
// A new world for each test, so switches saved in one test can't affect the next.
beforeEach(() => {
  server = quietWorld();
});

const save = (path: string, params: object) => server.ask(ANNE, `/settings/${path}`, params);

test('each route saves only its own switches, and only for this member', () => {
  const before = server.ask(ANNE, PREFS);
  // The older inbox sends back everything that it has read, including the groups.
  const settings = { ...before, notif_gifts: false, push_task: false, is_admin: true };
  // Of these params only `push_task` and `notif_gifts` should change anything. `comm_sms_enabled`
  // belongs to another route, `is_admin` is no switch, and the nested groups are ignored because a
  // group's name is not the name of a switch.
  expect(save('notifications', { ...settings, comm_sms_enabled: true })).toEqual({ success: true });
  expect(save('comm-preferences', { comm_email_enabled: false })).toEqual({ success: true });
  // `notif_tasks` is an activity switch, so the privacy route must ignore it. The expected
  // `activity` below therefore differs in `notif_gifts` alone.
  expect(save('privacy', { quiz_history: false, notif_tasks: false })).toEqual({ success: true });

  expect(server.ask(ANNE, PREFS)).toEqual({
    ...before,
    push_task: false,
    activity: { ...record(before.activity), notif_gifts: false },
    comm: { ...record(before.comm), comm_email_enabled: false },
    privacy: { ...record(before.privacy), quiz_history: false },
  });
  expect(server.ask(FRIEND, PREFS)).toMatchObject({ push_task: true });
});

test.each([
  ['notifications', { push_task: 'no' }],
  ['privacy', { public_profile: null }],
  ['talent-pool', {}],
  ['talent-pool', { open_to_opportunities: true, work_types: ['spy'], work_modes: [] }],
])('%s refuses %j and changes nothing', (path, params) => {
  // Comparing the full reply before and after shows that a refusal saves nothing. In the last case
  // the first param is valid and only 'spy' is wrong, so a record written too early would show up
  // here.
  const before = server.ask(ANNE, PREFS);
  expect(save(path, params).error).toBe('invalid_params');
  expect(server.ask(ANNE, PREFS)).toEqual(before);
});

test('work types and modes keep the order in which they were chosen', () => {
  const choices = {
    open_to_opportunities: false,
    work_types: ['freelance', 'contract'],
    work_modes: ['remote', 'onsite'],
  };
  expect(save('talent-pool', choices)).toEqual({ success: true });
  // The seeded choices of this member, part-time and hybrid, must be gone: saving replaces the
  // lists and doesn't add to them.
  expect(server.ask(ANNE, PREFS).talent_pool).toEqual(choices);
});

test('notifications that are switched off stay out of the inbox, except those about money', () => {
  notify(server.world, ANNE, 'follow', 'Brian follows you');
  notify(server.world, ANNE, 'spill', 'Somebody has told you something');
  notify(server.world, ANNE, 'pool', 'Your squad pool starts in a minute');
  // Asks again on each call, because the same notifications are expected to disappear once their
  // switch is off, even though they were sent before the change.
  const inbox = () => JSON.stringify(server.ask(ANNE, '/api/v1/community/notifications'));
  expect(inbox()).toContain('Brian follows you');
  save('notifications', { inapp_friend_activity: false, inapp_quiz_results: false });
  expect(inbox()).not.toContain('Brian follows you');
  expect(inbox()).toContain('Somebody has told');
  // The pool notification must survive both its own switch and the one for quiz results, while the
  // spill disappears only with `notif_spills`.
  save('notifications', { notif_spills: false, notif_pools: false });
  expect(inbox()).not.toContain('Somebody has told');
  expect(inbox()).toContain('Your squad pool');
});

test('with all switches off, invitations are hidden, but a payout is still announced', async () => {
  const { world, ask, askAndWait } = server;
  const inbox = () => JSON.stringify(ask(ANNE, '/api/v1/community/notifications'));
  const gift = { gift_id: 9401, recipient_id: ANNE, conversation_id: 4001 };
  const invite = async () => {
    ask(FRIEND, '/api/battles/create', { category_id: 1, wager_amount: 0, opponent_id: ANNE });
    await askAndWait(FRIEND, '/api/v1/community/gift/send', gift);
  };
  // Both invitations must be visible first. Otherwise their absence at the end would prove nothing
  // about the switches.
  await invite();
  expect(inbox()).toMatch(/challenged you to a battle/);
  expect(inbox()).toMatch(/Brian Otieno sent you a gift/);
  // Two of the groups are saved through the same route, and `comm` has its own. The names come
  // from `SWITCHES`, so a switch added to one of these groups is covered too.
  for (const group of ['activity', 'notification', 'comm'] as const) {
    const off = Object.keys(SWITCHES[group]).map((name) => [name, false]);
    save(group === 'comm' ? 'comm-preferences' : 'notifications', Object.fromEntries(off));
  }
  // The community pages have their own setting for each kind of notification. These are switched
  // off as well, so the payout has to get past both sets.
  const { kinds } = ask(ANNE, '/api/v1/community/notifications/prefs');
  for (const { kind } of records(kinds)) {
    ask(ANNE, '/api/v1/community/notifications/prefs/set', { kind, enabled: false });
  }
  expect(inbox()).not.toMatch(/challenged you|sent you a gift/);
  addCash(world, ANNE, 'deposit', 500, 'M-Pesa top-up');
  // The member is also excluded from play for 7 days, which must not stop a withdrawal or its
  // notification.
  save('self-exclude', { days: 7 });
  const payout = { amount: 5, method: 'mobile', phone: '0700 000 011' };
  expect(ask(ANNE, '/api/wallet/withdraw', payout)).toMatchObject({ success: true });
  expect(inbox()).toContain('$5.00 from your wallet is being sent to');
});

// The setting has a different name on each page. It is switched off through one page and on again
// through the other, to show that changes reach both ways.
test('both settings pages share one switch for push notifications', async () => {
  const page = '/api/v1/community/settings';
  await server.askAndWait(ANNE, `${page}/update`, { pushNotifications: false });
  expect(server.ask(ANNE, PREFS)).toMatchObject({ comm: { comm_push_enabled: false } });
  save('comm-preferences', { comm_push_enabled: true });
  expect(await server.askAndWait(ANNE, page)).toMatchObject({ data: { pushNotifications: true } });
});

const CHALLENGE = { category_id: 1, wager_amount: 0, opponent_id: ANNE };

// Each row names a switch, a route that the friend calls and a piece of the reply that must
// disappear. The comma after an ID makes the match exact: without it, `"id":11` would also be
// found in `"id":110`. For invitations the piece is the success flag, so there the call itself
// must fail.
test.each([
  ['public_profile', '/api/v1/community/people', { q: 'wanjiku' }, '"id":11,'],
  ['show_leaderboard', '/api/leaderboard', {}, '"user_id":11,'],
  ['show_leaderboard', '/api/studio/leaderboard', {}, '"user_id":11,'],
  ['show_leaderboard', '/api/event-skin/leaderboard', {}, '"wanjiku_kamau"'],
  ['quiz_history', '/feed/load', { filter: 'all' }, '"user":{"id":11,'],
  ['quiz_history', '/api/profile/:id', {}, '"quiz_count":'],
  ['activity_status', '/api/v1/community/people', { q: 'wanjiku' }, '"online":'],
  ['challenge_invites', '/api/battles/create', CHALLENGE, '"success":true'],
])('others no longer see what %s hides', async (name, path, params, fragment) => {
  // Gives this member a result, so that the pages that list rounds have something to hide.
  playRound(server.world, ANNE, 'kenya', 0, 10);
  const replyText = async () =>
    JSON.stringify(await server.askAndWait(FRIEND, path, params, { id: `${ANNE}` }));
  // Guards against a fragment that never occurs, with which the last check would pass for any
  // reply.
  expect(await replyText()).toContain(fragment);
  save('privacy', { [name]: false });
  expect(await replyText()).not.toContain(fragment);
});
