/*
 * Removes two browser features before the app loads, and then checks that sorting by distance and
 * sending a photo work without them.
 */
import { expect, onTop, press, test } from './app';

test('finds the position and sends a photo in Safari before version 16', async ({
  app,
  context,
  page,
  local,
}) => {
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: -1.28, longitude: 36.82 });
  await page.addInitScript(() => {
    // These don't exist there.
    Object.assign(AbortSignal, { timeout: undefined });
    // The browser defines this as a getter without a setter, so a plain assignment would not
    // replace it.
    Object.defineProperty(navigator, 'permissions', { value: undefined });
  });
  await app.signIn();
  await app.show('community-merchants');
  await expect(onTop(page).getByText(/nearest first$/)).toBeVisible();

  await app.show('community-thread', { conversationId: 4001 });
  await press(page, 'Attach a photo or file');
  // Starts to wait before the click, or the event could be missed.
  const choosing = page.waitForEvent('filechooser');
  await page.getByText('Photo or video').click();
  await (await choosing).setFiles('local-server/pictures/chat-ridge.jpg');
  const { chat } = local.server.world.state;
  await expect.poll(() => chat.messages.at(-1)?.attachment?.fileName).toBe('chat-ridge.jpg');
});
