/*
 * Runs the mission pages against a fake backend and checks what they send, show and open. Two
 * spies stand for the server: `call` for requests that change something and `read` for lookups.
 * The clock is fake, so waiting for a payment or a lost reply is a matter of advancing it with
 * `pass`. Most cases deal with money: a lost reply must neither look like a failure nor lead to a
 * second request.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { type MeProfile, meStore } from '@/services/me';
import { collectAlerts } from '@/services/testing/alerts';
import { timestamp, unfinishedWork } from '@/services/unfinishedWork';
import { Unconfirmed } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import CommunityMissionContribute from './Contribute';
import CommunityMissionCreate from './Create';
import CommunityMission from './Mission';
import CommunityMissionRelease from './Release';

/**
 * Stands for a request whose outcome is unknown: it may have reached the server although no reply
 * came back.
 */
const LOST = new Unconfirmed('Connection lost.');
/**
 * The sum is chosen so that 10% is not whole: 100.5 becomes a fee of 101, which leaves 904. All
 * three statements are present, as a contribution requires.
 */
const MISSION = {
  id: 9,
  title: 'Books',
  state: 'open',
  raisedKes: 1_005,
  beneficiaryName: 'Baraka',
  isOrganiser: true,
  statements: [{ key: 'beneficiary' }, { key: 'no_refund' }, { key: 'unverified' }],
};

const call = jest.spyOn(api, 'call');
const read = jest.spyOn(api, 'read');
const success = (data: object) => ({ success: true, data });
const alerts = collectAlerts();

// Unfinished requests outlive a page, so they are forgotten here; otherwise a page could take up
// the request of an earlier test. The reset also drops the replies that a test has set, and `read`
// then gets the open mission as its default.
beforeEach(async () => {
  jest.useFakeTimers();
  await unfinishedWork.forgetMember();
  call.mockReset();
  read.mockReset().mockResolvedValue(success(MISSION));
});

/**
 * Advances the clock and lets pending promises settle, inside `act` so that the resulting renders
 * are applied. Even `pass(0)` is useful for this.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

/**
 * Renders a page and waits for its first load. One mock serves as both `onNavigate` and
 * `onForward`, so the tests check which page is opened but not by which of the two.
 */
async function open(
  Page: React.ComponentType<Omit<ScreenProps, 'onBalanceChange' | 'isRestored'>>,
  params: object = { id: '9' },
) {
  const go = jest.fn();
  render(<Page params={{ ...params }} onNavigate={go} onForward={go} onBack={() => undefined} />);
  await pass(0);
  return go;
}

async function press(name: string) {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass(0);
}

const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);

test('sends no request if the link contains no mission', async () => {
  await open(CommunityMission, { id: 'x' });
  expect(screen.getByText('No mission was given.')).toBeOnTheScreen();
  expect(read).not.toHaveBeenCalled();
});

test('shows no days left for a mission that was paid out early', async () => {
  // Nine days ahead, cut to the date alone. The page must go by the state and not by this.
  const deadline = new Date(Date.now() + 9 * 86_400_000).toISOString().slice(0, 10);
  read.mockResolvedValue(success({ ...MISSION, state: 'paid', deadline }));
  await open(CommunityMission);
  expect(screen.getByText('Ended')).toBeOnTheScreen();
});

