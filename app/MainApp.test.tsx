import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { BackHandler, Text, TextInput } from 'react-native';
import { account } from '@/api/account';
import { api } from '@/api/backend';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { authStore } from '@/services/auth';
import { balance } from '@/services/balance';
import { unread } from '@/services/chat/unread';
import { figures } from '@/services/headerFigures';
import { collectAlerts } from '@/services/testing/alerts';
import { comeBack } from '@/services/testing/comeBack';
import { resumeUploads } from '@/services/videos/resumeUploads';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import MainApp from './MainApp';

/** Counts the renders of each part: screens by name, parts of the frame by their icons. */
const mockDraws: Record<string, number> = {};
/**
 * The `mock` prefix is required: Jest moves `jest.mock` calls to the top and lets their factories
 * use only outside variables with such names.
 */
const mockCountDraw = (piece: string) => {
  mockDraws[piece] = (mockDraws[piece] ?? 0) + 1;
};

// Draws nothing but counts its name, so a part of the frame that renders again is noticed by its
// icon.
jest.mock('@/platform/Icon', () => ({
  Icon: ({ name }: { name: string }) => {
    mockCountDraw(name);
    return null;
  },
}));
jest.mock('@/api/chatSocket', () => ({ chatSocket: { on: () => {}, getState: () => 'ready' } }));
// Work that is put off until the app is idle never runs in these tests.
jest.mock('@/platform/idle', () => ({ whenIdle: () => {} }));
jest.mock('@/services/videos/resumeUploads', () => ({ resumeUploads: jest.fn() }));
jest.mock('@/services/push', () => ({ registerForPushNotifications: async () => undefined }));
jest.mock('./screenTable', () => ({
  SCREENS: jest
    .requireActual('./screenTable/standIns')
    .withStandIns(jest.requireActual('./screenTable').SCREENS, {
      'community-home': MockHome,
      'quiz-detail': MockQuiz,
      wallet: MockWallet,
      credits: MockWallet,
      'community-redeem': MockWallet,
      'merchant-listing-edit': MockHome,
      'create-quiz': MockForm,
      'task-detail': MockRound,
    }),
}));

/**
 * Replaced by the app's own listener as soon as it subscribes. Until then a tap does nothing.
 */
let mockTap = (_data: unknown, _age: number) => {};
jest.mock('@/platform/notificationTaps', () => ({
  onNotificationTap: (listener: typeof mockTap) => {
    mockTap = listener;
    return () => {};
  },
}));

function MockHome({ onNavigate }: ScreenProps) {
  mockCountDraw('screen');
  const [text, setText] = useState('');
  return (
    <>
      <TextInput aria-label="Message" value={text} onChangeText={setText} />
      <Text onPress={() => onNavigate('wallet')}>To the wallet</Text>
      <Text onPress={() => onNavigate('quiz-detail')}>To the quiz</Text>
    </>
  );
}

function MockQuiz() {
  mockCountDraw('quiz');
  // Reads the store directly, so a new balance reaches the screen without a render from its
  // parent.
  return <Text>You have {useStore(balance, ({ deposits }) => deposits) ?? '?'}</Text>;
}

function MockWallet(props: ScreenProps) {
  const [isBroken, setBroken] = useState(false);
  // Thrown while rendering and not in the press handler, because React's error boundaries only
  // catch the former.
  if (isBroken) throw new Error('No such purse');
  return (
    <>
      <Text onPress={() => setBroken(true)}>Wallet</Text>
      <Text onPress={props.onBalanceChange}>Paid</Text>
    </>
  );
}

function MockForm({ onBack }: ScreenProps) {
  const [, type] = useFormDraft('your quiz', () => ({ title: '' }));
  // Always `true`, so leaving asks even if nothing was typed. The name of the form appears in the
  // question.
  useLeave(true, onBack, { form: 'your quiz' });
  return <Text onPress={() => type({ title: 'Rivers' })}>Half a quiz</Text>;
}

function MockRound({ onBack }: ScreenProps) {
  // Marks a running round instead of a form, which is guarded more strictly: even a page on top of
  // it needs an answer first.
  useLeave(true, onBack, { round: 'quiz', message: '' });
  return <Text>Question 1</Text>;
}

