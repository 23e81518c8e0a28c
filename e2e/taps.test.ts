import { expect, openPage, test } from './app';

/** A double tap is meant for one thing: what the first tap opens must not take the second. */

test('a double tap goes one step on, and answers no question', async ({ app, page }) => {
  await app.signIn();
  // Once fetched, the next page stands before the second tap.
  await app.show('onboarding-university-main');
  await app.show('onboarding-socials-main');
  await page.getByText('Skip →').dblclick();
  await page.waitForTimeout(400);
  await expect(page.getByText('Where do you study?')).toBeVisible();

  let answers = 0;
  page.on('request', (request) => {
    if (request.url().endsWith('/guest-challenge/check')) answers += 1;
  });
  await app.show('guest-challenge');
  await page.getByRole('button', { name: 'Start Challenge' }).dblclick();
  await page.waitForTimeout(400);
  await expect(page.getByText('Q 1/5')).toBeVisible();
  expect(answers).toBe(0);
});

test('a double tap leaves a sheet and a page open that it has opened', async ({ page }) => {
  await openPage(page);
  await page.getByLabel('Join Brivano free').dblclick();
  await page.getByRole('tab', { name: 'Log In' }).click();
  await page.getByText('Use email and password instead').click();
  await page.getByText('Forgot your password?').dblclick();
  await page.waitForTimeout(400);
  await expect(page.getByText('Reset your password')).toBeVisible();
  await page.getByRole('button', { name: 'Back to log in' }).click();
  await expect(page.getByText('Reset your password')).toBeHidden();
});

test('a double tap beside a sheet presses nothing beneath it', async ({ app: _, page }) => {
  await page.goto('/kit');
  const opener = page.getByRole('button', { name: 'Open sheet' });
  await opener.evaluate((button) => button.scrollIntoView());
  await opener.click();
  const sheet = page.getByRole('dialog', { name: 'A sheet with a field' });
  await expect(sheet).toBeVisible();
  await page.waitForTimeout(400);
  const place = await opener.boundingBox();
  if (!place) throw new Error('There is no button beneath.');
  await page.mouse.dblclick(place.x + 20, place.y + 10);
  await page.waitForTimeout(400);
  await expect(sheet).toBeHidden();
  await opener.click();
  await expect(sheet).toBeVisible();
});

test('a finger that went down while a button was held does not press it once it is free', async ({
  app: _,
  page,
}) => {
  await page.goto('/kit');
  const opener = page.getByRole('button', { name: 'Open sheet' });
  await opener.evaluate((button) => {
    const { body } = document;
    body.dataset.untouchable = '';
    body.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
    delete body.dataset.untouchable;
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
  });
  await page.waitForTimeout(300);
  const sheet = page.getByRole('dialog', { name: 'A sheet with a field' });
  await expect(sheet).toBeHidden();
  await opener.click();
  await expect(sheet).toBeVisible();
});

test('a double tap on Send records nothing where the microphone comes to stand', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('community-thread', { conversationId: 4001 });
  await expect(page.getByText('Connected', { exact: true })).toBeVisible();
  // On a clock of its own, so that a busy machine doesn't part the two taps.
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 60_000);
  for (const delay of [60, 150, 280]) {
    await page.getByLabel('Message input').fill(`After ${delay}`);
    const corner = await page.getByRole('button', { name: 'Send message' }).boundingBox();
    if (!corner) throw new Error('There is no button to press.');
    const [x, y] = [corner.x + corner.width / 2, corner.y + corner.height / 2];
    await page.mouse.click(x, y);
    await page.clock.runFor(delay);
    await page.mouse.click(x, y);
    await page.clock.runFor(1_000);
    await expect(page.getByText(/recording/i)).toHaveCount(0);
  }
});
