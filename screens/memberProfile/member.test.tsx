import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import { api } from '@/api/backend';
import * as chat from '@/api/chat';
import * as service from '@/api/community';
import { pendingReply } from '@/api/fakeFetch';
import * as ownProfile from '@/member-frame/data/ownProfile';
import * as peopleCalls from '@/member-frame/data/people';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { authStore, type SessionUser } from '@/services/auth';
import { marking } from '@/services/marks';
import { collectAlerts } from '@/services/testing/alerts';
import { Unconfirmed } from '@/utils/failure';
import CommunityGallery from './Gallery';
import CommunityMemberInfo from './Info';
import CommunityMember from './Member';

jest.mock('@/api/chat', () => ({
  listBlocks: jest.fn(),
  blockUser: jest.fn(),
  unblockUser: jest.fn(),
  listConversations: jest.fn(),
  setMuted: jest.fn(),
  openDirect: jest.fn(),
}));

const ZAINAB = peopleCalls.toPerson({
  id: 5,
  name: 'Zainab',
  gallery: ['/1.jpg', '/2.jpg', '/3.jpg'],
  interests: ['Hiking', 'Tech', 'Film'],
  isFollowing: false,
});

const alerts = collectAlerts();

beforeEach(() => {
  authStore.set({ loading: false, user: undefined });
  jest.spyOn(peopleCalls, 'getMember').mockClear().mockResolvedValue(ZAINAB);
  jest.spyOn(ownProfile, 'getMe').mockResolvedValue({ interests: ['tech'] });
  jest.mocked(chat.listBlocks).mockResolvedValue([]);
  jest.mocked(chat.listConversations).mockResolvedValue([{ id: 8, isMuted: false }]);
});

type Page = typeof CommunityMember;

const forward = jest.fn();
const frame = { onForward: forward, onBack: () => undefined };

async function open(Page: Page, params: object = { id: '5' }) {
  const go = jest.fn();
  render(<Page params={{ ...params }} onNavigate={go} {...frame} />);
  await act(async () => undefined);
  return go;
}

const press = (name: string) => userEvent.press(screen.getByRole('button', { name }));
const confirm = (text: string) =>
  act(async () =>
    alerts
      .at(-1)
      ?.buttons.find((button) => button.text === text)
      ?.onPress?.(),
  );

describe('the page of a member', () => {
  test.each([{}, { id: 0 }, { id: 'somebody' }])(
    'says that no member was specified for %p',
    async (params) => {
      await open(CommunityMember, params);
      expect(screen.getByText('No member was specified.')).toBeOnTheScreen();
      expect(peopleCalls.getMember).not.toHaveBeenCalled();
    },
  );

  test('opens the member’s own profile instead of their page', async () => {
    authStore.set({ loading: false, user: { uid: 5 } as SessionUser });
    await open(CommunityMember);
    expect(forward.mock.calls).toEqual([['community-profile']]);
    expect(peopleCalls.getMember).not.toHaveBeenCalled();
  });

  test('shows a follow immediately, and undoes it after a refusal', async () => {
    const reply = pendingReply<{ isFollowing?: boolean }>();
    const ask = jest.spyOn(service, 'callCommunity').mockReturnValue(reply.promise);
    await open(CommunityMember);
    fireEvent.press(screen.getByRole('button', { name: 'Follow Zainab' }));
    fireEvent.press(screen.getByRole('button', { name: 'Unfollow Zainab' }));
    expect(ask.mock.calls).toEqual([['follow', 'that change', { user_id: 5, follow: true }]]);
    await act(async () => reply.answer(Promise.reject(new Error('Not now.')) as never));
    expect(screen.getByRole('button', { name: 'Follow Zainab' })).toBeOnTheScreen();
    expect(alerts).toMatchObject([{ title: 'Could not save', message: 'Not now.' }]);
  });

  test('shows what the server has if the reply to a follow was lost', async () => {
    jest.spyOn(service, 'callCommunity').mockRejectedValue(new Unconfirmed('Connection lost.'));
    await open(CommunityMember);
    jest.mocked(peopleCalls.getMember).mockResolvedValue({ ...ZAINAB, isFollowing: true });
    await press('Follow Zainab');
    expect(alerts.at(-1)?.title).toBe('Not confirmed yet');
    expect(await screen.findByRole('button', { name: 'Unfollow Zainab' })).toBeOnTheScreen();
  });

  test('a blocked member can’t be followed or written to', async () => {
    jest.mocked(chat.listBlocks).mockResolvedValue([5]);
    await open(CommunityMember);
    expect(screen.getByText('You have blocked Zainab.')).toBeOnTheScreen();
    expect(screen.queryByRole('button', { name: /^(Message|Follow) / })).toBeNull();
    await press('Unblock Zainab');
    await confirm('Unblock');
    expect(screen.getByRole('button', { name: 'Message Zainab' })).toBeOnTheScreen();
  });

  test('opens the gallery at the current photo', async () => {
    const go = await open(CommunityMember);
    await press('Photo 3');
    expect(screen.getByText('3/3')).toBeOnTheScreen();
    await press("Open Zainab's photos");
    expect(go).toHaveBeenCalledWith('community-gallery', { id: 5, index: 2 });
  });
});