const alerts = collectAlerts();

async function openApp() {
  // Requests through `api.call` fail unless a test mocks the method above it, so no test depends
  // on a server.
  jest.spyOn(api, 'call').mockRejectedValue(new Error('offline'));
  jest.spyOn(console, 'log').mockReturnValue(undefined);
  const user = { uid: 11, name: 'Wanjiku', email: 'member@example.com', mustResetPassword: false };
  account.setMember(user.uid);
  authStore.set({ user, loading: false });
  render(<MainApp />);
  await screen.findByLabelText('Message');
  // Drops the counts of the first render, so that a test sees only the renders it causes itself.
  for (const piece of Object.keys(mockDraws)) delete mockDraws[piece];
}

/** Returns the parts that were rendered since the last call. */
function takeDraws() {
  const pieces = { ...mockDraws };
  for (const piece of Object.keys(mockDraws)) delete mockDraws[piece];
  return pieces;
}

const tap = (data: object, age = 0) => act(() => mockTap(data, age));

// Signing out deletes the member's data, including their place in the app.
afterEach(() => account.setMember(undefined));

test('renders only the part that has changed', async () => {
  await openApp();
  fireEvent.changeText(screen.getByLabelText('Message'), 'Habari');
  expect(takeDraws()).toEqual({ screen: 1 });
  act(() => figures.set({ ...figures.get(), unreadCount: 3 }));
  expect(screen.getByTestId('news')).toBeTruthy();
  act(() => unread.set(4));
  expect(screen.getByText('4')).toBeTruthy();
  // Both figures have changed on the page, yet neither the screen nor a counted icon was drawn
  // again.
  expect(takeDraws()).toEqual({});
});

test('shows what is new on the same page, and continues uploads, when the member comes back to the app', async () => {
  const count = jest.spyOn(api, 'getUnreadCount').mockResolvedValue({ count: 0 });
  const chats = jest.spyOn(unread, 'scheduleRefresh').mockReturnValue(undefined);
  await openApp();
  expect(screen.queryByTestId('news')).toBeNull();
  // The first reply was 0, so the mark can only come from the count that is fetched on return.
  count.mockResolvedValue({ count: 1 });
  await comeBack();
  expect(await screen.findByTestId('news')).toBeTruthy();
  expect(chats).toHaveBeenCalled();
  expect(resumeUploads).toHaveBeenCalled();
  for (const spy of [count, chats]) spy.mockRestore();
});

test('updates the figures that a screen shows', async () => {
  await openApp();
  fireEvent.press(screen.getByText('To the quiz'));
  await screen.findByText('You have ?');
  // Discards the renders of opening the quiz, which leaves exactly one for the new deposits.
  takeDraws();
  act(() => balance.set({ ...balance.get(), deposits: 12 }));
  expect(screen.getByText('You have 12')).toBeTruthy();
  expect(takeDraws()).toEqual({ quiz: 1 });
});

test('keeps the deposits if loading them fails', async () => {
  balance.set({ ...balance.get(), deposits: 12 });
  await openApp();
  fireEvent.press(screen.getByText('To the wallet'));
  fireEvent.press(await screen.findByText('Paid'));
  // Lets the rejected request settle. Checked earlier, the 12 would prove nothing.
  await act(async () => {});
  expect(api.call).toHaveBeenCalledWith('/api/wallet/balance', {}, expect.anything());
  expect(balance.get().deposits).toBe(12);
});

test.each(['community-redeem', 'wallet'])(
  'diamonds that were spent on %s leave the header at once',
  async (key) => {
    // The header first shows 40. "Paid" calls `onBalanceChange`, and the wallet fetched after it
    // brings the 15.
    const wallet = jest.spyOn(api, 'getCoinWallet').mockResolvedValue({ balance_earned: 40 });
    await openApp();
    tap({ screen: key });
    expect(await screen.findByLabelText(/^40 diamonds/)).toBeTruthy();
    wallet.mockResolvedValue({ balance_earned: 15 });
    fireEvent.press(await screen.findByText('Paid'));
    expect(await screen.findByLabelText(/^15 diamonds/)).toBeTruthy();
    wallet.mockRestore();
  },
);

