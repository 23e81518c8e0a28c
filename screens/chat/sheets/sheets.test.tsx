/*
 * Renders the chat sheets and the reaction row, presses their buttons and checks the labels,
 * callbacks and requests that result. The server calls, the clipboard and saving are mocked, while
 * the components and their helpers run for real. The mocks are shared by the tests, and only the
 * gift tests reset theirs. The order therefore matters: the test of chats that fail to load
 * retries with the chats that the test before it set up.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { forwardMessage, listConversations } from '@/api/chat';
import { listGifts } from '@/member-frame/data/gifts';
import { readRecentShares } from '@/member-frame/data/shares';
import { copyToClipboard } from '@/platform/clipboard';
import { saveAttachment } from '@/screens/chat/media/saveAttachment';
import { ReactionRow } from '@/screens/chat/ReactionRow';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { ForwardPicker } from './ForwardPicker';
import { GiftSheet } from './GiftSheet';
import { MessageActions, type MessageActionTarget } from './MessageActions';
import { ShareSheet } from './ShareSheet';

jest.mock('@/api/chat', () => ({
  listConversations: jest.fn(),
  loadHistory: jest.fn(async () => ({ messages: [] })),
  // Never resolves, as on a very slow connection.
  forwardMessage: jest.fn(() => new Promise(() => undefined)),
}));
jest.mock('@/platform/clipboard', () => ({
  copyToClipboard: jest.fn(async () => undefined),
}));
jest.mock('@/screens/chat/media/saveAttachment', () => ({ saveAttachment: jest.fn() }));
jest.mock('@/member-frame/data/gifts', () => ({ listGifts: jest.fn() }));
// Only the reading of recent shares is replaced. The list of kinds and its search stay real, so
// the share test checks the labels that members get.
jest.mock('@/member-frame/data/shares', () => ({
  ...jest.requireActual<object>('@/member-frame/data/shares'),
  readRecentShares: jest.fn(async () => []),
}));

/**
 * The names of the buttons in screen order, without the reactions and the close button. The filter
 * goes by the start of the label, so "Clear search" stays in. Both props are read because a button
 * may be named by either.
 */
const labels = () =>
  screen
    .getAllByRole('button')
    .map(({ props }) => String(props['aria-label'] ?? props.accessibilityLabel))
    .filter((label) => !/^(React|Close)/.test(label));

const handlers = {
  onClose: jest.fn(),
  onReact: jest.fn(),
  onSendAgain: jest.fn(),
  onReply: jest.fn(),
  onForward: jest.fn(),
  onCopied: jest.fn(),
  onHide: jest.fn(),
  onDeleteForEveryone: jest.fn(),
  onReport: jest.fn(),
};
/**
 * A message from somebody else with nothing in it. Each case overrides only what it is about, and
 * the empty body keeps "Copy" out unless a case sets one.
 */
const TARGET: MessageActionTarget = {
  id: '5',
  isMine: false,
  isSticker: false,
  preview: '',
  body: '',
};
/**
 * The type alone decides the label of the save row: this one goes to the gallery, and the voice
 * note below to the device.
 */
const PHOTO = { id: 1, mimeType: 'image/jpeg' };
const NOTE = { id: 2, mimeType: 'audio/mp4' };

// Each case has a name, the changes to `TARGET` and the full list of labels. The lists are
// compared in order, so a row that is extra, missing or moved fails the test.
test.each<[string, Partial<MessageActionTarget>, string[]]>([
  [
    'the member’s own photo',
    { isMine: true, attachment: PHOTO },
    ['Reply', 'Forward', 'Save to gallery', 'Delete for me', 'Delete for everyone'],
  ],
  [
    'a text that was not sent',
    { isMine: true, isUnsent: true, body: 'Habari' },
    ['Send again', 'Copy', 'Delete for me'],
  ],
  ['a sticker', { isSticker: true }, ['Reply', 'Forward', 'Delete for me', 'Report sticker']],
  [
    'a voice note',
    { attachment: NOTE },
    ['Reply', 'Forward', 'Save to device', 'Delete for me', 'Report message'],
  ],
])('shows the right actions for %s', (_, changes, expectedLabels) => {
  render(<MessageActions target={{ ...TARGET, ...changes }} {...handlers} />);
  expect(labels()).toEqual(expectedLabels);
});

