/** @jest-environment node */

import { blockMember } from '@/local-server/areas/chat/contacts';
import { profileOf } from '@/local-server/areas/people/members';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';

/**
 * ANNE and NEIGHBOUR hold the first seats of the seeded STARS and LIONS, so they lead them. BEN
 * and EVE start without a team.
 */
const [ANNE, BEN, EVE, NEIGHBOUR] = [11, 12, 14, 103];
const [LIONS, STARS] = [8_901, 8_902];

let server: ReturnType<typeof quietWorld>;
// Each test gets a new world, so joins, blocks and changed codes don't carry over.
beforeEach(() => {
  server = quietWorld();
});

const ask = (id: number, verb: string, params: object) =>
  server.ask(id, `/api/teams/${verb}`, params);
const detail = (id: number, team_id: number) => ask(id, 'detail', { team_id });
/**
 * The prefix covers both the teams page and the detail page that requests to join link to. Notices
 * without a link are left out.
 */
const noticesOf = (id: number) =>
  server.world.state.notifications.list
    .filter(({ userId, url = '' }) => userId === id && url.startsWith('/team'))
    .map(({ title }) => title);
const rolesOf = (id: number, team_id: number) =>
  records(detail(id, team_id).members).map((member) => [member.id, member.role]);

test('a founder leads a team that others ask to join, and it ends when the founder leaves', () => {
  // The spaces around the name are deliberate: the notice checked at the end must show it without
  // them.
  const reply = ask(BEN, 'create', { name: ' Kisumu ', is_public: false, require_approval: true });
  const team_id = Number(reply.team_id);
  expect(detail(BEN, team_id)).toMatchObject({ is_leader: true, is_admin: true, is_member: true });
  expect(ask(BEN, 'create', { name: 'Another' })).toHaveProperty('error');

  // Asking twice gives the same reply both times, yet the founder must get a single notice.
  for (const _ of [1, 2]) {
    expect(ask(EVE, 'join', { team_id })).toMatchObject({ pending: true });
  }
  expect(noticesOf(BEN)).toEqual([expect.stringMatching(/asks to join your team$/)]);
  // Only managers get the waiting list, so it is empty even for the member who is on it.
  expect(detail(EVE, team_id)).toMatchObject({ is_member: false, pending_members: [] });
  expect(ask(EVE, 'approve', { team_id, user_id: EVE })).toHaveProperty('error');
  expect(records(detail(BEN, team_id).pending_members).map(({ id }) => id)).toEqual([EVE]);
  ask(BEN, 'approve', { team_id, user_id: EVE });
  expect(rolesOf(EVE, team_id)).toEqual([
    [BEN, 'leader'],
    [EVE, 'member'],
  ]);
  expect(ask(EVE, 'kick', { team_id, user_id: BEN })).toHaveProperty('error');

  // The leader's leaving removes the team from the state, so the later detail call is refused and
  // my-team finds nothing.
  ask(BEN, 'leave', { team_id });
  expect(noticesOf(EVE)).toEqual(['You have joined a team', 'Your team has ended']);
  expect(server.world.state.notifications.list.at(-1)?.body).toBe('The captain left “Kisumu”.');
  // The one notice is the earlier request to join. The leader's seat is gone before the others are
  // told, so the leader isn't notified.
  expect(noticesOf(BEN)).toHaveLength(1);
  expect(detail(EVE, team_id)).toHaveProperty('error');
  expect(ask(EVE, 'my-team', {})).toMatchObject({ team: null });
});

test('only members see the code of a team, and anyone who has it can join at once', () => {
  const code = String(record(detail(ANNE, STARS).team).code);
  expect(code).toMatch(/^[A-Z\d]{8}$/);
  expect(detail(BEN, STARS).team).not.toHaveProperty('code');
  expect(ask(BEN, 'join', { code: 'WRONG1' })).toHaveProperty('error');
  // STARS requires approval, so a reply without pending shows that the code skipped it.
  expect(ask(BEN, 'join', { code })).toEqual({ success: true, team_id: STARS });
  expect(ask(BEN, 'list', {})).toMatchObject({ user_team_id: STARS });
  // Nobody is in two teams, and the captain can't be removed.
  expect(ask(BEN, 'join', { team_id: LIONS })).toHaveProperty('error');
  // Member 101 has the second seeded seat and is an admin. The call passes the manager check and
  // is refused because ANNE is the leader.
  expect(ask(101, 'kick', { team_id: STARS, user_id: ANNE })).toHaveProperty('error');
  expect(ask(101, 'kick', { team_id: STARS, user_id: BEN })).toEqual({ success: true });
  expect(detail(BEN, STARS)).toMatchObject({ is_member: false });
  // STARS requires approval, so removing BEN replaced its code and the old one no longer works.
  expect(ask(BEN, 'join', { code })).toHaveProperty('error');
});

test('members of a team see each other’s names, even if hidden elsewhere, but not after a block', () => {
  const { world } = server;
  const unnamedIds = (id: number) => {
    const { members, pending_members } = detail(id, STARS);
    const everyone = [...records(members), ...records(pending_members)];
    return everyone.filter(({ name }) => name === 'A member').map((one) => one.id);
  };
  // One is a teammate and the other is waiting to join, so both lists of the reply are covered.
  for (const id of [101, 108]) profileOf(world, id).settings.showInDiscovery = false;
  // ANNE sees both names as a teammate. EVE is outside the team, so 101 is unnamed for her, and
  // 108 is missing because she gets no waiting list.
  expect([unnamedIds(ANNE), unnamedIds(EVE)]).toEqual([[], [101]]);
  // ANNE can still open the team after the block, because having a seat comes before the block
  // check.
  blockMember(world, 101, ANNE);
  expect(unnamedIds(ANNE)).toEqual([101]);
});

test('a team counts what its members win while they are in it', () => {
  const lions = () => record(detail(NEIGHBOUR, LIONS).team);
  const before = lions();
  // BEN is in no team and sees all five seeded ones, with ranks that have no gaps.
  expect(records(ask(BEN, 'list', {}).teams).map(({ rank }) => rank)).toEqual([1, 2, 3, 4, 5]);
  expect(Number(before.total_wins)).toBeGreaterThan(0);
  // Member 107 is not the leader, so the team goes on, but the points of that seat leave with it.
  ask(107, 'leave', { team_id: LIONS });
  expect(Number(lions().total_score)).toBeLessThan(Number(before.total_score));
});
