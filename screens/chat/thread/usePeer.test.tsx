import { act, renderHook, waitFor } from '@testing-library/react-native';
import { listConversations } from '../../../api/chat';
import type { OpenConversation } from '../../../services/conversation';
import { Store } from '../../../utils/store';
import { usePeer } from './usePeer';

jest.mock('../../../api/chat', () => ({ listConversations: jest.fn(async () => []) }));
jest.mock('../../../member-frame/data/people', () => ({
  // As for somebody whom the member has blocked.
  getMember: () => Promise.reject(new Error('This member was not found.')),
}));

test('the card of a group leads to a group, also where nobody is let in yet', async () => {
  const state = { loading: true };
  const refused = { id: '5', get: () => state, subscribe: () => () => undefined };
  const { result } = renderHook(() =>
    usePeer({ conversationId: 5, shareId: 1 }, refused as unknown as OpenConversation),
  );
  await act(async () => undefined);
  expect(result.current).toMatchObject({ title: 'Group', isGroup: true });
});

test('a notice of a first message leads to who wrote it', async () => {
  const first = { mine: false, system: false, senderId: 12, senderName: 'Brian Otieno' };
  const state = { loading: false, messages: [{ mine: true }, first] };
  const asking = { id: '5', get: () => state, subscribe: () => () => undefined };
  const { result } = renderHook(() =>
    usePeer({ conversationId: 5 }, asking as unknown as OpenConversation),
  );
  await waitFor(() => expect(result.current).toMatchObject({ id: 12, title: 'Brian Otieno' }));
});

test('a chat that was opened without a line is named once there is one', async () => {
  const lost = { loading: false, failure: 'Connection lost.', messages: [] };
  const conversation = Object.assign(new Store<object>(lost), { id: '5' });
  jest.mocked(listConversations).mockRejectedValue(new Error('Connection lost.'));
  const { result } = renderHook(() =>
    usePeer({ conversationId: 5 }, conversation as unknown as OpenConversation),
  );
  await act(async () => undefined);
  expect(result.current.title).toBe('Member');
  jest
    .mocked(listConversations)
    .mockResolvedValue([{ id: 5, type: 'group', title: 'Hikers' } as never]);
  await act(async () => conversation.set({ ...lost, failure: undefined }));
  expect(result.current).toMatchObject({ title: 'Hikers', isGroup: true });
});