test('copies text and saves photos', async () => {
  const target = { ...TARGET, body: 'Habari', attachment: PHOTO };
  render(<MessageActions target={target} {...handlers} />);
  fireEvent.press(screen.getByRole('button', { name: 'Copy' }));
  // No argument at all means that the copy worked.
  await waitFor(() => expect(handlers.onCopied).toHaveBeenCalledWith());
  // The refusal comes from the clipboard, below `copyText`, so this also checks that a rejection
  // arrives as `false` and isn't lost.
  jest.mocked(copyToClipboard).mockRejectedValueOnce(new Error('refused'));
  fireEvent.press(screen.getByRole('button', { name: 'Copy' }));
  await waitFor(() => expect(handlers.onCopied).toHaveBeenLastCalledWith(false));
  fireEvent.press(screen.getByRole('button', { name: 'Save to gallery' }));
  expect(saveAttachment).toHaveBeenCalledWith(PHOTO);
  // Two copies came before this, so a count of one shows that saving closed the menu and copying
  // didn't.
  expect(handlers.onClose).toHaveBeenCalledTimes(1);
});

test('counts reactions from two members on, and says if the member is one of them', () => {
  // A single reaction shows no number, while three show theirs. The label of the second adds
  // "including you" because `mine` is set.
  const reactions = [
    { emoji: '👍', count: 1, mine: false },
    { emoji: '😂', count: 3, mine: true },
  ];
  render(<ReactionRow reactions={reactions} isMine onPress={() => undefined} />);
  expect(screen.queryByText('1')).toBeNull();
  expect(screen.getByText('3')).toBeTruthy();
  expect(screen.getByRole('button', { name: '😂 3, including you' })).toBeTruthy();
});

test('forwards a message to several other chats at the same time', async () => {
  // The ids are numbers although `exceptId` is the string '4', so the first chat is left out only
  // if they are compared as strings. The second has no title and must be named after its other
  // member.
  jest.mocked(listConversations).mockResolvedValue([
    { id: 4, title: 'Here' },
    { id: 5, other: { userId: 12, name: 'Otieno' } },
    { id: 6, title: 'Hikers' },
  ]);
  const message = { id: 8, text: 'Habari' } as ThreadMessage;
  render(<ForwardPicker message={message} myId={11} exceptId="4" onClose={() => undefined} />);
  fireEvent.press(await screen.findByRole('button', { name: 'Forward to Otieno' }));
  // `onClose` does nothing here, so the picker stays open for a second press. The first send never
  // settles, which shows that the second doesn't wait for it.
  fireEvent.press(screen.getByRole('button', { name: 'Forward to Hikers' }));
  // Exactly two calls, in the order of the presses, with the chat ids as strings.
  await waitFor(() =>
    expect(jest.mocked(forwardMessage).mock.calls).toEqual([
      [8, '5'],
      [8, '6'],
    ]),
  );
  expect(screen.queryByText('Here')).toBeNull();
});

test('says that chats could not be loaded, not that there are none', async () => {
  jest.mocked(listConversations).mockRejectedValueOnce(new Error('Connection lost.'));
  const message = { id: 8, text: 'Habari' } as ThreadMessage;
  render(<ForwardPicker message={message} myId={11} exceptId="4" onClose={() => undefined} />);
  expect(await screen.findByText('Connection lost.')).toBeOnTheScreen();
  // The rejection was for one call only, so the retry gets the chats from the test above, "Hikers"
  // among them.
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  expect(await screen.findByText('Hikers')).toBeOnTheScreen();
});

