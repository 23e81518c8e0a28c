import { renderHook } from '@testing-library/react-native';
import type { OpenConversation } from '../../../services/conversation';
import { usePeer } from './usePeer';

jest.mock('../../../platform/storage', () => ({ storage: {} }));

test('the card of a group leads to a group, also where nobody is let in yet', () => {
  const state = { loading: true };
  const refused = { id: '5', get: () => state, subscribe: () => () => undefined };
  const { result } = renderHook(() =>
    usePeer({ conversationId: 5, shareId: 1 }, refused as unknown as OpenConversation),
  );
  expect(result.current).toMatchObject({ title: 'Group', isGroup: true });
});
