/*
 * Covers a gift link from both ends: the screens that create and share it, and the landing screen
 * of the person who opens it. The api methods are spied on and the share sheet is mocked, so a
 * test can read the exact message that would be shared. Alerts are gathered as "title: message"
 * strings by one listener for the whole file. Rendering starts the loads, and pass then settles
 * them, so replies have to be set before a screen is rendered.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pendingReferral } from '@/api/referral';
import { openShareSheet } from '@/platform/share';
import { onAlert } from '@/services/alert';
import type { Reply } from '@/utils/reply';
import SendGiftScreen from './SendGift';
import ShareCardViewScreen from './ShareCardView';
import ShareGiftScreen from './ShareGift';
import ViralLandingScreen from './ViralLanding';

// Jest lifts this call above the imports, so the screens get the mocked share sheet when they
// load.
jest.mock('@/platform/share', () => ({ openShareSheet: jest.fn(async () => 'shared') }));

const status = jest.spyOn(api, 'getShareGiftStatus');
const create = jest.spyOn(api, 'createGiftLink');
const landing = jest.spyOn(api, 'getGiftLanding');
const user = jest.spyOn(api, 'getUser');
const shared = jest.mocked(openShareSheet);
const go = jest.fn();
const alerts: string[] = [];
onAlert(({ title, message }) => alerts.push(`${title}: ${message}`));

const LINK = 'https://links.test/gift/abc';

beforeEach(() => {
  jest.useFakeTimers();
  for (const mock of [status, create, landing, user, go]) mock.mockReset();
  // mockClear forgets the calls but keeps the implementation from the factory above, which
  // mockReset would remove.
  shared.mockClear();
  // Emptied in place, because the listener is registered once and keeps adding to this same array.
  alerts.length = 0;
});

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

// The reply has no figures, so the screen fills in its defaults: pending, opened 0 times and 50
// Gold.
test('shows the figures of an existing link, and shares it', async () => {
  status.mockResolvedValue({ success: true, url: LINK });
  render(<ShareGiftScreen onBack={() => undefined} />);
  await pass(0);
  screen.getByText('Gift Sent (Pending)');
  screen.getByLabelText('Times Opened: 0');
  screen.getByLabelText('Gift Amount: 50 Gold');
  press(/Share Link/);
  // The $ in the pattern demands that the link ends the message, with nothing after it.
  expect(shared.mock.calls[0]?.[0]).toMatch(/earn: https:\/\/links\.test\/gift\/abc$/);
});

test('doesn’t share a link that no longer brings a gift', async () => {
  // The reply still has a valid link, so is_over alone has to remove the share button, on both
  // screens.
  const over = { success: true, url: LINK, is_over: true };
  status.mockResolvedValue(over);
  render(<ShareGiftScreen onBack={() => undefined} />);
  await pass(0);
  screen.getByText(/has unlocked this gift/);
  expect(screen.queryByRole('button', { name: /Share Link/ })).toBeNull();
  screen.unmount();

  render(<SendGiftScreen onBack={() => undefined} />);
  await pass(0);
  screen.getByText(/has unlocked this gift/);
  expect(screen.queryByRole('button', { name: 'Share' })).toBeNull();
});

test('shows the note of an existing link before the member shares it with somebody else', async () => {
  const existing = { success: true, url: LINK, note: 'My love, this is for you' };
  status.mockResolvedValue(existing);
  render(<SendGiftScreen onBack={() => undefined} />);
  await pass(0);
  screen.getByText('"My love, this is for you"');
  // The existing note is fixed, so it is shown as a quotation and the input is gone.
  expect(screen.queryByLabelText('Add a note (optional)')).toBeNull();
  press('Share');
  expect(shared.mock.calls[0]?.[0]).toMatch(/^My love, this is for you I sent you a gift/);
  screen.unmount();

  // If the first load fails, the member can write a second note, but the server keeps the first.
  status.mockRejectedValueOnce(new Error('Connection lost.'));
  // This reply has no note. The old one appears because the hook loads the link again after
  // creation, and by then the single failure above is used up, so the load returns the existing
  // link.
  create.mockResolvedValue({ success: true, url: LINK });
  render(<SendGiftScreen onBack={() => undefined} />);
  await pass(0);
  fireEvent.changeText(screen.getByLabelText('Add a note (optional)'), 'Hi');
  press('Create Gift Link');
  await pass(1000);
  screen.getByText('"My love, this is for you"');
});

test('says why a link was refused, and keeps the note', async () => {
  status.mockResolvedValue({ success: false });
  create.mockResolvedValue({ success: false, error: 'Verify your phone first.' });
  render(<ShareGiftScreen onBack={() => undefined} />);
  await pass(0);
  fireEvent.changeText(screen.getByLabelText('Add a personal note'), ' Hi ');
  press('Create Gift Link');
  await pass(1000);
  // The spaces around the note reach the server unchanged, and after the refusal the input below
  // still holds the same text.
  expect(create).toHaveBeenLastCalledWith(' Hi ');
  expect(alerts).toEqual(['Error: Verify your phone first.']);
  screen.getByDisplayValue(' Hi ');
});

// The reply may be the bare link or an object with a url. Text that isn't a link, such as the HTML
// of an error page, and a success without a url both count as failures.
test.each([
  [LINK, true],
  [{ success: true, url: LINK }, true],
  ['<html>Bad gateway</html>', false],
  [{ success: true }, false],
])('the reply %j to a new link', async (reply, isLink) => {
  create.mockResolvedValue(reply as Reply);
  render(<SendGiftScreen onBack={() => undefined} />);
  await pass(0);
  fireEvent.changeText(screen.getByLabelText('Add a note (optional)'), 'Hi');
  press('Create Gift Link');
  await pass(1000);
  expect(create).toHaveBeenCalledWith('Hi');
  if (!isLink) {
    expect(alerts).toEqual(['Error: Could not create gift link']);
    return;
  }
  screen.getByText(LINK);
  press('Share');
  // The message is the note, the fixed sentence and the link, joined by single spaces.
  expect(shared.mock.calls[0]?.[0]).toBe(`Hi I sent you a gift on Brivano! ${LINK}`);
});

/**
 * Opens the landing screen as a member or as a guest. A guest is somebody for whom getUser fails,
 * so that rejection is part of the normal path. The uid matters only for members.
 */
