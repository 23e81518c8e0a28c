/*
 * Tests the staff queues for store changes, reports and earn reviews, and the page of a single
 * member, by rendering whole screens over a mocked backend. `read` supplies what the screens load
 * and `call` receives what they send, so a test changes the server's state by giving `read` a new
 * reply. `press` and `lastRequest` do the tapping and the inspection. Most of the cases are about
 * timing: late replies, lost replies, and entries that change or vanish while staff look at them.
 */
import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { openAddress } from '@/platform/outside';
import AdminUsers from '@/screens/staff/members/AdminUsers';
import { bvAlert } from '@/services/alert';
import { comeBack } from '@/services/testing/comeBack';
import { Unconfirmed } from '@/utils/failure';
import AdminReports from './AdminReports';
import AdminReviews from './AdminReviews';
import AdminStoreChanges from './AdminStoreChanges';

// Jest lifts these mocks above the imports, so the screens get them too.
jest.mock('@/api/backend', () => ({ api: { read: jest.fn(), call: jest.fn() } }));
// Records alerts without showing them, so no button of an alert is ever pressed and a question
// stays unanswered.
jest.mock('@/services/alert', () => ({ bvAlert: jest.fn() }));
// Pauses end at once, so code that waits between attempts doesn't hold up a test.
jest.mock('@/utils/pause', () => ({ pause: async () => {} }));
jest.mock('@/platform/outside', () => ({ openAddress: jest.fn() }));

/**
 * The imports still have the types of the real functions, hence the cast. The mocks themselves are
 * shared by all the tests.
 */
const [read, call] = [api.read, api.call] as unknown as [jest.Mock, jest.Mock];
const go = jest.fn();

/** The last call, without what JSON leaves out. */
const lastRequest = () => JSON.parse(JSON.stringify(call.mock.lastCall ?? null));
/** Presses a button, and waits for what follows. */
const press = (name: string | RegExp, index = 0) =>
  act(async () => fireEvent.press(screen.getAllByRole('button', { name })[index] as never));

beforeEach(() => {
  // Clearing forgets recorded calls but keeps replies set with `mockResolvedValue` or
  // `mockRejectedValue`. The default reply is therefore set again here, or a test that left `call`
  // failing would affect the next one.
  jest.useFakeTimers();
  jest.clearAllMocks();
  call.mockResolvedValue({ success: true });
});

/**
 * The first request has a pin at latitude 0, which a check for truthiness would take for a missing
 * one. The second has no pin.
 */
const requests = [
  { id: 1, merchant_id: 4, merchant: 'Duka', changes: [], latitude: 0, longitude: 36.8 },
  {
    id: 2,
    merchant_id: 5,
    merchant: 'Salon',
    changes: [{ field: 'name', label: 'Name', to: 'S' }],
  },
];

test('sends each decision about a store change with its own note', async () => {
  read.mockResolvedValue({ requests });
  render(<AdminStoreChanges onNavigate={go} onBack={go} />);
  await screen.findByText('Duka');
  const notes = () => screen.getAllByPlaceholderText('Note to the owner (needed to reject)');
  fireEvent.changeText(notes()[0] as never, ' Taken ');
  // Index 1 is Salon, whose note is still empty although Duka's is filled in. This shows that the
  // notes are separate.
  await press('Reject', 1);
  expect(bvAlert).toHaveBeenLastCalledWith('Add a reason', 'The shop owner sees it.');
  expect(call).not.toHaveBeenCalled();

  // Fails once; later calls fall back to the successful reply from `beforeEach`.
  call.mockRejectedValueOnce(new Error('Too late.'));
  await press('Reject');
  await waitFor(() => expect(bvAlert).toHaveBeenLastCalledWith('Not done', 'Too late.'));
  // After a failure the note is still there with its spaces, while the request below carries it
  // trimmed.
  expect(notes()[0]).toHaveProp('value', ' Taken ');
  expect(lastRequest()).toEqual([
    expect.stringMatching(/review$/),
    { request_id: 1, action: 'reject', note: 'Taken' },
  ]);

  // An approval needs no note. The empty note is absent from the request, since `lastRequest`
  // drops undefined values the way JSON does.
  await press('Approve', 1);
  await waitFor(() => expect(lastRequest()[1]).toEqual({ request_id: 2, action: 'approve' }));
  await press('Open the new pin in Maps');
  // The pin is sent as “0,36.8” with the comma encoded, so the zero has survived.
  expect(openAddress).toHaveBeenLastCalledWith('https://maps.test?q=0%2C36.8');
  // Meanwhile, the owner has asked for another place. Staff haven't looked at that one.
  read.mockResolvedValue({ requests: [{ ...requests[0], id: 3 }, requests[1]] });
  await comeBack();
  // The reads now offer request 3, but the decision must name request 1, the one staff saw. The
  // previous request named 2, so this can't pass on an old call.
  await press('Approve');
  await waitFor(() => expect(lastRequest()[1]).toMatchObject({ request_id: 1 }));

  // A colleague was faster, so the entry disappears.
  read.mockResolvedValue({ requests: requests.slice(1) });
  // A refusal that arrives as a normal reply, unlike the rejected promise above. It must show the
  // server's message and also load the list again.
  call.mockResolvedValue({ success: false, error: 'not_found', message: 'Decided.' });
  await press('Approve');
  await waitFor(() => expect(screen.queryByText('Duka')).toBeNull());
  expect(bvAlert).toHaveBeenLastCalledWith('Not done', 'Decided.');
});

