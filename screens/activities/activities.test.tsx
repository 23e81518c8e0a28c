/*
 * Tests the task screens against a scripted backend. A test fills `replies` by path, opens a
 * screen, presses buttons by their names, and then checks the recorded `requests`, the collected
 * alerts and what is on the screen. Time is faked, so waiting means calling `pass`, which also
 * lets promises settle. Many cases deal with replies that are lost, late or refused, where the
 * screens must neither send or charge twice nor claim more than they know. The replies have to be
 * set before the action that asks for them.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { notesOf } from '@/member-frame/data/tasks/activities';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { pickPhoto } from '@/platform/pickers';
import { beginTap, endTap } from '@/platform/tapRule';
import { collectAlerts } from '@/services/testing/alerts';
import { tappedButton } from '@/services/testing/tappedButton';
import { Unconfirmed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import type { ScreenProps } from '@/utils/routes';
import ActivityDetailScreen from './ActivityDetail';
import ApplyGateScreen from './ApplyGate';
import L0GateScreen from './L0Gate';
import MyTaskDetailScreen from './MyTaskDetail';
import { PROOF_MODES } from './proofModes';
import SubmitActivityScreen from './SubmitActivity';

// The native pickers are replaced, so a test decides what the member picks, or that the picker
// doesn't come back. Jest moves this call above the imports, so the screens get the mocks too.
jest.mock('@/platform/pickers', () => ({
  pickPhoto: jest.fn(),
  pickFile: jest.fn(),
}));

/**
 * Stands for a request whose outcome is unknown: the server may have handled it or not. `answer`
 * rejects with it, because it is an Error.
 */
const LOST = new Unconfirmed('Connection lost.');
const alerts = collectAlerts();

/**
 * Maps a path to its reply. An array is a queue that gives one entry per request, and another
 * value is given again each time. An Error rejects, and a promise delays the reply.
 */
const replies: Record<string, unknown> = {};
const requests: [string, object][] = [];

/**
 * Records the request before it looks for a reply, so even a request that fails is counted.
 * Reading from a queue uses it up: after the last entry, or for a path without a reply, the screen
 * receives null.
 */
function answer(path: string, params: object = {}) {
  requests.push([path, params]);
  const reply = replies[path];
  const next = Array.isArray(reply) ? reply.shift() : reply;
  return next instanceof Error ? Promise.reject(next) : Promise.resolve(next ?? null);
}

// `answer` holds on to these two objects, so they are emptied in place instead of being replaced.
// Both ways of calling the API go to the same function, which keeps `requests` in the order of the
// calls.
beforeEach(() => {
  jest.useFakeTimers();
  requests.length = 0;
  for (const path of Object.keys(replies)) delete replies[path];
  jest.spyOn(api, 'call').mockImplementation(answer as never);
  jest.spyOn(api, 'read').mockImplementation(answer as never);
});

/**
 * The async variant runs pending promises between the timers, and `act` applies the state changes
 * they cause. With 0, promises settle though the clock stands still.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

/**
 * Waits until the replies that are ready have been shown, so a test can look at the page at once.
 * The returned mocks tell where the screen tried to go.
 */
async function open(Page: React.ComponentType<ScreenProps>, params: object = {}) {
  const frame = { onNavigate: jest.fn(), onForward: jest.fn(), onBack: jest.fn() };
  render(<Page {...frame} isRestored={false} onBalanceChange={() => {}} params={{ ...params }} />);
  await pass(0);
  return frame;
}

/**
 * Finds the button by its accessible name and fails if there is none. A disabled button is found
 * too, but pressing it does nothing, which some tests rely on.
 */
async function press(name: string | RegExp) {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass(0);
}

/**
 * Gives the params of the requests to one path, oldest first. The length therefore shows whether
 * something was sent twice.
 */
const sentTo = (path: string) => requests.filter(([to]) => to === path).map(([, params]) => params);

