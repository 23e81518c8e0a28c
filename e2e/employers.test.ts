/*
 * Follows an employer's money from the payment for a task into escrow, through the pay for
 * finished work, to the refund on closing. The employer uses the screens, while the worker's steps
 * and the balances go through `ask`, so the checks do not depend on what the app displays. Replies
 * to the calls that move money are lost on purpose, to show that a repeat does not charge or pay
 * again.
 */
import type { Page } from '@playwright/test';
import { answerAlert, expect, openScreen, press, SMALL_PHONE, test } from './app';
import { sessionOf } from './page';

const TITLE = 'Label 200 photos of fruit';
const OTHER_TITLE = 'Count the matatus at a stage';

/**
 * Playwright ignores `exact` when the name is a regular expression, so it matters only for
 * strings.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });

/** Sends calls to the server as this account, without the app. */
async function ask(page: Page, account: string, path: string, params: object = {}) {
  const session = await sessionOf(page.request, account);
  const reply = await page.request.post(path, {
    headers: { Authorization: `Bearer ${session}` },
    data: { jsonrpc: '2.0', method: 'call', params },
  });
  // Only `result` is passed on. If the server answers with a JSON-RPC error instead, the caller
  // gets undefined.
  return (await reply.json()).result;
}

/**
 * Stops at the confirmation with nothing paid yet, so a caller can still break the connection or
 * change the details before the payment.
 */
async function fillTask(page: Page, title: string) {
  await page.getByLabel('Task title').fill(title);
  await page.getByLabel('Description').fill('Write what is on each photo: one word a picture.');
  await press(page, 'Continue');
  await press(page, /^Microtask/);
  await page.getByLabel('Pay per completion ($)').fill('0.10');
  // At $0.10 each, 33 workers cost $3.30 and the 15% fee is $0.495. The sum of $3.795 is not a
  // whole number of cents, which puts the rounding to $3.80 to the test.
  await page.getByLabel('Number of workers needed').fill('33');
  await page.getByRole('tab', { name: 'Data Entry' }).click();
  await press(page, 'Continue');
  await press(page, 'Review & Confirm');
}

test('charges once for a task, pays for the work, and refunds the rest to the cent', async ({
  app,
  page,
}) => {
  await app.local({ plain: true });
  await app.signIn('employer');
  const billing = () => ask(page, 'employer', '/api/employer/billing');
  const deposits = async () =>
    (await ask(page, 'employer', '/api/wallet/balance')).wallets.deposit_wallet;
  const [before, oldDeposits] = [await billing(), await deposits()];
  // Filters by title but keeps duplicates, so a task that was posted twice shows up in `others`.
  const postings = async () =>
    (await ask(page, 'employer', '/api/employer/my-postings')).tasks.filter(
      ({ name }: { name: string }) => name === TITLE,
    );

  await app.show('post-task');
  await fillTask(page, TITLE);
  await test.step('the reply to the payment is lost', async () => {
    await app.loseReply('/api/tasks/create');
    // 33 × $0.10, plus 15%
    await press(page, 'Fund & Post Task — $3.80');
    await answerAlert(page, `"${TITLE}" has been posted with $3.80 in escrow.`, 'View My Postings');
  });
  const [task, ...others] = await postings();
  expect(others).toEqual([]);
  // Dollar amounts are floating-point numbers, so the difference may be off by a tiny fraction.
  // Five digits still catch an error of one cent.
  expect((await billing()).escrow_held - before.escrow_held).toBeCloseTo(3.8, 5);

  await ask(page, 'friend', '/api/tasks/apply', { task_id: task.id });
  const submitReply = await ask(page, 'friend', '/api/tasks/activity/submit', {
    task_id: task.id,
    proof_url: 'https://drive.example.com/fruit',
  });
  expect(submitReply).toMatchObject({ success: true });

  await openScreen(page, 'review-submissions');
  await expect(page.getByText(/on a task with no budget left/)).toBeVisible();
  await app.loseReply('/api/tasks/activity/approve');
  // Other submissions may be waiting too; this relies on the new one being last in the list.
  await button(page, 'Approve & pay').last().click();
  await answerAlert(page, /submission was approved\./, 'OK');

  await openScreen(page, 'my-postings');
  await app.loseReply('/api/tasks/cancel');
  await press(page, `Close ${TITLE}`);
  await answerAlert(page, /stop new applications/, 'Close');
  // Waits until the task is closed in the app, so that the balances below are read after the
  // refund.
  await expect(button(page, `Close ${TITLE}`)).toHaveCount(0);
  // The work costs $0.10 plus 15%, which is $0.115 and is charged as $0.12. Of the $3.80 in
  // escrow, $3.68 goes back to the deposits and nothing may stay held.
  const after = await billing();
  expect(after.escrow_held).toBeCloseTo(before.escrow_held, 5);
  // 10 cents for the work, and a fee of 2 cents
  expect(oldDeposits - (await deposits())).toBeCloseTo(0.12, 5);
});

test('leads to a page where the employer can add the whole missing amount', async ({
  app,
  page,
}) => {
  await app.signIn('friend');
  await app.show('post-task');
  await fillTask(page, OTHER_TITLE);
  await press(page, 'Edit details');
  await press(page, 'Continue');
  await press(page, /^Starter/);
  await page.getByLabel('Pay per completion ($)').fill('5');
  await press(page, 'Continue');
  await press(page, 'Review & Confirm');
  // The new price has to replace the old one: 33 × $5 is $165, and 15% more makes $189.75.
  await press(page, 'Fund & Post Task — $189.75');
  await answerAlert(page, /My Deposits has \$8\.16/, 'Add money');
  await press(page, 'Deposit');
  // The wallet lacks $189.75 − $8.16 = $181.59, so this choice covers it in a single deposit.
  await press(page, '$200');
});

test('posts nothing while the earlier tasks can’t be loaded', async ({ app, page }) => {
  await app.local({ plain: true });
  await app.signIn('employer');
  await app.show('post-task');
  await fillTask(page, OTHER_TITLE);
  // Blocked only after the form is filled in, so that the failure hits the check for earlier tasks
  // and not the way to the form.
  await page.route(/my-postings|my-posted/, (route) => route.abort());
  let calls = 0;
  await page.route('**/api/tasks/create', (route) => {
    calls += 1;
    return route.continue();
  });
  await press(page, /^Fund & Post Task/);
  await answerAlert(page, 'Error', 'OK');
  // Counted after the error is shown. A zero read earlier could just mean that the call had not
  // been sent yet.
  expect(calls).toBe(0);
});

test('shows the note to a worker even if its buttons are at the upper edge of the list', async ({
  app,
  page,
}) => {
  await page.setViewportSize(SMALL_PHONE);
  await app.signIn('employer');
  await app.show('review-submissions');
  const reject = page.getByRole('button', { name: 'Reject' }).first();
  // The scroll margin makes the browser stop with the button 40 pixels below the upper edge, the
  // position in which the note must still come into view.
  await reject.evaluate((button) => {
    button.style.scrollMarginTop = '40px';
    button.scrollIntoView();
  });
  await reject.click();
  await expect(page.getByLabel(/^Note to/)).toBeInViewport({ ratio: 0.9 });
});