test('a decision whose reply was lost counts as made once the entry is gone from the queue', async () => {
  const report = { reason: 'Spam', target: 'Kim', reporter: 'Ann' };
  // The urgent report comes second here and must be listed first.
  const reports = [
    { ...report, id: 1, target_user_id: 7 },
    { ...report, id: 2, reason: 'Threat', urgent: true },
  ];
  read.mockResolvedValue({ reports, open_disputes: 1 });
  render(<AdminReports onNavigate={go} onBack={go} />);
  await screen.findByText('1 redemption dispute');
  const titles = () => screen.queryAllByText(/^(Spam|Threat)$/).map(({ props }) => props.children);
  expect(titles()).toEqual(['Threat', 'Spam']);
  // Takes the first button, which belongs to the urgent report “Threat”. Without a note nothing is
  // sent, and this is the first of the two alerts counted below.
  await press('Dismiss');
  expect(bvAlert).toHaveBeenLastCalledWith('Add a note', expect.any(String));

  const note = screen.getAllByPlaceholderText('What you did, or why nothing is needed')[0];
  fireEvent.changeText(note as never, 'Called her.');
  // Every call from here on loses its reply, including the one of the second attempt.
  call.mockRejectedValue(new Unconfirmed('Connection lost.'));
  await press('Action taken');
  const message = expect.stringContaining('whether the report by Ann was decided');
  // “Threat” is still among the waiting reports, so its absence can't confirm the decision, and
  // staff are told that the outcome is unknown.
  await waitFor(() => expect(bvAlert).toHaveBeenLastCalledWith('Not confirmed yet', message));
  // Now only “Spam” waits. The second attempt loses its reply too, but the entry has left the
  // queue, so it counts as decided.
  read.mockResolvedValue({ reports: reports.slice(0, 1) });
  await press('Action taken');
  await waitFor(() => expect(titles()).toEqual(['Spam']));
  // Still the two earlier alerts, so the second attempt reported no failure.
  expect(bvAlert).toHaveBeenCalledTimes(2);
  await press('Open member ›');
  expect(go).toHaveBeenLastCalledWith('admin-users', { userId: 7 });
});

