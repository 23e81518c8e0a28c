/** @jest-environment node */
import { record } from '../../../utils/json';
import { quietWorld } from '../../testWorld';
import { notify } from '../notifications';
import { play } from '../rounds';

const ANNE = 11;
const FRIEND = 12;
const PREFS = '/api/settings/prefs';

let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  server = quietWorld();
});

const set = (path: string, params: object) => server.ask(ANNE, `/settings/${path}`, params);

test('each route keeps its own switches, for this member, and no others', () => {
  const before = server.ask(ANNE, PREFS);
  // The older inbox sends back all that it read, groups and all.
  const all = { ...before, notif_gifts: false, push_task: false, is_admin: true };
  expect(set('notifications', { ...all, comm_sms_enabled: true })).toEqual({ success: true });
  expect(set('comm-preferences', { comm_email_enabled: false })).toEqual({ success: true });
  expect(set('privacy', { quiz_history: false, notif_tasks: false })).toEqual({ success: true });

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
  const before = server.ask(ANNE, PREFS);
  expect(set(path, params).error).toBe('invalid_params');
  expect(server.ask(ANNE, PREFS)).toEqual(before);
});

test('work types and modes keep the order in which they were picked', () => {
  const wanted = {
    open_to_opportunities: false,
    work_types: ['freelance', 'contract'],
    work_modes: ['remote', 'onsite'],
  };
  expect(set('talent-pool', wanted)).toEqual({ success: true });
  expect(server.ask(ANNE, PREFS).talent_pool).toEqual(wanted);
});

test('what is switched off inside the app stays out of the inbox, money never does', () => {
  notify(server.world, ANNE, 'follow', 'Brian follows you');
  notify(server.world, ANNE, 'spill', 'Somebody has told you something');
  notify(server.world, ANNE, 'pool', 'Your squad pool starts in a minute');
  const seen = () => JSON.stringify(server.ask(ANNE, '/api/v1/community/notifications'));
  expect(seen()).toContain('Brian follows you');
  set('notifications', { inapp_friend_activity: false, inapp_quiz_results: false });
  expect(seen()).not.toContain('Brian follows you');
  expect(seen()).toContain('Somebody has told');
  set('notifications', { notif_spills: false, notif_pools: false });
  expect(seen()).not.toContain('Somebody has told');
  expect(seen()).toContain('Your squad pool');
});

const CHALLENGE = { category_id: 1, wager_amount: 0, opponent_id: ANNE };

test.each([
  ['public_profile', '/api/v1/community/people', { q: 'wanjiku' }, '"id":11,'],
  ['show_leaderboard', '/api/leaderboard', {}, '"user_id":11,'],
  ['show_leaderboard', '/api/studio/leaderboard', {}, '"user_id":11,'],
  ['show_leaderboard', '/api/event-skin/leaderboard', {}, '"Wanjiku Kamau"'],
  ['quiz_history', '/feed/load', { filter: 'all' }, '"user":{"id":11,'],
  ['quiz_history', '/api/profile/:id', {}, '"quiz_count":'],
  ['activity_status', '/api/v1/community/people', { q: 'wanjiku' }, '"online":'],
  ['challenge_invites', '/api/battles/create', CHALLENGE, '"success":true'],
])('what %s promises holds for others', async (name, path, params, sign) => {
  play(server.world, ANNE, 'kenya', 0, 10);
  const seen = async () =>
    JSON.stringify(await server.askAndWait(FRIEND, path, params, { id: `${ANNE}` }));
  expect(await seen()).toContain(sign);
  set('privacy', { [name]: false });
  expect(await seen()).not.toContain(sign);
});
