/*
 * Renders the sign-in page with its network calls spied on, and drives it through labels and
 * button titles as a visitor would. A Map stands in for the phone's storage and outlives each
 * render. So a second render without an unmount plays an app that was closed and started again,
 * while an unmount plays a visitor who leaves the page. Before each test the stored code request
 * is forgotten, the spies are reset and the auth store is left without a member. A test then sets
 * the replies it needs before it presses a button.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import * as places from '@/member-frame/kit/forms/showField';
import { openAddress } from '@/platform/outside';
import { storage } from '@/platform/storage';
import { auth, authStore } from '@/services/auth';
import type { Reply } from '@/utils/reply';
import V1Auth from './Auth';
import { forgetCodeRequest } from './auth/codeRequest';

// Jest runs these calls before the imports. The factory for storage therefore can't use the Map
// below, and returns an empty object that gets its functions later.
jest.mock('@/platform/authBrowser', () => ({}));
jest.mock('@/platform/outside', () => ({ openAddress: jest.fn() }));
jest.mock('@/platform/random', () => ({}));
jest.mock('@/platform/storage', () => ({ storage: {} }));

const stored = new Map<string, string>();
// The mocked module hands the same object to the page's own modules, so they read and write this
// Map too. An absent key reads as null.
storage.get = async (key) => stored.get(key) ?? null;
storage.set = async (key, value) => void stored.set(key, value);
storage.remove = async (key) => void stored.delete(key);

const UNREACHABLE = 'We could not reach the server. Check your connection and try again.';

const sendOtp = jest.spyOn(api, 'sendOtp');
const verifyOtp = jest.spyOn(api, 'verifyOtp');
const refresh = jest.spyOn(auth, 'refresh');

beforeEach(async () => {
  // The Map is shared by the tests. A request left over from one of them would open the next page
  // at the code step.
  await forgetCodeRequest();
  for (const mock of [sendOtp, verifyOtp, refresh]) mock.mockReset();
  authStore.set({ user: undefined, loading: false });
});

/**
 * The lookup throws unless exactly one field has the label, so typing also proves that the field
 * is on the page.
 */
const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);
/**
 * The async act lets replies that are already resolved reach the page before the next line runs. A
 * pending reply stays pending.
 */
const press = async (title: string) => {
  await act(async () => fireEvent.press(screen.getByText(title)));
};
/** Closes the app without unmounting its page, and starts it again. */
const reopen = async (initialTab: 'signup' | 'login') => {
  render(<V1Auth initialTab={initialTab} />);
  // Gives the page time to read the stored request and show it. From here on, screen looks at the
  // new page, not at the one still mounted.
  await act(async () => {});
};

async function askForCode(phone = '0712 345 678') {
  await reopen('login');
  type('Phone number', phone);
  await press('Send me a code');
}

it('opens the terms and the privacy policy', async () => {
  render(<V1Auth />);
  await press('Terms of Service');
  await press('Privacy Policy');
  // Only the paths are compared, so the origin of the site doesn't matter here.
  const pages = jest.mocked(openAddress).mock.calls.map(([address]) => new URL(address).pathname);
  expect(pages).toEqual(['/terms', '/privacy']);
});

