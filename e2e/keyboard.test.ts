/*
 * Checks that members can use the app with keys alone, and that the focus lands where a screen
 * reader needs it after a page or sheet changes. `enter` walks to a control and presses it, and
 * `expectSpoken` then checks the page that follows. Each walk begins wherever the step before left
 * the focus, so steps can't be reordered freely.
 */
import type { Page } from '@playwright/test';
import { expect, quiet, test } from './app';

/**
 * Limits the walk, so that a control the Tab key can't reach fails the focus check in `enter`
 * instead of looping forever.
 */
const MAX_STEPS = 150;

/**
 * Moves to an element with the Tab key and presses it, like a member who can't use a touch screen.
 */
async function enter(page: Page, role: 'button' | 'radio', name?: string | RegExp): Promise<void> {
  // Without a name, as for the quiz answers, this is the first element with the role. `exact` has
  // no effect on a regular expression.
  const target = page.getByRole(role, { name, exact: true }).first();
  const hasFocus = () => target.evaluate((part) => part === document.activeElement);
  // The focus is checked before each Tab, as one more press would move past a target that already
  // has it.
  for (let step = 0; step < MAX_STEPS && !(await hasFocus()); step += 1) {
    await page.keyboard.press('Tab');
  }
  await expect(target).toBeFocused();
  // Space chooses a focused radio button in a browser, while Enter doesn't.
  await page.keyboard.press(role === 'radio' ? 'Space' : 'Enter');
  await quiet(page);
}

/**
 * Checks what a screen reader announces automatically: the focused heading and the window's name.
 */
async function expectSpoken(page: Page, heading: string): Promise<void> {
  await expect(page.getByRole('heading', { name: heading, exact: true })).toBeFocused();
  await expect(page).toHaveTitle(`${heading} · Brivano`);
}

test('lets members find a shop and play a quiz with only a keyboard and a screen reader', async ({
  app,
  page,
}) => {
  await app.signIn();
  await enter(page, 'button', 'Open menu');
  await enter(page, 'button', 'Merchants');
  await expectSpoken(page, 'Discover merchants');
  await enter(page, 'button', 'Map view');
  await expect(page.getByRole('button', { name: 'Map view', pressed: true })).toBeVisible();
  await expectSpoken(page, 'Discover merchants');

  await enter(page, 'button', 'Open menu');
  await enter(page, 'button', 'Play a quiz');
  await expectSpoken(page, 'Quizzes');
  await enter(page, 'button', /^(Start|Play again) /);
  let isLast = false;
  while (!isLast) {
    const question = await page.getByRole('radiogroup').getAttribute('aria-label');
    await expectSpoken(page, question ?? '');
    await enter(page, 'radio');
    // `isVisible` doesn't wait, so this relies on `enter` having waited for the page to settle
    // after the answer.
    isLast = await page.getByRole('button', { name: 'Finish' }).isVisible();
    await enter(page, 'button', isLast ? 'Finish' : 'Next question');
  }
  await expectSpoken(page, 'Quiz results');
});

test('returns the focus to the button that opened a sheet, even if the sheet starts with a field', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('community-edit-profile');
  const occupation = page.getByRole('button', { name: 'Occupation', exact: true });
  await enter(page, 'button', 'Occupation');
  await expect(page.getByRole('textbox', { name: 'Occupation' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(occupation).toBeFocused();

  // A finger that is held down opens a sheet without getting the focus.
  const name = page.getByRole('textbox').first();
  await name.focus();
  await name.blur();
  // Dispatching the event clicks without moving the focus. As the name field was blurred first,
  // there is no opener to return to, and the heading gets the focus instead.
  await occupation.dispatchEvent('click');
  await quiet(page);
  await page.keyboard.press('Escape');
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused();
});

test('a key that is held down on "Reject" only opens the note to the worker, which gets the focus', async ({
  app,
  page,
}) => {
  await app.signIn('employer');
  await app.show('review-submissions');
  let rejectionCount = 0;
  // The handler never continues the request, so a rejection would be counted here but not reach
  // the server.
  await page.route('**/activity/reject', () => {
    rejectionCount += 1;
  });
  await page.getByRole('button', { name: 'Reject' }).first().focus();
  // Playwright sends a repeated `down` without an `up` as the automatic repeat of a held key.
  for (let repeats = 0; repeats < 5; repeats += 1) await page.keyboard.down('Enter');
  await page.keyboard.up('Enter');
  await quiet(page);
  await page.keyboard.press('Tab');
  await expect(page.getByLabel(/^Note to/)).toBeFocused();
  expect(rejectionCount).toBe(0);
});