describe('a submission', () => {
  const GET = '/api/tasks/activity/get';
  const activity = { id: 5, state: 'submitted', task_name: 'Captions', worker_name: 'Wanjiku' };

  test('can only be approved or rejected by its employer, and is loaded again afterwards', async () => {
    replies[GET] = { activity: { ...activity, can_review: false } };
    await open(ActivityDetailScreen, { activityId: 5 });
    expect(screen.queryByText('Approve')).toBeNull();
    screen.unmount();

    // Just the last of the three replies says 'paid', so that label can't come from the first
    // load: the page has to ask again after the approval. Without can_review the buttons are
    // shown, unlike in the first part.
    replies[GET] = [{ activity }, { activity }, { activity: { ...activity, state: 'paid' } }];
    replies['/api/tasks/activity/approve'] = { success: true };
    await open(ActivityDetailScreen, { activityId: 5 });
    await press('Reject');
    // Popping takes the question out of the list, so the check at the end finds just the 'Done'
    // alert. The question stays unanswered, and so nothing may have been sent.
    expect(alerts.pop()?.title).toBe('Reject this work?');
    expect(requests.filter(([path]) => /revision|reject/.test(path))).toEqual([]);
    await press('Approve');
    expect(sentTo('/api/tasks/activity/approve')).toEqual([]);
    const question = alerts.pop();
    expect(question?.message).toBe('Pay Wanjiku? You can’t undo this payment.');
    // The payment is sent by the second button of the question, not by the press on Approve.
    await act(async () => question?.buttons[1]?.onPress?.());
    await pass(0);
    expect(sentTo('/api/tasks/activity/approve')).toEqual([{ activity_id: 5 }]);
    expect(alerts).toMatchObject([{ title: 'Done', message: 'Activity approved successfully' }]);
    expect(screen.getByText('Paid')).toBeOnTheScreen();
    expect(screen.queryByText('Approve')).toBeNull();
  });

  test.each([
    ['Revise', 'revision', 'Please revise and resubmit'],
    ['Reject', 'reject', 'Rejected by reviewer'],
  ])('“%s” needs no note', async (name, action, review_note) => {
    const path = `/api/tasks/activity/${action}`;
    replies[GET] = { activity };
    replies[path] = { success: true };
    await open(ActivityDetailScreen, { activityId: 5 });
    await press(name);
    // Reject asks first, so this presses the confirming button. Revise is sent without a question.
    // The alert taken here is then the one that says it is done, and the optional calls let it
    // pass.
    await act(async () => alerts.pop()?.buttons[1]?.onPress?.());
    await pass(0);
    expect(sentTo(path)).toEqual([{ activity_id: 5, review_note }]);
  });

  test('doesn’t show the last note when the same work is submitted again', async () => {
    replies[GET] = { activity };
    replies['/api/tasks/activity/revision'] = { success: true };
    // Both renders get this same object as their history step, so a note kept with the step would
    // come back after the unmount. Sending the note has to clear it.
    const step = {};
    const page = (
      <HistoryStep value={step}>
        <ActivityDetailScreen params={{ activityId: 5 }} onBack={() => undefined} />
      </HistoryStep>
    );
    render(page);
    await pass(0);
    fireEvent.changeText(screen.getByLabelText('Note to the worker'), 'Too dark');
    await press('Revise');
    expect(alerts).toMatchObject([{ title: 'Done' }]);
    screen.unmount();
    render(page);
    await pass(0);
    expect(screen.getByLabelText('Note to the worker').props.value).toBe('');
  });

  test('shows the attachment as well as the link', async () => {
    const proof_url = 'https://a.example/1';
    // Packs the link, the notes and the file into one text, as the submit form does. The page has
    // to take it apart again, into a button for the file and the bare notes.
    const proof_text = notesOf({ link: proof_url, notes: 'All ten', file: '/proofs/a.png' });
    replies[GET] = { activity: { ...activity, proof_url, proof_text } };
    await open(ActivityDetailScreen, { activityId: 5 });
    expect(screen.getByRole('button', { name: 'View screenshot ↗' })).toBeOnTheScreen();
    expect(screen.getByText('All ten')).toBeOnTheScreen();
    screen.unmount();
    // A link inside ordinary notes is not an attachment. It stays readable as text but must not
    // get a View button.
    replies[GET] = { activity: { ...activity, proof_url, proof_text: 'See\nhttps://b.example/2' } };
    await open(ActivityDetailScreen, { activityId: 5 });
    expect(screen.queryByRole('button', { name: /^View/ })).toBeNull();
    expect(screen.getByText(/b\.example/)).toBeOnTheScreen();
  });

  test('only opens web pages from the proof', async () => {
    // Other apps can be started by an address with this scheme. The page shows it as text, so the
    // employer can read it, but offers no button that opens it.
    replies[GET] = { activity: { ...activity, proof_url: 'intent://pay#Intent;end' } };
    await open(ActivityDetailScreen, { activityId: 5 });
    expect(screen.getByText('intent://pay#Intent;end')).toBeOnTheScreen();
    expect(screen.queryByRole('button', { name: /proof/ })).toBeNull();
  });
});

