/*
 * Checks what `usePeer` shows when the route params don't say who or what the chat is with. Each
 * test passes a minimal conversation and leads the hook to a different source: the shared card,
 * the messages, or the list of chats.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { listConversations } from '@/api/chat';
import type { OpenConversation } from '@/services/chat/conversation';
import { Store } from '@/utils/store';
import { usePeer } from './usePeer';

// The list is empty by default, so a lookup finds no chat unless a test changes the answer.
jest.mock('@/api/chat', () => ({ listConversations: jest.fn(async () => []) }));
jest.mock('@/member-frame/data/people', () => ({
  // Fails, as it does for a blocked member.
  getMember: () => Promise.reject(new Error('This member was not found.')),
}));

test('shows a group when it is opened from a shared card, even before the member has joined', async () => {
  // There are no `messages` in this state: the hook must not read them while the member is still
  // joining.
  const state = { loading: true };
  const conversation = { id: '5', get: () => state, subscribe: () => () => undefined };
  const { result } = renderHook(() =>
    usePeer({ conversationId: 5, shareId: 1 }, conversation as unknown as OpenConversation),
  );
  await act(async () => undefined);
  expect(result.current).toMatchObject({ title: 'Group', isGroup: true });
});

test('shows the sender when the chat is opened from the notification of a first message', async () => {
  const firstMessage = { mine: false, system: false, senderId: 12, senderName: 'Brian Otieno' };
  // The member's own message comes first and has to be skipped. Since `getMember` fails, the name
  // can only come from the second one.
  const state = { loading: false, messages: [{ mine: true }, firstMessage] };
  const conversation = { id: '5', get: () => state, subscribe: () => () => undefined };
  const { result } = renderHook(() =>
    usePeer({ conversationId: 5 }, conversation as unknown as OpenConversation),
  );
  await waitFor(() => expect(result.current).toMatchObject({ id: 12, title: 'Brian Otieno' }));
});

test('shows the name of a chat that was opened offline once the connection is back', async () => {
  const failedState = { loading: false, failure: 'Connection lost.', messages: [] };
  // A real `Store` is needed here, because the test changes the state later and the hook has to be
  // notified.
  const conversation = Object.assign(new Store<object>(failedState), { id: '5' });
  jest.mocked(listConversations).mockRejectedValue(new Error('Connection lost.'));
  const { result } = renderHook(() =>
    usePeer({ conversationId: 5 }, conversation as unknown as OpenConversation),
  );
  await act(async () => undefined);
  // A failed lookup leaves the type unknown, so the title falls back to the one for a direct chat.
  expect(result.current.title).toBe('Member');
  jest
    .mocked(listConversations)
    .mockResolvedValue([{ id: 5, type: 'group', title: 'Hikers' } as never]);
  // Clearing `failure` changes a dependency of the lookup, which makes it run again.
  await act(async () => conversation.set({ ...failedState, failure: undefined }));
  expect(result.current).toMatchObject({ title: 'Hikers', isGroup: true });
});