describe('a sign-up by email', () => {
  const sendCode = jest.spyOn(api, 'emailSendCode');
  const verify = jest.spyOn(api, 'emailVerify');
  const login = jest.spyOn(auth, 'login');
  const PASSWORD = 'safari 2026';
  const REFUSED = { success: false, error: 'That code no longer works.' };
  const check = () => press('Verify and create account');

  /** Each test uses another address. */
  let address = 'wanjiku@example.com';

  beforeEach(async () => {
    // Puts one more letter in front each time, so the first test has one extra "a" and the second
    // has two.
    address = `a${address}`;
    for (const mock of [verify, login]) mock.mockReset();
    sendCode.mockReset().mockResolvedValue({ success: true });
    render(<V1Auth initialTab="signup" />);
    await press('Use email and password instead');
    type('Your name', 'Wanjiku');
    type('Email', address);
    type('Password', PASSWORD);
    await press('Send me a code');
  });

  it('continues after the phone has closed the app, and asks for the password again', async () => {
    expect([...stored.values()].join()).toContain(address);
    // The stored values are joined into one text, so the password is looked for under whatever key
    // it might be.
    expect([...stored.values()].join()).not.toContain(PASSWORD);
    // The visitor may choose "Log in" now, because they think that they already have an account.
    await reopen('login');
    screen.getByText(`We sent a 6-digit code to ${address}.`);
    // The stored sign-up wins over the login tab that was asked for: the name field exists and is
    // filled in again.
    expect(screen.getByLabelText('Your name').props.value).toBe('Wanjiku');
    type('Verification code', '123456');
    await check();
    screen.getByText('Choose a password of at least 8 characters.');
    // The password was not stored, so the field is empty now and the page stops before it asks the
    // server.
    expect(verify).not.toHaveBeenCalled();
    type('Password', PASSWORD);
    // The code was used up just before the app was closed.
    verify.mockResolvedValue(REFUSED);
    await check();
    const more = { password: PASSWORD, name: 'Wanjiku', purpose: 'signup' };
    expect(verify).toHaveBeenCalledWith(address, '123456', more);
    // After a restart the page can't know whether the code had already created the account. A
    // refusal therefore leads to a login attempt with the typed password.
    expect(login).toHaveBeenCalledWith(address, PASSWORD);
  });

  it('logs in if the reply was lost after the code was used up', async () => {
    type('Verification code', '123456');
    // The four checks get a refusal, a lost connection, and then two more refusals. The login that
    // follows the third check fails and the one after the fourth works.
    verify.mockResolvedValueOnce(REFUSED).mockRejectedValueOnce(new Error('Connection lost.'));
    verify.mockResolvedValue(REFUSED);
    login.mockRejectedValueOnce(new Error('Wrong password.')).mockResolvedValue({} as never);
    await check();
    screen.getByText(REFUSED.error);
    await check();
    screen.getByText('Connection lost.');
    // Neither a plain refusal nor a lost reply leads to a login by itself. It takes a refusal that
    // follows a lost reply.
    expect(login).not.toHaveBeenCalled();
    await check();
    // When the login attempt fails, the visitor reads the refusal of the code, not "Wrong
    // password."
    screen.getByText(REFUSED.error);
    await check();
    expect(login).toHaveBeenLastCalledWith(address, PASSWORD);
    expect(screen.queryByText(REFUSED.error)).toBeNull();
  });
});

it('doesn’t move the cursor while the visitor corrects the password after a refusal', async () => {
  jest.spyOn(api, 'emailSendCode').mockResolvedValue({ success: true });
  jest.spyOn(api, 'emailVerify').mockResolvedValue({ success: false, error: 'Too simple.' });
  // The namespace import is needed because the spy replaces the export itself, which the page's
  // modules look up when they call it.
  const show = jest.spyOn(places, 'showField');
  render(<V1Auth initialTab="signup" />);
  await press('Use email and password instead');
  type('Email', 'jane@example.com');
  type('Password', '12345678');
  await press('Send me a code');
  expect(show).toHaveBeenCalledTimes(1);
  type('Verification code', '123456');
  await press('Verify and create account');
  expect(show).toHaveBeenCalledTimes(2);
  type('Password', '1');
  // "1" is far below the 8 characters that the page asks for, yet typing it must not bring a third
  // call.
  expect(show).toHaveBeenCalledTimes(2);
});