describe('a task with many proofs', () => {
  const LINK = 'Paste your live post link';
  const SUBMIT = '/api/tasks/submit-activity';

  test('shows the details from the list if it can’t be loaded, and keeps the link until it is accepted', async () => {
    replies['/api/tasks/detail'] = { success: false, error: 'Gone' };
    replies['/api/tasks/activities'] = { activities: [] };
    // The first reply reports success but leaves the work a draft, which must count as not
    // submitted. The second one is accepted.
    replies[SUBMIT] = [{ success: true, activity_state: 'draft' }, { success: true }];
    const brief = 'Say what our shop sells';
    // The id of this entry is 70, while the page was opened for task 7. The request checked below
    // must use 7.
    const task = { id: 70, title: 'Post a clip', description: brief, is_microtask: true };
    await open(MyTaskDetailScreen, { taskId: 7, task });
    expect(screen.getByText('Post a clip')).toBeOnTheScreen();
    expect(screen.getByText(brief)).toBeOnTheScreen();

    fireEvent.changeText(screen.getByPlaceholderText(LINK), ' https://a.example/1 ');
    await press('Submit & get paid');
    expect(alerts.at(-1)).toMatchObject({ title: 'Not submitted' });
    // The field keeps the text exactly as typed, spaces included. They are trimmed just for the
    // request, and the field is emptied once the work is accepted.
    expect(screen.getByPlaceholderText(LINK).props.value).toBe(' https://a.example/1 ');
    await press('Submit & get paid');
    expect(alerts.at(-1)).toMatchObject({ title: 'Submitted!' });
    expect(sentTo(SUBMIT)).toMatchObject([{}, { task_id: 7, proof_url: 'https://a.example/1' }]);
    expect(screen.getByPlaceholderText(LINK).props.value).toBe('');
  });

  test('doesn’t mistake an earlier proof with the same link for one whose reply was lost', async () => {
    const proof_url = 'https://drive.example/folder';
    // This proof was there before the new one is sent and has the same link. Matching by link
    // alone would report success for a request that may have failed.
    const proof = { id: 1, proof_url, state: 'submitted', submitted_at: '2026-01-05 09:00:00' };
    replies['/api/tasks/detail'] = { task: { id: 7, gate_tier: 'L0' } };
    replies['/api/tasks/activities'] = { activities: [proof] };
    replies[SUBMIT] = LOST;
    await open(MyTaskDetailScreen, { taskId: 7 });
    fireEvent.changeText(screen.getByPlaceholderText(LINK), proof_url);
    await press('Submit & get paid');
    await pass(5_000);
    expect(alerts.map(({ title }) => title)).toEqual(['Not confirmed yet']);
    expect(screen.getByPlaceholderText(LINK).props.value).toBe(proof_url);
    // Now a second entry, id 2, has the same link. It wasn't there before the request, so it must
    // be the lost one. The next press finds it and reports success without sending again, which is
    // why one request is expected.
    replies['/api/tasks/activities'] = { activities: [proof, { ...proof, id: 2 }] };
    await press('Submit & get paid');
    expect(alerts.at(-1)).toMatchObject({ title: 'Submitted!' });
    expect(sentTo(SUBMIT)).toHaveLength(1);
  });

  test('sends a returned proof again, with the new picture', async () => {
    const returned = { is_microtask: true, state: 'revision', review_note: 'Too dark' };
    replies['/api/tasks/detail'] = { task: { id: 7, gate_tier: 'L0', is_escrow_funded: true } };
    replies['/api/tasks/activities'] = {
      activities: [{ ...returned, id: 1, proof_url: 'https://a.example/1' }],
    };
    replies[SUBMIT] = { success: true };
    await open(MyTaskDetailScreen, { taskId: 7 });
    expect(screen.getByText(/Too dark/)).toBeOnTheScreen();
    // This task names no platform.
    expect(screen.queryByText(/TikTok/)).toBeNull();
    jest.mocked(pickPhoto).mockResolvedValue({ base64: 'AAAA', fileName: 'light.png' });
    const uploaded = { success: true, url: '/p/2.png', filename: 'light.png' };
    // The upload ends after three seconds of fake time. Until then the button must stay disabled,
    // even though the picture has been picked.
    replies['/api/tasks/proof/upload'] = pause(3_000).then(() => uploaded);
    await press('Tap to attach');
    // The proof would be sent without the picture.
    expect(screen.getByRole('button', { name: 'Send again' })).toBeDisabled();
    await pass(3_000);
    // This link is meant for another piece of work. 'Send again' must use the link of the returned
    // proof, /1, with the new picture, and leave /next in the field.
    fireEvent.changeText(screen.getByPlaceholderText(LINK), 'https://a.example/next');
    await press('Send again');
    const proof = { proof_url: 'https://a.example/1', proof_screenshot_url: '/p/2.png' };
    expect(sentTo(SUBMIT)).toEqual([expect.objectContaining({ task_id: 7, ...proof })]);
    expect(alerts).toMatchObject([{ title: 'Submitted!' }]);
    expect(screen.getByRole('button', { name: 'Tap to attach' })).toBeOnTheScreen();
    expect(screen.getByPlaceholderText(LINK).props.value).toBe('https://a.example/next');
  });

  test('accepts other work even if the reply to a resent proof was lost', async () => {
    const work = { id: 1, is_microtask: true, state: 'revision', proof_url: 'https://a.example/1' };
    replies['/api/tasks/detail'] = { task: { id: 7, gate_tier: 'L0' } };
    replies['/api/tasks/activities'] = { activities: [work] };
    // The resend stays unconfirmed, and the list still shows the old state. That must not block a
    // different link: the second request goes out and is accepted by itself.
    replies[SUBMIT] = [LOST, { success: true }];
    await open(MyTaskDetailScreen, { taskId: 7 });
    await press('Send again');
    await pass(5_000);
    fireEvent.changeText(screen.getByPlaceholderText(LINK), 'https://a.example/2');
    await press('Submit & get paid');
    await pass(5_000);
    expect(alerts.map(({ title }) => title)).toEqual(['Not confirmed yet', 'Submitted!']);
    expect(sentTo(SUBMIT)).toMatchObject([
      { proof_url: 'https://a.example/1' },
      { proof_url: 'https://a.example/2' },
    ]);
  });

  test('doesn’t promise more than today’s limit for all microtasks', async () => {
    // The faked clock starts at the real time, so this is today whenever the tests run. The fixed
    // date in the entries with id 5 stands for an earlier day.
    const now = new Date().toISOString();
    const work = { is_microtask: true, submitted_at: now, credits_earned: 0.3, state: 'submitted' };
    replies['/api/tasks/detail'] = { task: { id: 7, gate_tier: 'L0' } };
    // Two requests go to this path, so the replies are queued. Id 2 is the paid work: $0.30. Work
    // from an earlier day that still waits counts as pending, so one entry of today and id 5 make
    // $0.60. The $0.40 left fits a limit of $1.00 less ids 1 and 2. The rejected work and the one
    // that is no microtask stay out.
    replies['/api/tasks/activities'] = [
      { activities: [{ ...work }, { ...work, id: 5, submitted_at: '2026-01-05 09:00:00' }] },
      {
        activities: [
          { ...work, id: 1, submitted_at: undefined, date: now },
          { ...work, id: 2, state: 'paid' },
          { ...work, id: 3, state: 'rejected' },
          { ...work, id: 4, is_microtask: false },
          { ...work, id: 5, submitted_at: '2026-01-05 09:00:00' },
        ],
      },
    ];
    await open(MyTaskDetailScreen, { taskId: 7 });
    for (const figure of ['PAID TODAY: $0.30', 'PENDING: $0.60', 'CAP LEFT: $0.40']) {
      expect(screen.getByLabelText(figure)).toBeOnTheScreen();
    }
  });

  test('is different from a client’s single task, which shows its status', async () => {
    // The task is passed in as 'active', but the loaded list says 'submitted', and the loaded
    // state must win. The 'paid' activity must not be taken for the state of the place either.
    const task = { id: 3, task_id: 7, name: 'Captions', gate_tier: 'L1', reward_usd: 10 };
    replies['/api/tasks/detail'] = { task: { id: 7, name: 'Captions', gate_tier: 'L1' } };
    replies['/api/tasks/activities'] = { activities: [{ id: 1, name: 'Captions', state: 'paid' }] };
    replies['/api/tasks/my-tasks'] = { tasks: [{ ...task, state: 'submitted' }] };
    await open(MyTaskDetailScreen, { taskId: 7, task: { ...task, state: 'active' } });
    expect(screen.getByText('Submitted')).toBeOnTheScreen();
    expect(screen.getByLabelText('Pay: $10.00')).toBeOnTheScreen();
    expect(screen.queryByText(/Submit & get paid|Microtask/)).toBeNull();
  });

  test.each([
    ['revision', 'submitted', true],
    ['revision', 'active', false],
    ['rejected', 'submitted', false],
  ])('accepts work if the last is “%s” and the place is “%s”: %s', async (state, place, takes) => {
    // An older entry that was returned for revision is there in each case. In the 'rejected' row
    // the place is 'submitted' as well, so the form would appear if the page looked at this entry
    // and not at the newest.
    const earlier = { id: 1, state: 'revision', submitted_at: '2026-01-04 09:00:00' };
    const newest = { id: 2, state, submitted_at: '2026-01-05 09:00:00', review_note: 'Too short' };
    replies['/api/tasks/detail'] = { task: { id: 7, name: 'Captions', gate_tier: 'L1' } };
    replies['/api/tasks/activities'] = { activities: [earlier, newest] };
    const mine = { tasks: [{ id: 3, task_id: 7, state: place }] };
    // Delays the place by two seconds, to show what the page does when the task and its activities
    // are known but the place isn't.
    replies['/api/tasks/my-tasks'] = pause(2_000).then(() => mine);
    replies[SUBMIT] = { success: true };
    await open(MyTaskDetailScreen, { taskId: 7 });
    // Until the place has loaded, nobody knows whether work is accepted.
    expect(screen.queryByPlaceholderText(LINK)).toBeNull();
    await pass(2_000);
    expect(screen.queryByPlaceholderText(LINK) !== null).toBe(takes);
    if (!takes) return;
    fireEvent.changeText(screen.getByPlaceholderText(LINK), 'https://a.example/2');
    await press('Submit & get paid');
    expect(sentTo(SUBMIT)).toMatchObject([{ task_id: 7, proof_url: 'https://a.example/2' }]);
  });

  test('doesn’t ask for a proof that would not be paid', async () => {
    // The server's can_submit decides here. The page still shows how the earlier work ended, but
    // no field for a link.
    replies['/api/tasks/detail'] = { task: { id: 7, gate_tier: 'L0', can_submit: false } };
    replies['/api/tasks/activities'] = { activities: [{ id: 1, state: 'paid' }] };
    await open(MyTaskDetailScreen, { taskId: 7 });
    expect(screen.getByText('Paid')).toBeOnTheScreen();
    expect(screen.queryByPlaceholderText(LINK)).toBeNull();
  });

  test('sends nothing while a screenshot is being uploaded', async () => {
    replies['/api/tasks/detail'] = { task: { id: 7, gate_tier: 'L0' } };
    replies['/api/tasks/activities'] = { activities: [] };
    // The promise stays pending for good, so the page is held in the middle of attaching a
    // picture. A valid link is not enough to send in that state.
    jest.mocked(pickPhoto).mockReturnValue(new Promise(() => {}));
    await open(MyTaskDetailScreen, { taskId: 7 });
    fireEvent.changeText(screen.getByPlaceholderText(LINK), 'https://a.example/1');
    await press('Tap to attach');
    await press('Submit & get paid');
    expect(sentTo(SUBMIT)).toEqual([]);
  });
});

