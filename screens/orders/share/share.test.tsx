/*
 * Tests the share page through its controls, and activeText directly. The chat list, the merchant
 * and the sending call are replaced, so no test needs a server. Before each test the page is
 * rendered again with two chats and one item on offer, and the list of collected alerts is
 * emptied.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as chat from '@/api/chat';
import { merchantRepository } from '@/member-frame/data/merchants';
import * as shares from '@/member-frame/data/shares';
import ShareProduct from '@/screens/orders/ShareProduct';
import { onAlert } from '@/services/alert';
import { activeText } from './ChatChoice';

jest.mock('@/api/chat', () => ({ listConversations: jest.fn() }));
// Replaces only shareIntoChat and keeps the module's other exports real.
jest.mock('@/member-frame/data/shares', () => ({
  ...jest.requireActual<object>('@/member-frame/data/shares'),
  shareIntoChat: jest.fn(),
}));

const shareIntoChat = jest.mocked(shares.shareIntoChat);
const alerts: string[][] = [];
onAlert(({ title, message }) => alerts.push([title, message]));

const item = { id: 5, name: 'Eggs', priceKes: 450, isSaved: false, vatInclusive: true };
/**
 * The numbers agree with the item: 450 − 50 = 400.
 */
const deal = { item, memberPriceKes: 400, discountAmountKes: 50, diamondCost: 7 };
const props = {
  params: { itemId: '5', merchantId: '4' },
  onNavigate: jest.fn(),
  onBack: jest.fn(),
};

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * An empty async act lets settled promises and their state updates finish before the next check.
 */
const settle = () => act(async () => {});

beforeEach(async () => {
  jest.useFakeTimers();
  alerts.length = 0;
  jest.mocked(chat.listConversations).mockResolvedValue([
    { id: 1, other: { userId: 12, name: 'Brian' } },
    { id: 2, type: 'group', title: 'Runners', memberCount: 9 },
  ]);
  // The cast lets the reply hold just the fields given here.
  jest.spyOn(merchantRepository, 'get').mockResolvedValue({
    merchant: { id: 4, name: 'Duka' },
    items: [item],
    offers: [deal],
  } as unknown as Awaited<ReturnType<typeof merchantRepository.get>>);
  render(<ShareProduct {...props} />);
  await settle();
});

test('sends an offer to the chosen chat, with its price and its cost in diamonds', async () => {
  // The space and the capitals check that the search ignores both: "Brian" still matches and
  // "Runners" doesn't.
  fireEvent.changeText(screen.getByLabelText('Search conversations'), ' BRI');
  expect(screen.queryByText('Runners')).toBeNull();
  fireEvent.press(screen.getByRole('radio', { name: 'Brian' }));
  press('Send to Brian');
  await settle();
  // No message was typed, so the note is the page's default. The chat's number 1 has become the
  // string '1'.
  expect(shareIntoChat).toHaveBeenCalledWith({
    share_type: 'product',
    conversation_id: '1',
    recipient_id: 12,
    target_id: 5,
    note: 'Thought you might like this deal',
    card: {
      title: 'Eggs',
      subtitle: 'Duka',
      image_url: null,
      cta: 'View product',
      route: 'community-item?itemId=5&merchantId=4',
      meta_rows: [
        { icon: 'storefront', text: 'Duka' },
        { icon: 'pricetag', text: 'KSh 50 off with 7 diamonds' },
      ],
      price_label: 'KSh 400',
    },
  });
  expect(props.onNavigate).toHaveBeenCalledWith(
    'community-thread',
    expect.objectContaining({ conversationId: '1', peerName: 'Brian', peerUserId: 12 }),
  );
});

test('keeps the choice and the message if sharing fails, and asks before the member leaves', async () => {
  // Only the next call fails.
  shareIntoChat.mockRejectedValueOnce(
    new Error('That was saved but could not be sent. Try again.'),
  );
  fireEvent.press(screen.getByRole('radio', { name: 'Runners' }));
  fireEvent.changeText(screen.getByLabelText('Add a message (optional)'), 'For Sunday');
  press('Send to Runners');
  await settle();
  expect(alerts).toEqual([['Not shared', 'That was saved but could not be sent. Try again.']]);
  // getByDisplayValue throws if nothing matches, so this line is itself the check that the message
  // was kept.
  screen.getByDisplayValue('For Sunday');
  press('Stop sharing');
  // The question is the latest alert, and the page must not go back before it is answered.
  expect(alerts.at(-1)?.[0]).toBe('Stop sharing?');
  expect(props.onBack).not.toHaveBeenCalled();
});

test('says when a chat was last active', () => {
  const now = Date.parse('2026-03-07T12:00:00Z');
  // Seconds before `now`. −30 is a time in the future, 300 is 5 minutes, 3 * 3600 is 180 minutes
  // or 3 hours, and 2 * 86,400 is 48 hours, which is past the 24-hour limit and gives a date.
  const ago = [-30, 30, 300, 3 * 3600, 2 * 86_400];
  expect(ago.map((seconds) => activeText(now - seconds * 1000, now))).toEqual([
    'Active just now',
    'Active just now',
    'Active 5 min ago',
    'Active 3 h ago',
    'Active 5 Mar',
  ]);
});