async function land(params: object, reply: Reply, isMember: boolean, uid = 7) {
  landing.mockResolvedValue(reply);
  if (isMember) user.mockResolvedValue({ uid } as never);
  else user.mockRejectedValue(new Error('Not logged in'));
  render(<ViralLandingScreen onNavigate={go} params={{ ...params }} />);
  await pass(0);
}

test('leads new players to the free quiz, and members to a gift link of their own', async () => {
  await land({ token: 'abc' }, { success: true, sender_name: 'otieno', gift_amount: 0 }, false);
  screen.getByText('otieno sent you\na gift on Brivano!');
  // A gift of 0 is shown as 0 and isn't replaced by the usual 50.
  screen.getByText('0 free coins');
  // Nobody should play for a gift that is gone.
  expect(screen.queryByText(/to unlock this gift/)).toBeNull();
  press('Play a Free Quiz');
  expect(go).toHaveBeenCalledWith('guest-challenge', { ref: 'abc' });
  screen.unmount();

  // A member who has just joined through the link counts as new.
  await land({ token: 'abc' }, { success: true, gift_amount: 0 }, true);
  screen.getByText(/^This gift is no longer available/);
  expect(screen.queryByText('This gift is for new players only')).toBeNull();
  screen.unmount();

  await land({ token: 'abc' }, { success: false, coin_amount: 9 }, true);
  // The lookup failed, so its amount of 9 is ignored and the usual 50 is shown.
  screen.getByText('50 free coins');
  expect(screen.queryByRole('button', { name: 'Play to Unlock' })).toBeNull();
  press('Share a Gift');
  expect(go).toHaveBeenCalledWith('share-gift');
  screen.unmount();

  // is_yours marks the gift as meant for this member, which overrides the rule that members can't
  // unlock gifts.
  await land({ token: 'abc' }, { success: true, is_yours: true }, true);
  screen.getByText('Your first finished quiz unlocks this gift');
  expect(screen.queryByText('This gift is for new players only')).toBeNull();
});

// The gift is promised only if both conditions hold: the account was new when it joined, and the
// member looking now is the one who joined.
test.each([
  [true, 7, 'Your first finished quiz unlocks this gift'],
  // A different member on this phone.
  [true, 8, 'This gift is for new players only'],
  // A sign-up with the phone number of an existing account.
  [false, 7, 'This gift is for new players only'],
])('after a gift link (new: %s), member %s reads "%s"', async (isNew, uid, words) => {
  await pendingReferral.markSent('abc');
  // The join is confirmed for member 7 in each row. The uid passed to land below decides who looks
  // at the link afterwards.
  await pendingReferral.confirmJoined(7, isNew);
  await land({ token: 'abc' }, { success: true }, true, uid);
  screen.getByText(words);
});

test.each(['', '..'])('finds no card for the share token "%s"', (token) => {
  render(<ShareCardViewScreen onBack={() => undefined} params={{ token }} />);
  // No time passes between rendering and this query, so the token is refused in the first render,
  // without waiting for a reply.
  screen.getByText('Invalid Link');
});
