import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '../../../api/backend';
import * as chat from '../../../api/chat';
import { later } from '../../../api/fakeFetch';
import * as interestCalls from '../../../member-frame/data/interests';
import * as peopleCalls from '../../../member-frame/data/people';
import CommunityNewChat from '../NewChat';
import { suggestions } from './suggestions';

jest.mock('../../../api/chat', () => ({ listPeople: jest.fn(), openDirect: jest.fn() }));

const ANNE = peopleCalls.toPerson({
  id: 1,
  name: 'Anne',
  username: 'mapenzi',
  interests: ['Film'],
});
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
});

test.each([
  ['', '', ['Anne', 'Brian']],
  ['', '@ANN', ['Anne', 'Brian']],
  ['', ' hik', ['Brian']],
  ['Hiking', '', ['Brian']],
  ['Hiking', 'film', []],
])('with the interest "%s", "%s" suggests %j', (interest, query, names) => {
  expect(suggestions([ANNE, BRIAN], interest, query).map(({ name }) => name)).toEqual(names);
});

test('the search waits for a pause and shows the answer to what stands there', async () => {
  const go = jest.fn();
  render(<CommunityNewChat onNavigate={go} onBack={() => undefined} />);
  await act(async () => undefined);
  const field = screen.getByLabelText('Search by name, @username or phone...');
  const type = (typed: string, ms: number) => {
    fireEvent.changeText(field, typed);
    return act(() => jest.advanceTimersByTimeAsync(ms));
  };
  const older = later<unknown>();
  const search = jest.spyOn(api, 'searchUsers').mockReturnValueOnce(older.promise as never);

  await type('@', 400);
  expect(screen.queryByRole('status')).toBeNull();
  await type('@j', 319);
  expect(screen.getByText('Searching…')).toBeOnTheScreen();
  expect(search).not.toHaveBeenCalled();
  await type('@jo', 320);
  search.mockResolvedValueOnce({ result: [{ user_id: 9, name: 'Joyce', phone: '0711' }] });
  await type('@joy', 320);
  await act(async () => older.answer([{ user_id: 8, name: 'John' }]));
  expect(search.mock.calls).toEqual([['@jo'], ['@joy']]);
  expect(screen.getByText('1 member found')).toBeOnTheScreen();
  expect(screen.queryByText('John')).toBeNull();
  search.mockResolvedValueOnce({ success: false, error: 'rate_limit_exceeded' });
  await type('0712345678', 320);
  expect(screen.getByRole('alert')).toHaveTextContent(/^Too many attempts/);
  expect(screen.queryByText(/^No member matches/)).toBeNull();
  search.mockResolvedValueOnce({ result: [{ user_id: 9, name: 'Joyce' }] });
  await type('@joyc', 320);

  jest.mocked(chat.openDirect).mockRejectedValueOnce(new Error('Joyce takes no new messages.'));
  const message = () => act(async () => fireEvent.press(screen.getByLabelText('Message Joyce')));
  await message();
  expect(screen.getByText('Joyce takes no new messages.')).toBeOnTheScreen();
  jest.mocked(chat.openDirect).mockResolvedValueOnce({ id: 41 });
  await message();
  const params = { conversationId: 41, peerName: 'Joyce', peerUserId: '9' };
  expect(go).toHaveBeenCalledWith('community-thread', params);
});
