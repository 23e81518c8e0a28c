/*
 * Exercises the application steps mostly through the rendered screen, by pressing buttons and
 * typing as a member would. Before each test, applyApi.get and applyApi.save become spies that
 * answer from storedApplication, which a test can replace to play the server's side. Results are
 * read from the arguments of save, from onNavigate and from the collected alerts. Time is faked,
 * so saving and checking only progress when a test advances the clock. A few tests put the real
 * calls back on top of fakeFetch, or call the answer helpers directly.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { fakeFetch } from '@/api/fakeFetch';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import * as media from '@/member-frame/kit/media';
import { onAlert } from '@/services/alert';
import { FileContent } from '@/utils/callBody';
import { Unconfirmed } from '@/utils/failure';
import { Refused } from '@/utils/reply';
import { answersOf, areHoursValid, payloadOf, withDefaultHours } from './answers';
import { applyApi, type MerchantApplication, type SaveResult } from './calls';
import MerchantApplySteps from './Steps';

/**
 * Jest moves jest.mock calls to the top of the file, and lets their factories use outer variables
 * only if the names start with "mock". Nothing empties this set between tests, so a uri added here
 * stays deleted for the tests that follow.
 */
const mockDeletedFiles = new Set<string>();
jest.mock('@/platform/callBody', () => ({
  readFileState: async (uri: string) => ({ exists: !mockDeletedFiles.has(uri), size: 9 }),
}));
jest.mock('@/platform/fileCopy', () => ({ dropCopy: jest.fn(async () => undefined) }));

const alerts: string[] = [];
const onNavigate = jest.fn();
/**
 * Advances the fake clock and lets pending promises settle inside act, so React has rendered the
 * outcome. With 0 it is enough to finish a mocked load.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * Waits a second after the press so that a mocked save and what follows it can finish. Tests that
 * need to act during a save fire the press themselves.
 */
const press = async (name: string | RegExp, role = 'button') => {
  fireEvent.press(screen.getByRole(role as 'button', { name }));
  await pass(1_000);
};

/**
 * A draft with nothing answered, which isEditable accepts. Tests override only the fields that
 * matter to them.
 */
const application = (changes: Partial<MerchantApplication> = {}): MerchantApplication => ({
  id: 1,
  ref: 'MA-1',
  state: 'draft',
  step: 1,
  merchantCode: '',
  merchantState: '',
  hasPublished: false,
  submittedAt: '',
  resubmittedAt: '',
  stepsDone: [],
  requests: [],
  values: {},
  ...changes,
});

let save: jest.SpiedFunction<typeof applyApi.save>;
let storedApplication: MerchantApplication;

beforeEach(() => {
  jest.useFakeTimers();
  // Empties the array in place, because the listener registered below keeps pushing to this same
  // one.
  alerts.length = 0;
  onNavigate.mockClear();
  storedApplication = application();
  // Reads storedApplication at the time of each call, so a test can change it between two loads.
  jest
    .spyOn(applyApi, 'get')
    .mockImplementation(async () => ({ application: storedApplication, categories: [] }));
  save = jest.spyOn(applyApi, 'save').mockImplementation(async () => resultWith());
});
afterEach(() => jest.restoreAllMocks());
// Registered once for the whole file. It only records the alert and chooses none of its buttons,
// so a question such as "Discard changes?" remains unanswered.
onAlert(({ title, message }) => alerts.push(`${title}: ${message}`));

/**
 * Without arguments, it is the reply to a save with nothing missing.
 */
const resultWith = (...missing: SaveResult['missing']): SaveResult => ({
  application: storedApplication,
  missing,
});

async function openStep(params: object) {
  render(<MerchantApplySteps params={{ ...params }} onNavigate={onNavigate} onBack={jest.fn()} />);
  await pass();
}

// The unreadable step opens step 1, as the save call at the end confirms.
test('shows what is missing next to its question, and stays on the step', async () => {
  await openStep({ step: 'nonsense' });
  // The first of two messages for the same question is the one to show. Step 1 has no question
  // called tax_zone, so that message has no place on the page and must come as an alert.
  save.mockResolvedValueOnce(
    resultWith(
      { field: 'business_phone', message: 'Enter a phone number.' },
      { field: 'business_phone', message: 'Another word.' },
      { field: 'tax_zone', message: 'Tell us your tax zone.' },
    ),
  );
  fireEvent.changeText(screen.getByLabelText('Business phone number *'), '0712');
  await press('Continue');
  screen.getByText('Enter a phone number.');
  expect(alerts).toEqual(['Something is missing: Tell us your tax zone.']);
  expect(onNavigate).not.toHaveBeenCalled();
  // The one-time reply is used up, so this save finds nothing missing and the member moves on.
  await press('Continue');
  expect(save).toHaveBeenLastCalledWith(1, { business_phone: '0712' }, true);
  expect(onNavigate.mock.calls).toEqual([['merchant-apply', { step: 2 }]]);
});

