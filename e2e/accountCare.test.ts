/*
 * Tests in a browser what members can do to their own account: delete it, end a session on another
 * phone, and exclude themselves from paid play. The tests act through the page, but also read and
 * change the state of the local server directly. Several of them lose or replace a server reply,
 * to check what the app tells the member when it can't know the outcome. Account 17 is the one
 * that gets deleted.
 */
import type { Page } from '@playwright/test';
import { endSessionsOf } from '@/local-server/areas/accounts';
import { addCash } from '@/local-server/areas/wallet';
import { type App, answerAlert, expect, logIn, openPage, press, quiet, test } from './app';

const joinButton = (page: Page) => page.getByLabel('Join Brivano free');

/**
 * Imitates a tapped notification with a DOM event inside the page. The screen is passed as an
 * argument because the function runs in the browser, where variables of the test don't exist.
 */
const tapNotification = (page: Page, screen: string) =>
  page.evaluate(
    (detail) => {
      dispatchEvent(new CustomEvent('notification-tap', { detail, cancelable: true }));
    },
    { screen },
  );

test('deletes an account with a code, and leaves none of its data on the phone', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  // Amounts are in cents: 3,900 and 9,900 make 13,800, the $138.00 that the warning mentions
  // further down.
  addCash(world, 17, 'task', 3_900, 'Work');
  addCash(world, 17, 'creator', 9_900, 'Clips');
  await app.signIn('verify');
  const mercy = world.state.accounts.accounts.find(({ id }) => id === 17);
  if (mercy) mercy.password = '';
  // These visits and the text typed below leave data on the phone, so that the check for empty
  // storage at the end has something to prove.
  await app.show('community-quiz-play', { quizId: 1 });
  await app.show('community-mission-create');
  await page.getByLabel('Why this mission exists').fill('For the roof of our school');
  await quiet(page);
  await openPage(page);
  await app.show('settings');
  await press(page, 'Delete Account');

  // Without a password, the member can only delete the account in the danger zone.
  await press(page, 'Delete My Account');
  await expect(page.getByText(/send a 6-digit code to 0700 \*\*\* 017/)).toBeVisible();
  await expect(page.getByText('$138.00 that can’t be paid out yet will be lost.')).toBeVisible();
  await expect(page.getByText(/^People you sent messages to may still have them/)).toBeVisible();
  await press(page, 'Send the code');
  const [code = ''] = await app.findLine(/SMS to \+254700000017: .* (\d{6})/);
  await expect(page.getByPlaceholder('6-digit code')).toBeVisible();
  // The page is loaded anew after the code was sent. The code must still work afterwards, as a
  // member may leave the app to read the message.
  await openPage(page);
  await app.show('danger-zone');
  await press(page, 'Delete My Account');
  // Picks a code that is surely wrong: 123456, or 654321 if the real code happens to be 123456.
  await page.getByPlaceholder('6-digit code').fill(code === '123456' ? '654321' : '123456');
  await press(page, 'Delete Forever');
  await answerAlert(page, 'That code was not right. Try again.', 'OK');

  await page.getByPlaceholder('6-digit code').fill(code);
  // The server carries out the deletion, but its answer gets lost. The app must still find out
  // that the account is gone.
  await app.loseReply('/api/account/delete');
  await press(page, 'Delete Forever');
  await answerAlert(page, 'Your account has been permanently deleted.', 'OK');
  await expect(joinButton(page)).toBeVisible();
  const stored = () => page.evaluate(() => Object.values(localStorage).join(''));
  // Joins all stored values into one text, which may only be empty or a row of empty objects such
  // as "{}{}". Any value with content makes it fail.
  await expect.poll(stored).toMatch(/^({})*$/);
  await openPage(page);
  await expect(joinButton(page)).toBeVisible();
});

/** Types a text somewhere, and then everything that is needed to delete the account. */
async function prepareDeletion(app: App, page: Page): Promise<void> {
  await app.signIn('verify');
  await app.show('new-discussion');
  await page.getByLabel('Title').fill('Boda boda');
  await app.show('settings');
  await press(page, 'Delete Account');
  await page.getByPlaceholder('Enter your password').fill('karibu2026');
}

