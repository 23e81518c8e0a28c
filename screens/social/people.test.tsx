import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '../../api/backend';
import { HistoryStep } from '../../member-frame/kit/historyStep';
import { openAddress } from '../../platform/outside';
import { bvAlert } from '../../services/alert';
import { leftOnPhone } from '../../services/leftOnPhone';
import { Unanswered, Unread } from '../../utils/failure';
import type { Reply } from '../../utils/reply';
import ActivityCommentsScreen from './ActivityComments';
import UserProfileScreen from './UserProfile';

jest.mock('../../platform/outside', () => ({ openAddress: jest.fn(async () => {}) }));
jest.mock('../../services/alert', () => ({ bvAlert: jest.fn() }));

const status = jest.spyOn(api, 'getFollowStatus');
const toggle = jest.spyOn(api, 'toggleFollow');
const nudge = jest.spyOn(api, 'nudgeFriend');
const profile = jest.spyOn(api, 'getUserProfile');
jest.spyOn(api, 'getEndorsements').mockRejectedValue(new Unread('Connection lost.'));

const press = async (name: string) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await act(() => jest.advanceTimersByTimeAsync(1000));
};

beforeEach(() => {
  jest.useFakeTimers();
  profile.mockResolvedValue({ name: 'Amani', handle: '@amani' });
  toggle.mockReset().mockResolvedValue({ success: true, is_following: true });
  jest.mocked(openAddress).mockClear();
});

async function openProfile() {
  render(<UserProfileScreen userId="12" onNavigate={jest.fn()} onBack={jest.fn()} />);
  await act(() => jest.advanceTimersByTimeAsync(1000));
}

test('a member whose state is unknown can’t be followed before it is', async () => {
  status.mockRejectedValueOnce(new Unread('Connection lost.'));
  await openProfile();
  screen.getByText('Amani');
  screen.getByText(/The endorsements could not be read/);
  expect(screen.queryByRole('button', { name: /Follow/ })).toBeNull();
  status.mockResolvedValue({ is_following: false });
  await press('Try again');
  await press('+ Follow Amani');
  screen.getByRole('button', { name: 'Following Amani' });
});

test('whom the member followed meanwhile is not unfollowed by “Follow”', async () => {
  status.mockResolvedValueOnce({ is_following: false }).mockResolvedValue({ is_following: true });
  await openProfile();
  await press('+ Follow Amani');
  screen.getByRole('button', { name: 'Following Amani' });
  expect(toggle).not.toHaveBeenCalled();
});

test('a profile that could not be read shows no figures and no way to follow', async () => {
  profile.mockResolvedValue({ success: false, error: 'This member is not available.' });
  await openProfile();
  screen.getByText('This member is not available.');
  expect(screen.queryByText('followers')).toBeNull();
  expect(screen.queryByRole('button', { name: /Follow/ })).toBeNull();
});

test.each([
  ['https://wa.me/?text=Hi', true],
  ['https://api.whatsapp.com/send?text=Hi', true],
  ['whatsapp://send?text=Hi', true],
  ['https://wa.me.example.com/', false],
  ['https://wa.me@example.com/', false],
  ['https://example.com/?https://wa.me/', false],
  ['tel:*144#', false],
])('a nudge that names %s opens it: %s', async (address, opens) => {
  status.mockResolvedValue({ is_following: true });
  nudge.mockResolvedValue({ success: true, whatsapp_url: address });
  await openProfile();
  await press('Nudge via WhatsApp');
  expect(jest.mocked(openAddress).mock.calls).toEqual(opens ? [[address]] : []);
});

describe('a comment', () => {
  const read = jest.spyOn(api, 'getComments');
  const add = jest.spyOn(api, 'addComment');
  beforeEach(() => {
    leftOnPhone.store.set({});
    read.mockReset().mockResolvedValue({ comments: [] });
  });

  async function open(step = {}) {
    render(
      <HistoryStep value={step}>
        <ActivityCommentsScreen
          params={{ activityId: 7 }}
          onNavigate={jest.fn()}
          onBack={jest.fn()}
        />
      </HistoryStep>,
    );
    await act(() => jest.advanceTimersByTimeAsync(1000));
  }

  async function say(words: string, step?: object) {
    await open(step);
    fireEvent.changeText(screen.getByLabelText('Your comment'), words);
    await press('Send');
  }

  test('that was refused stays in its field', async () => {
    add.mockResolvedValue({ success: false, error: 'Too long.' });
    await say('Safi sana');
    screen.getByDisplayValue('Safi sana');
    expect(bvAlert).toHaveBeenCalledWith('Error', 'Too long.');
  });

  test('whose answer was lost is looked for, and leaves its field once it is there', async () => {
    add.mockRejectedValue(new Unanswered());
    read.mockResolvedValueOnce({ comments: [] });
    read.mockResolvedValue({ comments: [{ id: 1, body: 'Safi sana', is_mine: true }] });
    await say('Safi sana');
    await act(() => jest.advanceTimersByTimeAsync(5000));
    screen.getByText('Safi sana');
    screen.getByDisplayValue('');
  });

  test('that arrived leaves its field though the page showed it before it was looked for', async () => {
    add.mockRejectedValue(new Unanswered());
    read.mockResolvedValueOnce({ comments: [] });
    read.mockRejectedValueOnce(new Unread());
    read.mockResolvedValue({ comments: [{ id: 1, body: 'Safi sana', is_mine: true }] });
    await say('Safi sana');
    await act(() => jest.advanceTimersByTimeAsync(30_000));
    screen.getByText('Safi sana');
    screen.getByDisplayValue('');
  });

  test('that was sent takes nothing away when the others can’t be read again', async () => {
    add.mockResolvedValue({ success: true });
    read.mockResolvedValueOnce({ comments: [{ id: 1, body: 'Hongera' }] });
    read.mockRejectedValue(new Unread());
    await say('Safi sana');
    screen.getByText('Hongera');
    screen.getByDisplayValue('');
  });

  test('that arrives while its member is elsewhere is not there to be sent again', async () => {
    let answer = (_: Reply) => {};
    add.mockReturnValue(new Promise((done) => (answer = done)));
    const step = {};
    await say('Safi sana', step);
    screen.unmount();
    await act(async () => answer({ success: true }));
    await open(step);
    screen.getByDisplayValue('');
  });
});
