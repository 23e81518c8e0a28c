/*
 * Tests the screen of message requests with three senders and mocked calls: which requests each
 * filter counts, how an answer is sent, and how failures are handled. The helpers find the cards
 * by their spoken labels, so a change to those labels breaks them. Answered requests leave the
 * list, so the order of the presses within a test matters.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as chat from '@/api/chat';
import { pendingReply } from '@/api/fakeFetch';
import * as ownProfile from '@/member-frame/data/ownProfile';
import type { CommunityPerson } from '@/member-frame/data/people';
import * as peopleCalls from '@/member-frame/data/people';
import CommunityRequests from '@/screens/chat/Requests';
import { collectAlerts } from '@/services/testing/alerts';

// `listConversations` finds no chats unless a test says otherwise, so a failed accept normally
// counts as refused.
jest.mock('@/api/chat', () => ({
  listRequests: jest.fn(),
  acceptRequest: jest.fn(),
  declineRequest: jest.fn(),
  listConversations: jest.fn(async () => []),
}));

const HOUR = 3_600_000;
const ago = (ms: number) => new Date(Date.now() - ms).toISOString();
const JOYCE = { id: 1, senderId: 5, senderName: 'Joyce', preview: 'Hi', createdAt: ago(HOUR) };
const VICTOR = { id: 2, senderId: 6, senderName: 'Victor', preview: '', createdAt: ago(30 * HOUR) };
const NOBODY = { id: 3, senderId: 7, createdAt: ago(50 * HOUR) };

/**
 * City and interests differ from the member's in case and spaces, yet " nairobi" and "HIKING" must
 * still match. Sender 7 has no entry.
 */
const people: Record<number, Partial<CommunityPerson>> = {
  5: { city: ' nairobi', interests: ['Film'] },
  6: { city: 'Kisumu', interests: ['HIKING', 'Music'] },
};
const alerts = collectAlerts();

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(chat.listRequests).mockResolvedValue([JOYCE, VICTOR, NOBODY]);
  // Clears the call count and any unused replies from the test before.
  jest.mocked(chat.acceptRequest).mockReset();
  jest.spyOn(ownProfile, 'getMe').mockResolvedValue({ city: 'Nairobi', interests: ['Hiking'] });
  jest.spyOn(peopleCalls, 'getMember').mockImplementation(async (id) => {
    // One profile never loads.
    if (!people[Number(id)]) return new Promise(() => undefined);
    return peopleCalls.toPerson({ id, ...people[Number(id)] });
  });
});

async function open() {
  const go = jest.fn();
  render(<CommunityRequests onNavigate={go} onBack={() => undefined} />);
  await act(async () => jest.advanceTimersByTimeAsync(5_000));
  return go;
}
const press = (name: string) => act(async () => void fireEvent.press(screen.getByLabelText(name)));
/**
 * Cuts off "Accept ", which is 7 characters. `queryAll` returns an empty list where `getAll` would
 * throw, so a test can check that no requests are left.
 */
const names = () =>
  screen.queryAllByLabelText(/^Accept /).map(({ props }) => props.accessibilityLabel.slice(7));

test('counts the requests under each filter, even if a sender’s profile is missing', async () => {
  await open();
  expect(names()).toEqual(['Joyce', 'Victor', 'Someone']);
  for (const [filter, senders] of [
    ['New (1)', ['Joyce']],
    ['Nearby (1)', ['Joyce']],
    ['Shared interests (1)', ['Victor']],
    ['All (3)', ['Joyce', 'Victor', 'Someone']],
  ] as const) {
    await press(filter);
    expect(names()).toEqual(senders);
  }
});

test('accepts or declines a request once, and keeps it if the server refuses', async () => {
  const go = await open();
  const reply = pendingReply<number | undefined>();
  jest.mocked(chat.acceptRequest).mockReturnValueOnce(reply.promise);
  await press('Accept Joyce');
  // The answer to Joyce is still pending, which must block the other cards as well.
  await press('Accept Victor');
  expect(chat.acceptRequest).toHaveBeenCalledTimes(1);
  await act(async () => reply.answer(Promise.reject(new Error('Not now.')) as never));
  expect(alerts).toMatchObject([{ title: 'Could not accept', message: 'Not now.' }]);

  // The first reply has no chat id, so nothing opens. The second has one, which leads to the chat.
  jest.mocked(chat.acceptRequest).mockResolvedValueOnce(undefined).mockResolvedValueOnce(41);
  await press('Accept Joyce');
  expect(go).not.toHaveBeenCalled();
  await press('Accept Victor');
  expect(go).toHaveBeenCalledWith('community-thread', { conversationId: 41 });
  expect(names()).toEqual(['Someone']);

  await press('Decline Someone');
  expect(names()).toEqual([]);
});

test('opens the chat if the reply to accepting a request was lost', async () => {
  const go = await open();
  jest.mocked(chat.acceptRequest).mockRejectedValueOnce(new Error('Connection lost.'));
  // The chat with user 5, who is Joyce, shows that the server did accept the request.
  jest.mocked(chat.listConversations).mockResolvedValueOnce([{ id: 41, other: { userId: 5 } }]);
  await press('Accept Joyce');
  expect(go).toHaveBeenCalledWith('community-thread', { conversationId: 41 });
  expect(alerts).toEqual([]);
});
