/*
 * Walks one creator through the views of the studio: earnings, contest, feed and challenges. The
 * payment is made directly in the server's world before the studio is opened, so the page has
 * something to show.
 */
import { payShillings } from '@/local-server/areas/earn/payment';
import { expect, onTop, press, test } from './app';

const WANJIKU = 11;

test('shows a creator their earnings, and lets them record for a topic, follow and like', async ({
  app,
  page,
  local,
}) => {
  // The amount is in shillings. The page shows it as $10.00, which is 130 shillings to the dollar.
  payShillings(local.server.world, WANJIKU, 'creator', 1_300, 'Creator Challenge');
  await app.local({ plain: true });
  await app.signIn();
  await app.show('studio');
  const hub = onTop(page);
  const openView = (name: RegExp) => hub.getByRole('tab', { name }).click();

  await openView(/^Rewards/);
  await expect(hub.getByLabel('CLEARED: $10.00')).toBeVisible();
  await openView(/^Contest/);
  await expect(hub.getByLabel('3, Wanjiku Kamau, 1 taskers, $75.00')).toBeVisible();

  await openView(/^Creator feed/);
  await press(page, 'Follow Mary Atieno');
  await expect(hub.getByRole('button', { name: 'Following Mary Atieno' })).toBeVisible();
  await press(page, '1 likes');
  await expect(hub.getByRole('button', { name: '2 liked' })).toBeVisible();
  // Leaves the studio and comes back, to show that the like outlasts the view in which it was
  // given.
  await app.show('wallet');
  await app.show('studio');
  await openView(/^Creator feed/);
  await expect(hub.getByRole('button', { name: '2 liked' })).toBeVisible();

  await openView(/^Challenges/);
  await press(page, /^Record this/);
  await expect(page.getByRole('button', { name: 'Start' })).toBeVisible();
});
