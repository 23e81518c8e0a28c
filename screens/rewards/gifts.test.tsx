/*
 * Renders the gift screens with spied api methods and checks the texts, alerts and navigation that
 * follow from chosen replies. Each case sets its replies first, renders a screen, and then moves a
 * fake clock with pass so that promises and timers finish inside act. What is known about an
 * opened box outlives the screen that opened it. Several tests therefore unmount and render again
 * to see what is remembered, and the setup clears that memory before each test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccountChanged } from '@/api/account';
import { api } from '@/api/backend';
import { collectAlerts } from '@/services/testing/alerts';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import type { Reply } from '@/utils/reply';
import GiftBoxScreen from './GiftBox';
import GiftsScreen from './Gifts';
import GiftsHubScreen from './GiftsHub';
import RewardRevealedScreen from './RewardRevealed';

const progress = jest.spyOn(api, 'getGiftBoxProgress');
const openBox = jest.spyOn(api, 'openGiftBox');
const claim = jest.spyOn(api, 'claimGiftBox');
const pending = jest.spyOn(api, 'getGiftBoxPending');
const wallet = jest.spyOn(api, 'getWalletBalance');
const go = jest.fn();
const alerts = collectAlerts();

beforeEach(async () => {
  // Most tests use box 9, so a box remembered by one test would otherwise turn up in the next.
  await unfinishedWork.forgetMember();
  // pending is not in the reset loop below. Setting its default here undoes a mockResolvedValue of
  // the previous test, but not a queued "once" reply that was left unused.
  pending.mockResolvedValue({ boxes: [] });
  jest.useFakeTimers();
  // mockReset drops the replies as well as the recorded calls, so the wallet's default has to be
  // set after this loop.
  for (const mock of [progress, openBox, claim, wallet, go]) mock.mockReset();
  wallet.mockResolvedValue({});
});

/**
 * The async variant also runs promise callbacks, so pass(0) is enough to settle a mocked reply
 * that needs no timer. act makes React apply the resulting state before the next query.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * getByRole throws unless exactly one button matches, so each press also checks that the button is
 * there.
 */
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * Presses a button of the latest alert. If there is no such alert or button, nothing happens here,
 * and the mistake shows only in the expectations that follow.
 */
const choose = async (text: string) => {
  await act(async () => {
    alerts
      .at(-1)
      ?.buttons.find((button) => button.text === text)
      ?.onPress?.();
  });
  await pass(1000);
};

/**
 * The reply stays in force for later loads too, until another call replaces it. Calling this again
 * after an unmount acts as a fresh visit to the screen.
 */
async function openGifts(reply: Reply) {
  progress.mockResolvedValue(reply);
  render(<GiftsScreen onNavigate={go} />);
  await pass(0);
}

/**
 * Replies for opening the box and for the wallet must be set before this call, because pass(0)
 * already lets the first requests finish.
 */
async function reveal(params: object) {
  render(<RewardRevealedScreen onNavigate={go} params={{ ...params }} />);
  await pass(0);
}

// Missing numbers count as 0 of 5, which leaves 5 more to play; 4 of 5 leaves 1, in the singular.
// A target of 0 is replaced by 5, so 7 gives "7 / 5" and a box that is ready even without a
// pending flag. The flag alone is enough as well.
test.each<[Reply, ...string[]]>([
  [{}, '5 more challenges to a box', '0 / 5 challenges', 'Play a Challenge →'],
  [{ current: 4, target: 5 }, '1 more challenge to a box'],
  [{ current: 7, target: 0 }, '1 box ready to open', '7 / 5 challenges', '🎁 Open Box'],
  [{ has_pending_box: true }, '1 box ready to open', '🎁 Open Box'],
])('the progress %j', async (reply, ...texts) => {
  await openGifts(reply);
  for (const text of texts) screen.getByText(text);
});

test.each([GiftsScreen, GiftBoxScreen, GiftsHubScreen])(
  'says so if the boxes can’t be loaded, and shows no zeros: %p',
  async (Screen) => {
    progress.mockRejectedValue(new Unconfirmed('Connection lost.'));
    render(<Screen onNavigate={go} onBack={go} onBalanceChange={go} />);
    await pass(0);
    screen.getByRole('button', { name: 'Retry' });
    // These are the texts that an empty but successful reply would give, such as "0 / 5" or "5
    // more". A failed load must not look like an account without progress.
    expect(screen.queryByText(/0 ?\/ ?5|^0$|\$0\.00|5 more/)).toBeNull();
  },
);

