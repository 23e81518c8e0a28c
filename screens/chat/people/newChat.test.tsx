/*
 * Tests the new chat screen through what a member sees and taps, plus `filterPeople` on its own.
 * The data calls are replaced by mocks, while the real filtering and search code runs on their
 * replies. Time is faked, so the typing pause can be checked to the millisecond, and replies that
 * a test holds back show what happens when they arrive late or out of order.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { account } from '@/api/account';
import { api } from '@/api/backend';
import * as chat from '@/api/chat';
import { pendingReply } from '@/api/fakeFetch';
import * as eventCalls from '@/member-frame/data/events';
import * as interestCalls from '@/member-frame/data/interests';
import * as ownProfile from '@/member-frame/data/ownProfile';
import * as peopleCalls from '@/member-frame/data/people';
import CommunityNewChat from '@/screens/chat/NewChat';
import { filterPeople } from './suggestions';

jest.mock('@/api/chat', () => ({ listPeople: jest.fn(), openDirect: jest.fn() }));

const ANNE = peopleCalls.toPerson({
  id: 1,
  name: 'Anne',
  username: 'mapenzi',
  interests: ['Film'],
});
/**
 * The username contains "Anne", so a search can find him by a field other than his name.
 */
const BRIAN = peopleCalls.toPerson({
  id: 2,
  name: 'Brian',
  username: 'Annex',
  interests: ['hiking'],
});

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(chat.listPeople).mockResolvedValue([{ userId: 1, online: true }]);
  jest
    .spyOn(interestCalls, 'listInterests')
    .mockResolvedValue([interestCalls.toInterest({ id: 1, label: 'Hiking' })]);
  jest.spyOn(peopleCalls, 'findPeople').mockResolvedValue({ people: [ANNE, BRIAN], total: 2 });
  // Matches Anne's "Film" only if case is ignored.
  jest.spyOn(ownProfile, 'getMe').mockResolvedValue({ interests: ['film'] });
  jest.spyOn(eventCalls, 'listEvents').mockResolvedValue([]);
});

test.each([
  ['', '', ['Anne', 'Brian']],
  ['', '@ANN', ['Anne', 'Brian']],
  ['', ' hik', ['Brian']],
  ['Hiking', '', ['Brian']],
  ['Hiking', 'film', []],
])('with the interest “%s”, the search “%s” suggests %j', (interest, query, names) => {
  expect(filterPeople([ANNE, BRIAN], interest, query).map(({ name }) => name)).toEqual(names);
});

const open = async () => {
  render(<CommunityNewChat onNavigate={jest.fn()} onBack={() => undefined} />);
  // Lets the mocked replies, which are already resolved, reach the screen before the test looks at
  // it.
  await act(async () => undefined);
};

