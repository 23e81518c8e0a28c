/*
 * Drives the kit page in a real browser in two separate tests. The first draws a large JPEG inside
 * the page, carries it to the disk as base64, picks that file and waits for the reduced picture.
 * The second sends one form three times, and each attempt must lead the focus to the next field
 * that stops it.
 */
import { writeFile } from 'node:fs/promises';
import { expect, pick, test } from './app';

/**
 * Returns a photo like those from phones: twelve megapixels, with a little noise and compression.
 */
function largePhoto(): string {
  // This helper stays inside largePhoto because page.evaluate sends only that function's source to
  // the browser, where nothing from this module exists.
  const draw = (width: number, height: number) => {
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    return { canvas, pen: canvas.getContext('2d') as CanvasRenderingContext2D };
  };
  const grain = draw(250, 250);
  const points = grain.pen.createImageData(250, 250);
  // Each pixel has four values, and the fourth is its opacity: index 3 gets 255, while indexes 0
  // to 2 get random values from 120 to just under 144.
  points.data.forEach((_, index) => {
    points.data[index] = index % 4 === 3 ? 255 : 120 + Math.random() * 24;
  });
  grain.pen.putImageData(points, 0, 0);
  const { canvas, pen } = draw(4000, 3000);
  // The 250-pixel tile repeats 16 times across and 12 times down, so random values are needed for
  // 62,500 pixels instead of twelve million.
  pen.fillStyle = pen.createPattern(grain.canvas, 'repeat') as CanvasPattern;
  pen.fillRect(0, 0, 4000, 3000);
  return canvas.toDataURL('image/jpeg', 0.97);
}

test('makes a photo from a phone smaller', async ({ app: _, page }) => {
  await page.goto('/kit');
  // The pattern removes the start of the data URL up to its comma. Base64 itself has no commas, so
  // the data stays whole.
  const buffer = Buffer.from((await page.evaluate(largePhoto)).replace(/^.*,/, ''), 'base64');
  const file = test.info().outputPath('IMG_1.jpeg');
  await writeFile(file, buffer);
  // Guards the test itself: a photo that compressed too well would not show that large files work.
  expect(buffer.length).toBeGreaterThan(5 * 1_048_576);
  await pick(page, 'Choose a photo', file);
  await expect(page.getByText('IMG_1.jpg')).toBeVisible();
  const small = page.getByRole('img', { name: 'Small' }).locator('img');
  const size = () =>
    small.evaluate((img: HTMLImageElement) => [img.naturalWidth, img.naturalHeight]);
  // Both sides shrink by 2.5, from 4000 × 3000. Polling is needed because an image has a natural
  // size of 0 until it has loaded.
  await expect.poll(size).toEqual([1600, 1200]);
});

test('scrolls to the mistake in a form, and finds the code in a pasted message', async ({
  app: _,
  page,
}) => {
  await page.goto('/kit');
  const name = page.getByRole('textbox', { name: 'Name', exact: true });
  const code = page.getByRole('textbox', { name: 'Verification code' });
  await page.getByRole('textbox', { name: 'Amount', exact: true }).fill('KSh. 1,500.00');
  await code.fill('Your Brivano code is 000 000. It expires in 10 minutes.');
  await expect(code).toHaveValue('000000');
  const send = page.getByRole('button', { name: 'Send', exact: true });
  await send.click();
  await expect(name).toBeFocused();
  await expect(name).toBeInViewport();
  await name.fill('Wanjiru');
  await send.click();
  const town = page.getByRole('button', { name: 'Town: not chosen' });
  await expect(town).toBeFocused();
  await town.click();
  await page.getByRole('radio', { name: 'Kisumu' }).click();
  // Where the list of towns was, a tap only counts a moment after it has closed.
  await expect(async () => {
    await send.click();
    await expect(page.getByText('That code has expired.')).toBeInViewport({ timeout: 5_000 });
  }).toPass();
  await expect(code).toBeFocused();
});