// Spaces around the text don't count: 15 spaces and 45 letters are 60 characters, but 45 remain,
// which is too few, while 50 are enough. 2001 is too long for 'in_app_text', yet 'universal'
// accepts 2050. A link needs its scheme, and it doesn't help a form that wants a file.
test.each([
  ['link_proof', { link: 'drive.example' }, false],
  ['link_proof', { link: 'http://a.example' }, true],
  ['in_app_text', { text: `${' '.repeat(15)}${'a'.repeat(45)}` }, false],
  ['in_app_text', { text: 'a'.repeat(50) }, true],
  ['in_app_text', { text: 'a'.repeat(2001) }, false],
  ['file_or_sheet', { link: 'http://a.example' }, false],
  ['universal', { text: ' '.repeat(10) }, false],
  ['universal', { text: 'a'.repeat(2050) }, true],
  ['universal', { hasFile: true }, true],
] as const)('%s: %j is enough: %s', (mode, typed, isEnough) => {
  // Starts from an empty form, so a row in the table names just the field that matters.
  expect(PROOF_MODES[mode].isEnough({ link: '', text: '', hasFile: false, ...typed })).toBe(
    isEnough,
  );
});

test('sends the fields that were filled in, and opens the page with the reference', async () => {
  replies['/api/tasks/activities'] = { activities: [] };
  replies['/api/tasks/activity/submit'] = { success: true, activity_id: 8, name: 'BRV-A-8' };
  // The id arrives as text, and 'other' is no known mode. The request below must have the number 7
  // and 'universal'.
  const { onNavigate } = await open(SubmitActivityScreen, { taskId: '7', submissionMode: 'other' });
  fireEvent.changeText(screen.getByLabelText(/^Notes/), 'All ten are done');
  await press('Submit Proof');
  // toEqual ignores keys that are undefined, so this passes though the screen builds an object
  // with keys for the link and the file too.
  expect(sentTo('/api/tasks/activity/submit')).toEqual([
    { task_id: 7, proof_text: 'All ten are done', submission_mode: 'universal' },
  ]);
  const reference = { activityId: 8, activityName: 'BRV-A-8' };
  expect(onNavigate).toHaveBeenCalledWith('submission-confirmed', reference);
  expect(alerts).toEqual([]);
});

