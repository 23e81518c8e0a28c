/*
 * Checks that going back restores a page's scroll position, its content and the text in its forms.
 * Tests of the position scroll to a text, note its top edge, open another screen and compare after
 * the return. Where the server is cut off or slowed meanwhile, the page has to rely on what it
 * kept. backTo watches the frames during the return, so even a short jump counts, while polling
 * with topOf judges only where the text ends up.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, press, test } from './app';
import { VISITS } from './visits';

/** Goes back, and returns the text's positions in all frames since it appeared. */
async function backTo(page: Page, text: string): Promise<number[]> {
  // Deliberately not awaited: the recording has to run in the page before the button is pressed,
  // or the first frames would be missed.
  const tops = page.evaluate(async (label) => {
    const positions: (number | undefined)[] = [];
    let isOver = false;
    addEventListener('settled', () => {
      isOver = true;
    });
    while (!isOver) {
      const texts = document.querySelectorAll('[data-testid=screen] [dir=auto]');
      const element = [...texts].find(({ textContent }) => textContent === label);
      positions.push(element && Math.round(element.getBoundingClientRect().top));
      await new Promise(requestAnimationFrame);
    }
    // Drops the frames before the text appeared. If it never did, findIndex gives -1 and the slice
    // keeps the last entry, undefined, which matches no expected position.
    return positions.slice(positions.findIndex((place) => place !== undefined));
  }, text);
  await press(page, 'Go back');
  // Ends the loop after the press is done. Without this event, the promise awaited below would
  // never settle.
  await page.evaluate(() => dispatchEvent(new Event('settled')));
  // A set keeps each position once, in order: 300, 300, 340 becomes [300, 340], while a text that
  // never moved leaves a single number. A text that vanished for a frame adds undefined.
  return [...new Set(await tops)] as number[];
}

/**
 * Rounds as backTo does, so the two results can be compared exactly.
 */
const topOf = async (text: Locator) => Math.round((await text.boundingBox())?.y ?? Number.NaN);

/** Scrolls to a text, and returns its position. */
async function scrollTo(text: Locator): Promise<number> {
  await text.scrollIntoViewIfNeeded();
  // The page notices the scrolling in the next frame, and its end with a timer that ends before
  // this one.
  await text.evaluate(
    () => new Promise((done) => requestAnimationFrame(() => setTimeout(done, 100))),
  );
  return topOf(text);
}

test('shows the home page as the member left it, even without a connection', async ({
  app,
  page,
}) => {
  await app.signIn();
  const top = await scrollTo(page.getByText('Complete challenges'));
  await app.show('community-all-screens');
  // The connection fails only after the home page has been left, so the return can't depend on new
  // answers.
  await app.local({ faults: [{ path: '*', drop: true }] });
  expect(await backTo(page, 'Complete challenges')).toEqual([top]);
  await expect(page.getByText('Redeemed').first()).toBeVisible();
});

test('goes back to the same row of a long list whose rows have different heights', async ({
  app,
  page,
}) => {
  // The bodies repeat a sentence 0, 2, 4, 1 and 3 times in turn, so neighbouring rows differ in
  // height and a guessed average would put the list in the wrong place.
  const notifications = Array.from({ length: 400 }, (_, index) => ({
    id: index + 1,
    kind: 'course',
    title: `News ${index + 1}`,
    body: 'A new lesson is waiting for you. '.repeat((index * 7) % 5),
    created_at: '2026-03-05 14:05:00',
  }));
  const result = { success: true, notifications };
  await app.signIn();
  await app.local({ faults: [{ path: '/api/v1/community/notifications', result }] });
  await app.show('community-notifications');
  const row = page.getByText('News 120', { exact: true });
  await page.getByText('News 1', { exact: true }).hover();
  // Rows far down don't exist until the list has been scrolled near them. Each attempt turns the
  // wheel further and then looks only briefly for the row.
  await expect(async () => {
    await page.mouse.wheel(0, 2_000);
    await expect(row).toBeAttached({ timeout: 100 });
    // At the end of the rendered rows, the list may remove this row again.
    await row.scrollIntoViewIfNeeded({ timeout: 5_000 });
  }).toPass();
  const top = await scrollTo(row);
  await app.show('community-all-screens');
  // The answer comes late and is an error, so the list must keep its rows both while it waits and
  // after the failure.
  await app.local({ faults: [{ path: '*', delayMs: 500, status: 500 }] });
  expect(await backTo(page, 'News 120')).toEqual([top]);
  // The rows above weren't rendered yet. They must be as high as the space that was reserved.
  await row.hover();
  // Scrolls up and down by the same distance. If a newly drawn row had another height than its
  // reserved space, the last position would differ.
  await page.mouse.wheel(0, -1_000);
  await expect(page.getByText('News 110', { exact: true })).toBeVisible();
  await page.mouse.wheel(0, 1_000);
  await expect.poll(() => topOf(row)).toBe(top);
});

