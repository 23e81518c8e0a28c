/*
 * Renders the gift page and the share review page against a faked backend, chat history and chat
 * socket, and checks what is sent, what the member sees and where the page goes. The clock is fake
 * too, so after each step a test has to let time pass before pending promises and updates show
 * their effect. Helpers open a page for one fixed recipient and press buttons by their accessible
 * name. The spies are shared by the tests and get fresh answers before each one.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import * as chat from '@/api/chat';
import { chatSocket } from '@/api/chatSocket';
import { pendingReply } from '@/api/fakeFetch';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { collectAlerts } from '@/services/testing/alerts';
import { unfinishedWork } from '@/services/unfinishedWork';
import { Unconfirmed } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import CommunityGiftSend from './GiftSend';
import CommunityShareReview from './ShareReview';

const call = jest.spyOn(api, 'call');
const history = jest.spyOn(chat, 'loadHistory');
// User 11 is also the sender of `mine` below. The two ids must agree, or the gift hook would not
// count that message as the member's own gift.
jest.spyOn(chat, 'getChatIdentity').mockResolvedValue({ token: '', userId: 11, expiresIn: 60 });
jest.spyOn(chatSocket, 'waitUntilReady').mockResolvedValue();
const sendMessage = jest.spyOn(chatSocket, 'send');

const alerts = collectAlerts();

/**
 * The conversation id goes in as a number but is expected as text in THREAD, because recipientIn
 * converts it.
 */
const KEVIN = { recipientId: 103, recipientName: 'Kevin', conversationId: 4003 };
const THREAD = { conversationId: '4003', peerName: 'Kevin', peerUserId: 103 };

beforeEach(() => {
  jest.useFakeTimers();
  // This store lives outside the rendered pages, so a gift left unconfirmed by one test could
  // otherwise reach the next.
  unfinishedWork.store.set({});
  call.mockReset();
  sendMessage.mockReset();
  // The default message has no type, so the chat starts without any sent gift.
  history.mockReset().mockResolvedValue({ messages: [{ id: 50 }] });
});

/**
 * Even 0 ms is useful: the async timer call also lets waiting promises run, and act applies the
 * state updates that follow.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

/**
 * `more` is spread after KEVIN, so a test can override the recipient, even with undefined. One
 * mock takes both onNavigate and onForward, so the tests don't depend on which of them a page
 * uses.
 */
async function open(
  Page: React.ComponentType<Omit<ScreenProps, 'onBalanceChange' | 'isRestored'>>,
  more: object,
  wrapper?: React.ComponentType<React.PropsWithChildren>,
) {
  const go = jest.fn();
  render(
    <Page params={{ ...KEVIN, ...more }} onNavigate={go} onForward={go} onBack={() => undefined} />,
    { wrapper },
  );
  await pass(0);
  return go;
}

async function press(name: string | RegExp) {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass(0);
}

describe('a gift', () => {
  const gift = { id: 7, name: 'Cake', diamondCost: 25 };
  const SEND = 'Send Cake to Kevin';
  const mine = { id: 51, type: 'gift', senderId: 11, meta: { sendId: 9 } };
  // Other requests can go through `call` as well, so gifts are picked out by the end of their
  // path.
  const isSend = ([path]: [string, ...unknown[]]) => path.endsWith('/gift/send');
  const sends = () => call.mock.calls.filter(isSend).length;

  test('is sent with its message, and opens the chat', async () => {
    const go = await open(CommunityGiftSend, { gift });
    // Two presses raise the quantity from 1 to 3, and 3 × 25 diamonds makes 75.
    await press('More');
    await press('More');
    screen.getByText('75');
    // The text has 251 characters: a space and 250 letters. Cut to 200 it is the space and 199
    // letters, and trimming the space leaves the 199 expected below.
    fireEvent.changeText(screen.getByLabelText('Your message'), ` ${'a'.repeat(250)}`);
    call.mockResolvedValue({ success: true, data: { sendId: 9 } });
    await press(SEND);
    const message = 'a'.repeat(199);
    expect(call.mock.calls.find(isSend)?.[1]).toMatchObject({ gift_id: 7, quantity: 3, message });
    expect(go).toHaveBeenCalledWith('community-thread', { ...THREAD, justSentGift: 9 });
  });

  /** The server may have sent the gift, but the reply is lost. */
  const loseReply = (then: () => void) =>
    call.mockImplementation(async () => {
      // Runs before the error, so the chat already has its new state when the page starts to look
      // for the gift.
      then();
      throw new Unconfirmed('Connection lost.');
    });

  // In the first row the chat gains message 51, which proves the gift arrived. In the second it
  // holds only message 50, an equal gift that was there before sending and so must not count as
  // the new one.
  test.each([
    ['arrived', [{ id: 50 }, mine], 1, []],
    ['did not arrive', [{ ...mine, id: 50 }], 0, [{ title: 'Not confirmed yet' }]],
  ])('whose reply was lost and that %s', async (_, messages, opened, expectedAlerts) => {
    history.mockResolvedValue({ messages: [{ ...mine, id: 50 }] });
    const go = await open(CommunityGiftSend, { gift });
    loseReply(() => history.mockResolvedValue({ messages }));
    await press(SEND);
    await pass(3_000);
    expect(go).toHaveBeenCalledTimes(opened);
    expect(alerts).toMatchObject(expectedAlerts);
    // Neither outcome may lead to a second send, as that could charge the member twice.
    expect(sends()).toBe(1);
  });

  test('is only sent again after the chat was checked for the last one', async () => {
    const go = await open(CommunityGiftSend, { gift });
    // The first look at the chat after the lost reply fails, so the page can't tell what happened.
    // Later looks find the gift.
    loseReply(() =>
      history.mockRejectedValueOnce(new Error()).mockResolvedValue({ messages: [mine] }),
    );
    await press(SEND);
    await pass(3_000);
    expect(alerts).toMatchObject([{ title: 'Not confirmed yet' }]);
    // This press finds the earlier gift in the chat and opens the thread, so the number of sends
    // stays 1.
    await press(SEND);
    expect(go).toHaveBeenCalledTimes(1);
    expect(sends()).toBe(1);
  });

  test('adds a suggested message to what the member wrote, but replaces another suggestion', async () => {
    await open(CommunityGiftSend, { gift });
    const note = screen.getByLabelText('Your message');
    await press('Thank you 🙏');
    await press('Enjoy! ☕');
    expect(note).toHaveDisplayValue('Enjoy! ☕');
    fireEvent.changeText(note, 'For your exam. ');
    // The first press adds the suggestion to the written words. The second replaces it with
    // itself, so it appears once and not twice.
    await press('Enjoy! ☕');
    await press('Enjoy! ☕');
    expect(note).toHaveDisplayValue('For your exam. Enjoy! ☕');
  });

  test('is not sent without a recipient', async () => {
    await open(CommunityGiftSend, { gift, recipientId: undefined, recipientName: undefined });
    // The name falls back to "them" when the params have none.
    await press(/^Send Cake to them/);
    expect(call).not.toHaveBeenCalled();
  });
});

