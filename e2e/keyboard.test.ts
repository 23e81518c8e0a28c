import type { Page } from '@playwright/test';
import { expect, quiet, test } from './app';

const MOST_STEPS = 150;

/** Goes there by the Tab key and presses it, as somebody does who can use no finger. */
async function enter(page: Page, role: 'button' | 'radio', name?: string | RegExp): Promise<void> {
  const wanted = page.getByRole(role, { name, exact: true }).first();
  const hasFocus = () => wanted.evaluate((part) => part === document.activeElement);
  for (let step = 0; step < MOST_STEPS && !(await hasFocus()); step += 1) {
    await page.keyboard.press('Tab');
  }
  await expect(wanted).toBeFocused();
  await page.keyboard.press(role === 'radio' ? 'Space' : 'Enter');
  await quiet(page);
}

/** What a screen reader says by itself: the heading that has the focus, and the window's name. */
async function expectSpoken(page: Page, heading: string): Promise<void> {
  await expect(page.getByRole('heading', { name: heading, exact: true })).toBeFocused();
  await expect(page).toHaveTitle(`${heading} · Brivano`);
}

test('the keyboard and a screen reader are enough to find a shop and to play a quiz', async ({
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
    isLast = await page.getByRole('button', { name: 'Finish' }).isVisible();
    await enter(page, 'button', isLast ? 'Finish' : 'Next question');
  }
  await expectSpoken(page, 'Quiz results');
});
