/*
 * Tests the page of blocked members with the block list, the unblocking call and the member lookup
 * replaced. `open` renders the page for a list of ids and a lookup chosen by the test. Replies
 * that the test holds back let it check the page while a call is still running.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as chat from '@/api/chat';
import { pendingReply } from '@/api/fakeFetch';
import type { CommunityPerson } from '@/member-frame/data/people';
import * as peopleCalls from '@/member-frame/data/people';
import { collectAlerts } from '@/services/testing/alerts';
import CommunityBlocked from './Blocked';

jest.mock('@/api/chat', () => ({ listBlocks: jest.fn(), unblockUser: jest.fn() }));

const alerts = collectAlerts();

async function open(ids: number[], getMember: (id: number) => Promise<CommunityPerson>) {
  jest.mocked(chat.listBlocks).mockResolvedValue(ids);
  jest.spyOn(peopleCalls, 'getMember').mockImplementation((id) => getMember(Number(id)));
  render(<CommunityBlocked onNavigate={jest.fn()} onBack={() => undefined} />);
  // Lets the replies that are ready arrive. A lookup that the test holds back is still pending
  // after this.
  await act(async () => undefined);
}

const member = async (id: number): Promise<CommunityPerson> =>
  peopleCalls.toPerson({ id, name: `Member ${id}` });
const names = () => screen.queryAllByText(/^Member/).map((text) => text.props.children);
const unblock = (id: number) =>
  fireEvent.press(screen.getByRole('button', { name: `Unblock Member ${id}` }));

test('keeps the order, leaves out members it can’t find, and unblocks one at a time', async () => {
  const slow = pendingReply<CommunityPerson>();
  // Member 3 is held back and member 2 fails, while the others answer at once.
  await open([3, 2, 1, 4, 5, 6], (id) =>
    id === 3 ? slow.promise : id === 2 ? Promise.reject(new Error('Gone')) : member(id),
  );
  // Member 3 answers only now but must come first, because the list follows the ids and not the
  // order of the replies.
  await act(async () => slow.answer(await member(3)));
  expect(names()).toEqual(['Member 3', 'Member 1', 'Member 4', 'Member 5', 'Member 6']);

  const unblockReply = pendingReply<void>();
  jest.mocked(chat.unblockUser).mockReturnValueOnce(unblockReply.promise);
  unblock(1);
  // Pressed while member 1 is still being unblocked. The calls checked below show that this press
  // is dropped, not queued.
  unblock(4);
  expect(screen.getByText('Unblocking…')).toBeOnTheScreen();
  await act(async () => unblockReply.answer());
  expect(jest.mocked(chat.unblockUser).mock.calls).toEqual([[1]]);
  expect(names()).toEqual(['Member 3', 'Member 4', 'Member 5', 'Member 6']);

  jest.mocked(chat.unblockUser).mockRejectedValueOnce(new Error('Not now.'));
  await act(async () => unblock(4));
  expect(alerts).toMatchObject([{ title: 'Could not unblock' }]);
  // Member 4 stays in the list after the failure, so there are still four names.
  expect(names()).toHaveLength(4);
});

test('doesn’t say that nobody is blocked if the members could not be loaded', async () => {
  // There are blocked ids but each lookup fails, so the page must show the error and not the empty
  // text.
  await open([1, 2], () => Promise.reject(new Error('Connection lost.')));
  expect(screen.getByText('Connection lost.')).toBeOnTheScreen();
  expect(screen.queryByText("You haven't blocked anyone")).toBeNull();
});
