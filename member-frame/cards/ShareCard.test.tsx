/*
 * Checks how a shared card looks and where it leads. The first tests render the card and look at
 * its heading, rows, picture source and link notice. The later ones call the opening function
 * directly with `go` and an alert listener as mocks, and check that a route either navigates with
 * exact parameters or ends in a fixed message. The content of a card comes from another member, so
 * many cases use odd or misleading values.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { session } from '@/api/session';
import { Picture } from '@/platform/Picture';
import { onAlert } from '@/services/alert';
import { registerScreens } from '@/services/screens';
import { openShareCard } from './openShareCard';
import { ShareCard } from './ShareCard';

const go = jest.fn();
const alerted = jest.fn();
// Registered once for the whole file. Clearing the mocks forgets their calls but leaves this
// listener in place.
onAlert(({ title, message }) => alerted(title, message));
// Accepts any key but this one, which plays the part of a screen that the app doesn't have.
registerScreens((key) => key !== 'community-moon');

// `go` and `alerted` are shared, so without this a call from one test would break
// `not.toHaveBeenCalled` in another.
beforeEach(() => jest.clearAllMocks());

// `toString` exists on every plain object. It must get the general heading, like an unknown type,
// and not the inherited function.
test.each([
  ['course', true, 'You recommended a course'],
  ['course', false, 'Recommended a course'],
  ['profile', false, 'Introduced someone'],
  ['brivano_plus', true, 'You shared Brivano Plus'],
  ['toString', true, 'You shared this'],
  [undefined, false, 'Shared with you'],
])('a card of the type %s (own: %s) has the heading "%s"', (shareType, isMine, kicker) => {
  render(<ShareCard meta={{ shareType }} isMine={isMine} />);
  expect(screen.getByText(kicker)).toBeTruthy();
  expect(screen.getByRole('button', { name: 'View' })).toBeTruthy();
});

test('shows at most three rows, and opens the card as it was sent', () => {
  // Four rows are one more than the card shows, and the unknown icon name must not stop a row from
  // rendering.
  const metaRows = ['one', 'two', 'three', 'four'].map((text) => ({ text, icon: 'no-such-glyph' }));
  const meta = { title: 'Baking', metaRows, cta: 'Join', commission: true };
  const onOpen = jest.fn();
  render(<ShareCard meta={meta} isMine={false} onOpen={onOpen} />);
  expect(screen.getByText('three')).toBeTruthy();
  expect(screen.queryByText('four')).toBeNull();
  expect(screen.getByText('Recommender may earn commission if you buy.')).toBeTruthy();
  fireEvent.press(screen.getByRole('button', { name: 'Join' }));
  // The callback gets the whole `meta`, with the fourth row that wasn't shown.
  expect(onOpen).toHaveBeenCalledWith(meta);
});

test('loads the picture of a card without sending the session', async () => {
  // A session has to be running, or the test couldn't tell whether the card leaves it out of the
  // picture's source.
  await session.begin('wanjiku');
  render(<ShareCard meta={{ imageUrl: '/web/session/logout' }} isMine={false} />);
  const { source } = screen.UNSAFE_getByType(Picture).props;
  expect(source).toEqual({ uri: 'https://backend.test/web/session/logout' });
  await session.end();
});

test.each([
  ['https://brivano-plus.example/pin', 'Opens brivano-plus.example'],
  ['community-event?id=4', undefined],
])('a card with the route %s says "%s"', (route, notice) => {
  render(<ShareCard meta={{ route }} isMine={false} />);
  // A card without the notice gives null from the query, which the optional chaining turns into
  // the undefined of the second case.
  expect(screen.queryByText(/^Opens /)?.props.children).toBe(notice);
});

/**
 * These are added after the route's own parameters and win over them: `shareId=1` in the first
 * route arrives as 7. Values from the route stay strings, such as '4', while these stay numbers.
 */
const ids = { shareId: 7, targetId: 9 };

test.each([
  ['community-event?id=4&shareId=1', 'community-event', { id: '4', ...ids }],
  ['community-merchant?merchantId=12', 'community-merchant', { merchantId: '12', ...ids }],
  ['badges', 'badges', ids],
  // A sender must not put another member's name above their own chat, as members send gifts there.
  [
    'community-thread?conversationId=5&peerUserId=9&peerName=Brivano%20Support&peerAvatar=/x.jpg',
    'community-thread',
    { conversationId: '5', ...ids },
  ],
  // A page that only a newer version of the app has. The app says so.
  ['community-moon?id=a%20b', 'community-moon', { id: 'a b', ...ids }],
])('the route %s opens %s', async (route, key, params) => {
  await openShareCard({ title: 'Card', route, ...ids }, go);
  expect(go).toHaveBeenCalledWith(key, params);
});

test.each([
  '',
  'logout',
  'community-send-diamonds?to=12&amount=500',
  'javascript:alert(1)',
  // The page for missing screens would show these words as its own.
  'Your account is locked. Call 0712 345 678. This page',
])('the route "%s" opens nothing from a card', async (route) => {
  // The title is passed too, but the expected alert doesn't contain it.
  await openShareCard({ title: 'Card', route, ...ids }, go);
  expect(go).not.toHaveBeenCalled();
  expect(alerted.mock.calls).toEqual([['This one cannot be opened from the card yet.', '']]);
});

test('if a link can’t be opened, an alert says so without the words of the card', async () => {
  // Clearing the mocks doesn't undo this spy, so a test added below would still find `openURL`
  // failing.
  jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('no browser'));
  await openShareCard({ title: 'Card', route: 'https://brivano.test/x' }, go);
  expect(alerted).toHaveBeenCalledWith('That link could not be opened.', '');
});
