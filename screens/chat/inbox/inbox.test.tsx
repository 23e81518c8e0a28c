/*
 * Renders the real inbox over the real chat store, with the requests and the socket replaced. The
 * mocked list request reads `active` at the moment of the call, so a test changes "the server" by
 * assigning `active` and then causes a read: by calling `readChats`, by a failed or overlapping
 * change, or by a socket event through `handlers`. Timers are fake, so a refresh that an event
 * schedules runs when the test advances the clock. Replies from `pendingReply` stay open until
 * answered, which lets a test fix the order in which overlapping requests end.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { account } from '@/api/account';
import * as chat from '@/api/chat';
import { chatSocket } from '@/api/chatSocket';
import { pendingReply } from '@/api/fakeFetch';
import CommunityInbox from '@/screens/chat/Inbox';
import { unread } from '@/services/chat/unread';
import { UnfinishedItems } from '@/services/unfinishedItems';
import { chats, chosenFilter, filterChats, readChats } from './chats';

jest.mock('@/member-frame/data/earn', () => ({ loadEarnSummary: async () => ({}) }));
// The real module stays in place except for the requests named here. `beforeEach` gives them
// replies, apart from `openDirect`, which a test must set up itself.
jest.mock('@/api/chat', () => ({
  ...jest.requireActual('@/api/chat'),
  listConversations: jest.fn(),
  listPeople: jest.fn(),
  listRequests: jest.fn(),
  setMuted: jest.fn(),
  setArchived: jest.fn(),
  openDirect: jest.fn(),
}));

const BRIAN = {
  id: 1,
  other: { userId: 12, name: 'Brian Otieno' },
  lastBody: 'Did you get the room?',
  lastSenderName: 'Brian',
  unread: 2,
};
/**
 * A group has a `title` and no `other`. The search looks at `other.name` and `lastBody`, so
 * "hikers" doesn't find this chat, but "coming" does.
 */
const HIKERS = {
  id: 2,
  type: 'group',
  title: 'Hikers',
  lastBody: 'Who is coming?',
  lastSenderName: 'Lucy',
  unread: 1,
  memberCount: 4,
};
/**
 * Without `unread` and `lastBody`, this chat counts as read, and its row says that there are no
 * messages yet.
 */
const KEVIN = { id: 3, other: { userId: 103, name: 'Kevin' } };
/**
 * Its 5 unread messages would turn the expected total of 3 into 8 if archived chats were counted.
 */
const ARCHIVED = { id: 4, other: { userId: 104, name: 'Grace' }, lastBody: 'Bye', unread: 5 };

/** The chats on the server that aren't archived. */
let active: chat.Conversation[];
/**
 * Holds the last handler registered for an event, so that tests can play the part of the socket.
 */
let handlers: Record<string, (payload: never) => void>;

beforeEach(async () => {
  jest.useFakeTimers();
  active = [BRIAN, HIKERS, KEVIN];
  handlers = {};
  // The store outlives a test. With `isLoaded` false, the next read loads the archived chats and
  // the people too.
  chats.set({ conversations: [], archived: [], people: [], isLoaded: false });
  chosenFilter.set('All');
  // `mockReset` also drops one-time replies that an earlier test left unused.
  jest
    .mocked(chat.listConversations)
    .mockReset()
    .mockImplementation(async (isArchived) => (isArchived ? [ARCHIVED] : active));
  jest.mocked(chat.listPeople).mockResolvedValue([{ userId: 12, name: 'Brian', online: true }]);
  jest.mocked(chat.listRequests).mockResolvedValue([]);
  jest.mocked(chat.setMuted).mockReset().mockResolvedValue();
  jest.mocked(chat.setArchived).mockReset().mockResolvedValue();
  jest.spyOn(chatSocket, 'connect').mockResolvedValue();
  jest.spyOn(chatSocket, 'on').mockImplementation((event, handler) => {
    handlers[event] = handler as never;
    return () => undefined;
  });
});
afterEach(async () => {
  // Timers that are still waiting must run before the real clock returns, and inside `act`, as
  // they may update the screen.
  await act(async () => jest.runAllTimersAsync());
  jest.useRealTimers();
});

async function open() {
  const go = jest.fn();
  render(<CommunityInbox onNavigate={go} />);
  // Lets the mocked replies arrive, so that the lists are on the screen when `open` returns.
  await act(async () => undefined);
  return go;
}

/**
 * Finds a row by the start of its label, up to some comma: "Kevin" matches "Kevin, No messages
 * yet". Returns null if there is no such row.
 */
const row = (name: string) => screen.queryByRole('button', { name: new RegExp(`^${name}.*,`) });
const chatIds = () => chats.get().conversations.map(({ id }) => id);
const chooseAction = (name: string, actionName: string) =>
  act(async () => {
    fireEvent(row(name) as never, 'accessibilityAction', { nativeEvent: { actionName } });
  });