// Makes one test for each way in which the app can learn of the deletion after the reply was lost.
for (const [how, findOut] of [
  ['another page finds out first', (page: Page) => tapNotification(page, 'sessions')],
  ['the phone ends the app before the reply', (page: Page) => page.reload()],
] as const) {
  test(`tells members that their account was deleted, even if ${how}`, async ({
    app,
    page,
    local,
  }) => {
    await prepareDeletion(app, page);
    await app.loseReply('/api/account/delete');
    await press(page, 'Delete Forever');
    const mercy = local.server.world.state.accounts.accounts.find(({ id }) => id === 17);
    // Waits until the server has deleted the account. Without this, the page could be reloaded or
    // changed before the request had any effect.
    await expect.poll(() => mercy?.deletedAt).toBeTruthy();
    await findOut(page);
    await expect(joinButton(page)).toBeVisible();
    await answerAlert(page, 'Your account has been permanently deleted.', 'OK');
    await expect(joinButton(page)).toBeVisible();
    const stored = () => page.evaluate(() => Object.values(localStorage).join(''));
    await expect.poll(stored).toMatch(/^({})*$/);
  });
}

test('doesn’t take a session that expires much later for a deleted account', async ({
  app,
  page,
  local,
}) => {
  await prepareDeletion(app, page);
  // Here the request itself is dropped, so the account stays. The app has seen the same as after a
  // lost reply, and must not conclude from a later sign-out that the deletion worked.
  await app.local({ faults: [{ path: '/api/account/delete', drop: true }] });
  // Starts to wait before the button is pressed, since a request that was sent earlier would be
  // missed.
  const request = page.waitForRequest('**/api/account/delete');
  await press(page, 'Delete Forever');
  await request;
  // Close the app before the session ends.
  await page.goto('/favicon.ico');
  endSessionsOf(local.server.world, 17);
  // Moves the clock of the page seven days ahead, 604,800,000 ms, so the ended session is noticed
  // long after the attempt.
  await page.clock.setSystemTime(Date.now() + 7 * 24 * 3_600_000);
  await openPage(page);
  await expect(page.getByText('You were signed out. Log in again.')).toBeVisible();
  await logIn(page, 'verify');
  await app.show('new-discussion');
  // The draft from prepareDeletion is still there, because the account was not deleted.
  await expect(page.getByLabel('Title')).toHaveValue('Boda boda');
});

test('signs the member out on another phone', async ({ app, page }) => {
  await app.signIn();
  const otherPhone = await app.phoneOf('member');
  await app.show('sessions');
  await expect(page.getByText('2 active sessions')).toBeVisible();

  const revoke = page.getByRole('button', { name: /^Revoke the session/ });
  // First the server refuses, and the member must be told that the session goes on.
  await app.local({ faults: [{ path: '/settings/sessions/revoke', result: { success: false } }] });
  await revoke.click();
  await answerAlert(page, /^End session on Chrome/, 'Revoke');
  await answerAlert(page, 'Session not ended', 'OK');

  await app.local({ faults: [] });
  await revoke.click();
  await answerAlert(page, /^End session on Chrome/, 'Revoke');
  // Without exact, a longer text that contains these words would match too.
  await expect(page.getByText('1 active session', { exact: true })).toBeVisible();
  await expect(revoke).toBeHidden();
  await openPage(otherPhone);
  await expect(joinButton(otherPhone)).toBeVisible();
});

test('tells members before they pay for a game that they have excluded themselves', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('squad-pools');
  await press(page, 'Review & create pool →');
  await press(page, 'Create pool for $1.00');
  await expect(page.getByText('Pool created. Your invite code is')).toBeVisible();
  await app.show('danger-zone');
  // A locator searches anew each time it is used, so this one serves for the visible booking now
  // and for its absence after the exclusion.
  const bookedPool = page.getByText(/^You have a place in Squad Pool/);
  await expect(bookedPool).toBeVisible();
  // The other wallets have money too, but don't need a paid quiz.
  await expect(page.getByText(/will stay locked/)).toHaveText(/^Your \$4\.20 in Pool Winnings/);
  await press(page, '7 days');
  await app.loseReply('/settings/self-exclude');
  // The first round loses the reply, so the app can only say that it doesn't know. After
  // reconnecting, the same steps are repeated and must end in a clear answer.
  for (const outcome of [/can’t tell yet whether your break of 7 days/, /^You are excluded from/]) {
    await press(page, 'Self-Exclude for 7 Days');
    await answerAlert(page, /block paid play for 7 days/, 'Confirm');
    await expect(page.getByText(outcome)).toBeVisible();
    await app.reconnect();
  }
  await expect(bookedPool).toBeHidden();

  // The exclusion must also stop a stake in another game, before any money is taken.
  await app.show('crash');
  await press(page, /^Stake \$0\.50/);
  await answerAlert(page, /^You chose not to play for money until/, 'OK');
});