test('only asks to save a step again if the reply was lost', async () => {
  // Puts back the real save only. The step still loads from the mocked get, although fakeFetch has
  // no replies yet.
  save.mockRestore();
  const path = '/api/v1/community/merchant-application/save';
  fakeFetch({});
  await openStep({ step: 2 });
  await press('Continue');
  await press('Save and exit');
  const alert = 'Not saved: Connection lost. Check your internet and try again.';
  expect(alerts).toEqual([alert, alert]);
  // The reply has no list of missing fields, which counts as nothing missing.
  fakeFetch({ [path]: { result: { application: { state: 'draft' } } } });
  await press('Continue');
  expect(onNavigate.mock.calls).toEqual([['merchant-apply', { step: 3 }]]);
});

test('doesn’t say that there is no application if it could not be loaded', async () => {
  // Spying again returns the existing spy, so only the first load fails and "Try again" gets the
  // answer set in beforeEach.
  jest.spyOn(applyApi, 'get').mockRejectedValueOnce(new Error('Connection lost.'));
  await openStep({ step: 2 });
  expect(screen.queryByText('Start your application first.')).toBeNull();
  await press('Try again');
  expect(screen.getByRole('button', { name: 'Continue' })).toBeOnTheScreen();
});

// The first save sends both photos, but only the back is rejected. The front then counts as
// stored, and payloadOf leaves it out of the next save because it is still the same object.
test('uploads a photo once, unless the server rejects it', async () => {
  const photos = ['front', 'back'].map((name) => ({
    name: `${name}.jpg`,
    mimetype: 'image/jpeg',
    data: new FileContent(`file:${name}`),
  }));
  const pick = jest.spyOn(media, 'pickImage');
  // Queued in the order of the presses below: front, then back.
  for (const photo of photos) pick.mockResolvedValueOnce(photo);
  await openStep({ step: 5 });
  await press('Front of your ID: add');
  await press('Back of your ID: add');
  save.mockResolvedValueOnce(resultWith({ field: 'id_back', message: 'Too dark.' }));
  await press('Continue');
  expect(save.mock.calls[0]?.[1]).toEqual({ id_front: photos[0], id_back: photos[1] });
  await press(/I agree/, 'checkbox');
  await press('Save and exit');
  expect(save).toHaveBeenLastCalledWith(5, { id_back: photos[1], identity_consent: true }, false);
  expect(onNavigate.mock.calls).toEqual([['merchant-apply-intro']]);
});

// Step 8 leads to the delivery step only if fulfil_delivery is exactly true; the text "yes"
// doesn't count, so step 9 is skipped. A member who came from the list of changes returns there
// instead of going on to step 4.
test.each([
  [{ step: 8 }, { fulfil_delivery: true }, 'merchant-apply', { step: 9 }],
  [{ step: 8 }, { fulfil_delivery: 'yes' }, 'merchant-apply', { step: 10 }],
  [{ step: 3, fromChanges: true }, {}, 'merchant-apply-changes', undefined],
])('after %o with %o, opens %s %o', async (params, values, ...target) => {
  storedApplication = application({ values });
  await openStep(params);
  await press('Continue');
  // Drops the undefined parameters of the last row, because that call has a single argument.
  expect(onNavigate.mock.calls).toEqual([target.filter(Boolean)]);
});

test('uploads six photos of the shop together, in the order they were picked', async () => {
  const photos = Array.from({ length: 6 }, (_, index) => ({
    name: `${index}.jpg`,
    mimetype: 'image/jpeg',
    data: new FileContent(`file:${index}`),
  }));
  // The first pick returns nothing, as when the member cancels, so seven presses yield six photos.
  const pick = jest.spyOn(media, 'pickImage').mockResolvedValueOnce(undefined);
  for (const photo of photos) pick.mockResolvedValueOnce(photo);
  // The server only says that a cover exists and how many photos it has. These show in the labels,
  // but don't reduce the six new photos allowed and aren't sent back.
  storedApplication = application({ values: { has_cover: true, photo_count: 3 } });
  await openStep({ step: 7 });
  screen.getByText('Shop photos (3 saved)');
  screen.getByRole('button', { name: 'Cover photo *: added, tap to replace' });
  for (let picks = 0; picks < 7; picks++) await press('Add shop photo');
  expect(screen.queryByRole('button', { name: 'Add shop photo' })).toBeNull();
  await press('Continue');
  expect(save).toHaveBeenCalledWith(7, { photos }, true);
});