test('opens screens from tapped notifications, but ignores old taps and "logout"', async () => {
  await openApp();
  // The age of 61,000 is too old to be followed, although the same screen opens at the end of this
  // test with an age of 0.
  tap({ screen: 'wallet' }, 61_000);
  tap({ screen: 'logout' });
  expect(screen.getByLabelText('Message')).toBeTruthy();
  // Every plain object inherits a `constructor`, so a careless lookup in the screen table would
  // find something under this key.
  tap({ screen: 'constructor' });
  expect(screen.getByText(/“constructor” is not part of/)).toBeTruthy();
  tap({ screen: 'admin-none' });
  expect(await screen.findByText('This area is for Brivano staff')).toBeTruthy();
  tap({ screen: 'wallet' });
  expect(await screen.findByText('Wallet')).toBeTruthy();
});

test('closes the menu when a notification opens a page', async () => {
  await openApp();
  fireEvent.press(screen.getByLabelText('Open menu'));
  expect(await screen.findByLabelText('Close menu')).toBeTruthy();
  tap({ screen: 'wallet' });
  expect(await screen.findByText('Wallet')).toBeTruthy();
  // The menu may disappear later than the new page appears, so this has to wait.
  await waitFor(() => expect(screen.queryByLabelText('Close menu')).toBeNull());
});

test('forwards from the payout page if nothing was paid out', async () => {
  await openApp();
  tap({ screen: 'withdraw-success' });
  expect(await screen.findByText('Wallet')).toBeTruthy();
});

test('clears a form for another item, and keeps it for the same one', async () => {
  await openApp();
  // The item decides whether the form is a new one, and the tab doesn't: going from item 1 to item
  // 1 with another tab keeps the text, going to item 2 clears it.
  const edit = (itemId: number, tab: string) =>
    tap({ screen: 'merchant-listing-edit', params: { itemId, tab } });
  edit(1, 'photos');
  fireEvent.changeText(screen.getByLabelText('Message'), 'Fresh mangoes');
  edit(1, 'price');
  expect(screen.getByDisplayValue('Fresh mangoes')).toBeTruthy();
  edit(2, 'price');
  expect(screen.queryByDisplayValue('Fresh mangoes')).toBeNull();
  await act(async () => {});
});

test('asks before going back from an unsaved form, even if it was the first page', async () => {
  const handlers: Parameters<typeof BackHandler.addEventListener>[1][] = [];
  const spy = jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_, handler) => {
    // Newest first, the order in which the phone asks its back handlers.
    handlers.unshift(handler);
    return { remove: () => void handlers.splice(handlers.indexOf(handler), 1) };
  });
  await openApp();
  tap({ screen: 'create-quiz' });
  // The first pass has the home page behind the form. For the second, the app is mounted again and
  // restores the form as its first page, where going back must still ask.
  for (const _ of ['opened from another page', 'after the session expired']) {
    await screen.findByText('Half a quiz');
    // `some` stops at the first handler that returns true, as the phone does.
    act(() => void handlers.some((handle) => handle({} as never)));
    // `splice(0)` also empties the list, so the second pass can't succeed with the alert of the
    // first.
    expect(alerts.splice(0)).toMatchObject([{ title: 'Discard changes?' }]);
    screen.unmount();
    render(<MainApp />);
  }
  spy.mockRestore();
  await act(async () => {});
});

