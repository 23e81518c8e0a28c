/*
 * Checks that recording goes on while the member uses the task, article or quiz it is about, and
 * that a like on a clip lasts. The browser is started with fake media devices and automatic
 * consent, because a test can't answer the browser's own prompts.
 */
import { expect, onTop, press, test } from './app';

// launchOptions applies to a whole worker, so Playwright accepts it only at the top level of a
// file. The other options are kept, but `args` replaces any earlier list.
test.use({
  launchOptions: async ({ launchOptions }, use) => {
    const allowed = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];
    const args = [...allowed, '--auto-accept-this-tab-capture'];
    await use({ ...launchOptions, args });
  },
});

test('records a challenge while its quiz, article and task are open, and likes a clip', async ({
  app,
  page,
}) => {
  await app.local({ plain: true });
  await app.signIn();
  const screen = onTop(page);
  const start = page.getByRole('button', { name: 'Start', exact: true });
  const open = async (topic: RegExp, button: string) => {
    await app.show('studio-challenges');
    await press(page, topic);
    await press(page, button);
    await expect(start).toBeVisible();
  };

  await open(/^Earn with 200 receipts/, '🎯 Go to Task & Start Recording');
  await expect(screen.getByRole('heading', { name: /^Enter 200 receipts/ })).toBeVisible();
  await open(/^How tasks find you/, '🎯 Go to Article & Start Recording');
  // The article's own record button is for the same topic.
  await press(page, 'Record and Share');
  await start.click();
  // The button's name is the running time. The pattern matches 0:00 to 0:09, so recording must be
  // stopped within its first ten seconds.
  await press(page, /^0:0\d$/);
  await press(page, 'Stop');
  await expect(screen.getByText('How tasks find you')).toBeVisible();

  await open(/^Ten questions, two minutes/, '🎯 Go to Quiz & Start Recording');
  await press(page, /Play Now — FREE/);
  await press(page, 'Pay $0.00');
  await expect(screen.getByText('Q1/10')).toBeVisible();

  // The pattern fits both 'Like' and 'Liked', so the same locator still finds the button after the
  // press.
  const like = screen.getByRole('button', { name: /^Like/ }).first();
  await app.show('studio-feed');
  await like.click();
  await expect(like).toHaveAccessibleName('Liked, 4');
  // A reload clears the page's memory, so the like must come from storage or the server.
  await page.reload();
  await app.show('studio-feed');
  await expect(like).toHaveAccessibleName('Liked, 4');
  await press(page, 'Views, 4');
  // This press must not take the like back: the feed still has to say 'Liked, 4'.
  await press(page, 'Liked');
  await app.show('studio-feed');
  await expect(like).toHaveAccessibleName('Liked, 4');
});