test('keeps the times of a closed day, and of the other days', async () => {
  // Only Monday is saved. The other days come from withDefaultHours, where Sunday is closed but
  // still has times to show once it is opened.
  const mon = { open: '07:00', close: '21:30', closed: true };
  storedApplication = application({ values: { hours: { mon } } });
  await openStep({ step: 8 });
  await press('Open on Mon');
  fireEvent.changeText(screen.getByLabelText('Mon closes'), '20:00');
  await press('Open on Sun');
  expect(screen.getByLabelText('Sun opens').props.value).toBe('08:00');
  await press('Continue');
  expect(save.mock.calls[0]?.[1]).toMatchObject({
    hours_json: {
      mon: { open: '07:00', close: '20:00', closed: false },
      tue: { open: '08:00', close: '19:00', closed: false },
      sun: { open: '08:00', close: '19:00', closed: false },
    },
  });
});

test('shows the usual delivery terms without sending them, but sends answers that are hidden now', async () => {
  // A minimum of 0 shows as an empty field, yet is sent as 0, because payloadOf leaves out
  // undefined and not other empty-looking answers.
  storedApplication = application({ values: { min_order: 0 } });
  await openStep({ step: 9 });
  const valueIn = (label: string) => screen.getByLabelText(label).props.value;
  expect(valueIn('Delivery distance (km) *')).toBe('5');
  expect(valueIn('Minimum order (KSh, optional)')).toBe('');
  // Only the digits are kept. Choosing a price by distance then hides this field, but its answer
  // must still be sent.
  fireEvent.changeText(screen.getByLabelText('Fee (KSh) *'), '150 bob');
  await press('Price by distance', 'radio');
  expect(screen.queryByLabelText('Fee (KSh) *')).toBeNull();
  fireEvent.changeText(screen.getByLabelText('Per km (KSh) *'), '30');
  await press('Continue');
  // The distance of 5 is absent: it was only a suggestion on the page, not an answer.
  expect(save.mock.calls[0]?.[1]).toEqual({
    delivery_fee: '150',
    delivery_fee_mode: 'distance',
    delivery_per_km: '30',
    min_order: 0,
  });
});

test('the review lists the unfinished steps, and opens them', async () => {
  // Steps 9 and 10 are both undone, but with no delivery chosen only step 10 needs attention. Step
  // 9 can be opened all the same.
  storedApplication = application({ stepsDone: [1, 2, 3, 4, 5, 6, 7, 8] });
  await openStep({ step: 11 });
  screen.getByText('Some steps still need attention. Tap one to finish it.');
  screen.getByRole('button', { name: 'Business operations: Complete. Edit' });
  await press('Payout setup: Needs attention. Edit');
  await press('Delivery setup: Not needed: you do not deliver. Edit');
  expect(onNavigate.mock.calls).toEqual([
    ['merchant-apply', { step: 10 }],
    ['merchant-apply', { step: 9 }],
  ]);
});

test('doesn’t replace newer answers with those from an earlier “Save and exit”', async () => {
  // Both renders share this object, so the second one is the same place in the history, where
  // unsaved answers could be restored.
  const step = {};
  const page = () => (
    <HistoryStep value={step}>
      <MerchantApplySteps params={{ step: 10 }} onNavigate={onNavigate} onBack={jest.fn()} />
    </HistoryStep>
  );
  const { unmount } = render(page());
  await pass();
  fireEvent.changeText(screen.getByLabelText('M-Pesa number *'), '0712 000 001');
  await press('Save and exit');
  unmount();
  // Plays a newer answer saved elsewhere. What was typed before the successful save must not cover
  // it.
  storedApplication = application({ values: { payout_phone: '0712 000 002' } });
  render(page());
  await pass();
  expect(screen.getByLabelText('M-Pesa number *').props.value).toBe('0712 000 002');
});

