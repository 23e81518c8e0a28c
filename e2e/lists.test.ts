/*
 * Checks where lists are scrolled to when their space or content changes. The first test fills a
 * chat and resizes the window as a keyboard would. The second moves between pages of a list, and
 * sets the next reply with `app.local` before each press that needs one.
 */
import { expect, press, SMALL_PHONE, test } from './app';

/** The space that is left when the keyboard is open. */
const BESIDE_KEYBOARD = { width: 360, height: 440 };

test('keeps the newest answer visible when the keyboard opens', async ({ app, page }) => {
  await page.setViewportSize(SMALL_PHONE);
  await app.signIn();
  await app.show('community-ask');
  const question = page.getByLabel('Your question');
  const questions = page.getByText(/^Question \d$/);
  for (const count of [1, 2, 3, 4, 5]) {
    await question.fill(`Question ${count}`);
    await question.press('Enter');
    await expect(questions).toHaveCount(count);
    // The next question waits for this reply, so questions and answers can't get mixed up.
    await expect(page.getByLabel('Waiting for the reply')).toBeHidden();
  }
  const newest = page.getByText(/^I can tell you about/).last();
  await expect(newest).toBeInViewport({ ratio: 1 });
  await page.setViewportSize(BESIDE_KEYBOARD);
  await expect(newest).toBeInViewport({ ratio: 1 });

  // A member who is reading earlier messages stays there.
  await newest.hover();
  await page.mouse.wheel(0, -2_000);
  await expect(questions.first()).toBeInViewport();
  await page.setViewportSize(SMALL_PHONE);
  await expect(questions.first()).toBeInViewport();
});

/**
 * Ids of the two pages can't clash: page 1 has 100 to 111 and page 2 has 200 to 211. The first
 * title on page 2 is "Tip 2.0".
 */
const pageOfTips = (page: number) => ({
  success: true,
  page,
  total_pages: 2,
  tips: Array.from({ length: 12 }, (_, index) => ({
    id: page * 100 + index,
    title: `Tip ${page}.${index}`,
  })),
});

test('starts the next page at its top, but only once it has loaded', async ({ app, page }) => {
  const next = page.getByRole('button', { name: 'Next' });
  const path = '/api/creator-tips';
  await app.signIn();
  await app.local({ faults: [{ path, result: pageOfTips(1) }] });
  await app.show('creator-tips');
  // After a failed load the member must still be at the end of the list, where "Next" can be
  // pressed again.
  await app.local({ faults: [{ path, status: 500 }] });
  await press(page, 'Next');
  await expect(next).toBeInViewport();
  await app.local({ faults: [{ path, result: pageOfTips(2) }] });
  await press(page, 'Next');
  await expect(page.getByText('Tip 2.0')).toBeInViewport();

  await app.show('tasks-marketplace');
  await press(page, 'Next page');
  // The first page is still there, so it appears at once.
  await press(page, 'Previous page');
  await expect(page.getByText('Page 1 of')).toBeAttached();
  await expect(page.getByLabel('Search open tasks by skill, domain or keyword')).toBeInViewport();
});
