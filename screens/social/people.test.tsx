/*
 * Checks the profile of a member and the comments on an activity, with the API faked by spies. The
 * profile tests start with `openProfile`, and `press` lets a second pass after each press so that
 * replies can arrive. The comment tests have their own `open`, which wraps the screen in a
 * `HistoryStep`; handing the same step to a second `open` stands for coming back to the page.
 * Unfinished work lives in a store shared by the whole module, so it is emptied before each
 * comment test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { openAddress } from '@/platform/outside';
import { bvAlert } from '@/services/alert';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import type { Reply } from '@/utils/reply';
import ActivityCommentsScreen from './ActivityComments';
import UserProfileScreen from './UserProfile';

// Replaced so that nothing is opened outside the app and the tests can read which addresses were
// asked for.
jest.mock('@/platform/outside', () => ({ openAddress: jest.fn(async () => {}) }));
jest.mock('@/services/alert', () => ({ bvAlert: jest.fn() }));

const status = jest.spyOn(api, 'getFollowStatus');
const toggle = jest.spyOn(api, 'toggleFollow');
const nudge = jest.spyOn(api, 'nudgeFriend');
const profile = jest.spyOn(api, 'getUserProfile');
const warn = jest.spyOn(console, 'warn').mockReturnValue(undefined);
// The endorsements fail in the profile tests, which therefore also show that the rest of the
// profile doesn't depend on them.
jest.spyOn(api, 'getEndorsements').mockRejectedValue(new ReadFailed('Connection lost.'));

const press = async (name: string) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await act(() => jest.advanceTimersByTimeAsync(1000));
};

beforeEach(() => {
  jest.useFakeTimers();
  profile.mockResolvedValue({ name: 'Amani', handle: '@amani' });
  toggle.mockReset().mockResolvedValue({ success: true, is_following: true });
  // Clears the recorded calls, because the nudge test compares the whole list of them.
  jest.mocked(openAddress).mockClear();
});

async function openProfile() {
  render(<UserProfileScreen userId="12" onNavigate={jest.fn()} onBack={jest.fn()} />);
  await act(() => jest.advanceTimersByTimeAsync(1000));
}

test('has no “Follow” button until it is known whether the member follows them', async () => {
  // Only the first read of the status fails, so 'Try again' below can succeed.
  status.mockRejectedValueOnce(new ReadFailed('Connection lost.'));
  await openProfile();
  screen.getByText('Amani');
  screen.getByText(/The endorsements could not be loaded/);
  expect(screen.queryByRole('button', { name: /Follow/ })).toBeNull();
  status.mockResolvedValue({ is_following: false });
  await press('Try again');
  // The profile had no follower count until now, so the 7 below can appear only if the press on
  // 'Follow' loads the profile again.
  profile.mockResolvedValue({ name: 'Amani', handle: '@amani', follower_count: 7 });
  await press('+ Follow Amani');
  screen.getByRole('button', { name: 'Following Amani' });
  // The member counts as a follower at once.
  screen.getByText('7');
});

test('“Follow” doesn’t unfollow a member who was followed elsewhere since', async () => {
  // The first read says that the member isn't followed, later ones say the opposite. The press
  // reads the status again before toggling; a toggle would now unfollow, so only the button
  // changes.
  status.mockResolvedValueOnce({ is_following: false }).mockResolvedValue({ is_following: true });
  await openProfile();
  await press('+ Follow Amani');
  screen.getByRole('button', { name: 'Following Amani' });
  expect(toggle).not.toHaveBeenCalled();
});

test('a profile that could not be loaded has no figures and no “Follow” button', async () => {
  // A refusal is a normal reply with `success: false`, not a rejected promise, and must be treated
  // as a failed load all the same.
  profile.mockResolvedValue({ success: false, error: 'This member is not available.' });
  await openProfile();
  screen.getByText('This member is not available.');
  expect(screen.queryByText('followers')).toBeNull();
  expect(warn).toHaveBeenCalledWith('Profile load error:', expect.any(Error));
  expect(screen.queryByRole('button', { name: /Follow/ })).toBeNull();
});

// The second value says whether the address is opened. In the refused web addresses, wa.me isn't
// the host: it is the start of a longer host name, the user name before the @, or part of the
// query. The last row has a scheme that doesn't belong to WhatsApp.
test.each([
  ['https://wa.me/?text=Hi', true],
  ['https://api.whatsapp.com/send?text=Hi', true],
  ['whatsapp://send?text=Hi', true],
  ['https://wa.me.example.com/', false],
  ['https://wa.me@example.com/', false],
  ['https://example.com/?https://wa.me/', false],
  ['tel:*144#', false],
])('a nudge with the address %s opens it: %s', async (address, isOpened) => {
  status.mockResolvedValue({ is_following: true });
  nudge.mockResolvedValue({ success: true, whatsapp_url: address });
  await openProfile();
  await press('Nudge via WhatsApp');
  // The whole list is compared, so the address must be opened once and unchanged, or not at all.
  expect(jest.mocked(openAddress).mock.calls).toEqual(isOpened ? [[address]] : []);
});

describe('a comment', () => {
  const read = jest.spyOn(api, 'getComments');
  const add = jest.spyOn(api, 'addComment');
  beforeEach(() => {
    unfinishedWork.store.set({});
    // The reset also drops one-time replies that an earlier test left unused.
    read.mockReset().mockResolvedValue({ comments: [] });
  });

  // The default makes a new object for each call, so a visit without a given step starts afresh.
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

  async function sendComment(words: string, step?: object) {
    await open(step);
    fireEvent.changeText(screen.getByLabelText('Your comment'), words);
    await press('Send');
  }

  test('that was refused stays in its field', async () => {
    add.mockResolvedValue({ success: false, error: 'Too long.' });
    await sendComment('Safi sana');
    // The text stays, so the member can shorten it and send it again.
    screen.getByDisplayValue('Safi sana');
    expect(bvAlert).toHaveBeenCalledWith('Error', 'Too long.');
  });

  test('whose reply was lost disappears from the field once it is found on the server', async () => {
    add.mockRejectedValue(new Unconfirmed());
    // The first read is the page loading. The comment is found only by a later read, which is what
    // proves that it arrived.
    read.mockResolvedValueOnce({ comments: [] });
    read.mockResolvedValue({ comments: [{ id: 1, body: 'Safi sana', is_mine: true }] });
    await sendComment('Safi sana');
    await act(() => jest.advanceTimersByTimeAsync(5000));
    screen.getByText('Safi sana');
    screen.getByDisplayValue('');
  });

  test('that arrived disappears from the field, even if the page has already shown it', async () => {
    add.mockRejectedValue(new Unconfirmed());
    read.mockResolvedValueOnce({ comments: [] });
    // The second read fails, so it can't settle whether the comment arrived; a later one has to.
    read.mockRejectedValueOnce(new ReadFailed());
    read.mockResolvedValue({ comments: [{ id: 1, body: 'Safi sana', is_mine: true }] });
    await sendComment('Safi sana');
    // Leaves time for further reads after the failed one.
    await act(() => jest.advanceTimersByTimeAsync(30_000));
    screen.getByText('Safi sana');
    screen.getByDisplayValue('');
  });

  test('doesn’t hide the others if they can’t be loaded again', async () => {
    add.mockResolvedValue({ success: true });
    read.mockResolvedValueOnce({ comments: [{ id: 1, body: 'Hongera' }] });
    // Every read after the first fails. The comment was accepted, so the field is emptied, and the
    // list keeps what it had.
    read.mockRejectedValue(new ReadFailed());
    await sendComment('Safi sana');
    screen.getByText('Hongera');
    screen.getByDisplayValue('');
  });

  test('that arrives after the member has left is not in the field when they come back', async () => {
    let answer = (_: Reply) => {};
    // The promise runs its callback at once, so `answer` already settles this reply when the
    // comment is sent.
    add.mockReturnValue(new Promise((done) => (answer = done)));
    const step = {};
    await sendComment('Safi sana', step);
    // The screen is gone before the reply arrives, so the text must be cleared from what is kept
    // outside the screen.
    screen.unmount();
    await act(async () => answer({ success: true }));
    await open(step);
    screen.getByDisplayValue('');
  });
});
