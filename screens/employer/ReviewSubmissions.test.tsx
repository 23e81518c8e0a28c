/*
 * Tests the review screen with a mocked api, above all for replies that get lost and work that
 * changes between looking and deciding. Each test sets up a queue, renders the screen and lets the
 * first load finish. It then checks what is on the page, in many cases after pressing buttons by
 * name and reading the newest alert and the calls that were made. Time is faked, so timers run
 * only when a test moves the clock.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { collectAlerts } from '@/services/testing/alerts';
import { comeBack } from '@/services/testing/comeBack';
import { Unconfirmed } from '@/utils/failure';
import ReviewSubmissionsScreen from './ReviewSubmissions';

const alerts = collectAlerts();

beforeEach(() => jest.useFakeTimers());

/**
 * The async variant also lets promises settle between timers. Even pass(0) is therefore enough for
 * the mocked queue to arrive.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

/**
 * Finds exactly one button, so it fails if two cards offer the same one. The four seconds let
 * everything the press has started run on before the test looks at the result.
 */
async function press(name: string) {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass(4_000);
}

test('says how a payment ended if the reply was lost, and allows no other decision', async () => {
  const work = { id: 7, worker_name: 'Amina', state: 'submitted', can_fund: true };
  // While this is true, neither the queue nor the activity can be read, so the screen has no way
  // to learn how the payment ended.
  let isDown = false;
  let activities = [work];
  jest.spyOn(api, 'getReviewQueue').mockImplementation(async () => {
    if (isDown) throw new Unconfirmed('Connection lost.');
    return { success: true, activities };
  });
  // The payment goes through on the server and the work leaves the queue, but the reply is lost
  // together with the connection.
  jest.spyOn(api, 'approveActivity').mockImplementation(async () => {
    isDown = true;
    activities = [];
    throw new Unconfirmed('Connection lost.');
  });
  jest.spyOn(api, 'getActivity').mockImplementation(async () => {
    if (isDown) throw new Unconfirmed('Connection lost.');
    return { activity: { ...work, state: 'paid' } };
  });
  const reject = jest.spyOn(api, 'rejectActivity');
  render(<ReviewSubmissionsScreen params={{}} onBack={() => undefined} />);
  await pass(0);

  await press('Approve & pay');
  expect(alerts.at(-1)).toMatchObject({ title: 'Not confirmed yet' });
  // The connection is back, and the server now reports the work as paid. Two presses on “Reject”
  // would otherwise open the note and send the rejection. Here they must end with the news of the
  // approval, without a call to reject.
  isDown = false;
  await press('Reject');
  await press('Reject');
  expect(alerts.at(-1)?.message).toMatch(/^Amina’s submission was approved\./);
  expect(reject).not.toHaveBeenCalled();
  expect(screen.queryByText('Amina')).toBeNull();
});

test('asks before paying as soon as the employer has begun to reject the work', async () => {
  const work = { id: 6, worker_name: 'Esther', state: 'submitted', can_fund: true, payout: 3 };
  jest.spyOn(api, 'getReviewQueue').mockResolvedValue({ success: true, activities: [work] });
  const approve = jest.spyOn(api, 'approveActivity');
  // Drops calls that an earlier test may have left on the spy, because the last line expects none.
  approve.mockClear();
  render(<ReviewSubmissionsScreen params={{}} onBack={() => undefined} />);
  await pass(0);
  await press('Reject');
  await press('Approve & pay');
  // The payout of 3 appears as $3.00. The question has to come before the request, so at this
  // point nothing may have been sent.
  expect(alerts.at(-1)?.message).toBe('Pay $3.00 to Esther? You can’t undo this payment.');
  expect(approve).not.toHaveBeenCalled();
});