describe('earn reviews', () => {
  // The address is one that must not be opened. Ann's row replaces it with a web page, and Ben's
  // keeps it.
  const row = {
    kind: 'engagement',
    member: 'Ann',
    url: 'javascript:alert(1)',
    actions: ['approve'],
  };
  const rows = [
    { ...row, id: 1, url: 'https://tube.test/watch?v=1' },
    { ...row, id: 2, member: 'Ben', actions: ['reject', 'audit'] },
  ];
  // One function for each read of a single claim, in the order the reads began. Calling it
  // delivers the reply, which lets a test choose when and in what order replies arrive.
  const answers: ((reply: object) => void)[] = [];

  beforeEach(async () => {
    // Emptied in place, because the array is a constant that the tests share.
    answers.length = 0;
    // The list is answered at once, while a read of one claim waits for its entry in `answers`.
    read.mockImplementation((path: string) =>
      path.endsWith('/reviews')
        ? Promise.resolve({ rows, waiting: { engagement: 2 } })
        : new Promise((answer) => answers.push(answer)),
    );
    render(<AdminReviews onBack={go} />);
    await screen.findByText('Ann');
  });

  // Uses one index for both the read and the row, so it fits tests that open Ann first and Ben
  // second.
  const answer = (index: number) => act(async () => answers[index]?.({ row: rows[index] }));

  test('a late reply never replaces the claim in the sheet', async () => {
    await press(/^Ann/);
    await press(/^Ben/);
    // Ben's reply comes first and Ann's afterwards. The sheet must keep Ben's claim, recognised by
    // “Reject”, which Ann's doesn't offer.
    await answer(1);
    await answer(0);
    expect(screen.getByRole('button', { name: 'Reject' })).toBeOnTheScreen();
    expect(screen.queryByRole('button', { name: 'Approve & pay' })).toBeNull();
    // Only web pages are opened.
    fireEvent.press(screen.getByRole('link'));
    // The open claim is Ben's, whose address is no web page.
    expect(openAddress).not.toHaveBeenCalled();
  });

  const newVideo = { url: 'https://tube.test/watch?v=2' };

  // The columns are the part that changed, the new fields, a text that proves the new version is
  // on show, and whether staff left the app and came back before deciding.
  test.each([
    ['video', newVideo, newVideo.url, false],
    ['state', { actions: ['reverse'] }, 'Reverse payment', false],
    ['video, while staff watched the old one,', newVideo, newVideo.url, true],
  ])(
    'shows the new version of a claim whose %s has changed, instead of deciding it',
    async (_, change, text, wasAway) => {
      await press(/^Ann/);
      await answer(0);
      const latest = { row: { ...rows[0], ...change } };
      // Answers all reads so far with the changed claim. A promise settles once, so repeating this
      // for older reads has no effect.
      const answerAll = () =>
        act(async () => {
          for (const reply of answers) reply(latest);
        });
      // Coming back reloads the claim, so the sheet already holds the new version when the button
      // is pressed. The decision must still be refused, since staff looked at the old one.
      if (wasAway) {
        await comeBack();
        await answerAll();
      }
      await press('Approve & pay');
      // The first round answers the read that precedes a decision, and the second any read that
      // followed from it.
      await answerAll();
      await answerAll();
      expect(call).not.toHaveBeenCalled();
      expect(bvAlert).toHaveBeenCalledWith('Not done', expect.stringContaining('has changed'));
      expect(screen.getByText(text)).toBeOnTheScreen();
    },
  );

  test('updates the list after a decision, even if the sheet was closed', async () => {
    await press(/^Ann/);
    await answer(0);
    // A placeholder until the promise below hands over its own `settle`; the decision then stays
    // under way until the test calls it.
    let answerDecision = (_reply: object) => {};
    call.mockReturnValue(new Promise((settle) => (answerDecision = settle)));
    await press('Approve & pay');
    // Read 0 opened the claim and read 1 checks it before deciding. An unchanged row lets the
    // decision go out.
    await act(async () => answers[1]?.({ row: rows[0] }));
    await press('Close');
    // Replaces the reply for every path, so the next load of the list no longer has Ann. The
    // decision is answered after the sheet has closed.
    read.mockResolvedValue({ rows: rows.slice(1) });
    await act(async () => answerDecision({ success: true }));
    await waitFor(() => expect(screen.queryByText('Ann')).toBeNull());
  });

  test('requires a reason for a rejection, and asks before another action if there is one', async () => {
    await press(/^Ann/);
    await press(/^Ben/);
    await answer(1);
    await press('Reject');
    expect(bvAlert).toHaveBeenLastCalledWith('Add a reason', 'The member sees it.');
    const reason = screen.getByLabelText('Reason (for reject or reverse)');
    fireEvent.changeText(reason, 'Copied');
    // “audit” isn't in the table of known decisions, so it shows under its own name and needs no
    // reason. The typed one therefore leads to a question.
    await press('audit');
    expect(bvAlert).toHaveBeenLastCalledWith('audit?', expect.any(String), expect.any(Array));
    // Two reads opened the two claims. A third would mean that the decision had begun without an
    // answer to the question.
    expect(answers).toHaveLength(2);
    fireEvent.changeText(reason, '');
    await press('audit');
    // With the reason cleared, the action starts at once, and read 2 is its check for changes.
    await act(async () => answers[2]?.({ row: rows[1] }));
    await waitFor(() => expect(screen.queryByRole('button', { name: 'audit' })).toBeNull());
    expect(lastRequest()[1]).toEqual({ kind: 'engagement', id: 2, action: 'audit' });
  });
});

test('opens the member in the params, and clears their flags', async () => {
  const ann = { id: 7, name: 'Ann', login: 'ann@x.ke', flags: 2, flag_history: [] };
  // The path for one user gets the member, and any other path gets the list.
  read.mockImplementation(async (path: string) =>
    path.endsWith('/user') ? { user: ann } : { total: 1, users: [ann] },
  );
  // The button must go because of this reply, as `read` still reports two flags.
  call.mockResolvedValue({ user: { ...ann, flags: 0 } });
  render(<AdminUsers params={{ userId: 7 }} onBack={go} />);
  await screen.findByText('Clear flags');
  await press('Clear flags');
  await waitFor(() => expect(screen.queryByText('Clear flags')).toBeNull());
  expect(lastRequest()[1]).toEqual({ user_id: 7 });
  // The member has no phone field, and the page says so in words.
  expect(within(screen.getByLabelText('Phone: None')).getByText('None')).toBeOnTheScreen();
});
