/*
 * Runs the coin shop screens, their data code and the unfinished-work store against a mocked
 * `api`, and checks what the member sees when replies are late, lost, refused or incomplete. A
 * test sets the server's replies, renders a screen, presses buttons by their accessible names,
 * answers the collected alerts and lets fake time pass. The spies, the alert list and the store
 * are shared by all tests, so `beforeEach` puts back a known member and shop first. Replies for a
 * later step have to be set after the screen has opened, or the first load would use them up.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { account } from '@/api/account';
import { api } from '@/api/backend';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { collectAlerts } from '@/services/testing/alerts';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import BoostScreen from './Boost';
import { formatTimeLeft } from './boost/boosts';
import CoinShopScreen from './CoinShop';
import GiftShopScreen from './GiftShop';
import PowerupsScreen from './Powerups';
import { countDoneDays, describeStreak } from './shop/Daily';

const items = jest.spyOn(api, 'getCoinShopItems');
const ownItems = jest.spyOn(api, 'getMyShopItems');
const redeem = jest.spyOn(api, 'redeemItem');
const buyPowerup = jest.spyOn(api, 'buyPowerup');
const wallet = jest.spyOn(api, 'getCoinWallet');
const movements = jest.spyOn(api, 'getCoinTransactions');
const quote = jest.spyOn(api, 'checkProfileBoost');
const boosts = jest.spyOn(api, 'getMyBoosts');
const buyBoost = jest.spyOn(api, 'buyProfileBoost');
// These two replies are set once for the whole file, because `beforeEach` doesn't touch them.
jest.spyOn(api, 'getWalletBalance').mockResolvedValue({ success: true, balance: 0 });
jest.spyOn(api, 'getMyProfile').mockResolvedValue({ name: 'Wanjiku' } as never);

const alerts = collectAlerts();
const onBalanceChange = jest.fn();

/**
 * Thrown by an order whose outcome is unknown: the server may have carried it out. Failed reads
 * use `ReadFailed` instead, since nothing can have been paid there.
 */
const LOST = new Unconfirmed('Connection lost.');
const BORDER = { id: 7, name: 'Border', category: 'cosmetic', price: 50 };
/**
 * Builds one line of the wallet's history. The defaults match a shop purchase of the border, and
 * the lines have no id and share one date, so two purchases at the same price look identical.
 */
const spent = (amount: number, type = 'redeem_catalog', description = 'Shop: Border') => ({
  date: '2026-01-05',
  type,
  description,
  amount,
});

// The store outlives a screen, so an unconfirmed purchase from one test would otherwise be looked
// up in the next. The wallet holds 300 earned and 20 bonus diamonds, and the history has one older
// purchase of the border, which must not be taken for a new one.
beforeEach(() => {
  jest.useFakeTimers();
  unfinishedWork.store.set({});
  onBalanceChange.mockReset();
  for (const mock of [redeem, buyPowerup, buyBoost]) mock.mockReset();
  items.mockReset().mockResolvedValue([BORDER] as never);
  ownItems.mockReset().mockResolvedValue({ success: true, items: [] });
  wallet.mockReset().mockResolvedValue({ balance_earned: 300, balance_promo: 20 });
  movements.mockReset().mockResolvedValue({ transactions: [spent(-50)] });
  boosts.mockReset().mockResolvedValue({ success: true, boosts: [] });
});

/**
 * Advances the fake clock and lets waiting promises settle. Even 0 ms is enough for a mocked reply
 * to arrive and be rendered.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * Presses a button of the latest alert. If there is no such alert or button, nothing happens, so
 * the checks that follow must notice it. The five seconds give delayed lookups time to run after
 * an order.
 */
async function choose(text: string) {
  const chosenButton = alerts.at(-1)?.buttons.find((button) => button.text === text);
  await act(async () => void chosenButton?.onPress?.());
  await pass(5000);
}
const frame = { onNavigate: jest.fn(), onBack: jest.fn(), onBalanceChange };

/**
 * Hands back `unmount` so that a test can leave the page while a purchase is still unconfirmed.
 */