test.each([
  ['again if they have touched it', 'touchStart', 11, 'Half a quiz'],
  ['only once if they haven’t used it, as it may end the session', undefined, 11, 'To the wallet'],
  ['unless another member signs in', 'touchStart', 12, 'To the wallet'],
])(
  'an expired session leads the member back to the page %s',
  async (_, touchEvent, nextUid, page) => {
    const signInAgain = (uid: number) => {
      screen.unmount();
      // The `true` marks an expired session, which keeps the member's place. A plain sign-out
      // deletes it.
      account.setMember(undefined, true);
      account.setMember(uid);
      render(<MainApp />);
    };
    await openApp();
    tap({ screen: 'create-quiz' });
    await screen.findByText('Half a quiz');
    signInAgain(11);
    await screen.findByText('Half a quiz');
    // The first return always works. A touch on the restored page earns a second one: with it
    // member 11 gets the form again, without it the home page. Member 12 gets the home page in
    // spite of the touch.
    if (touchEvent) fireEvent(screen.getByTestId('screen'), touchEvent);
    signInAgain(nextUid);
    expect(await screen.findByText(page)).toBeTruthy();
    await act(async () => {});
  },
);

test('asks before a tab replaces an unsaved form', async () => {
  await openApp();
  tap({ screen: 'create-quiz' });
  await screen.findByText('Half a quiz');
  fireEvent.press(screen.getByRole('tab', { name: 'Home' }));
  expect(screen.getByText('Half a quiz')).toBeTruthy();
  // The second button is the one that leaves. Until it is chosen, the form stays open.
  act(() => void alerts[0]?.buttons[1]?.onPress?.());
  expect(await screen.findByLabelText('Message')).toBeTruthy();
  tap({ screen: 'wallet' });
  fireEvent.press(screen.getByRole('tab', { name: 'Home' }));
  expect(await screen.findByLabelText('Message')).toBeTruthy();
  // Leaving the wallet added no alert, because the form was given up before.
  expect(alerts).toHaveLength(1);
});

test('asks before opening a tab or signing out if there is an unsaved form behind the page, and names the form', async () => {
  await openApp();
  tap({ screen: 'create-quiz' });
  fireEvent.press(await screen.findByText('Half a quiz'));
  tap({ screen: 'wallet' });
  // Opening the wallet over the form needed no question, as the form stays behind it. These three
  // ways out would lose it, so each must ask and stay on the wallet.
  const leaves = [
    () => fireEvent.press(screen.getByRole('tab', { name: 'Home' })),
    () => tap({ screen: 'community-home' }),
    () => {
      fireEvent.press(screen.getByLabelText('Your account'));
      fireEvent.press(screen.getByText('Log Out'));
    },
  ];
  for (const leave of leaves) {
    leave();
    expect(await screen.findByText('Wallet')).toBeTruthy();
    expect(alerts.at(-1)?.message).toMatch(/your quiz will be lost/);
  }
  // Accepts the second question, the one from the notification. The count below shows that the
  // accepted move doesn't ask again.
  act(() => void alerts[1]?.buttons[1]?.onPress?.());
  expect(await screen.findByLabelText('Message')).toBeTruthy();
  expect(alerts).toHaveLength(leaves.length);
});

test('asks before any page opens over a running round', async () => {
  await openApp();
  tap({ screen: 'task-detail' });
  await screen.findByText('Question 1');
  // The notification and the wallet button in the header each ask, and the round stays until the
  // first question is accepted.
  tap({ screen: 'wallet' });
  fireEvent.press(screen.getByRole('button', { name: /Open your wallet/ }));
  expect(screen.getByText('Question 1')).toBeTruthy();
  expect(alerts).toMatchObject([{ title: 'Leave the quiz?' }, { title: 'Leave the quiz?' }]);
  act(() => void alerts[0]?.buttons[1]?.onPress?.());
  expect(await screen.findByText('Wallet')).toBeTruthy();
});

test('keeps the frame if a screen crashes, and offers the home page', async () => {
  // React logs errors that are thrown while rendering, which would clutter the output of a crash
  // that is intended.
  jest.spyOn(console, 'error').mockReturnValue(undefined);
  await openApp();
  fireEvent.press(screen.getByText('To the wallet'));
  fireEvent.press(await screen.findByText('Wallet'));
  expect(screen.getByText('No such purse')).toBeTruthy();
  fireEvent.press(screen.getByText('Go home'));
  expect(await screen.findByLabelText('Message')).toBeTruthy();
  // The menu button is still there, so the crash replaced only the screen and not the frame around
  // it.
  expect(screen.getByLabelText('Open menu')).toBeTruthy();
});