test('doesn’t send fields that only another form for the same task shows', async () => {
  replies['/api/tasks/activities'] = { activities: [] };
  replies['/api/tasks/activity/submit'] = { success: true, activity_id: 8 };
  await open(SubmitActivityScreen, { taskId: '7', submissionMode: 'universal' });
  fireEvent.changeText(screen.getByLabelText(/^Notes/), 'For the other form');
  screen.unmount();
  // Opens the form without a mode, which gives 'link_proof'. The draft belongs to the task and
  // still holds the notes typed above, but this form has no field for them, so they must not be in
  // the request.
  await open(SubmitActivityScreen, { taskId: '7' });
  fireEvent.changeText(screen.getByLabelText('Proof URL'), 'https://a.example/1');
  await press('Submit Proof');
  expect(sentTo('/api/tasks/activity/submit')).toEqual([
    { task_id: 7, proof_url: 'https://a.example/1', submission_mode: 'link_proof' },
  ]);
});

test('counts revised work as submitted even if the reply was lost', async () => {
  const proof = { id: 8, name: 'Captions', proof_url: 'https://a.example/1' };
  const returned = { ...proof, state: 'revision', submitted_at: '2026-01-05 09:00:00' };
  const resubmitted = { ...proof, state: 'submitted', submitted_at: '2026-01-06 09:00:00' };
  // The entry keeps its id, 8, when revised work is sent in again. A search for new ids alone
  // would miss it. The state and the later submitted_at show that the resubmission arrived.
  replies['/api/tasks/activities'] = [{ activities: [returned] }, { activities: [resubmitted] }];
  replies['/api/tasks/activity/submit'] = LOST;
  const { onNavigate } = await open(SubmitActivityScreen, { taskId: '7' });
  fireEvent.changeText(screen.getByLabelText('Proof URL'), proof.proof_url);
  await press('Submit Proof');
  await pass(3_000);
  const reference = { activityId: 8, activityName: 'Captions' };
  expect(onNavigate).toHaveBeenCalledWith('submission-confirmed', reference);
});

