import { expect, quiet, test } from './app';

for (const width of [320, 390, 900]) {
  test(`every piece of the kits fits ${width} units`, async ({ app: _, page }) => {
    await page.setViewportSize({ width, height: 844 });
    await page.goto('/kit');
    await expect(page.getByRole('heading', { name: 'Form', exact: true })).toBeVisible();
    // What scrolls sideways may reach beyond the page; nothing else.
    const tooWide = await page.evaluate(() => {
      const scrolls = ({ parentElement }: Element): boolean =>
        parentElement !== null &&
        (getComputedStyle(parentElement).overflowX === 'auto' || scrolls(parentElement));
      return [...document.querySelectorAll('body *')]
        .filter((element) => element.getBoundingClientRect().right > window.innerWidth + 1)
        .filter((element) => !scrolls(element))
        .map((element) => element.textContent);
    });
    expect(tooWide).toEqual([]);
  });
}

test('a layer takes the keyboard, keeps it inside and gives it back', async ({ app: _, page }) => {
  await page.goto('/kit');
  const opener = page.getByRole('button', { name: 'Open sheet' });
  await opener.press('Enter');
  const sheet = page.getByRole('dialog', { name: 'A sheet with a field' });
  await expect(sheet).toBeVisible();
  await quiet(page);
  await page.keyboard.press('Tab');
  await expect(sheet.getByRole('textbox')).toBeFocused();
  for (let press = 0; press < 6; press += 1) {
    await page.keyboard.press('Tab');
    await expect(sheet.locator(':focus')).toHaveCount(1);
  }
  await page.keyboard.press('Escape');
  await expect(sheet).toBeHidden();
  await expect(opener).toBeFocused();
});

test('a pull on the page loads it again', async ({ app: _, page }) => {
  await page.goto('/kit');
  await expect(page.getByText('Loaded 1')).toBeVisible();
  // A finger on what is about to be replaced pulls nothing.
  await expect(page.getByRole('heading', { name: 'Form', exact: true })).toBeVisible();
  const finger = await page.context().newCDPSession(page);
  const touch = (type: string, y?: number) =>
    finger.send('Input.dispatchTouchEvent', {
      type: type as 'touchStart',
      touchPoints: y === undefined ? [] : [{ x: 180, y }],
    });
  await touch('touchStart', 200);
  for (let y = 220; y <= 400; y += 20) await touch('touchMove', y);
  await touch('touchEnd');
  await expect(page.getByText('Loaded 2')).toBeVisible();
});