test('shows a friend’s gift in the hub until it is claimed', async () => {
  progress.mockResolvedValue({});
  const gifts = [
    { sendId: 5, name: 'Coffee for you', from: 'Amina', state: 'sent', canClaim: true },
    { sendId: 4, name: 'Roses', from: 'Brian', state: 'claimed', canClaim: false },
  ];
  const read = jest.spyOn(api, 'read');
  read.mockRejectedValueOnce(new ReadFailed('Connection lost.'));
  const open = async () => {
    render(<GiftsHubScreen onNavigate={go} onBack={go} onBalanceChange={go} />);
    await pass(0);
    fireEvent.press(screen.getByRole('tab', { name: 'My Gifts' }));
  };
  await open();
  screen.getByText('No gifts yet. Ask a friend to send you one!');
  screen.unmount();
  read.mockResolvedValue({ success: true, data: { gifts, unclaimed: 1 } });
  await open();
  // Roses is already claimed and can't be claimed again, so this tab leaves it out.
  expect(screen.queryByText(/No gifts yet|Roses/)).toBeNull();
  const claiming = jest.spyOn(api, 'call').mockResolvedValue({ success: true, data: {} });
  // Both presses come before any time passes, so the first claim is still running at the second.
  // That one must cause neither another request nor another navigation.
  press('Claim the gift from Amina');
  press('Claim the gift from Amina');
  await pass(1000);
  expect(claiming).toHaveBeenCalledTimes(1);
  expect(go).toHaveBeenCalledTimes(1);
  screen.getByText('Claimed');
});

// Without a tier in the reply, the amount decides: 49.99 is still common and 50 is rare. The
// amount is read from either prize or amount. A tier in the reply wins, so 20 is shown as epic
// although it is below 50.
test.each<[Reply, string, string]>([
  [{ prize: 50 }, 'RARE PRIZE', '$50.00'],
  [{ prize: 49.99 }, 'COMMON PRIZE', '$49.99'],
  [{ amount: 5000 }, 'EPIC PRIZE', '$5000.00'],
  [{ prize: 100_000 }, 'LEGENDARY PRIZE', '$100000.00'],
  [{ prize: 20, tier: 'EPIC' }, 'EPIC PRIZE', '$20.00'],
])('a box that holds %j', async (reply, tier, amount) => {
  await openGifts({ pending_box_id: 9, pending: true });
  openBox.mockResolvedValue(reply);
  press(/Open Box/);
  await pass(1000);
  screen.getByText(tier);
  screen.getByText(amount);
  // Comparing the whole list of calls also proves that the box was opened just once.
  expect(openBox.mock.calls).toEqual([[9, 1]]);
});

test('keeps a prize whose claim was refused or lost until it is credited', async () => {
  await openGifts({ pending_box_id: 9, pending: true });
  openBox.mockResolvedValue({ prize: 20 });
  press(/Open Box/);
  await pass(1000);

  // A refusal is a normal reply with success false. The member sees the server's own words, and
  // the prize stays on the screen.
  claim.mockResolvedValueOnce({ success: false, error: 'The wallet is closed for an hour.' });
  press('Collect');
  await pass(1000);
  expect(alerts.at(-1)?.message).toBe('The wallet is closed for an hour.');
  screen.getByText('$20.00');

  // Here the outcome is unknown, as the server may have credited the prize before the connection
  // broke. The alert says so instead of reporting a refusal.
  claim.mockRejectedValueOnce(new Unconfirmed('Connection lost'));
  await choose('Try again');
  expect(alerts.at(-1)?.title).toBe('Not confirmed yet');
  screen.getByText('$20.00');

  claim.mockResolvedValueOnce({ success: true });
  await choose('Try again');
  // All three tries name the same box, so trying again asks for the same prize.
  expect(claim.mock.calls).toEqual([[9], [9], [9]]);
  expect(screen.queryByRole('button', { name: 'Collect' })).toBeNull();
});