async function openShop() {
  const { unmount } = render(<CoinShopScreen {...frame} />);
  await pass();
  return unmount;
}
async function buyBorder() {
  press('Buy: Border');
  await choose('Buy');
}

test('shows a bought item as owned, even if the next reply is lost', async () => {
  await openShop();
  redeem.mockResolvedValue({ success: true });
  // Set after the page has opened, so the first read worked and said that nothing is owned. The
  // second read fails, which means that “Owned” can only come from the purchase itself.
  ownItems.mockRejectedValue(new ReadFailed('Connection lost.'));
  await buyBorder();
  expect(alerts.at(-1)?.message).toBe('Border is now yours.');
  expect(ownItems).toHaveBeenCalledTimes(2);
  expect(screen.getByRole('button', { name: 'Owned: Border' })).toBeDisabled();
  expect(onBalanceChange).toHaveBeenCalledTimes(1);
});

test('finds a purchase with a lost reply by its price, even if Gold and diamonds paid for it', async () => {
  await openShop();
  redeem.mockRejectedValue(LOST);
  // The first reply is the history before the order. The later ones have two new lines, 30 + 20 =
  // 50, which together make up the price of the border although neither does alone.
  movements
    .mockResolvedValueOnce({ transactions: [spent(-50)] })
    .mockResolvedValue({ transactions: [spent(-30), spent(-20), spent(-50)] });
  await buyBorder();
  expect(alerts.at(-1)?.title).toBe('Purchased!');
  expect(redeem).toHaveBeenCalledTimes(1);
});

test('looks for a purchase with a lost reply before it buys again, even if the page was closed', async () => {
  const leave = await openShop();
  redeem.mockRejectedValue(LOST);
  // The second reply has no list at all, so the lookup can neither find the purchase nor rule it
  // out.
  movements.mockResolvedValueOnce({ transactions: [spent(-50)] }).mockResolvedValueOnce({});
  await buyBorder();
  expect(alerts.at(-1)?.title).toBe('Not confirmed yet');
  leave();

  // Both purchases look the same in the list, so only their number tells them apart.
  let deliverReply = () => {};
  // Each read gets the same promise, which stays open until `deliverReply` is called. The executor
  // runs at once, so `deliverReply` is already the real one by then. This lets the member press
  // “Go on anyway” while the lookup is still waiting.
  movements.mockReturnValue(
    new Promise((done) => (deliverReply = () => done({ transactions: [spent(-50), spent(-50)] }))),
  );
  await openShop();
  await buyBorder();
  await choose('Go on anyway');
  await act(async () => deliverReply());
  await pass(1000);
  // The history went from one matching payment to two, so the first order did go through. It is
  // announced once, and the order count for the whole test stays at 1.
  expect(alerts.filter(({ title }) => title === 'Purchased!')).toHaveLength(1);
  expect(redeem).toHaveBeenCalledTimes(1);
});

test('doesn’t mistake diamonds that were spent elsewhere for a lost purchase', async () => {
  const leave = await openShop();
  redeem.mockRejectedValue(LOST);
  await buyBorder();
  leave();
  // Three lines have the right amount, but only the last is a shop purchase by its type and
  // description. That makes one, as many as before the order, so nothing new was bought.
  movements.mockResolvedValue({
    transactions: [spent(-50, 'spend', 'Profile boost'), spent(-50, '', 'Expired'), spent(-50)],
  });
  await openShop();
  expect(alerts.filter(({ title }) => title === 'Purchased!')).toEqual([]);
  screen.getByRole('button', { name: 'Buy: Border' });

  // It may have been bought, so the member is asked before they pay again.
  await buyBorder();
  expect(alerts.at(-1)?.title).toBe('Not confirmed yet');
  expect(redeem).toHaveBeenCalledTimes(1);
  await choose('Go on anyway');
  // Only the explicit answer leads to a second order. Up to then the count was still 1.
  expect(redeem).toHaveBeenCalledTimes(2);
});