test('says that a link which was corrected too late was not sent', async () => {
  let reply = (_answer: object) => {};
  replies['/api/tasks/activities'] = { activities: [] };
  // A promise runs its function at once, so `reply` is already the real resolver when the form is
  // opened. The test then decides when the server answers.
  replies['/api/tasks/activity/submit'] = new Promise((done) => (reply = done));
  const { onNavigate } = await open(SubmitActivityScreen, { taskId: '7' });
  fireEvent.changeText(screen.getByLabelText('Proof URL'), 'https://a.example/1');
  await press('Submit Proof');
  // Changed while the request with /1 is still open. The page has to say that /12 was not sent,
  // and it still goes on to the confirmation.
  fireEvent.changeText(screen.getByLabelText('Proof URL'), 'https://a.example/12');
  reply({ success: true, activity_id: 8 });
  await pass(0);
  expect(alerts).toMatchObject([{ message: 'What you changed since then was not sent.' }]);
  expect(onNavigate).toHaveBeenCalledTimes(1);
});

test('doesn’t take members away from another page after a late reply', async () => {
  let reply = (_answer: object) => {};
  replies['/api/tasks/activity/submit'] = new Promise((done) => (reply = done));
  const { onNavigate } = await open(SubmitActivityScreen, { taskId: '7', submissionMode: 'other' });
  fireEvent.changeText(screen.getByLabelText(/^Notes/), 'All ten are done');
  await press('Submit Proof');
  // The page is gone before the reply comes. The work is accepted, but moving to the confirmation
  // now would pull the member away from whatever they opened since.
  screen.unmount();
  reply({ success: true, activity_id: 8 });
  await pass(0);
  expect(onNavigate).not.toHaveBeenCalled();
});