describe('paying out', () => {
  const SEND = 'Send KSh 904 to Baraka';

  // The request and the first check both fail, so the member is told that nothing is confirmed. On
  // the second press the check finds “releasing”, and the page moves on without sending again:
  // `call` has still been used only once.
  test('is done if only the reply was lost, and is never requested twice', async () => {
    const go = await open(CommunityMissionRelease, { missionId: 9, cancel: true });
    call.mockRejectedValue(LOST);
    read.mockRejectedValueOnce(LOST).mockResolvedValue(success({ ...MISSION, state: 'releasing' }));
    await press(SEND);
    await pass(3_000);
    expect(alerts).toMatchObject([{ title: 'Not confirmed yet' }]);
    await press(SEND);
    expect(go).toHaveBeenCalledWith('community-mission', { id: 9 });
    expect(call.mock.calls).toEqual([[expect.stringMatching(/9\/release$/), { cancel: true }]]);
  });

  // The page loads an open mission, and only then does the server's state change. A refusal is
  // reported for “open” and “failed”, but “paid” means that the payout has already happened, so
  // the mission opens and no alert appears.
  test.each([
    ['open', 0, [{ title: 'Not paid out', message: 'Not yet.' }]],
    ['failed', 0, [{ title: 'Not paid out', message: 'Not yet.' }]],
    ['paid', 1, []],
  ])('is refused for a mission that is %s', async (state, opened, expectedAlerts) => {
    const go = await open(CommunityMissionRelease);
    call.mockResolvedValue({ success: false, error: { message: 'Not yet.' } });
    read.mockResolvedValue(success({ ...MISSION, state }));
    await press(SEND);
    expect(go).toHaveBeenCalledTimes(opened);
    expect(alerts).toMatchObject(expectedAlerts);
  });
});

describe('a contribution', () => {
  test('isn’t offered for a mission that has ended', async () => {
    read.mockResolvedValue(success({ ...MISSION, state: 'closed', statements: [] }));
    const go = await open(CommunityMissionContribute);
    expect(screen.getByText('This mission no longer takes contributions.')).toBeOnTheScreen();
    expect(screen.queryByLabelText('Amount in shillings')).toBeNull();
    await press('Back to the mission');
    expect(go).toHaveBeenCalledWith('community-mission', { id: 9 });
  });

  // Types the amount with a separator and the number with spaces around it, so that the tests
  // below also cover how the input is tidied.
  async function give() {
    const go = await open(CommunityMissionContribute);
    type('Amount in shillings', '1,000');
    type('Your M-Pesa number', ' 0712 345 678 ');
    await press('Send KSh 1,000 to this mission');
    return go;
  }

  test('shows “Thank you” after M-Pesa has received the money', async () => {
    call.mockResolvedValue(success({ contributionId: 4, message: 'Sent to you.' }));
    await give();
    // The separator is gone and the amount is a number. The phone number loses its outer spaces
    // but keeps the inner ones.
    const params = { amount_kes: 1000, phone: '0712 345 678', acknowledged: true };
    expect(call).toHaveBeenCalledWith(expect.stringMatching(/9\/contribute$/), params);
    expect(screen.getByText('Sent to you.')).toBeOnTheScreen();
    read.mockResolvedValue(
      success({ state: 'confirmed', amountKes: 1000, missionRaisedKes: 12_500 }),
    );
    await pass(3_000);
    expect(screen.getByText('KSh 1,000 received. KSh 12,500 raised so far.')).toBeOnTheScreen();
  });

  // Looks just before and just after the two minutes: at 118 seconds the page still waits, and at
  // 126 it has given up. Failing lookups in between must not end the wait or count as a failed
  // payment.
  test('isn’t shown as failed, and stops waiting after two minutes without a reply', async () => {
    call.mockResolvedValue(success({ contributionId: 4 }));
    await give();
    read.mockRejectedValue(LOST);
    await pass(118_000);
    expect(screen.getByText('Check your phone')).toBeOnTheScreen();
    await pass(8_000);
    expect(screen.getByText(/^We have not heard back from M-Pesa/)).toBeOnTheScreen();
  });

  test('tells the member what to do if the reply was lost', async () => {
    call.mockRejectedValue(LOST);
    await give();
    await pass(3_000);
    expect(screen.getByText(/If an M-Pesa prompt appears/)).toBeOnTheScreen();
    expect(screen.queryByText('Not completed')).toBeNull();
  });

  // A gift is recognised by name and amount, so an equal one from before must not be mistaken for
  // the new one. Amina has already given 1,000 once, and a gift of the same size from Baraka
  // changes nothing. Only when the list holds two of hers is the contribution reported as arrived.
  test('has arrived after a lost reply if the mission lists one more', async () => {
    jest.spyOn(meStore, 'get').mockReturnValue({ name: 'Amina' } as MeProfile);
    const gift = { name: 'Amina', amountKes: 1_000 };
    const mockContributors = (...contributors: object[]) =>
      read.mockResolvedValue(success({ ...MISSION, contributors }));
    // Has to be in place before the page opens, so that the earlier gift is known when the request
    // is sent.
    mockContributors(gift);
    call.mockRejectedValue(LOST);
    await give();
    mockContributors({ ...gift, name: 'Baraka' }, gift);
    await pass(13_000);
    expect(alerts).toEqual([]);
    mockContributors(gift, gift);
    await pass(10_000);
    expect(alerts.pop()?.message).toMatch(/ to “Books” was sent\. The money has arrived\.$/);
    expect(screen.queryByText(/If an M-Pesa prompt appears/)).toBeNull();
  });

  // With just one of the three statements the form can be filled in, but pressing the button must
  // not send anything.
  test('isn’t accepted until all statements are shown', async () => {
    read.mockResolvedValue(success({ ...MISSION, statements: [{ key: 'no_refund' }] }));
    await give();
    expect(call).not.toHaveBeenCalled();
  });
});