test('doesn’t say that the shop is empty if it can’t be loaded', async () => {
  // Fails only once, so “Try again” gets the normal list from `beforeEach`.
  items.mockRejectedValueOnce(new ReadFailed('Connection lost.'));
  await openShop();
  press('Try again');
  await pass();
  screen.getByRole('button', { name: 'Buy: Border' });
});

test('shows the right prices and missing diamonds, and hides codes', async () => {
  // Bonus diamonds count for the cosmetic only: 330 - (300 + 20) leaves 10 missing, while the talk
  // time at 301 is compared with the 300 earned. `coin_price` wins over `price` even when it is 0.
  // The voucher has no id, so it can be pressed but not ordered.
  items.mockResolvedValue([
    { ...BORDER, price: 330, description: 'night_sky ' },
    { id: 8, name: 'Free', category: 'power_up', coin_price: 0, price: 500 },
    { name: 'Lost', category: 'voucher', price: 5 },
    { id: 9, name: 'Talk time', price: 301 },
  ] as never);
  await openShop();
  expect(screen.getByRole('button', { name: 'Need 10 more: Border' })).toBeDisabled();
  expect(screen.getByRole('button', { name: 'Not enough: Talk time' })).toBeDisabled();
  expect(screen.queryByText(/night_sky/)).toBeNull();
  screen.getByRole('button', { name: 'Buy: Free' });
  press('Buy: Lost');
  expect(alerts.at(-1)?.title).toBe('Cannot buy this item');
});

test('counts a bought power-up at once, and doesn’t order one that is too expensive', async () => {
  // The first read finds no power-ups and all later ones fail, so “Owned: 1” has to be counted on
  // the device.
  jest
    .spyOn(api, 'getPowerupInventory')
    .mockResolvedValueOnce([] as never)
    .mockRejectedValue(LOST);
  // The two prices sit on either side of the 300 earned diamonds. The star is 1 short because the
  // 20 bonus diamonds don't count here, and its price comes in `coin_cost` instead of `price`.
  jest.spyOn(api, 'getShopPowerups').mockResolvedValue([
    { id: 1, code: 'skip', name: 'Skip', price: 300 },
    { id: 2, code: 'new', name: 'Star', coin_cost: 301 },
  ] as never);
  render(<PowerupsScreen {...frame} />);
  await pass();
  screen.getByText('Need 1 more');
  press(/^Star/);
  expect(alerts.at(-1)?.title).toBe('Not Enough Diamonds');
  press(/^Skip/);
  buyPowerup.mockResolvedValue({ success: true });
  await choose('Buy');
  expect(alerts.at(-1)?.message).toBe('Skip added!');
  screen.getByText('Owned: 1');
  // One call in total also proves that pressing the star sent no order.
  expect(buyPowerup.mock.calls).toEqual([[1, 1]]);
});

test.each([
  ['Gift: Chapati', 'Not confirmed yet'],
  ['Power-up: Skip', 'Purchased!'],
])('after a lost reply, looks for the power-up’s own payment: %s', async (about, title) => {
  jest.spyOn(api, 'getPowerupInventory').mockResolvedValue([] as never);
  const powerups = [{ id: 1, code: 'skip', name: 'Skip', price: 10 }];
  jest.spyOn(api, 'getShopPowerups').mockResolvedValue(powerups as never);
  render(<PowerupsScreen {...frame} />);
  await pass();
  press(/^Skip/);
  // The payment enters the history only when the order is sent, so a read before the order can't
  // contain it. Amount and type are the same in both cases, and only the description tells a gift
  // for 10 from the power-up for 10.
  buyPowerup.mockImplementation(async () => {
    movements.mockResolvedValue({ transactions: [spent(-10, 'spend', about), spent(-50)] });
    throw LOST;
  });
  await choose('Buy');
  expect(alerts.at(-1)?.title).toBe(title);
});