test('the first press only opens the note from an earlier visit, which is gone if the work has changed', async () => {
  const reject = jest.spyOn(api, 'rejectActivity').mockReset();
  // note is what the field should contain when it is opened, and newNote is what is typed after
  // that. The second visit leaves a text and the third finds it. The fourth has the same id but a
  // later day, so the text must be gone.
  const visits = [
    { day: '2026-12-01', note: '', newNote: '' },
    { day: '2026-12-01', note: '', newNote: 'Row 9 is blurred' },
    { day: '2026-12-01', note: 'Row 9 is blurred', newNote: 'Row 9 is blurred' },
    { day: '2026-12-02', note: '', newNote: '' },
  ];
  for (const { day, note, newNote } of visits) {
    const work = { id: 9, worker_name: 'Esther', state: 'submitted', submitted_at: day };
    jest.spyOn(api, 'getReviewQueue').mockResolvedValue({ success: true, activities: [work] });
    render(<ReviewSubmissionsScreen params={{}} onBack={() => undefined} />);
    await pass(0);
    // Checked before the press, since a note left open by the third visit would turn that press
    // into a rejection.
    expect(screen.queryByLabelText('Note to Esther')).toBeNull();
    await press('Reject');
    const field = screen.getByLabelText('Note to Esther');
    expect(field.props.value).toBe(note);
    fireEvent.changeText(field, newNote);
    expect(reject).not.toHaveBeenCalled();
    screen.unmount();
  }
});

test('shows the work on the chosen task first', async () => {
  // Gives workers 1 and 3 the task “Logo” and workers 2 and 4 “Flyer”.
  const work = ['Logo', 'Flyer', 'Logo', 'Flyer'].map((task_name, index) => ({
    id: index + 1,
    task_name,
    worker_name: `Worker ${index + 1}`,
  }));
  jest.spyOn(api, 'getReviewQueue').mockResolvedValue({ success: true, activities: work });
  render(<ReviewSubmissionsScreen params={{ taskName: 'Flyer' }} onBack={() => undefined} />);
  await pass(0);
  const workers = screen.getAllByText(/^Worker/).map(({ props }) => props.children);
  // The chosen task comes first, and within each task the order of the queue remains.
  expect(workers).toEqual(['Worker 2', 'Worker 4', 'Worker 1', 'Worker 3']);
});

test('a reply without the work doesn’t mean that the worker was paid', async () => {
  const work = { id: 8, worker_name: 'Brian', state: 'submitted', can_fund: true };
  jest.spyOn(api, 'getReviewQueue').mockResolvedValue({ success: true, activities: [work] });
  jest.spyOn(api, 'approveActivity').mockRejectedValue(new Unconfirmed('Connection lost.'));
  const read = jest.spyOn(api, 'getActivity');
  // The first read still shows the work as submitted, and later ones bring no activity at all. A
  // missing activity must count as unknown: the alert says that nothing is confirmed, and the card
  // stays.
  read.mockResolvedValueOnce({ activity: work }).mockResolvedValue({});
  render(<ReviewSubmissionsScreen params={{}} onBack={() => undefined} />);
  await pass(0);
  await press('Approve & pay');
  expect(alerts.at(-1)).toMatchObject({ title: 'Not confirmed yet' });
  screen.getByText('Brian');
});

test.each([false, true])(
  'doesn’t reject a newer submission that the employer hasn’t seen, also if the list shows it: %s',
  async (isListed) => {
    const work = { id: 10, worker_name: 'Dennis', state: 'submitted', can_fund: true };
    // The same id with a higher revision count stands for work that was submitted again.
    const revised = { ...work, revision_count: 1 };
    const queue = jest.spyOn(api, 'getReviewQueue');
    queue.mockResolvedValue({ success: true, activities: [work] });
    const reject = jest.spyOn(api, 'rejectActivity').mockResolvedValue({ success: true });
    reject.mockClear();
    jest.spyOn(api, 'getActivity').mockResolvedValue({ activity: revised });
    render(<ReviewSubmissionsScreen params={{}} onBack={() => undefined} />);
    await pass(0);
    // Opens the note while the card still shows the first submission. Only then does the queue
    // change, and in one of the two runs the list gets to show the newer work before the next
    // press.
    await press('Reject');
    queue.mockResolvedValue({ success: true, activities: [revised] });
    // The employer comes back from the browser, where they have looked at the first submission.
    if (isListed) await comeBack();
    await press('Reject');
    expect(alerts.at(-1)?.message).toBe(
      'This work has changed since you opened it. Check it again.',
    );
    // The warning takes the place of the request. Pressing once more after it does reject, and the
    // count of one proves that the earlier presses sent nothing.
    expect(reject).not.toHaveBeenCalled();
    await press('Reject');
    expect(reject).toHaveBeenCalledTimes(1);
  },
);

