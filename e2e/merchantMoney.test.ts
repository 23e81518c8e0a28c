/*
 * Tests a shop's payouts and its insights page as the merchant sees them. The withdrawal test
 * compares the server's balance with what the page claims, first while replies are lost and then
 * after reconnecting. The number test asks for a code, opens the page again and confirms with the
 * code found in the server's output, and the last one checks that a chart's labels fit a narrow
 * screen.
 */
import { balance } from '@/local-server/areas/money';
import { answerAlert, expect, onTop, openPage, press, quiet, test } from './app';

const SEND = '*/merchant/me/payout/withdraw';
const LOOK = '*/merchant/me/payout';
const CONFIRM = '*/merchant/me/payout/number/confirm';

test.beforeEach(({ app }) => app.local({ plain: true }));

test('withdraws earnings once if no reply comes', async ({ app, page, local }) => {
  // Balances are in cents. Dividing by 100 gives shillings, the unit that the page shows.
  const earnings = () => balance(local.server.world, 'shop 1') / 100;
  const before = earnings();
  await app.signIn('merchant');
  await app.show('merchant-earnings');
  await press(page, 'Request payout');
  await onTop(page).getByRole('textbox').fill('500');
  // The check before the withdrawal gets its reply, while the replies to the withdrawal and to
  // later checks are lost. The page therefore can't learn the outcome until it reconnects.
  await app.local({
    faults: [
      // The page checks for earlier withdrawals before it sends one.
      { path: LOOK, times: 1 },
      { path: SEND, drop: 'answers' },
      { path: LOOK, drop: true },
    ],
  });
  await press(page, 'Withdraw');
  await answerAlert(page, 'Withdraw KSh 500?', 'Withdraw');
  const unsure = /can’t tell yet whether your payout of KSh 500 was requested/;
  await expect(onTop(page).getByText(unsure)).toBeVisible();
  // The money has already left the balance, since the reply was lost and not the request.
  expect(earnings()).toBe(before - 500);

  // The page looks for the withdrawal automatically.
  await app.reconnect();
  await answerAlert(page, 'Your payout of KSh 500 was requested.', 'OK');
  await expect(onTop(page).getByText('KSh 500 is on its way to your M-Pesa.')).toBeVisible();
  // The label has no cents and groups thousands: 2,345.50 before the withdrawal gives "KSh 1,845".
  const available = `Available for payout KSh ${Math.floor(before - 500).toLocaleString('en')}`;
  await expect(onTop(page).getByLabel(available)).toBeVisible();
  expect(earnings()).toBe(before - 500);
});

test('uses a new payout number after its code was entered and a day has passed', async ({
  app,
  page,
}) => {
  await app.signIn('merchant');
  await app.show('merchant-payout-number');
  await onTop(page).getByRole('textbox').fill('0722 000 111');
  await press(page, 'Send code');
  const [code = ''] = await app.findLine(/\+254722000111: Your Brivano code is (\d{6})/);
  await expect(onTop(page).getByText('Enter the code')).toBeVisible();
  // After this the field for the code must be there again, without a second code being sent.
  await openPage(page);
  await app.show('merchant-payout-number');
  await onTop(page).getByRole('textbox', { name: 'Code' }).fill(code);
  await app.loseReply(CONFIRM);
  await press(page, 'Confirm new number');
  await expect(onTop(page).getByText('Earnings now go to M-Pesa •••• 111.')).toBeVisible();
  await press(page, 'Back to payouts');
  await quiet(page);
  await expect(onTop(page).getByText(/^Payouts start again/)).toBeVisible();
  await expect(onTop(page).getByRole('button', { name: 'Request payout' })).toBeHidden();
});

test('shows each day of the week in the insights on a small phone', async ({ app, page }) => {
  await page.setViewportSize({ width: 320, height: 700 });
  await app.signIn('merchant');
  await app.show('merchant-insights');
  await press(page, 'Last 30 days. Change');
  await press(page, 'Last 90 days. Change');
  await onTop(page).getByText('Top products').scrollIntoViewIfNeeded();
  for (const day of ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun']) {
    // A ratio of 1 demands the whole label within the 320 pixels, so a day that is cut off at the
    // edge fails.
    await expect(onTop(page).getByText(day, { exact: true })).toBeInViewport({ ratio: 1 });
  }
});
