/*
 * Checks how the settings page keeps its display in step with the server. A tap shows its new
 * value at once, the requests go out one after another, and a refusal undoes just its own change.
 * open renders the page with a given promise for the stored settings, and tap and value work
 * through the button labels.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as chat from '@/api/chat';
import { pendingReply } from '@/api/fakeFetch';
import type { CommunityPreferences } from '@/member-frame/data/preferences';
import * as preferences from '@/member-frame/data/preferences';
import { pageCache } from '@/services/pageCache';
import { collectAlerts } from '@/services/testing/alerts';
import { Unconfirmed } from '@/utils/failure';
import CommunitySettings from './Settings';

jest.mock('@/api/chat', () => ({ listBlocks: jest.fn() }));

/**
 * The taps start from here: the visibility goes from everyone to members to nobody, and the
 * notifications from all to none.
 */
const STORED: CommunityPreferences = {
  profileVisibility: 'everyone',
  showInDiscovery: true,
  whoCanMessage: 'members',
  messageNotifications: 'all',
};

const alerts = collectAlerts();

async function open(settings: Promise<CommunityPreferences> = Promise.resolve(STORED)) {
  jest.mocked(chat.listBlocks).mockResolvedValue([]);
  jest.spyOn(preferences, 'getPreferences').mockReturnValue(settings);
  const go = jest.fn();
  render(<CommunitySettings onNavigate={go} onBack={() => undefined} />);
  await act(async () => undefined);
  return go;
}

/**
 * Doesn't wait for replies, so several taps can be made while the first request is still open.
 */
const tap = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const value = (name: string) =>
  screen.getByRole('button', { name }).props.accessibilityValue.text as string | undefined;

test('sends one change after another, and undoes only those that are refused', async () => {
  await open();
  const answers = [pendingReply<CommunityPreferences>(), pendingReply<CommunityPreferences>()];
  const update = jest.spyOn(preferences, 'updatePreferences').mockImplementation(() => {
    // The running call is already in mock.calls, so the first one reads answers[0]. The third
    // finds no answer there and is refused.
    const answer = answers[update.mock.calls.length - 1];
    return answer?.promise ?? Promise.reject(new Error('Not now.'));
  });
  tap('Profile Visibility');
  tap('Profile Visibility');
  tap('Message Notifications');
  expect([value('Profile Visibility'), value('Message Notifications')]).toEqual(['Nobody', 'None']);

  // The reply to the first tap says 'members', but the second tap is newer, so 'Nobody' stays. The
  // second request goes out now, and the third still waits.
  await act(async () => answers[0]?.answer({ ...STORED, profileVisibility: 'members' }));
  expect(value('Profile Visibility')).toBe('Nobody');
  expect(update.mock.calls).toEqual([
    [{ profileVisibility: 'members' }],
    [{ profileVisibility: 'nobody' }],
  ]);
  await act(async () => answers[1]?.answer({ ...STORED, profileVisibility: 'nobody' }));
  expect(alerts).toMatchObject([{ title: 'Could not save', message: 'Not now.' }]);
  expect([value('Profile Visibility'), value('Message Notifications')]).toEqual([
    'Nobody',
    'All Messages',
  ]);
});

test('shows what the server has, also after a lost or incomplete reply', async () => {
  await open();
  const update = jest.spyOn(preferences, 'updatePreferences');
  // Unlike a refusal, this leaves open whether the change was stored. The display has to match
  // what getPreferences answers next, and there the change is in place.
  update.mockRejectedValue(new Unconfirmed('Connection lost.'));
  const stored = { ...STORED, profileVisibility: 'members' };
  jest.spyOn(preferences, 'getPreferences').mockResolvedValue(stored);
  await act(async () => tap('Profile Visibility'));
  expect(alerts).toMatchObject([{ title: 'Not confirmed yet', message: 'Connection lost.' }]);
  expect(value('Profile Visibility')).toBe('Community Members');

  // An empty reply names no settings, so the page has to keep both values that it shows.
  update.mockResolvedValue({});
  await act(async () => tap('Message Notifications'));
  expect([value('Profile Visibility'), value('Message Notifications')]).toEqual([
    'Community Members',
    'None',
  ]);

  // Changed on another phone.
  const latest = { ...STORED, profileVisibility: 'nobody' };
  jest.spyOn(preferences, 'getPreferences').mockResolvedValue(latest);
  await act(async () => pageCache.invalidate());
  expect(value('Profile Visibility')).toBe('Nobody');
});

test('if the settings can’t be loaded, nothing can be changed, but the links work', async () => {
  // spyOn gives back the spy of an earlier test if there is one, with its calls, so they are
  // cleared.
  const update = jest.spyOn(preferences, 'updatePreferences').mockClear();
  const go = await open(Promise.reject(new Error('Connection lost.')));
  expect(screen.getByText(/^Your settings could not be loaded\. Connection lost\./)).toBeTruthy();
  fireEvent(screen.getByLabelText('Push Notifications'), 'valueChange', true);
  tap('Who Can Message Me');
  expect(update).not.toHaveBeenCalled();
  // The list of blocked users has its own request, so its count is there even though the settings
  // failed.
  expect(value('Blocked Users')).toBe('0');
  tap('Deactivate Account');
  expect(go).toHaveBeenCalledWith('danger-zone');
});