test.each(['Continue to review', 'Save and exit'])(
  'after “%s”, stays on the step until a correction is saved too',
  async (saveButton) => {
    const values = { payout_phone: '0712 000 001' };
    storedApplication = application({ values });
    await openStep({ step: 10 });
    const type = (phone: string) =>
      fireEvent.changeText(screen.getByLabelText('M-Pesa number *'), phone);
    type('0712 000 002');
    // Fired without waiting, so that the next line types while the save is still under way.
    fireEvent.press(screen.getByRole('button', { name: saveButton }));
    // Goes back to the number that was loaded. It is still a change, because the save under way
    // carries the number ending in 002; comparing with the loaded answers alone would miss it.
    type(values.payout_phone);
    await pass(1_000);
    expect(onNavigate).not.toHaveBeenCalled();
    // The correction isn't saved yet, so leaving has to ask first.
    await press('Go back');
    expect(alerts).toEqual(['Discard changes?: What you entered will be lost.']);
    await press(saveButton);
    expect(save.mock.lastCall?.[1]).toEqual(values);
    expect(onNavigate).toHaveBeenCalledTimes(1);
  },
);

test('removes all photos that the phone has deleted when the member comes back', async () => {
  const step = {};
  const page = () => (
    <HistoryStep value={step}>
      <MerchantApplySteps params={{ step: 7 }} onNavigate={onNavigate} onBack={jest.fn()} />
    </HistoryStep>
  );
  const pick = jest.spyOn(media, 'pickImage');
  for (const name of ['a', 'b', 'c']) {
    const data = new FileContent(`file:${name}`);
    pick.mockResolvedValueOnce({ name: `${name}.jpg`, mimetype: 'image/jpeg', data });
  }
  const { unmount } = render(page());
  await pass();
  for (let picks = 0; picks < 3; picks++) await press('Add shop photo');
  unmount();
  // The two deleted files are neighbours, since removing by index one at a time could skip the
  // second. Only "c" survives and becomes photo 1.
  mockDeletedFiles.add('file:a').add('file:b');
  render(page());
  await pass();
  screen.getByLabelText('Shop photo 1');
  expect(screen.queryByLabelText('Shop photo 2')).toBeNull();
});

// Step 4 is private, so its answers live no longer than the step and leaving asks first. Step 2
// keeps a draft, so leaving is silent and the text is there on return.
test.each([
  [4, 'legal_name', 'Full legal name *', ['Discard changes?: What you entered will be lost.']],
  [2, 'name', 'Business name *', []],
])(
  'step %p asks before the member leaves, or keeps what they typed',
  async (step, field, label, expected) => {
    // Each call makes a new history object, so the second render isn't a return to the same place.
    // Only a draft that outlives the step can fill the field.
    const page = () => (
      <HistoryStep value={{}}>
        <MerchantApplySteps params={{ step }} onNavigate={onNavigate} onBack={jest.fn()} />
      </HistoryStep>
    );
    const { unmount } = render(page());
    await pass();
    // Nothing is typed yet, so this press must not ask anything; the expected list has room for
    // one alert at most.
    await press('Go back');
    fireEvent.changeText(screen.getByLabelText(label), 'Juma');
    // A reported problem leaves the answer unfinished, so it must still count as a change when the
    // member goes back.
    save.mockResolvedValueOnce(resultWith({ field, message: 'Too short.' }));
    await press('Continue');
    await press('Go back');
    expect(alerts).toEqual(expected);
    unmount();
    render(page());
    await pass();
    expect(screen.getByLabelText(label).props.value || '').toBe(expected.length > 0 ? '' : 'Juma');
  },
);

test('doesn’t send invalid hours, not even with “Save and exit”', async () => {
  // "8:00" lacks the leading zero that a valid time needs.
  storedApplication = application({ values: { hours: { mon: { open: '8:00', close: '19:00' } } } });
  await openStep({ step: 8 });
  await press('Continue');
  await press('Save and exit');
  expect(alerts).toHaveLength(2);
  expect(save).not.toHaveBeenCalled();
});

test('checks whether the application arrived if the reply was lost', async () => {
  // The application reaches the server and only the reply is lost. The screen must find this out
  // by loading it again, not by submitting twice.
  const submit = jest.spyOn(applyApi, 'submit').mockImplementation(async () => {
    storedApplication = application({
      state: 'pending_review',
      resubmittedAt: '2026-03-05 10:00:00',
    });
    throw new Unconfirmed('Connection lost.');
  });
  await openStep({ step: 11 });
  await press('Submit application');
  // Leaves time for the check that follows a lost reply.
  await pass(4_000);
  expect(submit).toHaveBeenCalledTimes(1);
  expect(onNavigate.mock.calls).toEqual([['merchant-application-status', { just: 'updated' }]]);
});