test('suggests people who share an interest or attend the same event', async () => {
  // Person 6 is a copy of Anne and likes films as the member does. The others are copies of Brian,
  // who only likes hiking.
  const others = [3, 4, 5, 6, 7].map((id) => ({
    ...(id === 6 ? ANNE : BRIAN),
    id,
    name: `Person ${id}`,
  }));
  jest.mocked(peopleCalls.findPeople).mockResolvedValue({ people: [ANNE, ...others], total: 6 });
  const pastEvent = eventCalls.toEvent({ id: 1, title: 'Film night', isOver: true });
  const hike = eventCalls.toEvent({ id: 2, title: 'Hike', when: 'Sat 20 Sep' });
  // The past event comes first, so taking the first event without checking `isOver` would ask for
  // the attendees of event 1.
  jest.mocked(eventCalls.listEvents).mockResolvedValue([pastEvent, hike]);
  // Makes the member the attendee with id 9, who is left out of the companions.
  account.setMember(9);
  const attendees = jest
    .spyOn(eventCalls, 'getEventAttendees')
    .mockResolvedValue({ going: [{ ...BRIAN, id: 9, name: 'Me' }, BRIAN] } as never);
  await open();
  expect(attendees.mock.calls).toEqual([[2]]);
  expect(screen.getByText('Hike – Sat 20 Sep')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Brian' })).toBeOnTheScreen();
  // Only one of the fifth and sixth suggestions is also interested in films.
  expect(screen.getByRole('button', { name: 'Person 6' })).toBeOnTheScreen();
  expect(screen.queryByText('Person 7')).toBeNull();
});

test('says if events can’t be loaded', async () => {
  jest.mocked(eventCalls.listEvents).mockRejectedValue(new Error('Connection lost.'));
  await open();
  expect(screen.getByText('Could not load your events.')).toBeOnTheScreen();
});

test('searches after a pause in typing, and only shows results for the current text', async () => {
  const go = jest.fn();
  render(<CommunityNewChat onNavigate={go} onBack={() => undefined} />);
  await act(async () => undefined);
  const field = screen.getByLabelText('Search by name, @username or phone...');
  // Replaces the whole text, then moves the clock by `ms`. The result must be awaited so that
  // replies are rendered.
  const type = (text: string, ms: number) => {
    fireEvent.changeText(field, text);
    return act(() => jest.advanceTimersByTimeAsync(ms));
  };
  const olderReply = pendingReply<unknown>();
  const search = jest.spyOn(api, 'searchUsers').mockReturnValueOnce(olderReply.promise as never);

  await type('@', 400);
  expect(screen.queryByRole('status')).toBeNull();
  // One millisecond short of the pause of 320 ms.
  await type('@j', 319);
  expect(screen.getByText('Searching…')).toBeOnTheScreen();
  expect(search).not.toHaveBeenCalled();
  await type('@jo', 320);
  search.mockResolvedValueOnce({ result: [{ user_id: 9, name: 'Joyce', phone: '0711' }] });
  await type('@joy', 320);
  await act(async () => olderReply.answer([{ user_id: 8, name: 'John' }]));
  expect(search.mock.calls).toEqual([['@jo'], ['@joy']]);
  expect(screen.getByText('1 member found')).toBeOnTheScreen();
  expect(screen.queryByText('John')).toBeNull();
  // A refused search must show its error and not claim that no member matches.
  search.mockResolvedValueOnce({ success: false, error: 'rate_limit_exceeded' });
  await type('0712345678', 320);
  expect(screen.getByRole('alert')).toHaveTextContent(/^Too many attempts/);
  expect(screen.queryByText(/^No member matches/)).toBeNull();
  search.mockResolvedValueOnce({ result: [{ user_id: 9, name: 'Joyce' }] });
  await type('@joyc', 320);

  jest
    .mocked(chat.openDirect)
    .mockRejectedValueOnce(new Error('Joyce doesn’t accept new messages.'));
  const message = () => act(async () => fireEvent.press(screen.getByLabelText('Message Joyce')));
  await message();
  expect(screen.getByText('Joyce doesn’t accept new messages.')).toBeOnTheScreen();
  jest.mocked(chat.openDirect).mockResolvedValueOnce({ id: 41 });
  await message();
  const params = { conversationId: 41, peerName: 'Joyce', peerUserId: '9' };
  expect(go).toHaveBeenCalledWith('community-thread', params);
});

test('opens only the chat that was tapped last, even if both replies are slow', async () => {
  const go = jest.fn();
  render(<CommunityNewChat onNavigate={go} onBack={() => undefined} />);
  await act(async () => undefined);
  const [replyAboutAnne, replyAboutBrian] = [pendingReply<object>(), pendingReply<object>()];
  jest
    .mocked(chat.openDirect)
    .mockReturnValueOnce(replyAboutAnne.promise as never)
    .mockReturnValueOnce(replyAboutBrian.promise as never);
  // The mocked replies are handed out in the order of the calls, so Anne has to be tapped first.
  fireEvent.press(screen.getByLabelText('Message Anne'));
  fireEvent.press(screen.getByLabelText('Message Brian'));
  // Anne's reply comes first, but Brian was tapped after her, so it must not open a chat.
  await act(async () => replyAboutAnne.answer({ id: 41 }));
  expect(go).not.toHaveBeenCalled();
  await act(async () => replyAboutBrian.answer({ id: 42 }));
  const params = expect.objectContaining({ conversationId: 42, peerName: 'Brian' });
  expect(go.mock.calls).toEqual([['community-thread', params]]);
});