describe('a box whose opening got no reply', () => {
  // Leaves box 9 with an opening whose outcome is unknown. The rejection is used up by one call,
  // so a test can queue a good reply for a second try. A test in which the server still lists the
  // box must set pending before this.
  const loseReply = async (error: Error = new Unconfirmed('Connection lost')) => {
    await openGifts({ pending_box_id: 9, pending: true });
    openBox.mockRejectedValueOnce(error);
    press(/Open Box/);
    await pass(4_000);
  };

  // The default pending list is empty, which means that the server no longer holds the box as
  // closed. The box then counts as opened, with a general heading in place of the amount.
  test('can be collected, even if its prize is unknown and no list contains it any more', async () => {
    await loseReply();
    screen.getByText('YOUR PRIZE');
    screen.unmount();
    // This is a different screen from the one that opened the box, so the box can't come from that
    // screen's own state.
    render(<GiftBoxScreen onNavigate={go} onBack={go} />);
    await pass(0);
    claim.mockResolvedValueOnce({ success: true });
    press('Collect');
    await pass(1000);
    expect(screen.queryByRole('button', { name: 'Collect' })).toBeNull();
    expect(openBox).toHaveBeenCalledTimes(1);
  });

  test('can still be collected if the session ended before the reply', async () => {
    await loseReply(new AccountChanged());
    screen.unmount();
    // The progress reply mentions no box, so the button can come only from what was remembered.
    await openGifts({});
    screen.getByRole('button', { name: 'Collect' });
  });

  test('is shown as a mystery reward, which can be claimed', async () => {
    openBox.mockRejectedValueOnce(new Unconfirmed('Connection lost'));
    await reveal({ boxId: 9 });
    await pass(4_000);
    screen.getByText('Mystery Reward');
    claim.mockResolvedValueOnce({ success: true });
    press('Claim & continue');
    await pass(1000);
    // On this path the id reaches the claim as text: boxId 9 becomes '9', while the other screens
    // pass the number.
    expect(claim.mock.calls).toEqual([['9']]);
  });

  test('can be opened again while the server lists it as closed', async () => {
    // The server still lists box 9, so the lost request did not open it. The member is sent to the
    // box to open it again and gets nothing to collect yet.
    pending.mockResolvedValue({ boxes: [{ id: 9 }] });
    await loseReply();
    expect(go).toHaveBeenCalledWith('gift-box', { boxId: 9 });
    expect(screen.queryByRole('button', { name: 'Collect' })).toBeNull();
    openBox.mockResolvedValueOnce({ prize: 20 });
    press(/Open Box/);
    await pass(1000);
    screen.getByText('$20.00');
  });

  test('keeps the prize of a second try, whatever an older reply says', async () => {
    const closed = { boxes: [{ id: 9 }] };
    pending.mockResolvedValue(closed);
    await loseReply();
    screen.unmount();
    // The promise runs its callback at once, so deliverReply is the real resolver before the
    // screen is rendered. The empty function only gives the variable its type and first value.
    let deliverReply = (_: Reply) => {};
    pending.mockReturnValueOnce(new Promise((done) => (deliverReply = done)));
    await openGifts({ pending_box_id: 9, pending: true });
    openBox.mockResolvedValueOnce({ prize: 20 });
    press(/Open Box/);
    await pass(1000);
    // The list requested before the second try arrives after it and still calls box 9 closed. It
    // must not wipe out the prize of 20 that was won in between.
    deliverReply(closed);
    await pass(0);
    screen.unmount();
    await openGifts({});
    screen.getByText('$20.00');
  });
});

test('opens the list of boxes if this one can’t be opened', async () => {
  // A pending box without an id can't be opened, so the press raises an alert at once, with no
  // request to wait for.
  await openGifts({ pending: true });
  press(/Open Box/);
  expect(alerts.at(-1)?.title).toBe('Not Ready');
  screen.unmount();
  await openGifts({ pending_box_id: 9, pending: true });
  openBox.mockRejectedValue(new Error('Connection lost'));
  press(/Open Box/);
  await pass(1000);
  expect(go).toHaveBeenCalledWith('gift-box', { boxId: 9 });
});

// An amount of 50 coins gives the title "50 Coins", but 0 coins gives no title of its own and
// falls back to the mystery text, while the coin line still shows 0.
test.each<[Reply, ...string[]]>([
  [{ name: 'Crown', emoji: '👑' }, 'Crown', '👑'],
  [{ coin_amount: 50 }, '50 Coins', '🪙', '🪙 50'],
  [{ coin_amount: 0 }, 'Mystery Reward', '🪙 0'],
  [{ type: 'kes', kes_amount: 5 }, '💸', 'Cash prize'],
])('shows the reward %j without opening a box', async (reward, ...texts) => {
  await reveal({ reward });
  for (const text of texts) screen.getByText(text);
  press('Claim & continue');
  await pass(1000);
  screen.getByText('Reward claimed!');
  // The reward came with the params and without a box id, so there is nothing to open or claim on
  // the server.
  expect(openBox).not.toHaveBeenCalled();
  expect(claim).not.toHaveBeenCalled();
});

test('doesn’t show a refused claim as claimed, and lets the member try again', async () => {
  openBox.mockResolvedValue({ reward: { name: '$20.00' } });
  wallet.mockResolvedValue({ cash_balance: 5 });
  await reveal({ boxId: 9 });
  screen.getByText('$ 5');
  // The new balance is ready before the first try, but the test looks for it only after the
  // accepted claim: 5 plus the reward of 20 makes 25.
  wallet.mockResolvedValue({ cash_balance: 25 });
  claim.mockResolvedValueOnce({ success: false });
  press('Claim & continue');
  await pass(1000);
  screen.getByText('Could not claim reward. Try again.');
  expect(screen.queryByText(/has been added/)).toBeNull();
  claim.mockResolvedValueOnce({ success: true });
  press('Claim & continue');
  await pass(1000);
  screen.getByText('Your reward has been added to your account.');
  screen.getByText('$ 25');
});

// In the second case the reply has a prize but no reward object, and this screen takes what it
// shows from the reward.
test.each([[{}], [{ boxId: 9 }]])('has nothing to show with %j', async (params) => {
  openBox.mockResolvedValue({ prize: 20 });
  await reveal(params);
  screen.getByText('No reward to show');
  press('Go to Gifts');
  expect(go).toHaveBeenCalledWith('gifts');
});

test('says so if a box was emptied on another phone', async () => {
  const error = 'You have already collected this prize.';
  openBox.mockResolvedValue({ success: false, error });
  await reveal({ boxId: 9 });
  screen.getByText(error);
});