test('shows who wrote last in a group, and counts unread messages without archived chats', async () => {
  const go = await open();
  expect(row('Hikers')).toHaveAccessibleName('Hikers, 1 unread, Lucy: Who is coming?');
  expect(row('Brian Otieno')).toHaveAccessibleName('Brian Otieno, 2 unread, Did you get the room?');
  expect(row('Kevin')).toHaveAccessibleName('Kevin, No messages yet');
  // With a time but no text, the last message is shown as an attachment. Without a time, Kevin's
  // row said "No messages yet".
  const lastMessageAt = new Date(2026, 0, 5).toISOString();
  active = [{ ...KEVIN, lastMessageAt }, { ...HIKERS, lastBody: '', lastMessageAt }, BRIAN];
  await act(readChats);
  expect(row('Kevin')).toHaveAccessibleName(/^Kevin, Attachment, /);
  expect(row('Hikers')).toHaveAccessibleName(/^Hikers, 1 unread, Lucy: Attachment, /);
  // 2 from Brian and 1 from the group.
  expect(unread.get()).toBe(3);
  // The badge counts chats, not messages: one archived chat has unread messages, though there are
  // 5 of them.
  expect(screen.getByLabelText('Archived, 1')).toBeOnTheScreen();
  fireEvent.press(row('Hikers') as never);
  const params = { conversationId: 2, isGroup: true, peerName: 'Hikers', memberCount: 4 };
  expect(go).toHaveBeenCalledWith('community-thread', params);
});

test('says so if the member’s last message in a chat may not have arrived', async () => {
  // The name ends with the id of Kevin's chat, which is how the message gets to his row.
  const unsent = new UnfinishedItems<object>('unsent 3');
  const message = { id: -1, text: 'See you at 5 pm' };
  await unsent.store(-1, message);
  await open();
  expect(row('Kevin')).toHaveAccessibleName('Kevin, Not sent yet: See you at 5 pm');
  // Storing under the same key replaces the message. With `mayFollow` set, even to 0, the row says
  // "Not confirmed yet" instead of "Not sent yet".
  await act(() => unsent.store(-1, { ...message, mayFollow: 0 }));
  expect(row('Kevin')).toHaveAccessibleName('Kevin, Not confirmed yet: See you at 5 pm');
  await act(() => unsent.drop(-1));
  expect(row('Kevin')).toHaveAccessibleName('Kevin, No messages yet');
});

test.each([
  ['All', '', [1, 2, 3]],
  ['Unread', '', [1, 2]],
  ['Groups', '', [2]],
  ['Archived', '', [4]],
  ['All', ' BRIAN', [1]],
  ['All', 'room', [1]],
  ['All', 'hikers', []],
  ['Groups', 'coming', [2]],
] as const)('under “%s”, the search “%s” shows %j', (filter, query, ids) => {
  const lists = { conversations: active, archived: [ARCHIVED], people: [], isLoaded: true };
  expect(filterChats(lists, filter, query).map(({ id }) => id)).toEqual(ids);
});

test.each([
  ['All', 'zebra', 'No conversations match'],
  ['Archived', 'zebra', 'No conversations match'],
  ['Unread', '', 'No conversations match'],
  ['Archived', '', 'Nothing archived'],
  ['All', '', 'No conversations yet'],
] as const)('under “%s”, the search “%s” says “%s”', async (filter, query, title) => {
  // Kevin has no unread messages, so the filter "Unread" leaves nothing although the list isn't
  // empty.
  active = title === 'No conversations yet' ? [] : [KEVIN];
  // Replaces the implementation for both lists, so `active` has no effect in this case.
  if (title === 'Nothing archived') jest.mocked(chat.listConversations).mockResolvedValue([]);
  chosenFilter.set(filter);
  await open();
  fireEvent.changeText(screen.getByPlaceholderText(/^Search conversations/), query);
  expect(screen.getByText(title)).toBeOnTheScreen();
});

test('doesn’t make a member wait for a request of the previous one', async () => {
  account.setMember(11);
  const lostReply = pendingReply<chat.Conversation[]>();
  // `loadLists` asks for the unarchived chats first, so this is the request that hangs.
  jest.mocked(chat.listConversations).mockReturnValueOnce(lostReply.promise);
  void readChats();
  // The change of member makes the store forget the read under way. Otherwise the read that `open`
  // starts would queue behind the request that hangs.
  account.noteSessionChange();
  account.setMember(12);
  await open();
  expect(row('Kevin')).toBeOnTheScreen();
  // The late reply belongs to member 11. The list must stay [1, 2, 3] and not become [2].
  lostReply.answer([HIKERS]);
  await act(async () => undefined);
  expect(chatIds()).toEqual([1, 2, 3]);
});

