import type { Page } from '@playwright/test';
import { expect, test } from './app';

const press = (page: Page, name: string) =>
  page.getByTestId('screen').getByRole('button', { name, exact: true }).click();

async function add(page: Page, slot: string, file: string) {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, slot)]);
  await chooser.setFiles(file);
}

test('an applicant goes from a point on the map to the papers, and finds all of it again', async ({
  app,
  page,
}) => {
  await app.signIn('member');
  await page.evaluate(() =>
    fetch('/api/v1/community/merchant-application/start', {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        Authorization: `Bearer ${localStorage.getItem('secure.plendo_access_token')}`,
      },
      body: '{}',
    }),
  );
  await app.show('merchant-apply', { step: 3 });
  await press(page, 'Continue');
  await expect(page.getByText('Place your shop on the map or use your location.')).toBeInViewport();
  await press(page, 'Place on the map');
  await page.locator('.leaflet-container').click({ position: { x: 100, y: 100 } });
  await expect(page.getByText(/^Pinned at -1\.\d{5}, 36\.\d{5}$/)).toBeVisible();
  await page.getByLabel('Street or road *').fill('Moi Avenue');
  await page.getByRole('checkbox', { name: 'They visit my shop' }).click();
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Owner details' })).toBeVisible();

  await app.show('merchant-apply', { step: 5 });
  await add(page, 'Front of your ID: add', 'local-server/pictures/hike.jpg');
  await expect(page.getByText('hike.jpg')).toBeVisible();
  await press(page, 'Continue');
  await expect(page.getByText('Add a photo of the back.')).toBeInViewport();

  await app.show('merchant-apply', { step: 3 });
  await expect(page.getByText(/^Pinned at/)).toBeVisible();
  await app.show('merchant-apply', { step: 5 });
  await expect(page.getByText('Added. Tap to replace')).toHaveCount(1);
});