test('finds out on the next press that the application arrived', async () => {
  const submit = jest.spyOn(applyApi, 'submit').mockRejectedValue(new Unconfirmed('Lost.'));
  await openStep({ step: 11 });
  // Replaced only after the step has opened, because the form couldn't load otherwise. Now neither
  // the submission nor the check gets an answer.
  const get = jest.mocked(applyApi.get).mockRejectedValue(new Unconfirmed('Lost.'));
  await press('Submit application');
  await pass(4_000);
  expect(alerts).toEqual([
    expect.stringContaining('can’t tell yet whether your application was submitted'),
  ]);
  const submittedApplication = application({ state: 'pending_review' });
  get.mockResolvedValue({ application: submittedApplication, categories: [] });
  // An application under review refuses further saves. That error must lead to the status page,
  // not to an alert, and submit must not run again. With no resubmittedAt, the page is told
  // "submitted" and not "updated".
  save.mockRejectedValue(new Error('Your application is with our team.'));
  await press('Submit application');
  expect(submit).toHaveBeenCalledTimes(1);
  expect(onNavigate.mock.calls).toEqual([['merchant-application-status', { just: 'submitted' }]]);
});

test('an application under review can’t be submitted again', async () => {
  storedApplication = application({ state: 'pending_review' });
  await openStep({ step: 11 });
  expect(screen.queryByRole('button', { name: 'Submit application' })).toBeNull();
  await press('Application status');
  expect(onNavigate.mock.calls).toEqual([['merchant-application-status']]);
});

test('shows why a submission was refused, and reloads the application', async () => {
  // Refused is a definite no, unlike Unconfirmed, so its reason can be shown at once.
  jest.spyOn(applyApi, 'submit').mockRejectedValue(new Refused('', 'Finish step 4 first.'));
  await openStep({ step: 11 });
  await press('Submit application');
  expect(save).toHaveBeenCalledWith(11, { declaration: false });
  expect(alerts).toEqual(['Not submitted: Finish step 4 first.']);
  // One load on opening and one after the refusal.
  expect(applyApi.get).toHaveBeenCalledTimes(2);
});

test('without an application, the member can only start one', async () => {
  // Steps then never reaches StepForm, so there is no footer to save from.
  jest.mocked(applyApi.get).mockResolvedValue({ application: undefined, categories: [] });
  await openStep({ step: 4 });
  expect(screen.queryByRole('button', { name: 'Save and exit' })).toBeNull();
  await press('Start');
  expect(onNavigate).toHaveBeenCalledWith('merchant-apply-intro');
});

describe('what is sent', () => {
  it('leaves out unanswered questions, and whatever the server has saved for a file', () => {
    // The saved id_front is dropped because file questions start without an answer. False is an
    // answer and is sent, while name belongs to step 2 and is ignored here.
    const values = { id_front: 'kept', identity_consent: false, name: 'Duka' };
    expect(payloadOf(answersOf(5, values), {})).toEqual({ identity_consent: false });
  });

  it('always includes the hours of all seven days', () => {
    const usual = { open: '08:00', close: '19:00' };
    // Hours are handled before the check for undefined, so they are sent even when nothing was
    // answered.
    const { hours_json } = payloadOf(answersOf(8, {}), {});
    expect(hours_json).toMatchObject({
      mon: { ...usual, closed: false },
      sat: { ...usual, closed: false },
      sun: { ...usual, closed: true },
    });
  });
});

// Times need two digits for the hour and must lie within the day, but a closed day passes whatever
// its times are.
test.each([
  ['08:00', false, true],
  ['8:00', false, false],
  ['24:00', false, false],
  ['24:00', true, true],
])('opening at %s (closed: %s) is valid: %s', (open, isClosed, isValid) => {
  expect(
    areHoursValid({
      ...withDefaultHours(undefined),
      mon: { open, close: '19:00', closed: isClosed },
    }),
  ).toBe(isValid);
});

test('shows the server’s reason for a refusal, or a general one, and treats an empty reply as a failure', async () => {
  // Brings back the real applyApi.get, so that the handling of replies is tested too.
  jest.restoreAllMocks();
  const path = '/api/v1/community/merchant-application';
  fakeFetch({ [path]: { result: { error: 'closed' } } });
  await expect(applyApi.get()).rejects.toMatchObject({
    message: 'That could not be saved.',
    code: 'closed',
  });
  // An empty reply proves nothing about the application, so it must fail instead of passing for a
  // member who hasn't applied.
  fakeFetch({ [path]: { result: null } });
  await expect(applyApi.get()).rejects.toThrow('Check your connection and try again.');
  fakeFetch({ [path]: { result: { application: { state: 'draft' } } } });
  expect(await applyApi.get()).toMatchObject({
    application: { stepsDone: [], requests: [], values: {} },
    categories: [],
  });
});
