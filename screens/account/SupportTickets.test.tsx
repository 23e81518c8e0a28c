/*
 * Tests the support tickets page through what a member can see and press, with the api methods
 * spied on and alerts mocked. Each test sets the server's replies first, opens the page with the
 * helpers, and then checks alerts, fields and texts. Text that was not sent outlives the component
 * in the unfinishedWork store, so several tests unmount the page and render it again to see what
 * was kept. That store is emptied before each test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import * as media from '@/member-frame/kit/media';
import { bvAlert } from '@/services/alert';
import { unfinishedWork } from '@/services/unfinishedWork';
import { Unconfirmed } from '@/utils/failure';
import SupportTickets from './SupportTickets';

// Jest lifts these mocks above the imports, so the page gets them too. The alert mock shows
// nothing and only records its calls, which alerts() reads.
jest.mock('@/services/alert');
// Waits that go through pause end at once, so the tests need not sit through them.
jest.mock('@/utils/pause', () => ({ pause: async () => {} }));

const list = jest.spyOn(api, 'getSupportTickets');
/**
 * Neither this spy nor the one for replies is reset in beforeEach, so a test that opens a ticket
 * sets its own answers.
 */
const detail = jest.spyOn(api, 'getTicketDetail');
const reply = jest.spyOn(api, 'replyToTicket');
const call = jest.spyOn(api, 'call');

const oldTicket = { id: 'T-1', name: 'Old', description: 'Long ago', state: 'resolved' };
/**
 * Has the title and description that submit() sends. A list that contains it therefore stands for
 * a ticket that reached the server.
 */
const newTicket = { id: 2, name: 'Lost money', description: 'KSh 200' };
const tickets = (...all: object[]) => ({ success: true, tickets: all });
/**
 * The async act lets promises settle before the test goes on. getByRole throws when no button has
 * the name, so each press also checks that the button is there.
 */
const press = (name: string) =>
  act(async () => fireEvent.press(screen.getByRole('button', { name })));
const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);
const alerts = () => jest.mocked(bvAlert).mock.calls.map(([title]) => title);

beforeEach(() => {
  jest.mocked(bvAlert).mockClear();
  call.mockReset();
  // Without this, text left in a form by one test would fill the fields of the next.
  unfinishedWork.store.set({});
  list.mockReset().mockResolvedValue(tickets(oldTicket));
});

const defaultProps = { params: {}, isRestored: false };

/**
 * The empty act gives the first reply for the list time to arrive and be drawn.
 */
async function open(props = defaultProps) {
  render(<SupportTickets {...props} />);
  await act(async () => {});
}

async function submit() {
  await open();
  await press('New Ticket');
  // The outer spaces are deliberate: the request must carry the title without them, while a form
  // that is kept must still show them.
  type('Title', ' Lost money ');
  type('Description', 'KSh 200');
  await press('Submit Ticket');
}

it('doesn’t say “No tickets” if they could not be loaded', async () => {
  list.mockRejectedValue(new Unconfirmed('Connection lost.'));
  await open();
  await screen.findByRole('button', { name: 'Try again' });
  expect(screen.queryByText('No tickets')).toBeNull();
  // The number is as unknown as the list, so a count of zero would be just as wrong.
  expect(screen.queryByText(/\(0\)/)).toBeNull();
});

it('starts a ticket with the text from another page, or adds it to an unfinished one', async () => {
  const field = (label: string) => screen.getByLabelText(label).props.value;
  const params = { title: 'No round', description: 'Reference: T9', category: 'quiz' };
  await open({ params, isRestored: false });
  expect([field('Title'), field('Description')]).toEqual(['No round', 'Reference: T9']);
  // There is no expect here because getByRole itself throws unless a selected button matches.
  screen.getByRole('button', { name: /Quizzes & Challenges/, selected: true });
  type('Description', 'Since noon. Reference: T9');
  screen.unmount();
  // The unfinished description already contains "Reference: T9", so nothing is added, and the new
  // title does not replace the old one.
  await open({ params: { ...params, title: 'Another' }, isRestored: false });
  expect([field('Title'), field('Description')]).toEqual(['No round', 'Since noon. Reference: T9']);
  screen.unmount();
  // This reference is new, so it is added after an empty line. The cast allows params without a
  // title.
  await open({ params: { description: 'Reference: T10' }, isRestored: false } as never);
  expect(field('Description')).toBe('Since noon. Reference: T9\n\nReference: T10');
  screen.unmount();
  // A member who comes back sees the list, as after sending the ticket.
  await open({ params, isRestored: true });
  screen.getByText('Old');
});

