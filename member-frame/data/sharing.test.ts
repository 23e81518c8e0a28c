/*
 * Checks how shares and gifts behave on success, refusal, lost replies and odd data. The backend's
 * `call` and `read` are replaced by spies, so each test decides what the server answers, and the
 * chat socket is replaced where a card is posted. The functions under test are otherwise real,
 * including `sendOnce`, so the tests also cover how a repeated share keeps its identity.
 */
import { AccountChanged, account } from '@/api/account';
import { api } from '@/api/backend';
import { chatSocket } from '@/api/chatSocket';
import { currentIdempotencyKey } from '@/api/request';
import { sendOnce } from '@/member-frame/kit/once';
import { pause } from '@/utils/pause';
import { claimGift, getGiftStates, getReceivedGifts, listGifts, sendGift } from './gifts';
import {
  readRecentShares,
  recordShare,
  searchShareTypes,
  shareIntoChat,
  shareOnce,
  toShareCard,
} from './shares';

const call = jest.spyOn(api, 'call');
const read = jest.spyOn(api, 'read');
/**
 * The empty note means that the chat message gets no `body`.
 */
const REQUEST = {
  share_type: 'course',
  conversation_id: '4',
  target_id: 7,
  note: '',
  card: { title: 'Bookkeeping' },
};

// Drops the replies and recorded calls of the previous test, which a check such as
// `not.toHaveBeenCalled` on `read` relies on.
beforeEach(() => [call, read].map((spy) => spy.mockReset()));

// A blank query is trimmed to "", which every label contains, so all 18 types match. Matches
// inside words count too: "her" finds the location through "where", and "app" finds the event
// through "happening". "pay" doesn't match "paid".
it.each([
  ['  ', 18],
  ['SHOP', ['product', 'merchant']],
  ['her', ['course', 'gift', 'event', 'quiz', 'location', 'mission']],
  ['app', ['event', 'bazelo_app', 'community']],
  ['pay', []],
])('the search for "%s" finds %j', (query, keys) => {
  const foundKeys = searchShareTypes(query).map(({ key }) => key);
  expect(typeof keys === 'number' ? foundKeys.length : foundKeys).toEqual(keys);
});

it.each([
  [
    { success: true, data: { shareId: 7, post: 'client' } },
    { shareId: 7, post: 'client' },
  ],
  [
    { shareId: 7, post: 'server' },
    { shareId: 7, post: 'server' },
  ],
])('reads the share in the reply %j', async (reply, result) => {
  call.mockResolvedValue(reply);
  await expect(recordShare(REQUEST)).resolves.toEqual(result);
});

// The refusal has no `shareId`, so the fixed message is thrown instead of the server's "No".
it('fails if the server refuses a share, but shows no error if recent shares can’t be loaded', async () => {
  call.mockResolvedValue({ success: false, error: { message: 'No' } });
  await expect(recordShare(REQUEST)).rejects.toThrow('That share could not be sent.');
  read.mockRejectedValue(new Error('Connection lost'));
  await expect(readRecentShares()).resolves.toEqual([]);
});

it('sends a card again with the same message id if it may have arrived', async () => {
  const keys = new Set<string>();
  call.mockImplementation(async () => {
    // The share id is the number of different idempotency keys so far. A retry with the same key
    // gets id 1 again, while a new key would give "share-2" and a second card in the chat.
    keys.add(currentIdempotencyKey());
    return { success: true, data: { shareId: keys.size, card: {}, post: 'client' } };
  });
  jest.spyOn(chatSocket, 'waitUntilReady').mockResolvedValue();
  const post = jest.spyOn(chatSocket, 'send').mockResolvedValue({ messageId: 5 });
  // Applies to the first send only. The second one falls back to the successful reply above.
  post.mockResolvedValueOnce({ error: { code: 'TIMEOUT' } });
  const share = () => sendOnce(shareOnce('4', 'Ann'), shareIntoChat, [REQUEST]);
  await expect(share()).rejects.toThrow('can’t tell yet whether “Bookkeeping” was shared with Ann');
  await share();
  expect(post.mock.calls.map(([{ clientMessageId }]) => clientMessageId)).toEqual([
    'share-1',
    'share-1',
  ]);
});

it('doesn’t send the card if the account changes before the chat is connected', async () => {
  call.mockResolvedValue({ success: true, data: { shareId: 3, card: {}, post: 'client' } });
  jest
    .spyOn(chatSocket, 'waitUntilReady')
    .mockImplementation(() => pause(0).then(account.noteSessionChange));
  // Clears sends that an earlier test may have recorded on this spy, as `beforeEach` resets only
  // the two backend spies.
  const post = jest.spyOn(chatSocket, 'send').mockClear();
  await expect(shareIntoChat(REQUEST)).rejects.toThrow(AccountChanged);
  expect(post).not.toHaveBeenCalled();
});

it('accepts any data from another phone in a card', () => {
  const card = toShareCard({ title: { a: 1 }, metaRows: [null, { text: 5 }], progressPct: '40' });
  expect(card).toMatchObject({ title: '', metaRows: [{ icon: '', text: '5' }] });
  expect(card.progressPct).toBeUndefined();
});

// A chat id made of digits is sent as a number, any other as the original string.
it.each([
  ['42', 42],
  ['9b2f-41', '9b2f-41'],
])('sends one gift to the chat "%s" if no quantity is given', async (conversationId, id) => {
  call.mockResolvedValue({ success: true });
  await expect(sendGift({ giftId: 3, recipientId: 12, conversationId })).resolves.toEqual({
    sendId: 0,
  });
  expect(call).toHaveBeenCalledWith('/api/v1/community/gift/send', {
    gift_id: 3,
    recipient_id: 12,
    conversation_id: id,
    quantity: 1,
    message: '',
  });
  await expect(claimGift(5)).resolves.toEqual({ sendId: 0 });
});

it('accepts an empty list of gifts, but not a reply without a list', async () => {
  await expect(getGiftStates([])).resolves.toEqual([]);
  expect(read).not.toHaveBeenCalled();
  read.mockResolvedValue({ success: true, data: { gifts: [] } });
  await expect(listGifts()).resolves.toEqual({ gifts: [], categories: [], pricingNotice: '' });
  // Stays in force for both calls below, so each must reject a reply without a list.
  read.mockResolvedValue({ success: true });
  await expect(listGifts()).rejects.toThrow('Could not load gifts.');
  await expect(getReceivedGifts()).rejects.toThrow('Could not load your gifts.');
});