test('goes back to the page of the news that the member was reading', async ({ app, page }) => {
  const articles = Array.from({ length: 12 }, (_, index) => ({
    id: index + 1,
    title: `News ${index + 1}`,
  }));
  const listing = { success: true, articles, total_pages: 3 };
  const path = '/api/news';
  await app.signIn();
  await app.local({ faults: [{ path, result: { ...listing, page: 1 } }] });
  await app.show('news');
  // The answer has to change before the press, because the request for the second page follows
  // from it.
  await app.local({ faults: [{ path, result: { ...listing, page: 2 } }] });
  await press(page, 'Next');
  const top = await scrollTo(page.getByText('Page 2 of 3'));
  await page.getByText('News 12').click();
  await app.local({ faults: [{ path: '*', drop: true }] });
  expect(await backTo(page, 'Page 2 of 3')).toEqual([top]);
});

for (const [key, text, slowPath] of [
  ['pools', 'Create Squad Pool', '*'],
  ['wallet', 'PAYOUT METHOD', '/api/wallet/info'],
  ['ewallet', 'Withdrawal Info', '/api/wallet/info'],
] as const) {
  test(`${key} loads its amounts again, but keeps its place`, async ({ app, page }) => {
    await app.signIn();
    // The delay makes fresh amounts arrive well after the page is shown, when a change in height
    // could still push the text away.
    await app.local({ faults: [{ path: slowPath, delayMs: 800 }] });
    await app.show(key);
    const top = await scrollTo(page.getByText(text));
    await app.show('community-all-screens');
    await page.getByLabel('Go back').click();
    await expect.poll(() => topOf(page.getByText(text))).toBe(top);
  });
}

/**
 * Each row names a screen, the label of a field in it, and the parameters it needs to open.
 */
const FORMS: [key: string, field: string, params?: object][] = [
  ['community-send-diamonds', 'Recipient email or phone'],
  ['community-new-group', 'Group name'],
  ['post-community-task', 'Task Title *'],
  ['submit-work', 'Deliverable link', { participantId: 4 }],
  ['submit-activity', 'Proof URL', { taskId: 4 }],
  ['employer-register', 'Company Name'],
  ['community-checkout-pickup', 'Note to the shop', { orderId: 7006 }],
  ['community-gift-send', 'Your message', VISITS['community-gift-send']],
  ['quiz-rating', 'Add a review (optional)', { configId: 2 }],
  ['create-team', 'Team name'],
];

test('keeps the text in a form after notifications have opened it again and then another page', async ({
  app,
  page,
}) => {
  await app.signIn();
  // Each round opens a form, fills it, opens the same form again and covers it with the
  // notifications. The next form then goes on top of those.
  for (const [key, field, params] of FORMS) {
    await app.show(key, params);
    await page.getByLabel(field).fill(`For ${key}`);
    await app.show(key, params);
    await app.show('community-notifications');
  }
  // Unwinds the ten rounds from the last to the first. One press uncovers the form and the second
  // leaves it, so opening it twice must not have left a second copy. The list is copied because
  // reverse changes an array in place.
  for (const [key, field] of [...FORMS].reverse()) {
    await page.goBack();
    await expect(page.getByLabel(field)).toHaveValue(`For ${key}`);
    await page.goBack();
    await expect(page.getByLabel(field)).toBeHidden();
  }
});