test('shows the page immediately when the member comes back, unless it was hidden since', async () => {
  const step = {};
  const visit = async (failure?: Error) => {
    if (failure) jest.mocked(peopleCalls.getMember).mockRejectedValue(failure);
    const { unmount } = render(
      <HistoryStep value={step}>
        <CommunityMember params={{ id: 5 }} onNavigate={jest.fn()} {...frame} />
      </HistoryStep>,
    );
    await act(async () => undefined);
    const results = [/^Zainab/, 'Hidden.'].map((text) => screen.queryByText(text) !== null);
    unmount();
    return results;
  };
  expect(await visit()).toEqual([true, false]);
  expect(await visit(new Unconfirmed('Connection lost.'))).toEqual([true, false]);
  expect(await visit(new Error('Hidden.'))).toEqual([false, true]);
});

describe('the gallery', () => {
  test('starts again after the last photo, and opens the last one for a number that is too high', async () => {
    await open(CommunityGallery, { id: 5, index: 7 });
    expect(screen.getByText('3 / 3')).toBeOnTheScreen();
    await press('Next photo');
    expect(screen.getByText('1 / 3')).toBeOnTheScreen();
    await press('Previous photo');
    expect(screen.getByText('3 / 3')).toBeOnTheScreen();
  });

  test('has no arrows without photos', async () => {
    jest
      .mocked(peopleCalls.getMember)
      .mockResolvedValue(peopleCalls.toPerson({ id: 5, name: 'Zainab', photo: '/0.jpg' }));
    await open(CommunityGallery);
    expect(screen.queryByLabelText('Next photo')).toBeNull();
    expect(screen.queryByText(/\d \/ \d/)).toBeNull();
  });
});

describe('the chat info', () => {
  test('shows an earlier block, and can undo it', async () => {
    jest.mocked(chat.listBlocks).mockResolvedValue([5]);
    await open(CommunityMemberInfo);
    await press('Unblock Zainab');
    await confirm('Unblock');
    expect(chat.unblockUser).toHaveBeenCalledWith(5);
    expect(screen.getByRole('button', { name: 'Block Zainab' })).toBeOnTheScreen();
  });

  test('a late list of blocks doesn’t undo a new block', async () => {
    marking.setBlocked(5, false);
    const reply = pendingReply<number[]>();
    jest.mocked(chat.listBlocks).mockReturnValue(reply.promise);
    await open(CommunityMemberInfo);
    await press('Block Zainab');
    await confirm('Block');
    await act(async () => reply.answer([]));
    expect(screen.queryByRole('button', { name: 'Message' })).toBeNull();
    expect(screen.getByRole('button', { name: 'Unblock Zainab' })).toBeOnTheScreen();
  });

  test('sends the reason of a report, and treats an empty reply as a success', async () => {
    const report = jest.spyOn(api, 'reportUser').mockResolvedValue(null);
    await open(CommunityMemberInfo);
    await press('Report Zainab');
    await confirm('Fraud');
    expect(report).toHaveBeenCalledWith(5, 'Fraud');
    expect(alerts.at(-1)?.title).toBe('Reported');
  });

  test('mutes the chat from which it was opened, and resets the switch after a refusal', async () => {
    jest.mocked(chat.setMuted).mockRejectedValue(new Error(''));
    await open(CommunityMemberInfo, { id: 5, conversationId: 8 });
    const name = 'Mute notifications from this conversation';
    const toggle = () => screen.getByRole('switch', { name });
    await act(async () => fireEvent(toggle(), 'valueChange', true));
    expect(chat.setMuted).toHaveBeenCalledWith('8', true);
    expect(toggle()).not.toBeChecked();
    expect(alerts).toMatchObject([
      { title: 'Could not change that', message: 'Please try again.' },
    ]);
    expect(screen.getByText('Shared Interests')).toBeOnTheScreen();
  });
});
