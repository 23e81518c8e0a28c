import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { type ChatSendResult, chatSocket } from '@/api/chatSocket';
import CommunityThread from '@/screens/chat/Thread';
import { OpenConversation, THREAD } from '@/services/chat/conversation';
import { Messages } from './Messages';

jest.mock('@/api/chat', () => ({
  ...jest.requireActual('@/api/chat'),
  // The member's own id. The messages below come from 12 by default, so they count as the other
  // person's.
  knownChatUserId: () => 11,
}));

let mockCover = 0;
jest.mock('@/platform/keyboardCover', () => ({
  // Reads mockCover at each call, so a test can set the height of the keyboard before it renders.
  useKeyboardCover: () => ({ view: { current: null }, cover: mockCover }),
}));

jest.mock('@/screens/chat/media/MediaBubble', () => ({ MediaBubble: () => null }));

/** The texts of the messages that were rendered since the last `takeRenders()`. */
const renders: string[] = [];
/**
 * Calls the long-press handler of the bubble that rendered last. It is replaced at each render, so
 * call it after the update that you want to test.
 */
let holdLast = () => {};
jest.mock('./Bubble', () => ({
  Bubble: ({ message, onLongPress }: { message: { text: string }; onLongPress: () => void }) => {
    renders.push(message.text);
    holdLast = onLongPress;
    return null;
  },
}));
/**
 * Returns the recorded texts and empties the array in one step, so that the next call sees later
 * renders only.
 */
const takeRenders = () => renders.splice(0);

// Otherwise, the socket would keep trying to connect, and the tests wouldn't end.
afterEach(() => chatSocket.disconnect());

const peer = { id: 12, title: 'Brian', isGroup: false, interests: [] };
const noop = () => undefined;

function message(id: number, senderId = 12) {
  return { id, senderId, body: `Text ${id}`, createdAt: new Date().toISOString() };
}

test('says that a chat could not be loaded, not that it is empty', async () => {
  const fetchMock = jest.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('No network'));
  const conversation = new OpenConversation('7', THREAD);
  const close = conversation.open();
  render(
    <Messages
      conversation={conversation}
      peer={peer}
      onActions={noop}
      onOpenImage={noop}
      onNavigate={noop}
    />,
  );
  expect(await screen.findByText(/^Connection lost/)).toBeOnTheScreen();
  expect(screen.queryByText(/No messages yet/)).toBeNull();
  // Forgets the requests of the first load. Otherwise, the check below would pass even if the
  // button did nothing.
  fetchMock.mockClear();
  await act(async () => fireEvent.press(screen.getByRole('button', { name: 'Try again' })));
  expect(fetchMock).toHaveBeenCalled();
  close();
});

test.each([
  [undefined, false],
  ['0', false],
  ['9b2f-41', true],
  // As a number, this would be 0.
  ['0e41', true],
])('loads the chat with the id %s: %s', async (conversationId, isLoaded) => {
  // Spying on fetch again can return the existing spy with its old calls, so they are cleared
  // before counting.
  const fetchMock = jest
    .spyOn(globalThis, 'fetch')
    .mockClear()
    .mockRejectedValue(new Error('No network'));
  render(<CommunityThread params={{ conversationId }} onNavigate={noop} onBack={noop} />);
  // Lets the effects and the promises that are already settled finish, so that a request would
  // have been made by now.
  await act(async () => undefined);
  expect(fetchMock.mock.calls.length > 0).toBe(isLoaded);
});

test.each([
  [0, true],
  [300, false],
])(
  'with a keyboard %d points high, shows the button for the profile: %s',
  async (cover, isShown) => {
    mockCover = cover;
    jest.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('No network'));
    const params = { conversationId: 7, peerUserId: 12 };
    render(<CommunityThread params={params} onNavigate={noop} onBack={noop} />);
    await act(async () => undefined);
    expect(screen.queryByRole('button', { name: 'View profile' }) !== null).toBe(isShown);
  },
);

test('renders only a new message and the one before it, and none for a banner', async () => {
  const conversation = new OpenConversation('', THREAD);
  for (let id = 1; id <= 8; id += 1) conversation.addServerCopy(message(id));
  render(
    <Messages
      conversation={conversation}
      peer={peer}
      onActions={noop}
      onOpenImage={noop}
      onNavigate={noop}
    />,
  );
  // Drops the first render of the eight messages, so that the next check counts what the ninth one
  // causes.
  takeRenders();
  act(() => conversation.addServerCopy(message(9)));
  // Sorted, because the order in which React renders the two rows doesn't matter here.
  expect(takeRenders().sort()).toEqual(['Text 8', 'Text 9']);
  act(() => conversation.showBanner('Something went wrong'));
  // The banner is in the same store as the messages, but the rows must not depend on it.
  expect(takeRenders()).toEqual([]);
});

test('doesn’t let members delete a message while it is being sent, as it would still arrive', async () => {
  let answer: (result: ChatSendResult) => void = noop;
  jest.spyOn(chatSocket, 'getState').mockReturnValue('ready');
  const send = jest.spyOn(chatSocket, 'send');
  // The promise stays pending until the test calls `answer`, which keeps the message in the state
  // of being sent.
  send.mockReturnValue(new Promise((done) => (answer = done)));
  const conversation = new OpenConversation('7', THREAD);
  // While `loading` is true, Messages shows the loading state instead of the list, and no bubble
  // would render.
  conversation.set({ ...conversation.get(), loading: false });
  const onActions = jest.fn();
  render(
    <Messages
      conversation={conversation}
      peer={peer}
      onActions={onActions}
      onOpenImage={noop}
      onNavigate={noop}
    />,
  );
  act(() => void conversation.send('To the wrong one'));
  // open() returns the function that closes the chat, and the second pair of brackets calls it at
  // once.
  await act(async () => conversation.open()());
  await waitFor(() => expect(send).toHaveBeenCalled());
  holdLast();
  expect(onActions).not.toHaveBeenCalled();
  // The answer gives the message its id on the server, 7000. From then on, holding it opens the
  // actions.
  await act(async () => answer({ messageId: 7000 }));
  holdLast();
  expect(onActions).toHaveBeenCalledWith(expect.objectContaining({ id: 7000 }));
});
