/*
 * Renders the team screens with the methods of `api` replaced by spies, and checks which requests
 * they send, where they navigate and which alerts they show. The clock is fake, so work that waits
 * for a timer goes on only when `pass` or `press` advances it. The navigation mocks and the list
 * of alerts are shared by the tests. Where a reply is lost, the mock throws `Unconfirmed`, and
 * later reads decide what the screen may conclude.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { compactScore } from '@/member-frame/data/teams';
import { collectAlerts } from '@/services/testing/alerts';
import { unfinishedWork } from '@/services/unfinishedWork';
import { Unconfirmed } from '@/utils/failure';
import CreateTeamScreen from './CreateTeam';
import TeamDetailScreen from './TeamDetail';
import TeamsListScreen from './Teams';

const go = jest.fn();
const back = jest.fn();
/**
 * Several tests read this list from index 0, so it has to be empty when each of them starts.
 */
const alerts = collectAlerts();

// Restoring removes the previous test's spies from `api`. `go` and `back` are plain mocks, not
// spies, and are reset separately so that calls don't add up across tests.
beforeEach(() => {
  jest.useFakeTimers();
  jest.restoreAllMocks();
  go.mockReset();
  back.mockReset();
});

/**
 * Even 0 ms is useful: the async variant also lets pending promises settle, and `act` applies the
 * state updates that follow.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * The extra second lets the reply and short timers finish before the next expectation or press.
 */
const press = async (name: string) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass(1000);
};

// Columns: typed text, button offered, queries searched, codes joined. The untrimmed text decides
// the button and the trimmed text is sent: ' ABC' has four characters and offers Join, but 'ABC'
// goes out. Four spaces offer Join too, yet send nothing.
test.each([
  ['abcd', 'Search', ['abcd'], []],
  ['ABCD', 'Join', [], ['ABCD']],
  ['1234', 'Join', [], ['1234']],
  ['ABC', 'Search', ['ABC'], []],
  [' ABC', 'Join', [], ['ABC']],
  ['ABCDEFGHI', 'Search', ['ABCDEFGHI'], []],
  ['    ', 'Join', [], []],
])('"%s" in the field offers "%s"', async (typed, button, searched, joined) => {
  const list = jest.spyOn(api, 'getTeamsList').mockResolvedValue({ teams: [], user_team_id: null });
  const join = jest.spyOn(api, 'joinTeam').mockResolvedValue({ team_id: 7 });
  render(<TeamsListScreen onNavigate={go} onBack={back} />);
  await pass();
  fireEvent.changeText(screen.getByLabelText('Search or enter team code'), typed);
  await press(button);
  // The first call loads the list when the screen opens, so only the later ones are searches.
  expect(list.mock.calls.slice(1).map(([query]) => query)).toEqual(searched);
  expect(join.mock.calls.map(([, code]) => code)).toEqual(joined);
  // One navigation is expected for each join, and none after a search.
  expect(go.mock.calls).toEqual(joined.map(() => ['team-detail', { teamId: 7 }]));
});

test('a team’s name needs at least three letters', async () => {
  const create = jest.spyOn(api, 'createTeam').mockResolvedValue({ team_id: 7 });
  render(<CreateTeamScreen onForward={go} onBack={back} />);
  fireEvent.changeText(screen.getByLabelText('Team name'), ' ab ');
  await press('Create team');
  // ' ab ' has four characters but only two once trimmed, so it is refused.
  expect(alerts[0]?.message).toBe('Team name must be at least 3 characters');
  fireEvent.changeText(screen.getByLabelText('Team name'), ' abc ');
  await press('Invite only');
  await press('Create team');
  // The single call also shows that the refused name was never sent.
  expect(create.mock.calls).toEqual([['abc', undefined, false, true, 20]]);
  expect(go).toHaveBeenCalledWith('team-detail', { teamId: 7 });
});

test('finds out that a member has joined after a lost reply, and lets them join again later', async () => {
  let isMember = false;
  jest
    .spyOn(api, 'getTeamDetail')
    .mockImplementation(async () => ({ team: { id: 7, name: 'Owls' }, is_member: isMember }));
  jest.spyOn(api, 'getMyTeam').mockResolvedValue({ team: { id: 7, code: 'OWLS' } });
  jest.spyOn(api, 'getTeamsList').mockResolvedValue({ teams: [] });
  // The join takes effect before the error is thrown, as when the server has done the work but its
  // reply is lost. The next read of the team then reports the membership.
  const join = jest.spyOn(api, 'joinTeam').mockImplementation(async () => {
    isMember = true;
    throw new Unconfirmed('Lost');
  });
  render(<TeamDetailScreen params={{ teamId: 7 }} onBack={back} />);
  await pass();
  await press('Join');
  expect(alerts.at(-1)?.message).toBe('Joined!');
  // From here on `screen` refers to this second render.
  render(<TeamsListScreen onNavigate={go} onBack={back} />);
  await pass();
  fireEvent.changeText(screen.getByLabelText('Search or enter team code'), 'OWLS');
  await press('Join');
  expect(go).toHaveBeenCalledWith('team-detail', { teamId: 7 });
  // Two calls show that the first join, once settled, doesn't stop a later one from being sent.
  // The second reply is lost as well, and the team still opens.
  expect(join).toHaveBeenCalledTimes(2);
  // A settled join must not stay in the store as a request for team 7.
  expect(unfinishedWork.store.get()).not.toContainEqual(expect.objectContaining({ asked: [7] }));
});

