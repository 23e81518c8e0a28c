/*
 * Spends and claims diamonds through the shop, the daily reward and a profile boost, and after
 * each step compares the server's balance with the one before the test. The steps build on each
 * other, so the expected differences add up: -50, then +50, then -10.
 */
import { balanceOf } from '@/local-server/areas/diamonds';
import { answerAlert, expect, onTop, press, test } from './app';

test('charges diamonds once for each purchase on a bad connection, and updates the header', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  // Member 11 is the one whom `signIn` takes by default. The total includes bonus diamonds, so the
  // daily reward shows up in it.
  const diamonds = () => balanceOf(world, 11).total;
  const before = diamonds();
  await app.signIn();
  const screen = onTop(page);

  await app.show('coin-shop');
  await press(page, 'Buy: Savannah border');
  // The browser repeats the call a few times automatically.
  await app.loseReply('/coin-shop/redeem', 9);
  await answerAlert(
    page,
    'Buy Savannah border for 50 diamonds (bonus diamonds are used first)?',
    'Buy',
  );
  await answerAlert(page, 'Savannah border is now yours.', 'OK');
  await expect(screen.getByRole('button', { name: 'Owned: Savannah border' })).toBeDisabled();
  // Although the reply was lost again and again, only one price of 50 has been taken.
  expect(diamonds()).toBe(before - 50);
  await expect(
    page.getByRole('button', { name: new RegExp(`${before - 50} diamonds`) }),
  ).toBeVisible();

  await app.show('profile');
  await press(page, 'View as client');
  await expect(screen.getByLabel('Border: Equipped')).toBeVisible();

  await app.show('coin-shop');
  await screen.getByRole('tab', { name: 'Daily rewards' }).click();
  await press(page, 'Claim 100 bonus diamonds');
  await expect(screen.getByRole('button', { name: 'Claimed today' })).toBeDisabled();
  // The reward of 100 on top of the border's price: -50 + 100 = 50.
  expect(diamonds()).toBe(before + 50);

  await app.show('boost');
  await press(page, 'Review boost. Costs 60 for 24 hours. Nothing is spent yet.');
  await press(page, 'Activate boost now for 60');
  await answerAlert(page, /^Featured for 24 hours\. It cost 60\./, 'OK');
  await expect(screen.getByText('Your profile is boosted')).toBeVisible();
  // Only the activation costs something, not the review before it: 50 - 60 = -10.
  expect(diamonds()).toBe(before - 10);
});