test.each([
  ['a gift', CommunityGiftSend, { gift: { id: 7, name: 'Cake' } }, /^Send Cake to Kevin/],
  [
    'a card',
    CommunityShareReview,
    { shareType: 'product', item: { id: 4, title: 'Flour' } },
    'Share Product',
  ],
] as const)(
  'keeps a message that was changed while %s was being sent',
  async (_, Page, about, send) => {
    // Both visits in a round, and both rounds, get the same step object, so a page can find the
    // draft that an earlier visit left.
    const step = {};
    const visit = () =>
      open(Page, about, ({ children }) => <HistoryStep value={step}>{children}</HistoryStep>);
    const words = () => screen.getByLabelText(/^(Your|Add a) message$/);
    // Each row has the text at the moment the reply comes and the draft expected on the next
    // visit. Unchanged text was sent and is forgotten, while edited text is kept.
    for (const [changed, draft] of [
      ['Asante', ''],
      ['Asante sana', 'Asante sana'],
    ]) {
      // The reply stays open until `answer` is called, which leaves time to edit the message
      // during sending.
      const { promise, answer } = pendingReply<object>();
      call.mockReturnValue(promise);
      await visit();
      fireEvent.changeText(words(), 'Asante');
      await press(send);
      fireEvent.changeText(words(), changed);
      // One reply serves both pages: the gift page needs sendId, and the card page the other
      // fields.
      answer({ success: true, data: { sendId: 9, shareId: 6, card: {}, post: 'server' } });
      await pass(0);
      screen.unmount();
      await visit();
      expect(words()).toHaveProp('value', draft);
      screen.unmount();
    }
  },
);

describe('a card', () => {
  // The price is both in priceLabel and in a row. The request is expected to have only the Donholm
  // row, since toMatchObject also compares the length of arrays.
  const item = {
    id: 4,
    title: 'Flour',
    priceLabel: 'KSh 190',
    merchantId: 2,
    metaRows: [
      { icon: 'pricetag', text: 'KSh 190' },
      { icon: 'location', text: 'Donholm' },
    ],
  };
  const card = { title: 'Flour' };

  beforeEach(() => {
    call.mockResolvedValue({ success: true, data: { shareId: 6, card, post: 'client' } });
  });

  test('shows its price once, and is sent as the server returned it', async () => {
    sendMessage.mockResolvedValue({ messageId: 52 });
    const go = await open(CommunityShareReview, { shareType: 'product', item });
    expect(
      screen.getByText('You may earn 10% if Kevin buys through this recommendation.'),
    ).toBeTruthy();
    await press('Share Product');
    expect(call.mock.calls[0]?.[1]).toMatchObject({
      recipient_id: 103,
      note: '',
      card: {
        price_label: 'KSh 190',
        meta_rows: [{ text: 'Donholm' }],
        route: 'community-item?itemId=4&merchantId=2',
      },
    });
    // The message carries the card from the reply, not the one the page built. Its client id comes
    // from shareId, so share 6 becomes share-6.
    expect(sendMessage).toHaveBeenCalledWith({
      conversationId: '4003',
      clientMessageId: 'share-6',
      type: 'share',
      meta: card,
    });
    expect(go).toHaveBeenCalledWith('community-thread', expect.objectContaining(THREAD));
  });

  test('stays on the page with its message if it could not be sent', async () => {
    // The socket reports this failure as a resolved value with an error, not as a rejection, so
    // the page has to inspect the result.
    sendMessage.mockResolvedValue({ error: { code: 'OFFLINE' } });
    const go = await open(CommunityShareReview, { shareType: 'product', item });
    await press('Use "Thought of you"');
    await press('Share Product');
    const message = 'That was saved but could not be sent. Try again.';
    expect(alerts).toMatchObject([{ title: 'Not shared', message }]);
    expect(screen.getByDisplayValue('Thought of you')).toBeOnTheScreen();
    expect(go).not.toHaveBeenCalled();
  });

  // The first case has an item but a type that can't be shared here, and the second has a valid
  // type but no item.
  test.each([{ shareType: 'gift', item }, { shareType: 'product' }])(
    'is refused for %j',
    async (more) => {
      await open(CommunityShareReview, more);
      expect(screen.getByText('Nothing was chosen to share.')).toBeOnTheScreen();
    },
  );
});