test('replaces the unlock page once microtasks are unlocked', async () => {
  const closed = { success: true, unlocked: false, diamond_balance: 20 };
  // The unlock request is lost, so the second status is what shows that it worked. The page must
  // go on from that alone and not pay again.
  replies['/api/tasks/gate-status'] = [closed, { ...closed, unlocked: true }];
  replies['/api/tasks/unlock'] = LOST;
  const { onForward, onNavigate } = await open(L0GateScreen);
  await press('Unlock for 20 💎');
  await pass(3_000);
  expect(sentTo('/api/tasks/unlock')).toHaveLength(1);
  // onForward is expected and onNavigate is not, so that going back doesn't lead to an unlock page
  // that has served its purpose.
  expect(onForward).toHaveBeenCalledWith('tasks-marketplace', { tier: 'L0' });
  expect(onNavigate).not.toHaveBeenCalled();
});

test('doesn’t say that the member has a badge if their status can’t be loaded', async () => {
  replies['/api/tasks/detail'] = { task: { id: 7 } };
  // The first status request fails. An unknown status must not be shown as a badge that the member
  // holds, so 'Held' may appear just after the retry has succeeded.
  replies['/api/tasks/gate-status'] = [LOST, { diamond_balance: 20 }];
  await open(ApplyGateScreen, { task: { id: 7 } });
  expect(screen.queryByText('Held')).toBeNull();
  await press('Try again');
  expect(screen.getByText('Held')).toBeOnTheScreen();
});