// Columns: the name of the case, the answer to the submission, the tickets that later reads of the
// list return, and the title of the one alert expected. The last two cases both get null and
// differ only in what is stored.
it.each([
  ['a success', { success: true }, [oldTicket], 'Submitted'],
  ['a refusal', { success: false, error: 'Not now.' }, [oldTicket], 'Error'],
  ['no reply, with nothing created', null, [oldTicket], 'Not confirmed yet'],
  ['no reply, although the ticket arrived', null, [newTicket, oldTicket], 'Submitted'],
])('after %s', async (_, answer, stored, title) => {
  call.mockResolvedValue(answer);
  // The first two reads find only the old ticket, and reads after them find the stored ones. A
  // ticket that arrived thus shows up only later.
  list
    .mockResolvedValueOnce(tickets(oldTicket))
    .mockResolvedValueOnce(tickets(oldTicket))
    .mockResolvedValue(tickets(...stored));
  await submit();
  // A missing reply must not lead to a second submission, which could create the ticket twice.
  expect(call).toHaveBeenCalledTimes(1);
  expect(call.mock.calls[0]?.[1]).toMatchObject({ title: 'Lost money', screenshot_b64: '' });
  expect(alerts()).toEqual([title]);
  if (title !== 'Submitted')
    expect(screen.getByLabelText('Title').props.value).toBe(' Lost money ');
  else screen.getByText('Support');
});

it('can’t send a ticket before its screenshot has been read', async () => {
  // A promise that the test settles by hand, which holds the page in the moment when the picture
  // is still being read.
  const { promise, answer } = pendingReply<undefined>();
  jest.spyOn(media, 'pickImage').mockReturnValue(promise);
  await open();
  await press('New Ticket');
  fireEvent.press(screen.getByRole('button', { name: 'Attach from Gallery' }));
  const submitButton = screen.getByRole('button', { name: 'Submit Ticket' });
  expect(submitButton).toBeDisabled();
  // Answering with undefined means that no picture came back, and the ticket can then be sent
  // without one.
  await act(async () => answer(undefined));
  expect(submitButton).toBeEnabled();
});

it('keeps a reply that was refused, and shows one that was sent', async () => {
  detail.mockResolvedValue({ success: true, messages: [] });
  await open();
  await act(async () => fireEvent.press(screen.getByText('Old')));
  screen.getByText('No replies yet. Our team will respond soon.');
  type('Your reply', 'Any news?');
  // Each answer is used once, so the first Send is refused and the second succeeds with the same
  // text. The words "just now" tell whether the reply was added to the conversation.
  reply.mockResolvedValueOnce({ success: false, error: 'Not now.' });
  await press('Send');
  expect(alerts()).toEqual(['Error']);
  expect(screen.queryByText('just now')).toBeNull();
  expect(screen.getByLabelText('Your reply').props.value).toBe('Any news?');
  reply.mockResolvedValueOnce({ success: true });
  await press('Send');
  screen.getByText('just now');
  expect(screen.getByLabelText('Your reply').props.value).toBe('');
});

it('promises no reply to a ticket that is closed', async () => {
  // The messages are as empty as in the test before. Only the state differs, and that changes the
  // text.
  list.mockResolvedValue(tickets({ ...oldTicket, state: 'closed' }));
  detail.mockResolvedValue({ success: true, messages: [] });
  await open();
  await act(async () => fireEvent.press(screen.getByText('Old')));
  screen.getByText('No replies.');
});