test('sends the last day of a new mission, and starts it only once', async () => {
  // The month counts from zero, so this is 1 June 2026, and seven days later is 8 June.
  jest.setSystemTime(new Date(2026, 5, 1, 10));
  const go = await open(CommunityMissionCreate, {});
  type('Mission name', ' Books ');
  type('Goal in shillings', '1 005');
  type('Beneficiary name', 'Baraka');
  type('Beneficiary M-Pesa number', '0712345678');
  expect(screen.getByText(/KSh 1,005 that is KSh 101, .* receives KSh 904\./)).toBeOnTheScreen();
  await press('7 days');
  const mission = { id: 12, title: 'Books', goalKes: 1005, deadline: '2026-06-08' };
  // Has the same title and goal as the new mission and is listed before the request, so title and
  // goal alone can't tell them apart.
  const older = { ...mission, id: 3 };
  read.mockResolvedValue(success({ missions: [older] }));
  // The server creates the mission but its reply is lost: the list gains an entry, and the request
  // still fails.
  call.mockImplementation(async () => {
    read.mockResolvedValue(success({ missions: [older, mission] }));
    throw LOST;
  });
  // Pressed without the `press` helper, which would let the request move on. The field has to be
  // looked at while the form is still busy.
  fireEvent.press(screen.getByRole('button', { name: 'Start this mission' }));
  expect(screen.getByLabelText('Beneficiary M-Pesa number')).toHaveProp('editable', false);
  await pass(3_000);
  expect(go).toHaveBeenCalledWith('community-mission', { id: 12 });
  expect(call).toHaveBeenCalledTimes(1);
  expect(call.mock.calls[0]?.[1]).toMatchObject({ title: 'Books', deadline: '2026-06-08' });
});

// The stored request holds a `deadline` and no `days`. It is still matched by title and goal, and
// since `before` is empty, the listed mission counts as new. Opening the page is enough to report
// it.
test('finds a mission whose request was stored by an earlier version', async () => {
  const asked = [{ title: 'Books', goal_kes: 1005, deadline: '2026-06-08' }];
  await unfinishedWork.keep(unfinishedWork.requestName('mission'), {
    ...timestamp(),
    asked,
    key: 'k',
    before: [],
  });
  read.mockResolvedValue(success({ missions: [{ id: 12, title: 'Books', goalKes: 1005 }] }));
  await open(CommunityMissionCreate, {});
  expect(alerts).toMatchObject([{ message: 'Your mission “Books” was started.' }]);
});
