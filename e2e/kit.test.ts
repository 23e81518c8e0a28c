/*
 * Tests the components on the `/kit` page without signing in: their width, the focus in an
 * overlay, and pulling the page down with a finger. The tests name the `app` fixture but don't use
 * its value, because naming a fixture is what makes Playwright set it up.
 */
import { expect, quiet, test } from './app';

for (const width of [320, 390, 900]) {
  test(`shows every component at a width of ${width}`, async ({ app: _, page }) => {
    await page.setViewportSize({ width, height: 844 });
    await page.goto('/kit');
    await expect(page.getByRole('heading', { name: 'Form', exact: true })).toBeVisible();
    // Only elements that scroll sideways may be wider than the page.
    const tooWide = await page.evaluate(() => {
      // Climbs through the parents until one scrolls sideways or none is left. An element's own
      // overflow doesn't count, just that of the elements around it.
      const canScroll = ({ parentElement }: Element): boolean =>
        parentElement !== null &&
        (getComputedStyle(parentElement).overflowX === 'auto' || canScroll(parentElement));
      return [...document.querySelectorAll('body *')]
        .filter((element) => element.getBoundingClientRect().right > window.innerWidth + 1)
        .filter((element) => !canScroll(element))
        .map((element) => element.textContent);
    });
    expect(tooWide).toEqual([]);
  });
}

test('moves the focus into an overlay, keeps it there, and then returns it', async ({
  app: _,
  page,
}) => {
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
    // If the focus escaped to the page behind the sheet, this would count 0 elements.
    await expect(sheet.locator(':focus')).toHaveCount(1);
  }
  await page.keyboard.press('Escape');
  await expect(sheet).toBeHidden();
  await expect(opener).toBeFocused();
});

test('loads the page again when the member pulls it down', async ({ app: _, page }) => {
  await page.goto('/kit');
  await expect(page.getByText('Loaded 1')).toBeVisible();
  // A finger on something that is being replaced doesn't pull the page.
  await expect(page.getByRole('heading', { name: 'Form', exact: true })).toBeVisible();
  const finger = await page.context().newCDPSession(page);
  // Without `y` the list of touch points is empty, which the protocol requires when a touch ends.
  const touch = (type: string, y?: number) =>
    finger.send('Input.dispatchTouchEvent', {
      type: type as 'touchStart',
      touchPoints: y === undefined ? [] : [{ x: 180, y }],
    });
  await touch('touchStart', 200);
  // Ten moves of 20 pixels take the finger from 200 to 400, as a real pull arrives in small steps
  // and not as one jump.
  for (let y = 220; y <= 400; y += 20) await touch('touchMove', y);
  await touch('touchEnd');
  await expect(page.getByText('Loaded 2')).toBeVisible();
});