test('doesn’t show 0 diamonds if they can’t be loaded', async () => {
  replies['/api/tasks/gate-status'] = [LOST, { success: true, diamond_balance: 25 }];
  await open(L0GateScreen);
  // A balance that failed to load is not a balance of 0. Neither the figure nor a request to get
  // more diamonds may be shown before the retry brings the real 25, which covers the price of 20.
  expect(screen.queryByText(/^💎 0|^Need/)).toBeNull();
  await press('Try again');
  expect(screen.getByText('💎 25')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Unlock for 20 💎' })).toBeEnabled();
});

test('sends the answers of a paid quiz again, even after the page was closed', async () => {
  const JUDGE = '/api/tasks/quiz-complete';
  replies['/api/tasks/gate-status'] = { diamond_balance: 20 };
  replies['/api/tasks/detail'] = { task: { id: 7 } };
  replies['/api/tasks/my-tasks'] = { tasks: [{ task_id: 7, state: 'qualifying' }] };
  replies['/api/tasks/apply'] = {
    success: true,
    attempt_id: 4,
    questions: [{ id: 1, text: 'Two and two?', options: [{ label: 'Three' }, { label: 'Four' }] }],
  };
  // The first attempt to hand in the answers is lost, and the second gets a result. The score is
  // full, but `passed` is false, and the page must follow `passed`.
  replies[JUDGE] = [LOST, { success: true, passed: false, score: 1, total: 1 }];
  await open(ApplyGateScreen, { task: { id: 7 } });
  await press('Pay 20 💎 & start quiz');
  await press('Four');
  await pass(5_000);
  // Closing the page drops its state, so the answers must have been kept elsewhere. The quiz is
  // already paid for, and starting over would cost the member again.
  screen.unmount();
  await open(ApplyGateScreen, { task: { id: 7 } });
  expect(screen.getByText('We don’t have your result yet')).toBeOnTheScreen();
  await press('Send again');
  expect(screen.getByText('Not this time')).toBeOnTheScreen();
  // 'Four' is the second option and is sent as 1, so options are counted from 0. Both requests
  // must be identical, with the same attempt.
  const params = { task_id: 7, attempt_id: 4, answers: [{ question_id: 1, answer_id: 1 }] };
  expect(sentTo(JUDGE)).toEqual([params, params]);
});

test('a slow double tap on the button that pays for a quiz doesn’t answer its first question', async () => {
  replies['/api/tasks/gate-status'] = { diamond_balance: 20 };
  replies['/api/tasks/detail'] = { task: { id: 7 } };
  replies['/api/tasks/my-tasks'] = { tasks: [] };
  const questions = [{ id: 1, text: 'Two and two?', options: [{ label: 'Three' }] }];
  replies['/api/tasks/apply'] = { success: true, attempt_id: 4, questions };
  await open(ApplyGateScreen, { task: { id: 7 } });
  // Puts each touch at the same spot, as in a double tap, and tells the tap rule about it before
  // pressing. The 500 ms afterwards make the next tap a slow one. The time is read from the faked
  // clock, so it moves with `pass`.
  const tap = async (name: string) => {
    const touch = { x: 20, y: 20, at: performance.now() };
    beginTap({ ...touch, target: tappedButton });
    endTap(touch);
    await press(name);
    await pass(500);
  };
  await tap('Pay 20 💎 & start quiz');
  // This tap lands where the pay button was half a second ago, so it must not count as an answer.
  // The button stays enabled, and just the next tap answers the question and disables it.
  await tap('Three');
  expect(screen.getByRole('button', { name: 'Three' })).toBeEnabled();
  await tap('Three');
  expect(screen.getByRole('button', { name: 'Three' })).toBeDisabled();
});

// The balance is 0 in both cases, so an ordinary check of the price would disable the button. A
// member in the middle of the quiz is also told that they may have paid already. One who is in has
// nothing left to pay and gets no such note.
test.each([
  ['has begun the quiz', 'qualifying', 'Pay 20 💎 & start quiz'],
  ['is in already', 'active', 'View task'],
])('lets a member who %s continue without enough diamonds', async (_, state, name) => {
  replies['/api/tasks/gate-status'] = { diamond_balance: 0 };
  replies['/api/tasks/detail'] = { task: { id: 7, entry_fee: 0 }, already_joined: true };
  replies['/api/tasks/my-tasks'] = { tasks: [{ task_id: 7, state }] };
  await open(ApplyGateScreen, { task: { id: 7 } });
  expect(screen.getByRole('button', { name })).toBeEnabled();
  expect(screen.queryAllByText(/You may have paid already/)).toHaveLength(
    state === 'active' ? 0 : 1,
  );
});

test('shows no fee for a microtask if today’s fee has been paid', async () => {
  replies['/api/tasks/gate-status'] = { diamond_balance: 0 };
  // The cost of 2 is more than the balance of 0, but day_paid means that nothing is due. The
  // button must therefore name no price.
  replies['/api/tasks/detail'] = { task: { id: 7, application_cost: 2, day_paid: true } };
  replies['/api/tasks/my-tasks'] = { tasks: [] };
  await open(ApplyGateScreen, { task: { id: 7 } });
  expect(screen.getByText('Paid')).toBeOnTheScreen();
  expect(screen.queryByText(/charged when you start/)).toBeNull();
  expect(screen.getByRole('button', { name: 'Apply' })).toBeOnTheScreen();
});

test('shows the fee again after the server refused the answers', async () => {
  replies['/api/tasks/gate-status'] = { diamond_balance: 100 };
  replies['/api/tasks/detail'] = { task: { id: 7, application_cost: 50 } };
  const questions = [{ id: 1, text: 'Two and two?', options: [{ label: 'Four' }] }];
  // The quiz has a single question, so one answer completes it and the page hands it in during the
  // 800 ms below. The server then refuses.
  replies['/api/tasks/apply'] = { success: true, attempt_id: 4, questions };
  replies['/api/tasks/quiz-complete'] = { success: false, error: 'This task was closed.' };
  replies['/api/tasks/my-tasks'] = { tasks: [] };
  await open(ApplyGateScreen, { task: { id: 7 } });
  await press('Pay 50 💎 & start quiz');
  await press('Four');
  await pass(800);
  expect(alerts).toMatchObject([{ title: 'Quiz Not Counted' }]);
  // The attempt is over after a refusal, so a new one costs the fee again. The button has to name
  // the 50 diamonds, or the member would pay without knowing.
  expect(screen.getByRole('button', { name: 'Pay 50 💎 & start quiz' })).toBeOnTheScreen();
});
