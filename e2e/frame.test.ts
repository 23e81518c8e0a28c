import { expect, test } from './app';

test('two members use the app side by side', async ({ app, page }) => {
  await app.signIn();
  const other = await app.phoneOf('friend');
  await app.show('community-home');
  await expect(page).toHaveTitle('Brivano');
  await expect(other).toHaveTitle('Brivano');
});
