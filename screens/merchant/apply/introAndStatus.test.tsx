/*
 * Renders the intro, status and change request pages of a merchant application against a stubbed
 * API, and checks what they show and where their buttons lead. A test first sets the stored
 * application with serve, then renders a page and calls pass, so that the mocked replies settle
 * before it looks for anything. Navigation is judged by the exact calls of one shared onNavigate
 * mock. Timers are fake, so time moves on only through pass and press.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { staffInvites, toMerchant, WorkspaceError, workspaceApi } from '@/screens/merchant/calls';
import { collectAlerts } from '@/services/testing/alerts';
import { Unconfirmed } from '@/utils/failure';
import MerchantApplyChanges from './Changes';
import { applyApi, type MerchantApplication } from './calls';
import MerchantApplyIntro from './Intro';
import MerchantApplicationStatus from './Status';
import { DOCUMENTS } from './steps/Documents';

const alerts = collectAlerts();
const onNavigate = jest.fn();
const pageProps = { onNavigate, onBack: jest.fn() };
/**
 * Runs due timers and pending promises inside act, so that React has applied the resulting updates
 * before the next assertion. The default of 0 ms just settles replies that are already due.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * Fails if no button, or more than one, has this name. The second that passes afterwards lets the
 * handler's promises and short timers finish, so the caller can assert at once.
 */
const press = async (name: string | RegExp) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass(1_000);
};

const SENT_AT = '2026-03-05 10:00:00';
/**
 * By default the application has been sent and awaits review. The changes are spread last and
 * replace whole fields, so passing values would drop the default name, not merge with it.
 */
const application = (changes: Partial<MerchantApplication> = {}): MerchantApplication => ({
  id: 1,
  ref: 'MA-1',
  state: 'pending_review',
  step: 11,
  merchantCode: 'M00021',
  merchantState: '',
  submittedAt: SENT_AT,
  resubmittedAt: '',
  stepsDone: [],
  requests: [],
  hasPublished: false,
  values: { name: 'Duka la Wanjikũ' },
  ...changes,
});

/**
 * Undefined stands for a member without an application. A second call within a test replaces the
 * first answer, which the test of the lost reply uses to change the stored state midway.
 */
const serve = (stored: MerchantApplication | undefined) =>
  jest.spyOn(applyApi, 'get').mockResolvedValue({ application: stored, categories: [] });

// The default member has no shop and no invitations; a test that needs one replaces that stub
// later. The calls of onNavigate must be cleared, or the exact comparisons would also see those of
// earlier tests.
beforeEach(() => {
  jest.useFakeTimers();
  onNavigate.mockClear();
  jest.spyOn(workspaceApi, 'dashboard').mockRejectedValue(new WorkspaceError('not_merchant', ''));
  jest.spyOn(staffInvites, 'list').mockResolvedValue([]);
});
afterEach(() => jest.restoreAllMocks());

describe('the intro', () => {
  // The entries after the button's name are the full argument list expected for onNavigate, so
  // rows with four entries also check that no params are passed. Step 0 is the lower edge and has
  // to open step 1.
  test.each([
    ['draft', 4, 'Resume application (step 4 of 11)', 'merchant-apply', { step: 4 }],
    ['draft', 0, /^Resume application/, 'merchant-apply', { step: 1 }],
    ['changes', 11, 'Answer the reviewer', 'merchant-apply-changes'],
    ['approved', 11, 'Go to your store', 'merchant-dashboard'],
    ['on_hold', 11, 'View application status', 'merchant-application-status'],
  ])(
    'continues an application in the state %s at step %i',
    async (state, step, button, ...target) => {
      serve(application({ state, step }));
      render(<MerchantApplyIntro {...pageProps} />);
      await pass();
      await press(button);
      expect(onNavigate.mock.calls).toEqual([target]);
    },
  );

  it('lists every document that the application requires', async () => {
    serve(undefined);
    render(<MerchantApplyIntro {...pageProps} />);
    await pass();
    for (const [, label] of DOCUMENTS) {
      // Only labels ending in " *" count as required: "County business permit *" yields "County
      // business permit", while a label ending in "(optional)" is skipped. getByText throws if
      // nothing matches, so it is the assertion.
      const requiredLabel = /^(.+) \*$/.exec(label)?.[1];
      if (requiredLabel) screen.getByText(new RegExp(requiredLabel, 'i'));
    }
  });

  it('starts an application, also after a refusal', async () => {
    serve(undefined);
    const start = jest.spyOn(applyApi, 'start');
    start.mockRejectedValueOnce(new Error('Not in your country yet.'));
    start.mockResolvedValueOnce({ application: application(), categories: [] });
    render(<MerchantApplyIntro {...pageProps} />);
    // Until the reply arrives, the page cannot know whether an application exists, so it must not
    // offer to start one.
    expect(screen.queryByRole('button', { name: 'Start application' })).toBeNull();
    await pass();
    await press('Start application');
    expect(alerts).toMatchObject([
      { title: 'Could not start', message: 'Not in your country yet.' },
    ]);
    expect(onNavigate).not.toHaveBeenCalled();
    await press('Start application');
    // The mocked reply holds step 11, the default of application, yet a newly started application
    // has to open at step 1.
    expect(onNavigate.mock.calls).toEqual([['merchant-apply', { step: 1 }]]);
  });
});