describe('the phone number', () => {
  // Spaces, dashes, brackets, a plus sign, the country code and a leading 0 must make no
  // difference: each spelling ends as 254 followed by 712345678.
  it.each(['0712 345 678', '+254712345678', '712-345-678', '254712345678', '+254 (0)712 345678'])(
    'can be typed as %s',
    async (typed) => {
      sendOtp.mockResolvedValue({ success: true });
      await askForCode(typed);
      expect(sendOtp).toHaveBeenCalledWith('254712345678', 'login');
      screen.getByText('We sent a 6-digit code to +254 712345678.');
    },
  );

  // The first has eight digits. The second has ten once its leading 0 is dropped.
  it.each(['71234567', '0712 345 6789'])('needs nine digits, unlike %s', async (typed) => {
    await askForCode(typed);
    expect(sendOtp).not.toHaveBeenCalled();
    screen.getByText('Enter your phone number, for example 712 345 678.');
  });
});

describe('the reply to a request for a code', () => {
  // A message wins over an error, and an error that is a sentence is shown as it stands. A bare
  // code such as no_account becomes words, and rate_limit_exceeded has a sentence of its own. No
  // reply at all counts as an unreachable server, but an empty object counts as success because it
  // reports no failure.
  it.each([
    [{ success: false }, 'We could not send the code. Try again.'],
    [{ error: 'That number is blocked.' }, 'That number is blocked.'],
    [{ success: false, error: 'no_account' }, 'No account.'],
    [
      { success: false, error: 'rate_limit_exceeded' },
      'Too many attempts. Please wait a minute and try again.',
    ],
    [{ error: 'rate_limit_exceeded', message: 'Wait an hour.' }, 'Wait an hour.'],
    [undefined, UNREACHABLE],
    [{}, 'We sent a 6-digit code to +254 712345678.'],
  ])('%j is shown as "%s"', async (reply, words) => {
    sendOtp.mockResolvedValue(reply as Reply);
    await askForCode();
    screen.getByText(words);
  });

  it('is kept if the phone closes the app while the visitor reads the SMS', async () => {
    sendOtp.mockResolvedValue({ success: true });
    await askForCode();
    verifyOtp.mockResolvedValue({ success: true });
    // Plays the loading of the member after an accepted code, by putting a user into the store.
    refresh.mockImplementation(async () => authStore.set({ user: {} as never, loading: false }));
    await reopen('login');
    screen.getByText('We sent a 6-digit code to +254 712345678.');
    type('Verification code', '123456');
    await press('Verify and log in');
    expect(verifyOtp).toHaveBeenCalledWith('254712345678', '123456', false, undefined);
    screen.unmount();
    await reopen('login');
    expect(screen.getByLabelText('Phone number').props.value).toBe('');
  });

  it('may come after the SMS, which the visitor leaves the app to read', async () => {
    // This reply never comes, so the page has to store the request before it waits for the answer.
    sendOtp.mockReturnValue(pendingReply<Reply>().promise);
    await askForCode();
    await reopen('login');
    expect(screen.getByLabelText('Phone number').props.value).toBe('0712 345 678');
    screen.getByLabelText('Verification code');
    // The code field is offered, because the SMS may have arrived, but the page must not claim
    // that a code was sent.
    expect(screen.queryByText(/^We sent/)).toBeNull();
  });

  it('is forgotten when the app starts again if it was a refusal', async () => {
    sendOtp.mockResolvedValue({ error: 'That number is blocked.' });
    await askForCode();
    await reopen('login');
    expect(screen.getByLabelText('Phone number').props.value).toBe('');
  });

  it.each(['has arrived', 'has not arrived yet'])(
    'is forgotten when the visitor leaves the page, if it %s',
    async (when) => {
      const slow = pendingReply<Reply>();
      sendOtp.mockReturnValue(slow.promise);
      await askForCode('0712 345 679');
      if (when === 'has arrived') await act(async () => slow.answer({ success: true }));
      screen.unmount();
      // In the first case the promise is already settled and this changes nothing. In the second
      // it is the late reply, which must not bring the request back after the visitor has left.
      await act(async () => slow.answer({ success: true }));
      render(<V1Auth initialTab="login" />);
      await act(async () => {});
      expect(screen.getByLabelText('Phone number').props.value).toBe('');
    },
  );

  it('is ignored if the visitor has changed the tab since', async () => {
    const slow = pendingReply<Reply>();
    sendOtp.mockReturnValue(slow.promise);
    await askForCode();
    await press('Sign Up');
    await act(async () => slow.answer({ success: true }));
    // A late success must not open the code step on a tab that didn't ask for it. The typed number
    // survives the change of tab.
    expect(screen.queryByLabelText('Verification code')).toBeNull();
    expect(screen.getByLabelText('Phone number').props.value).toBe('0712 345 678');
  });

  it('is ignored if another request has started since', async () => {
    const slow = pendingReply<Reply>();
    // The first request gets the slow reply, and the second gets one that never comes.
    sendOtp.mockReturnValueOnce(slow.promise).mockReturnValue(pendingReply<Reply>().promise);
    await askForCode();
    await press('Sign Up');
    type('Full name', 'Amina');
    await press('Send me a code');
    await act(async () => slow.answer({ error: 'We found no account.' }));
    expect(screen.queryByText('We found no account.')).toBeNull();
    // The old reply must not end the busy state either, since the second request is still under
    // way.
    screen.getByText('Please wait…');
  });
});

