/*
 * Tests the messages screen by rendering it with spied API calls, pressing its controls, and
 * checking the texts shown and the navigation calls. Time is faked, so `pass` moves it forward and
 * lets promises settle on the way. `open` does the common start: it sets the conversation reply,
 * renders the screen and lets 500 ms go by.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { ReadFailed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import type { Reply } from '@/utils/reply';
import MessagesScreen from './Messages';

const read = jest.spyOn(api, 'getChatConversations');
const search = jest.spyOn(api, 'searchUsers');
const start = jest.spyOn(api, 'startChat');
const go = jest.fn();

beforeEach(() => {
  jest.useFakeTimers();
  go.mockReset();
});

const pass = (ms = 500) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * Finds conversation rows by the ", " that joins the parts of their label; a button such as
 * "Search members" has none.
 */
const rows = () => screen.getAllByRole('button', { name: /, / }).map(({ props }) => props);
const asReply = (reply: unknown) => reply as Reply;

async function open(conversations: object[] | null) {
  read.mockResolvedValue(asReply(conversations));
  render(<MessagesScreen onNavigate={go} />);
  await pass();
}

test('shows an error, not an empty list, if the conversations can’t be loaded', async () => {
  await open(null);
  screen.getByText('Something went wrong. Please try again.');
});

// In the last case `id` equals `partner_id`, so it must be taken as the member's id and not as a
// conversation id.
test.each([
  [
    { channel_id: 7, partner_id: 12 },
    { conversationId: 7, partnerId: 12 },
  ],
  [
    { id: 9, is_group: true },
    { conversationId: 9, partnerId: undefined },
  ],
  [
    { id: 12, partner_id: 12 },
    { conversationId: undefined, partnerId: 12 },
  ],
])('a tap on %j opens that conversation', async (conversation, ids) => {
  await open([{ ...conversation, name: 'Amina', last_message: 'Habari' }]);
  fireEvent.press(screen.getByRole('button', { name: /^Amina/ }));
  expect(go).toHaveBeenCalledWith('chat', expect.objectContaining(ids));
});

// An empty inbox and a filter without matches need different texts.
test.each([
  [[], 'No messages yet'],
  [[{ channel_id: 1, name: 'Amina' }], 'No conversations match'],
])('without groups in %j, says “%s”', async (conversations, title) => {
  await open(conversations);
  fireEvent.press(screen.getByRole('tab', { name: /^Groups/ }));
  screen.getByText(title);
});

test('counts conversations, shows pinned ones first, and keeps them if a later load fails', async () => {
  await open([
    { channel_id: 1, name: 'Amina', unread_count: 150 },
    { channel_id: 2, name: 'Baraka', unread_count: 5, is_pinned: true },
    { channel_id: 3, last_message: 'Sawa' },
  ]);
  const names = () => rows().map((row) => String(row['aria-label'] ?? row.accessibilityLabel));
  const labels = [/^Baraka/, /^Amina/, /^Unknown/].map((name) => expect.stringMatching(name));
  expect(names()).toEqual(labels);
  // "Unread 2" counts conversations, not their 155 messages; 150 is cut to "99+", and the ticks
  // show on the one with nothing unread.
  for (const text of ['Unread 2', '99+', '✓✓ Sawa']) expect(screen.getByText(text)).toBeVisible();
  read.mockRejectedValue(new ReadFailed());
  // Long enough for the screen to load again by itself, which the number of calls confirms.
  await pass(11_000);
  expect(read.mock.calls.length).toBeGreaterThan(1);
  expect(names()).toEqual(labels);
});

test('shows only results for the newest search text, and opens a chat with a result', async () => {
  await open([]);
  const members = [
    { id: 12, name: 'Brian', handle: '@brian' },
    { id: 14, name: 'Bridget' },
  ];
  // The first search answers after 1,000 ms and the second without delay, so the old answer
  // arrives last, within the 1,100 ms below, and must be ignored.
  search
    .mockImplementationOnce(() => pause(1_000).then(() => asReply([{ id: 13, name: 'Brenda' }])))
    .mockResolvedValueOnce(asReply(members));
  fireEvent.press(screen.getByRole('button', { name: 'Search members' }));
  const field = screen.getByLabelText('Search by name, phone, email...');
  for (const text of ['b', 'br', 'bri']) fireEvent.changeText(field, text);
  await pass(1_100);
  expect(screen.getByText('2 users found')).toBeVisible();
  expect(screen.queryByText('Brenda')).toBeNull();

  // Only the last tap opens a chat.
  start.mockReturnValue(pause(2_000).then(() => asReply({ channel_id: 7 })));
  fireEvent.press(screen.getByRole('button', { name: /^Message Bridget/ }));
  // This request never settles, so the chat must open without waiting for a conversation id.
  // Bridget's answer comes after 2,000 ms, inside the wait below, and must not navigate.
  start.mockReturnValue(new Promise(() => undefined));
  fireEvent.press(screen.getByRole('button', { name: 'Message Brian, @brian' }));
  await pass(4_100);
  expect(go.mock.calls).toEqual([['chat', { name: 'Brian', partnerId: 12 }]]);
});