test('doesn’t take the team that has let a member in for the one whose creation failed', async () => {
  jest.spyOn(api, 'createTeam').mockRejectedValue(new Unconfirmed('Lost'));
  // The member is already in this team, so finding it proves a creation only if the name is the
  // one asked for: 'Lions' doesn't match, 'Owls' does.
  const ownTeam = { id: 7, name: 'Owls' };
  jest.spyOn(api, 'getTeamsList').mockResolvedValue({ teams: [ownTeam], user_team_id: 7 });
  jest.spyOn(api, 'getMyTeam').mockResolvedValue({ team: ownTeam });
  render(<CreateTeamScreen onForward={go} onBack={back} />);
  fireEvent.changeText(screen.getByLabelText('Team name'), 'Lions');
  await press('Create team');
  // Gives the screen time to look for the team before the test concludes that it didn't navigate.
  await pass(4_000);
  expect(go).not.toHaveBeenCalled();
  fireEvent.changeText(screen.getByLabelText('Team name'), 'Owls');
  await press('Create team');
  await pass(4_000);
  expect(go).toHaveBeenCalledWith('team-detail', { teamId: 7 });
});

test('asks the captain before the team is disbanded', async () => {
  const leave = jest.spyOn(api, 'leaveTeam').mockResolvedValue({ success: true });
  const members = [
    { id: 1, name: 'Anne', role: 'leader' },
    { id: 2, name: 'Ben', role: 'admin' },
  ];
  const flags = { is_member: true, is_leader: true, is_admin: true };
  jest
    .spyOn(api, 'getTeamDetail')
    .mockResolvedValue({ team: { id: 7, rank: 0 }, members, ...flags });
  render(<TeamDetailScreen params={{ teamId: 7 }} onBack={back} />);
  await pass();
  // A rank of 0 is shown as a dash. The count is 0 although two members are listed, so it isn't
  // the length of that list.
  screen.getByText('Rank #— · 0 members');
  expect(screen.queryByRole('button', { name: 'Kick Anne' })).toBeNull();
  screen.getByRole('button', { name: 'Kick Ben' });
  await press('Disband');
  expect(leave).not.toHaveBeenCalled();
  // The second button confirms. `void` drops what `onPress` returns, so `act` doesn't wait for
  // work that may need the fake clock, which only the next line advances.
  await act(async () => void alerts[0]?.buttons[1]?.onPress?.());
  await pass();
  expect(leave.mock.calls).toEqual([[7]]);
  expect(alerts[1]?.title).toBe('Team Disbanded');
  expect(back).toHaveBeenCalledTimes(1);
});

test('finds out what a captain has done after a lost reply, without an alert', async () => {
  const [ben, eve] = [
    { id: 2, name: 'Ben', role: 'member' },
    { id: 3, name: 'Eve' },
  ];
  // What the server would answer now. Each lost request replaces it before throwing.
  let detail: object = { members: [ben], pending_members: [eve] };
  const flags = { is_member: true, is_leader: true, is_admin: true };
  jest
    .spyOn(api, 'getTeamDetail')
    .mockImplementation(async () => ({ team: { id: 7, name: 'Owls' }, ...flags, ...detail }));
  const lost = (then: object) => async () => {
    detail = then;
    throw new Unconfirmed('Lost');
  };
  jest.spyOn(api, 'approveTeamMember').mockImplementation(lost({ members: [ben, eve] }));
  jest.spyOn(api, 'kickTeamMember').mockImplementation(lost({ members: [eve] }));
  // Spread last, the undefined `team` overrides the one in the reply, so the team appears to be
  // gone.
  jest.spyOn(api, 'leaveTeam').mockImplementation(lost({ team: undefined }));
  render(<TeamDetailScreen params={{ teamId: 7 }} onBack={back} />);
  await pass();
  await press('Approve Eve');
  // Approving needs no confirmation, but these two do, so their alert's second button is pressed
  // as well.
  for (const name of ['Kick Ben', 'Disband']) {
    await press(name);
    await act(async () => void alerts.at(-1)?.buttons[1]?.onPress?.());
    await pass();
  }
  // Only the two questions and the final notice may appear: no error for the three lost replies,
  // and no message for the approval or the kick.
  expect(alerts.map(({ title }) => title)).toEqual([
    'Kick Member',
    'Disband Team',
    'Team Disbanded',
  ]);
  expect(back).toHaveBeenCalledTimes(1);
});

// From 1,000 on, one decimal is kept and rounded: 2,460 gives 2.46 and so '2.5k', while 999 stays
// as it is.
test('shortens scores from 1,000', () => {
  expect([740, 999, 1_000, 2_460, 12_340].map(compactScore)).toEqual([
    '740',
    '999',
    '1.0k',
    '2.5k',
    '12.3k',
  ]);
});
