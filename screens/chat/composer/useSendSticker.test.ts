/*
 * Checks that a sticker whose sending failed keeps its `clientMessageId` on the next try, and that
 * the alert fits the error code.
 */
import { renderHook } from '@testing-library/react-native';
import { chatSocket } from '@/api/chatSocket';
import { onAlert } from '@/services/alert';
import type { OpenConversation } from '@/services/chat/conversation';
import { useSendSticker } from './useSendSticker';

const titles: string[] = [];
// Listens from now on. What `onAlert` returns is run after the last test.
afterAll(onAlert(({ title }) => titles.push(title)));

const STICKER = { id: 5, imageUrl: '/5.png', name: 'Asante' } as never;
/**
 * `hasArrived` is false, so the hook treats each failed sticker as lost.
 */
const CHAT = { id: 4003, hasArrived: () => false } as unknown as OpenConversation;

test.each([
  ['TIMEOUT', 'Not confirmed yet'],
  ['OFFLINE', 'Not sent'],
])(
  'after %s, says “%s” and resends the sticker with the same `clientMessageId`',
  async (code, title) => {
    titles.length = 0;
    // The reset drops the calls of the previous case, which would otherwise be compared below.
    const send = jest.spyOn(chatSocket, 'send').mockReset().mockResolvedValue({ error: { code } });
    const { result } = renderHook(() => useSendSticker(CHAT));
    await result.current(STICKER);
    await result.current(STICKER);
    expect(titles).toEqual([title, title]);
    const [first, second] = send.mock.calls.map(([message]) => message.clientMessageId);
    expect(second).toBe(first);
  },
);
