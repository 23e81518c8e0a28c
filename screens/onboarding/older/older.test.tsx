/*
 * Tests the code screen, the email step and the review with the server calls replaced by spies.
 * Each test sets the replies it needs, drives the rendered screen by its visible texts and labels,
 * and then checks both the calls and what is shown. Time is faked, so the countdown moves only
 * when a test advances it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { auth } from '@/services/auth';
import { OnboardingEmailScreen } from './EmailStep';
import { OnboardingReviewScreen } from './Review';
import { completenessOf, reviewRows } from './reviewRows';
import { OTPVerifyScreen } from './VerifyCode';

const verify = jest.spyOn(api, 'verifyOtp');
const send = jest.spyOn(api, 'sendOtp');
const credentials = jest.spyOn(api, 'setCredentials');
const profile = jest.spyOn(api, 'getMyProfile');
const refresh = jest.spyOn(auth, 'refresh');

// The order matters: the reset also wipes prepared results, so `refresh` gets its result
// afterwards. Without one, signing up would depend on what the bare spy returns.
beforeEach(() => {
  jest.resetAllMocks();
  jest.useFakeTimers();
  refresh.mockResolvedValue(undefined as never);
});

/**
 * The async `act` lets the promises started by the press settle, so the next line can already
 * check their outcome.
 */
const press = (name: string) => act(async () => fireEvent.press(screen.getByText(name)));
const box = (position: number) => screen.getByLabelText(`Digit ${position} of 6`);
/**
 * Joins the values of all six boxes, so an empty string means that every box is empty.
 */
const code = () => [1, 2, 3, 4, 5, 6].map((position) => box(position).props.value).join('');

/**
 * Fills one box per character and waits after each, so that the next change starts from the
 * updated digits.
 */
async function typeCode(typed: string) {
  for (const [index, digit] of [...typed].entries()) {
    await act(async () => fireEvent.changeText(box(index + 1), digit));
  }
}

describe('the six boxes', () => {
  const onVerified = jest.fn();
  const open = (createAccount?: boolean) =>
    render(
      <OTPVerifyScreen
        phone="254712345678"
        createAccount={createAccount}
        onVerified={onVerified}
        onBack={jest.fn()}
      />,
    );

  it('send the code after the last digit, and continue if it is right', async () => {
    verify.mockResolvedValue({ success: true, uid: 7 });
    open();
    // Five characters fill five boxes, so the button reports an incomplete code. The Arabic digit
    // in the third box counts as a 3: adding a 6 in the last box sends "123456" without another
    // press.
    await typeCode('12٣45');
    await press('Verify & continue');
    screen.getByText('Enter the 6-digit code');
    expect(verify).not.toHaveBeenCalled();
    await act(async () => fireEvent.changeText(box(6), '6'));
    // `open()` passes no `createAccount`, so this also covers its default of true.
    expect(verify).toHaveBeenCalledWith('254712345678', '123456', true);
    expect(onVerified).toHaveBeenCalledWith({ success: true, uid: 7 });
  });

  // The three paths through `verifyCode` that end in an error: the fallback text, the server's own
  // text, and a reply that is neither a refusal nor an acceptance.
  it.each([
    ['a refusal without a reason', { success: false }, 'That code was not right. Try again.'],
    ['a refusal with a reason', { error: 'That code is too old.' }, 'That code is too old.'],
    ['an empty reply', {}, /could not reach the server/],
  ])('are empty after %s', async (_, reply, words) => {
    verify.mockResolvedValue(reply);
    open();
    await typeCode('123456');
    screen.getByText(words);
    expect(code()).toBe('');
    expect(onVerified).not.toHaveBeenCalled();
  });

  it('delete the digit before an empty box', async () => {
    open();
    await typeCode('12');
    // Backspace in the empty third box removes the 2 from the second, which leaves "1".
    await act(async () => fireEvent(box(3), 'keyPress', { nativeEvent: { key: 'Backspace' } }));
    expect(code()).toBe('1');
  });

  it('can ask for another code of the same kind after half a minute', async () => {
    send.mockResolvedValue({ success: true });
    open(false);
    screen.getByText(/Resend in 0:30/);
    // 30 seconds less 21 leaves 9, written with two digits. Another 9 bring it to zero, and the
    // label turns into the link that is pressed next.
    await act(async () => jest.advanceTimersByTime(21_000));
    screen.getByText(/Resend in 0:09/);
    await act(async () => jest.advanceTimersByTime(9_000));
    await press('Resend SMS');
    expect(send).toHaveBeenCalledWith('254712345678', 'login');
    // The press has started a new wait of the full length.
    screen.getByText(/Resend in 0:30/);
  });
});

it('stays on the email step only after a refusal', async () => {
  const onNext = jest.fn();
  render(<OnboardingEmailScreen onNext={onNext} />);
  fireEvent.changeText(screen.getByLabelText('Email address'), ' abc ');
  credentials.mockResolvedValueOnce({ success: false, error: 'Another account uses it.' });
  await press('Continue');
  // The spaces around " abc " are gone before the call.
  expect(credentials).toHaveBeenCalledWith('abc', '', 0);
  expect(onNext).not.toHaveBeenCalled();
  await act(async () => jest.advanceTimersByTime(1_000));
  // A request that fails outright, unlike a refusal, doesn't hold the member back: `onNext` is
  // called.
  credentials.mockRejectedValueOnce(new Error('Network request failed'));
  await press('Continue');
  expect(onNext).toHaveBeenCalledTimes(1);
});

describe('the review', () => {
  it('lists what the member has entered, and counts what is missing', () => {
    const rows = reviewRows({
      first_name: 'Amina',
      login: 'amina@example.com',
      user_gender: 'female',
      social_instagram: '@amina',
      social_x: '@aminax',
      user_segment: 'skilled_working',
      top_skills: [],
      city: 'Nakuru',
    });
    expect(rows.map(({ label, value }) => `${label}: ${value}`)).toEqual([
      'Name: Amina',
      'Email: amina@example.com',
      'Gender: Female',
      'Socials: IG: @amina, X: @aminax',
      'Skill level: Skilled Working',
      'Top skills: ',
      'Location: Nakuru',
    ]);
    // Six of the seven rows have a value: 6 / 7 is 85.7 percent, rounded to 86. The empty list of
    // skills keeps its row but counts as missing.
    expect(completenessOf(rows)).toBe(86);
    expect(reviewRows({})).toMatchObject([{ label: 'Profile', value: 'Complete' }]);
  });

  it('doesn’t call a profile complete that could not be loaded', async () => {
    profile.mockResolvedValueOnce({ success: false } as never);
    render(<OnboardingReviewScreen onNext={jest.fn()} onBack={jest.fn()} onNavigate={jest.fn()} />);
    // Lets the first load finish before the screen is checked.
    await act(async () => {});
    expect(screen.queryByText('100%')).toBeNull();
    profile.mockResolvedValueOnce({ phone: '254712345678' } as never);
    await press('Try again');
    screen.getByText('100%');
    // There is no step that changes the number.
    expect(screen.queryByLabelText('Edit phone')).toBeNull();
  });
});