describe('the gifts', () => {
  const GIFT = {
    id: 3,
    name: 'Roses',
    diamondCost: 40,
    description: '',
    image: '',
    promoEligible: true,
    priceIsProvisional: false,
  };
  // Called without gifts, it gives the answer to a search that matches nothing.
  const page = (...gifts: (typeof GIFT)[]) => ({ gifts, categories: [], pricingNotice: '' });
  // Builds the same sheet open or closed, so that `rerender` can close it as a parent would.
  const sheet = (isVisible: boolean, onPick = jest.fn()) => (
    <GiftSheet
      visible={isVisible}
      recipientName="Otieno"
      onClose={() => undefined}
      onPick={onPick}
      onViewAll={() => undefined}
    />
  );
  // Moves the fake clock inside an async `act`, so that promises and state updates settle too.
  // With 0 it just lets the first load arrive.
  const settle = (ms: number) => act(async () => jest.advanceTimersByTime(ms));

  beforeEach(() => {
    jest.useFakeTimers();
    // Drops the calls and answers of the test before, so each test counts its own requests from
    // none.
    jest.mocked(listGifts).mockReset().mockResolvedValue(page(GIFT));
  });
  // The share test below waits for its content in real time.
  afterEach(() => jest.useRealTimers());

  test('are searched after a pause in typing, and not after the sheet is closed', async () => {
    const onPick = jest.fn();
    const { rerender } = render(sheet(true, onPick));
    await settle(0);
    fireEvent.press(screen.getByRole('button', { name: 'Roses, 40 diamonds' }));
    expect(onPick).toHaveBeenCalledWith(GIFT);
    // The pause starts again with each change. "r" and "ro" get only 100 ms each, while "ros" gets
    // 100 + 280 = 380 ms and is the only one searched for.
    for (const text of ['r', 'ro', 'ros']) {
      fireEvent.changeText(screen.getByLabelText('Search gifts'), text);
      await settle(100);
    }
    await settle(280);
    // Typed just before the sheet closes. The 1,000 ms that follow would be long enough for the
    // search to start if closing didn't cancel it.
    fireEvent.changeText(screen.getByLabelText('Search gifts'), 'rose');
    rerender(sheet(false));
    await settle(1_000);
    const queries = jest.mocked(listGifts).mock.calls.map(([query]) => query?.q);
    // The empty query is the load when the sheet opened. Neither "r", "ro" nor "rose" was sent.
    expect(queries).toEqual(['', 'ros']);
  });

  test('say if nothing matches the search, and why they could not be loaded', async () => {
    jest.mocked(listGifts).mockResolvedValue(page());
    render(sheet(true));
    await settle(0);
    fireEvent.changeText(screen.getByLabelText('Search gifts'), 'car');
    await settle(300);
    expect(screen.getByText('No gift matches “car”.')).toBeTruthy();
    jest.mocked(listGifts).mockRejectedValue(new Error('Could not load gifts.'));
    // Clearing the field changes the query back to an empty one, which starts another load, and
    // this one fails.
    fireEvent.press(screen.getByRole('button', { name: 'Clear search' }));
    await settle(300);
    expect(screen.getByText('Could not load gifts.')).toBeTruthy();
  });
});

test('offers recent shares until the member types something', async () => {
  jest.mocked(readRecentShares).mockResolvedValue([
    { shareType: 'product', targetId: 7 },
    { shareType: 'moon', targetId: 8 },
  ]);
  const onPick = jest.fn();
  render(<ShareSheet visible recipientName="Otieno" onClose={() => undefined} onPick={onPick} />);
  fireEvent.press(await screen.findByRole('button', { name: 'Share Product again' }));
  expect(onPick).toHaveBeenCalledWith(expect.objectContaining({ key: 'product' }), { targetId: 7 });
  // Neither label below contains "shop", so the search looks beyond the visible words, and it
  // ignores case. The exact list also shows that "Share Product again" is gone.
  fireEvent.changeText(screen.getByLabelText('Search what to share'), 'SHOP');
  expect(labels()).toEqual([
    'Clear search',
    'Product — Recommend an item',
    'Merchant — Share a business',
  ]);
  fireEvent.changeText(screen.getByLabelText('Search what to share'), 'pay');
  expect(screen.getByText('Nothing to share matches “pay”.')).toBeTruthy();
});