it('sends no code to somebody who wants to be called “Support”', async () => {
  render(<V1Auth initialTab="signup" />);
  type('Full name', 'Support');
  type('Phone number', '0712 345 678');
  await press('Send me a code');
  screen.getByText(/belongs to Brivano/);
  expect(sendOtp).not.toHaveBeenCalled();
  // Correcting the name is enough to remove the message, without another press.
  type('Full name', 'Amina');
  expect(screen.queryByText(/belongs to Brivano/)).toBeNull();
});

it('doesn’t say that a reset code was sent if the server refused without a reason', async () => {
  // The promise resolves in spite of the refusal, so the page has to look at the success flag and
  // can't rely on a thrown error.
  jest.spyOn(api, 'forgotPassword').mockResolvedValue({ success: false });
  await reopen('login');
  await press('Use email and password instead');
  await press('Forgot your password?');
  type('Phone number or email', 'amina@example.com');
  await press('Send reset');
  screen.getByText('Could not send the reset just now. Try again.');
});

it('checks the code again after an empty reply', async () => {
  sendOtp.mockResolvedValue({ success: true });
  // An empty reply to a check doesn't count as accepted, although the same reply to a request for
  // a code counts as sent.
  verifyOtp.mockResolvedValue({});
  await askForCode();
  type('Verification code', '123456');
  await press('Verify and log in');
  screen.getByText(UNREACHABLE);
  await press('Verify and log in');
  expect(verifyOtp).toHaveBeenCalledTimes(2);
});

it('doesn’t check an accepted code again if the member could not be loaded', async () => {
  sendOtp.mockResolvedValue({ success: true });
  verifyOtp.mockResolvedValue({ success: true, session_id: 'token' });
  await askForCode();
  type('Verification code', '123456');
  await press('Verify and log in');
  // The code was accepted, but no member has reached the store yet, so the visitor can only try
  // again.
  screen.getByText(UNREACHABLE);

  refresh.mockImplementation(async () => {
    const user = { uid: 7, name: 'Amina', email: '', mustResetPassword: false };
    authStore.set({ user, loading: false });
  });
  await press('Verify and log in');
  // The second press loads the member again without spending another check on a code that is
  // already used up.
  expect(verifyOtp).toHaveBeenCalledTimes(1);
  expect(refresh).toHaveBeenCalledTimes(2);
  expect(screen.queryByText(UNREACHABLE)).toBeNull();

  // A new code ends the memory of the accepted one, so the next press must reach the server again.
  await press('Send the code again');
  type('Verification code', '654321');
  await press('Verify and log in');
  expect(verifyOtp).toHaveBeenCalledTimes(2);
});