it('leads members of a shop’s team to that shop', async () => {
  serve(undefined);
  const shop = { name: 'Mama Zawadi Kitchen', role: 'staff', today: {}, week: {} };
  // Spying on the same method again returns the existing spy, so this replaces the rejection set
  // in beforeEach.
  jest.spyOn(workspaceApi, 'dashboard').mockResolvedValue(toMerchant(shop));
  render(<MerchantApplyIntro {...pageProps} />);
  await pass();
  await press(/^Go to your store/);
  expect(onNavigate.mock.calls).toEqual([['merchant-dashboard']]);
});

it('leads to an invitation without its notification', async () => {
  serve(undefined);
  const invite = { id: 7, merchant: 'Mama Zawadi Kitchen', category: '', invitedBy: '' };
  jest.spyOn(staffInvites, 'list').mockResolvedValue([invite]);
  render(<MerchantApplyIntro {...pageProps} />);
  await pass();
  await press(/^Shop invitation/);
  expect(onNavigate.mock.calls).toEqual([['merchant-staff-invite']]);
});

describe('the status', () => {
  const LATER = '2026-03-09 10:00:00';
  // A row holds the changes to the default application, the just param and a text to find. With a
  // resubmission date stored, "submitted" still gives "Application received", so just outranks the
  // date, which decides only when just is empty. The patterns leave the clock time open and pin
  // down the day and the layout.
  test.each([
    [undefined, '', 'You have not applied yet.'],
    [{ state: 'draft', step: 3 }, '', /not submitted yet \(step 3 of 11\)/],
    [{ state: 'approved' }, 'updated', 'Merchant ID M00021'],
    [{}, 'submitted', 'Thanks. We have received the application for Duka la Wanjikũ.'],
    [{ resubmittedAt: LATER }, 'submitted', 'Application received'],
    [{ resubmittedAt: LATER }, 'updated', 'Updates submitted'],
    [{ resubmittedAt: LATER }, '', 'Updates received'],
    [{}, '', /^Submitted 5 Mar · \d\d:\d\d$/],
    [{ resubmittedAt: LATER }, '', /^Submitted 5 Mar · \d\d:\d\d · updated 9 Mar · \d\d:\d\d$/],
  ])('for %o, just %p, says %s', async (changes, just, text) => {
    // Undefined changes stay undefined, so the first row is served no application instead of the
    // default one.
    serve(changes && application(changes));
    render(<MerchantApplicationStatus params={{ just }} {...pageProps} />);
    await pass();
    screen.getByText(text);
  });

  // The full stop belongs to the check: "1 things." would not match the first pattern.
  test.each([
    [1, /about 1 thing\./],
    [3, /about 3 things\./],
  ])('counts %i requests', async (count, text) => {
    const request = { step: 3, reason: 'Location wrong', note: undefined };
    serve(application({ state: 'changes', requests: Array(count).fill(request) }));
    render(<MerchantApplicationStatus params={{}} {...pageProps} />);
    await pass();
    screen.getByText(text);
  });
});

describe('the requests', () => {
  const requests = [
    { step: 3, reason: 'Location wrong', note: 'Which building?' },
    { step: undefined, reason: 'Call us', note: undefined },
  ];

  it('open the step where the member can fix them', async () => {
    serve(application({ state: 'changes', requests }));
    render(<MerchantApplyChanges {...pageProps} />);
    await pass();
    // The button's name joins the reason, the note and the target step. The second request has
    // neither note nor step, so its name skips the note and points to Review.
    await press('Location wrong, Which building?, Fix in: Business location');
    await press('Call us, Fix in: Review');
    expect(onNavigate.mock.calls).toEqual([
      ['merchant-apply', { step: 3, fromChanges: true }],
      ['merchant-apply', { step: undefined, fromChanges: true }],
    ]);
  });

  it('are answered only once if the reply is lost', async () => {
    serve(application({ state: 'changes', requests }));
    // Stores the resubmission before it throws, like a request that arrived while its reply was
    // lost. The page has to learn from applyApi.get that the updates were received, and must not
    // send them again.
    const submit = jest.spyOn(applyApi, 'submit').mockImplementation(async () => {
      serve(application({ resubmittedAt: SENT_AT }));
      throw new Unconfirmed('Connection lost.');
    });
    render(<MerchantApplyChanges {...pageProps} />);
    await pass();
    await press('Submit updates');
    await pass(4_000);
    expect(submit).toHaveBeenCalledTimes(1);
    expect(onNavigate.mock.calls).toEqual([['merchant-application-status', { just: 'updated' }]]);
  });

  it('disappear once the application is under review', async () => {
    // The requests are still in the data, but the state is pending_review, so the state has to
    // decide what is shown.
    serve(application({ requests }));
    render(<MerchantApplyChanges {...pageProps} />);
    await pass();
    screen.getByText('Nothing is waiting for you.');
    expect(screen.queryByRole('button', { name: 'Submit updates' })).toBeNull();
  });
});