test('opens the same tab when the member comes back to the shop', async () => {
  // Both renders must get this same object, as it stands for one place in the history. Unmounting
  // discards the component's own state, so the tab has to be remembered outside it.
  const step = {};
  const shop = (
    <HistoryStep value={step}>
      <CoinShopScreen {...frame} />
    </HistoryStep>
  );
  render(shop);
  await pass();
  fireEvent.press(screen.getByRole('tab', { name: 'Learning' }));
  screen.unmount();
  render(shop);
  await pass();
  expect(screen.getByRole('tab', { name: 'Learning' })).toBeSelected();
});

test('doesn’t say that there are no power-ups if the server refuses to list them', async () => {
  // A refusal arrives as a normal reply with `success: false`, not as an error, so the screen has
  // to check the flag before it treats the list as empty.
  jest.spyOn(api, 'getShopPowerups').mockResolvedValue({ success: false, error: 'Not now.' });
  render(<PowerupsScreen {...frame} />);
  await pass();
  screen.getByRole('button', { name: 'Try again' });
  expect(screen.queryByText('No power-ups available')).toBeNull();
});

test('shows the server’s message if it refuses a gift', async () => {
  // The list is wrapped in an object here, while other tests send a bare array, and both must
  // work. The rose has no rarity and is shown as “Common”. Its price is above the 300 diamonds,
  // yet the order still goes to the server, whose refusal is shown word for word.
  items.mockResolvedValue({ items: [{ id: 3, name: 'Rose', price: 1500 }] } as never);
  render(<GiftShopScreen {...frame} />);
  await pass();
  screen.getByText('Common');
  press(/^Rose/);
  redeem.mockResolvedValue({ success: false, error: 'You are 1,200 short.' });
  await choose('Buy (1500)');
  expect(alerts.at(-1)).toMatchObject({ title: 'Not bought', message: 'You are 1,200 short.' });
});

test('doesn’t buy or offer a boost again if its reply and the next list are lost', async () => {
  const offer = { success: true, cost: 100, duration_hours: 24, eligible: true, affordable: true };
  // Gold is used first: 30 of the 100 come from Gold and the other 70 from diamonds, which leaves
  // 330 - 100 = 230.
  quote.mockResolvedValue({ ...offer, gold: 30, diamonds: 300, payable: 330 });
  render(<BoostScreen {...frame} />);
  await pass();
  press(/^Review boost/);
  screen.getByLabelText('from Gold: 30');
  screen.getByLabelText('from Diamonds: 70');
  screen.getByLabelText('After this boost: 230');
  buyBoost.mockRejectedValue(LOST);
  // The first read after the lost order lists an active boost, which confirms the purchase, and
  // later reads fail. The list gives no end time, so the 24 hours shown match the `duration_hours`
  // of the offer.
  boosts
    .mockResolvedValueOnce({ boosts: [{ id: 4, type: 'profile', is_active: true }] })
    .mockRejectedValue(new ReadFailed('Connection lost.'));
  press(/^Activate boost/);
  await pass(5000);
  expect(alerts.at(-1)?.title).toBe('Boost active');
  screen.getByText('BOOSTED');
  screen.getByText('24h 0m left');
  expect(screen.queryByRole('button', { name: /^Review boost/ })).toBeNull();
  expect(buyBoost).toHaveBeenCalledTimes(1);
});

test('doesn’t mistake a new boost for one that the member tried to cancel', async () => {
  const offer = { success: true, cost: 100, duration_hours: 24, eligible: true, affordable: true };
  quote.mockResolvedValue(offer);
  const boostReply = (id: number) => ({ boosts: [{ id, type: 'profile', is_active: true }] });
  // Boost 4 is still listed after the lost cancellation, so the member is told that it wasn't
  // cancelled.
  boosts.mockResolvedValue(boostReply(4));
  jest.spyOn(api, 'cancelBoost').mockRejectedValue(LOST);
  const { unmount } = render(<BoostScreen {...frame} />);
  await pass();
  press(/^Cancel boost/);
  await choose('Cancel (no refund)');
  expect(alerts.at(-1)?.message).toBe('Your boost wasn’t cancelled.');
  unmount();
  const alertsBefore = alerts.length;
  // Boost 4 is gone and boost 5 is active. Without comparing ids, this could pass for a late
  // cancellation or for a failed one, and either would add an alert.
  boosts.mockResolvedValue(boostReply(5));
  render(<BoostScreen {...frame} />);
  await pass(20_000);
  expect(alerts).toHaveLength(alertsBefore);
});