test('loads the chats once for many messages, and once more for those that arrive meanwhile', async () => {
  await open();
  const slowReply = pendingReply<chat.Conversation[]>();
  // `mockClear` resets the count of calls but keeps the implementation, which answers again after
  // this one slow reply.
  jest.mocked(chat.listConversations).mockClear().mockReturnValueOnce(slowReply.promise);
  // Chat 3 isn't archived, so a read makes one call of `listConversations`, and calls can be
  // counted as reads.
  const receive = () => handlers['chat:message:new']?.({ conversationId: 3 } as never);
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  for (let count = 0; count < 5; count += 1) {
    receive();
    await pass(300);
  }
  // Five messages at intervals of 300 ms have taken 1,500 ms, and the refresh is still waiting.
  expect(chat.listConversations).not.toHaveBeenCalled();
  await pass(1_000);
  expect(chat.listConversations).toHaveBeenCalledTimes(1);
  // Arrives while the first read is open, whose reply may not include it. A second read has to
  // follow.
  receive();
  active = [KEVIN, BRIAN, HIKERS];
  await act(async () => slowReply.answer([BRIAN]));
  await pass(2_000);
  expect(chat.listConversations).toHaveBeenCalledTimes(2);
  expect(chatIds()).toEqual([3, 1, 2]);
});

test('moves a chat to the archive at once, and back if the server refuses', async () => {
  await open();
  const reply = pendingReply<void>();
  jest.mocked(chat.setArchived).mockReturnValue(reply.promise);
  await chooseAction('Kevin', 'archive');
  expect(row('Kevin')).toBeNull();
  // The chat goes to the top of the archive, above chat 4.
  expect(chats.get().archived.map(({ id }) => id)).toEqual([3, 4]);
  // Answering with a rejected promise makes the save fail. `saveChange` then reads the lists
  // again, and the server still has Kevin in third place.
  await act(async () => reply.answer(Promise.reject(new Error('No.')) as never));
  expect(chatIds()).toEqual([1, 2, 3]);
  // The failed save itself isn't reported, and the successful reload leaves no problem to show.
  expect(screen.queryByRole('alert')).toBeNull();
});

test('keeps a chat muted if an earlier read ends after the change', async () => {
  await open();
  const slowReply = pendingReply<chat.Conversation[]>();
  jest.mocked(chat.listConversations).mockReturnValueOnce(slowReply.promise);
  const before = active;
  jest.mocked(chat.setMuted).mockImplementation(async () => {
    active = [BRIAN, HIKERS, { ...KEVIN, isMuted: true }];
  });
  // Starts before the change and stays open, so its reply will be the list without the mute.
  const reading = readChats();
  await chooseAction('Kevin', 'mute');
  expect(chat.setMuted).toHaveBeenCalledWith(3, true);
  // This old list would undo the mute on the screen. `saveChange` saw a read under way and asked
  // for another, which gets the new list.
  await act(async () => slowReply.answer(before));
  await reading;
  expect(chats.get().conversations[2]).toMatchObject({ id: 3, isMuted: true });
});

test('shows an error instead of the list until the chats could be loaded', async () => {
  // The lists are loaded together, so one failure discards the chats that did arrive, and
  // `isLoaded` stays false.
  jest.mocked(chat.listPeople).mockRejectedValueOnce(new Error('The chats are being moved.'));
  await open();
  expect(screen.getByText('The chats are being moved.')).toBeOnTheScreen();
  expect(screen.queryByText('No one yet')).toBeNull();
  await act(async () => fireEvent.press(screen.getByRole('button', { name: 'Try again' })));
  expect(row('Brian Otieno')).toBeOnTheScreen();

  jest.mocked(chat.openDirect).mockRejectedValueOnce(new Error('You can no longer write here.'));
  await act(async () => fireEvent.press(screen.getByRole('button', { name: 'Brian, online' })));
  expect(screen.getByText('You can no longer write here.')).toBeOnTheScreen();
  // Once the connection is back, the chats are loaded again.
  await act(async () => {
    // Coming back online schedules a refresh. A read that succeeds also clears the problem that
    // `openDirect` left.
    handlers['connection:ready']?.(undefined as never);
    await jest.advanceTimersByTimeAsync(2_000);
  });
  expect(row('Brian Otieno')).toBeOnTheScreen();
});

test('reloads only the list that contains the chat of a new message', async () => {
  await open();
  // Returns how often the chats were requested after one message: 1 for the unarchived list, 2 if
  // the archive was read as well.
  const countLoads = async (conversationId: number) => {
    jest.mocked(chat.listConversations).mockClear();
    await act(async () => handlers['chat:message:new']?.({ conversationId } as never));
    await act(() => jest.advanceTimersByTimeAsync(2_000));
    return jest.mocked(chat.listConversations).mock.calls.length;
  };
  active = [{ ...KEVIN, lastBody: 'Sasa' }, BRIAN, HIKERS];
  expect(await countLoads(3)).toBe(1);
  expect(chatIds()).toEqual([3, 1, 2]);
  // The short read returns no `archived` or `isLoaded`, so the merge keeps their previous values.
  expect(chats.get()).toMatchObject({ archived: [ARCHIVED], isLoaded: true });
  expect(await countLoads(ARCHIVED.id)).toBe(2);
});