test('doesn’t say that work was rejected if it was paid automatically since', async () => {
  const work = { id: 9, worker_name: 'Carol', state: 'submitted', can_fund: true };
  const queue = jest.spyOn(api, 'getReviewQueue');
  queue.mockResolvedValue({ success: true, activities: [work] });
  const reject = jest.spyOn(api, 'rejectActivity').mockRejectedValue(new Unconfirmed('Lost.'));
  // The reply is lost, but the activity can be read and is still submitted. This settles that the
  // rejection didn't happen, hence “Not done” instead of “Not confirmed yet”.
  const getActivity = jest.spyOn(api, 'getActivity').mockResolvedValue({ activity: work });
  render(<ReviewSubmissionsScreen params={{}} onBack={() => undefined} />);
  await pass(0);
  await press('Reject');
  await press('Reject');
  expect(alerts.at(-1)).toMatchObject({
    title: 'Not done',
    message: 'Carol’s submission wasn’t rejected.',
  });
  // From here on the work is paid, and the server refuses the rejection. One press is enough this
  // time because the note is still open. The alert must give the server's reason, although the
  // work is no longer waiting for a decision.
  getActivity.mockResolvedValue({ activity: { ...work, state: 'paid' } });
  reject.mockResolvedValue({ success: false, error: 'This work was already reviewed.' });
  queue.mockResolvedValue({ success: true, activities: [] });
  await press('Reject');
  expect(alerts.at(-1)?.message).toBe('This work was already reviewed.');
  expect(screen.queryByText('Carol')).toBeNull();
});

test('shows work that was submitted again for a new decision if the reply to sending it back was lost', async () => {
  const work = {
    id: 10,
    worker_name: 'Daniel',
    state: 'submitted',
    can_fund: true,
    revision_count: 0,
  };
  const queue = jest.spyOn(api, 'getReviewQueue');
  queue.mockResolvedValue({ success: true, activities: [work] });
  jest.spyOn(api, 'requestRevision').mockRejectedValue(new Unconfirmed('Lost.'));
  // The activity can't be read either, so the request to send the work back stays open when the
  // page is left.
  const getActivity = jest.spyOn(api, 'getActivity').mockRejectedValue(new Unconfirmed('Lost.'));
  render(<ReviewSubmissionsScreen params={{}} onBack={() => undefined} />);
  await pass(0);
  await press('Ask for changes');
  fireEvent.changeText(screen.getByLabelText(/^Note to/), 'Row 9 is blurred');
  await press('Send back');
  expect(alerts.at(-1)).toMatchObject({ title: 'Not confirmed yet' });

  screen.unmount();
  // The worker has submitted again in the meantime. A higher revision count must not leave the new
  // work tied to the old request: its button can be used, and no later alert has announced another
  // outcome.
  const revised = { ...work, revision_count: 1 };
  queue.mockResolvedValue({ success: true, activities: [revised] });
  getActivity.mockResolvedValue({ activity: revised });
  render(<ReviewSubmissionsScreen params={{}} onBack={() => undefined} />);
  await pass(4_000);
  expect(alerts.at(-1)).toMatchObject({ title: 'Not confirmed yet' });
  expect(screen.getByRole('button', { name: 'Approve & pay' })).toBeEnabled();
});

test('shows which website a proof opens, but not for files on our own server', async () => {
  // The first host begins like a familiar site but belongs to another domain, so the page has to
  // show it in full. The second proof is a path without a host and gets no such line, though both
  // have a button.
  const proofs = ['https://www.tiktok.com.evil.example/login', '/media/proof.png'];
  const activities = proofs.map((proof_url, id) => ({ id: id + 1, proof_url }));
  jest.spyOn(api, 'getReviewQueue').mockResolvedValue({ success: true, activities });
  render(<ReviewSubmissionsScreen params={{}} onBack={() => undefined} />);
  await pass(0);
  expect(screen.getAllByRole('button', { name: 'View proof ↗' })).toHaveLength(2);
  expect(screen.getAllByText(/^Opens /).map(({ props }) => props.children)).toEqual([
    'Opens www.tiktok.com.evil.example',
  ]);
});