test('doesn’t sell a boost if its price is missing', async () => {
  // `payable` is what the member has, not what the boost costs, so it can't stand in for the
  // missing `cost`.
  quote.mockResolvedValue({ success: true, eligible: true, affordable: true, payable: 330 });
  render(<BoostScreen {...frame} />);
  await pass();
  screen.getByText('Could not read the boost price.');
  expect(screen.queryByRole('button', { name: /boost/i })).toBeNull();
});

// Part minutes are dropped, so 59.5 minutes read as 59. A full hour switches to hours and minutes,
// a time in the past has its own words, and an unreadable time gives no text.
test.each([
  [-1, 'Ending now'],
  [59 * 60_000 + 30_000, '59m left'],
  [60 * 60_000, '1h 0m left'],
  [Number.NaN, ''],
])('describes a boost that ends in %d ms as “%s”', (ms, words) => {
  expect(formatTimeLeft(1e12 + ms, 1e12)).toBe(words);
});

// Day 7 appears twice because a full week counts as 7 done until the next claim opens, and as 0
// from then on. Day 9 is the second day of week two.
test.each([
  [0, true, 0, '7 more days complete the week and pay the bonus.'],
  [6, true, 6, 'One more day completes the week and pays the bonus.'],
  [7, false, 7, 'Claimed today. Come back tomorrow to start week two.'],
  [7, true, 0, '7 more days complete the week and pay the bonus.'],
  [9, false, 2, 'Claimed today. Come back tomorrow to keep your streak.'],
  [0, false, 0, 'Claimed today. Come back tomorrow to keep your streak.'],
])('describes day %d of a streak, can be claimed: %s', (currentDay, canClaim, done, line) => {
  expect(countDoneDays({ currentDay, canClaim })).toBe(done);
  expect(describeStreak({ currentDay, canClaim })).toBe(line);
});

test('claims a daily reward once, and shows it as claimed even if the next reply is lost', async () => {
  const claim = jest.spyOn(api, 'claimDailyReward').mockResolvedValue({ success: true, day: 3 });
  jest
    .spyOn(api, 'getDailyRewards')
    .mockResolvedValueOnce({ can_claim: true, current_day: 2, next_day: 3, next_reward: 150 })
    .mockRejectedValue(new ReadFailed('Connection lost.'));
  await openShop();
  fireEvent.press(screen.getByRole('tab', { name: 'Daily rewards' }));
  await pass();
  screen.getByLabelText('Day 3, 150 bonus, Today');
  press('Claim 150 bonus diamonds');
  // The second press comes before the first claim has been answered, and must not send another.
  press('Claim 150 bonus diamonds');
  await pass(1000);
  expect(claim).toHaveBeenCalledTimes(1);
  expect(screen.getByRole('button', { name: 'Claimed today' })).toBeDisabled();
  // The later read failed, so these labels come from the claim's own reply, `day: 3`. Only the day
  // just claimed says “Claimed”, and the one before it says “Done”.
  screen.getByLabelText('Day 2, 100 bonus, Done');
  screen.getByLabelText('Day 3, 150 bonus, Claimed');
  screen.getByLabelText('Day 4, 150 bonus');
  expect(onBalanceChange).toHaveBeenCalledTimes(1);
});

test('doesn’t show 0 if the balance can’t be loaded, and lets the server decide', async () => {
  // Another member signs in.
  account.setMember(11);
  account.setMember(12);
  wallet.mockRejectedValue(new ReadFailed('Connection lost.'));
  await openShop();
  screen.getByLabelText(/^Diamonds: —/);
  // With an unknown balance the item can still be ordered, and the server's refusal is what the
  // member reads.
  redeem.mockResolvedValue({ success: false, error: 'You need 20 more.' });
  await buyBorder();
  expect(alerts.at(-1)).toMatchObject({ title: 'Not purchased', message: 'You need 20 more.' });
});
