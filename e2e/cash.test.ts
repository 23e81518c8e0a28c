/*
 * Follows one member's money through a paid quiz, a deposit and a withdrawal. The steps build on
 * each other: a withdrawal is refused until a paid quiz has been played, and the balance then goes
 * from $36.20 to $46.20 with the deposit and to $33.70 with the withdrawal.
 */
import { expect, onTop, press, quiet, test } from './app';

const PHONE = '0712 345 678';

test('pays out once if the reply to a withdrawal is lost, and shows the same amounts everywhere', async ({
  app,
  page,
}) => {
  await app.local({ plain: true });
  await app.signIn();
  const screen = onTop(page);

  await app.show('withdraw', { wallet_source: 'deposit', amount: 5 });
  await press(page, /^You can’t withdraw yet\. Play a paid quiz/);
  await press(page, /Kenyan History 5 quizzes/);
  await press(page, /Kenyan History: Starter/);
  await press(page, /Pay \$0\.50 & Play Now/);
  await press(page, 'Pay $0.50');
  for (let number = 1; number <= 10; number += 1) {
    await expect(screen.getByText(`Q${number}/10`)).toBeVisible();
    await screen.getByRole('radio').first().click();
  }
  // The loop picks the first answer each time, so any score will do.
  await expect(screen.getByText(/^\d+\/10$/)).toBeVisible();
  // Wait until the answers are saved. Otherwise, an alert about them would open on the next page.
  await quiet(page);

  await app.show('wallet');
  await expect(screen.getByText('$36.20', { exact: true })).toBeVisible();
  await press(page, 'Deposit');
  await expect(screen.getByText('Choose an amount, then select')).toBeInViewport();
  await press(page, '$10');
  await press(page, /^Mobile money/);
  await screen.getByLabel('Mobile Number').fill(PHONE);
  // KSh 1,305 is KSh 1,300 for the $10 plus the charge of KSh 5. The prompt that the server prints
  // must ask for the same sum.
  await expect(screen.getByLabel('M-Pesa charge: KSh 5')).toBeVisible();
  await expect(screen.getByLabel('You pay by M-Pesa: KSh 1,305')).toBeVisible();
  await press(page, 'Continue to payment');
  await app.findLine(/M-Pesa prompt to \+254712345678: KSh 1305 /);
  await expect(screen.getByText('Payment received successfully!')).toBeVisible();
  await expect(screen.getByText('$46.20', { exact: true })).toBeVisible();

  await app.show('withdraw', { wallet_source: 'deposit' });
  await screen.getByLabel('Amount to withdraw (USD)').fill('12.5');
  // The fee comes out of the amount: the wallet falls by $12.50, but $12.37 arrives.
  await expect(screen.getByText('You will receive $12.37')).toBeVisible();
  await press(page, /^Mobile Money/);
  await screen.getByLabel('Phone Number').fill(PHONE);
  await app.loseReply('/api/wallet/withdraw');
  await press(page, 'Withdraw $12.5 to M-Pesa →');
  await expect(screen.getByText('0712 *** 678')).toBeVisible();
  await expect(screen.getByText('✓ Sent')).toBeVisible();
  await press(page, 'Done');

  await expect(screen.getByText('$33.70', { exact: true })).toBeVisible();
  const payout = screen.getByRole('button', { name: /^Withdrawal to 0712 \*\*\* 678, -12.50/ });
  // A payout made twice would show a second row. This also waits for the list, which `evaluateAll`
  // below doesn't do.
  await expect(payout).toHaveCount(1);
  const movements = screen.getByRole('button', { name: /, [+-][\d.]+, / });
  // Reads the signed amount between two commas, so "-12.50" becomes -12.5. A name without one
  // gives NaN, which fails the sum.
  const sums = (await movements.evaluateAll((rows) => rows.map((row) => row.ariaLabel ?? ''))).map(
    (row) => Number(/, ([+-][\d.]+), /.exec(row)?.[1]),
  );
  // All rows together must make up the balance shown. The sum is compared loosely because adding
  // decimals leaves tiny rounding errors.
  expect(sums.reduce((sum, one) => sum + one, 0)).toBeCloseTo(33.7);
});
