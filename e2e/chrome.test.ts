/*
 * Checks in a browser that a member's city and confirmed email address stick. The first test
 * follows a change of city from the header into the open profile page and through a reload, and
 * then shows that a refused update leaves the old city in place. The second takes the confirmation
 * link from a line that `app.findLine` finds, opens it, and logs in afresh.
 */
import { expect, press, test } from './app';

test('updates the open page when the member chooses a city in the header', async ({
  app,
  page,
}) => {
  const city = page.getByRole('button', { name: /^Location/ });
  await app.signIn();
  await app.show('community-profile');
  await expect(page.getByText(/^\d\d • Nairobi, Kenya$/)).toBeVisible();
  await city.click();
  await press(page, /^Kisumu/);
  await expect(city).toHaveAccessibleName('Location: Kisumu. Change it.');
  await expect(page.getByText(/^\d\d • Kisumu, Kenya$/)).toBeVisible();

  await page.reload();
  await expect(city).toHaveAccessibleName('Location: Kisumu. Change it.');

  // The fault is set only after one change has succeeded, so Kisumu is the value that must survive
  // when the server refuses "Anywhere".
  await app.local({ faults: [{ path: '/api/profile/update', result: { success: false } }] });
  await city.click();
  await press(page, 'Anywhere');
  await expect(page.getByText('Your location')).toBeHidden();
  await expect(city).toHaveAccessibleName('Location: Kisumu. Change it.');
});

test('verifies the email address of a member', async ({ app, page }) => {
  async function signIn() {
    await press(page, 'Log in');
    await page.getByText('Use email and password instead').click();
    await page.getByPlaceholder('Enter your email address').fill('verify@example.com');
    await page.getByLabel('Password', { exact: true }).fill('karibu2026');
    await page.keyboard.press('Enter');
  }
  await page.goto('/');
  await signIn();
  await press(page, 'Verify');
  await expect(page.getByText(/^We sent a link to verify@example.com/)).toBeVisible();
  // The group spans the whole pattern, so the full match and the captured text are the same link.
  const [link = ''] = await app.findLine(/(http\S+\/verify-email\/\S+)/);
  // If the link is opened again, as after a lost reply, it says the same.
  for (let time = 0; time < 2; time += 1) {
    expect(await (await page.request.get(link)).text()).toContain('confirmed');
  }

  // A new login makes the app ask for the state of the account again, so the missing reminder
  // doesn't just come from the page that was already open.
  await press(page, 'Your account');
  await press(page, 'Log Out');
  await signIn();
  await expect(page.getByRole('button', { name: 'Your account' })).toBeVisible();
  await expect(page.getByText('Verify your email')).toBeHidden();
});