it('shows a reply only once if its notification reloads the page', async () => {
  detail.mockResolvedValue({ success: true, messages: [] });
  // Each call with {} passes a new object as the step. Rendering again with one stands for a
  // notification that reloads the page.
  const ticketsAt = (step: object) => (
    <HistoryStep value={step}>
      <SupportTickets {...defaultProps} />
    </HistoryStep>
  );
  const { rerender } = render(ticketsAt({}));
  await act(async () => {});
  await act(async () => fireEvent.press(screen.getByText('Old')));
  type('Your reply', 'Any news?');
  reply.mockResolvedValueOnce({ success: true });
  await press('Send');
  // The server's copy of the reply that was just sent, with the same body. If the page also kept
  // its own copy, getByText would find two matches and throw.
  const ownReply = { id: 5, author: 'Wanjiku', body: 'Any news?', is_user: true };
  const answer = { id: 'm-6', author: 'Support', body: 'Yes' };
  detail.mockResolvedValue({ success: true, messages: [answer, ownReply] });
  await act(async () => rerender(ticketsAt({})));
  screen.getByText('Yes');
  screen.getByText('Any news?');
});

it('clears the reply if the member left the page while it was being sent', async () => {
  // All visits share this one object, so the page comes back at the same step each time.
  const step = {};
  const visit = async () => {
    const { unmount } = render(
      <HistoryStep value={step}>
        <SupportTickets {...defaultProps} />
      </HistoryStep>,
    );
    await act(async () => {});
    return unmount;
  };
  // Replaced by delayedReply with the resolver of the newest request, so a request must have
  // started before leave() is called.
  let arrive = (_: object) => {};
  const delayedReply = () =>
    new Promise<object>((done) => {
      arrive = done;
    });
  // The order matters: the page is gone before the success arrives, so clearing the text cannot
  // depend on a mounted component.
  const leave = async (unmount: () => void) => {
    unmount();
    await act(async () => arrive({ success: true }));
  };

  let unmount = await visit();
  await press('New Ticket');
  type('Title', 'Lost money');
  type('Description', 'KSh 200');
  call.mockReturnValue(delayedReply());
  await press('Submit Ticket');
  await leave(unmount);

  // The second half repeats the check for a reply to a ticket, which has a draft of its own.
  detail.mockResolvedValue({ success: true, messages: [] });
  unmount = await visit();
  await press('New Ticket');
  expect(screen.getByLabelText('Title').props.value).toBe('');
  await press('Back');
  await act(async () => fireEvent.press(screen.getByText('Old')));
  type('Your reply', 'Any news?');
  reply.mockReturnValue(delayedReply() as never);
  await press('Send');
  await leave(unmount);

  await visit();
  await act(async () => fireEvent.press(screen.getByText('Old')));
  expect(screen.getByLabelText('Your reply').props.value).toBe('');
});

it('keeps newer text when an earlier attempt turns out to have arrived', async () => {
  jest.useFakeTimers();
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  render(<SupportTickets {...defaultProps} />);
  await pass(0);
  fireEvent.press(screen.getByRole('button', { name: 'New Ticket' }));
  type('Title', 'Lost money');
  type('Description', 'KSh 200');
  // The submission fails without saying whether the ticket arrived, so the page has to find out
  // from the list.
  call.mockRejectedValue(new Unconfirmed('Connection lost.'));
  fireEvent.press(screen.getByRole('button', { name: 'Submit Ticket' }));
  await pass(4_000);
  // The form now differs from what was sent, while the list set next contains the ticket as first
  // written. The page must report that ticket as done and still leave the newer text alone.
  type('Description', 'KSh 200, and KSh 50 more');
  list.mockResolvedValue(tickets(newTicket, oldTicket));
  // Together with the 4 seconds above, 15 seconds have passed on the fake clock, by which time
  // both alerts must have appeared in this order.
  await pass(11_000);
  expect(alerts()).toEqual(['Not confirmed yet', 'Done']);
  expect(screen.getByLabelText('Description').props.value).toBe('KSh 200, and KSh 50 more');
  jest.useRealTimers();
});
