import { expect, test } from './app';

const PHONE = { width: 360, height: 700 };
/** The space that is left when the keyboard is open. */
const BESIDE_KEYBOARD = { width: 360, height: 440 };

test('keeps the newest answer visible when the keyboard opens', async ({ app, page }) => {
  await page.setViewportSize(PHONE);
  await app.signIn();
  await app.show('community-ask');
  const question = page.getByLabel('Your question');
  const mine = page.getByText(/^Question \d$/);
  for (const count of [1, 2, 3, 4, 5]) {
    await question.fill(`Question ${count}`);
    await question.press('Enter');
    await expect(mine).toHaveCount(count);
    await expect(page.getByLabel('Waiting for the reply')).toBeHidden();
  }
  const newest = page.getByText(/^I can tell you about/).last();
  await expect(newest).toBeInViewport({ ratio: 1 });
  await page.setViewportSize(BESIDE_KEYBOARD);
  await expect(newest).toBeInViewport({ ratio: 1 });

  // A member who is reading earlier messages stays there.
  await newest.hover();
  await page.mouse.wheel(0, -2_000);
  await expect(mine.first()).toBeInViewport();
  await page.setViewportSize(PHONE);
  await expect(mine.first()).toBeInViewport();
});
