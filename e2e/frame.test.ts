/*
 * Checks what surrounds the screens: the drawer, the back button, widths, low windows, scroll
 * bars, retries after failed downloads and the size of the first load. Tests reach a screen
 * through app.show or the page's own buttons, then judge it by visible text, focus, position or
 * width. The tests of going back depend on the exact order in which history entries arise, so a
 * page opened earlier or later changes what they prove. Those that block scripts or replace a
 * browser function undo this before they go on.
 */
import type { Locator } from '@playwright/test';
import { expect, onTop, openPage, press, quiet, test } from './app';
import { signIn } from './page';

test('opens a screen from the drawer, goes back, and signs out', async ({ app, page }) => {
  await app.signIn();
  await page.getByLabel('Open menu').click();
  await page.getByPlaceholder('Find a screen').fill('all scr');
  await page.getByText('All screens', { exact: true }).click();
  await expect(page.getByText('Daily tasks')).toBeVisible();
  await page.getByLabel('Go back').click();
  await expect(page.getByRole('tab', { name: 'Home' })).toHaveAttribute('aria-selected', 'true');

  // The drawer must still hold the earlier search when it opens again, because the next step needs
  // the button that clears it.
  await page.getByLabel('Open menu').click();
  await page.getByLabel('Clear search').click();
  await page.getByText('Log out').click();
  await expect(page.getByText('Join free').first()).toBeVisible();
  // Opens the page once more, so a session that was only hidden, and not ended, would show here.
  await openPage(page);
  await expect(page.getByText('Join free').first()).toBeVisible();
});

test('goes back within the app with the browser’s back button', async ({ app, page }) => {
  await openPage(page);
  await page.getByLabel('Join Brivano free').click();
  await expect(page).toHaveTitle(/^Chat free. Join/);
  // The key belongs to a place in the history list, not to an address. It stays the same when the
  // entry there is replaced, but a newly added entry has another key.
  const readEntry = () => page.evaluate(() => navigation.currentEntry?.key);
  const entry = await readEntry();
  await page.goBack();
  await expect(page.getByLabel('Join Brivano free')).toBeVisible();
  await expect(page).toHaveTitle(/^Chat free. Meet/);
  // If the app had added a history entry, Chrome's own button would leave the app next time.
  await expect.poll(readEntry).toBe(entry);

  await app.signIn();
  await app.show('community-all-screens');
  await page.getByLabel('Open menu').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  // The first press may only close the drawer, with the screen still below it. The second one
  // leaves that screen.
  await page.goBack();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page.getByText('Daily tasks')).toBeVisible();
  await page.goBack();
  await expect(page.getByText('Hi Wanjiku')).toBeVisible();
});

test('a tap just after the back button does not go back again', async ({ app, page }) => {
  await app.signIn();
  await app.show('community-all-screens');
  // Firefox and Safari send this event after such a tap, although the history entry is the same.
  await page.evaluate(() => dispatchEvent(new PopStateEvent('popstate')));
  // The text is visible already, so the check below would pass at once. Waiting first gives a
  // wrong step back the time to show.
  await quiet(page);
  await expect(page.getByText('Daily tasks')).toBeVisible();
});

test('goes back within the app after a press that could not leave it', async ({ app, page }) => {
  await app.signIn();
  const home = page.getByText('Hi Wanjiku');
  await home.click();
  // Firefox may stay on the same history entry if the member has left the app before.
  await page.evaluate(() => {
    // This own property hides the browser's go method, which lives on the prototype. A call now
    // sends the event but moves nowhere, like a browser that stays on its entry.
    history.go = () => dispatchEvent(new PopStateEvent('popstate'));
  });
  await page.goBack();
  // Deleting the own property uncovers the real method again, so the next press can really go
  // back.
  await page.evaluate(() => Reflect.deleteProperty(history, 'go'));
  // The failed press must leave nothing behind that swallows or doubles the next one: from this
  // screen, one press has to lead home.
  await app.show('community-all-screens');
  await page.goBack();
  await expect(home).toBeVisible();
});

test('leaves the app with one press if no page handles it', async ({ page }) => {
  // Puts a page before the app into the history, so that there is somewhere to go when the app is
  // left.
  await openPage(page, '/terms');
  await openPage(page);
  await page.getByLabel('Join Brivano free').click();
  await signIn(page, 'new');
  // After a reload, the page's scripts start afresh, but the browser's history entries remain. One
  // press must still get past those of the app.
  await page.reload();
  await page.getByText('Choose your username').click();
  await page.goBack();
  await expect(page).toHaveURL(/terms$/);
});

test('shows pages in the middle of a wide window', async ({ app, page }) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  // Gives undefined for a part that isn't visible, so a comparison with a number fails instead of
  // passing by accident.
  const widthOf = async (part: Locator) => (await part.boundingBox())?.width;
  await openPage(page);
  expect(await widthOf(page.getByLabel(/^Good choices/))).toBe(640);

  await app.signIn();
  const screen = onTop(page);
  expect(await widthOf(screen)).toBe(640);
  const title = page.getByText('Hi Wanjiku');
  await expect(title).toBeInViewport();
  // A column of 640 in the middle of 1280 starts at 320, so the mouse at 100 is beside it. The
  // wheel must scroll the page from there too.
  await page.mouse.move(100, 400);
  await page.mouse.wheel(0, 500);
  await expect(title).not.toBeInViewport();

  // The list of messages is inverted.
  await app.show('community-thread', { conversationId: 4001 });
  await page.getByLabel('Message input').fill('See you at noon');
  await press(page, 'Send message');
  const latest = onTop(page).getByText('See you at noon');
  await expect(latest).toBeInViewport();
  await page.mouse.move(100, 400);
  // The negative distance scrolls up, towards older messages, so the latest one has to leave the
  // window. Scrolling the wrong way round would keep it in view.
  await page.mouse.wheel(0, -400);
  await expect(latest).not.toBeInViewport();

  await app.show('wallet');
  // The locator looks for the top screen again at each use, so it now means the wallet. This
  // screen fills the window, but its button stays at 430.
  expect(await widthOf(screen)).toBe(1280);
  expect(await widthOf(screen.getByRole('button', { name: 'Deposit', exact: true }))).toBe(430);
});

test('leaves room for a form in a low window, and a way back', async ({ app, page }) => {
  // A laptop's window at 200%.
  await page.setViewportSize({ width: 683, height: 325 });
  await app.signIn();
  await expect(page.getByRole('tab', { name: 'Home' })).toBeInViewport();
  await app.show('topup');
  await press(page, 'Enter your M-Pesa number.');
  const number = page.getByLabel('Mobile Money phone number');
  // A ratio of 1 asks for the whole field. By default, a single visible pixel would be enough.
  await expect(number).toBeInViewport({ ratio: 1 });
  await expect(number).toBeFocused();
  await page.keyboard.type('0722000111');
  // Looks only for digits from the middle of the number, so the field may format its beginning and
  // its end.
  await expect(number).toHaveValue(/722/);
  // Elsewhere, the tabs lead back from this page.
  await app.show('wallet');
  await press(page, 'Go back');
  await expect(number).toBeVisible();
});

test('lets members reach every place and every choice in a low window', async ({ app, page }) => {
  await page.setViewportSize({ width: 683, height: 325 });
  await app.signIn();
  // The dialogs here are taller than a low window can easily show. A click needs its target in
  // view, so a choice that can't be scrolled to fails the test.
  await press(page, /^Location: /);
  await press(page, 'Thika, 1 member');
  await expect(page.getByRole('button', { name: /^Location: Thika/ })).toBeVisible();
  await app.show('community-member-info', { id: 103, conversationId: 4003 });
  await press(page, /^Report /);
  await press(page, 'Cancel');
  await expect(page.getByText('What is the problem?')).toBeHidden();
});

test.describe('with a mouse', () => {
  test.use({ hasTouch: false });

  test('shows the scroll bar of a row only under the mouse', async ({ app, page }) => {
    await app.signIn();
    await app.show('surveys');
    const row = onTop(page).getByRole('tablist');
    await expect(row).toHaveCSS('scrollbar-width', 'thin');
    // The first colour is the thumb and the second the track. Both are fully transparent, so the
    // bar keeps its space but can't be seen.
    const hiddenBar = 'rgba(0, 0, 0, 0) rgba(0, 0, 0, 0)';
    await expect(row).toHaveCSS('scrollbar-color', hiddenBar);
    await row.hover();
    await expect(row).not.toHaveCSS('scrollbar-color', hiddenBar);
  });
});

test('loads a page again after a lost connection', async ({ app, page }) => {
  // Blocks the scripts whose names begin with the given word, opens the page, and expects the
  // message. The block must end before the press on the button, or the second attempt would fail
  // too. Callers then check that the page itself appeared.
  const expectRetry = async (file: string, open: () => Promise<unknown>) => {
    await page.route(`**/${file}-*.js`, (route) => route.abort());
    await open();
    await expect(page.getByText('Connection lost.')).toBeVisible();
    await page.unroute(`**/${file}-*.js`);
    await press(page, 'Try again');
  };
  // The first page also opens while this script is blocked, so it must work without it. Only the
  // step after it may fail.
  await expectRetry('__common', async () => {
    await openPage(page);
    await page.getByLabel('Join Brivano free').click();
  });
  await expect(page.getByText('Continue with Google')).toBeVisible();
  await app.signIn();
  await expectRetry('AllScreens', () => app.show('community-all-screens'));
  await expect(page.getByText('Daily tasks')).toBeVisible();
  // The star blocks each script with a hyphen in its name, whichever one this screen asks for.
  await expectRetry('*', () => app.show('community-merchant', { merchantId: 4 }));
  await expect(page.getByText('Outer Ring Road, Donholm').first()).toBeVisible();
  await app.show('community-course', { courseId: 8 });
  await press(page, 'View all 6 lessons');
  await expectRetry('VideoLesson', () => press(page, /^Lesson 5/));
  await expect(page.getByText(/^The video is downloaded before it plays/)).toBeVisible();
});

test('loads little more code for the first page than for an empty app', async ({ page }) => {
  await openPage(page);
  await expect(page.getByText('Join free').first()).toBeVisible();
  const scripts = await page.evaluate(() => {
    // Without a navigation entry, the limit below becomes 0 and no script passes the filter. The
    // sum is then 0, which the lower bound rejects.
    const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
    const resources = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    // Scripts in the page's HTML are requested before this moment, and those of screens after it.
    return resources
      .filter(({ startTime }) => startTime < (start?.domContentLoadedEventStart ?? 0))
      .filter(({ name }) => name.endsWith('.js'))
      .map(({ name, encodedBodySize }) => ({ name, bytes: encodedBodySize }));
  });
  // Compressed. An empty app of this kind has 125 kB.
  const bytes = scripts.reduce((sum, one) => sum + one.bytes, 0);
  // An empty list would pass the upper bound alone, so this one proves that scripts were counted.
  // The message lists them with their sizes when a bound fails.
  expect(bytes, JSON.stringify(scripts)).toBeGreaterThan(100_000);
  expect(bytes, JSON.stringify(scripts)).toBeLessThan(168_000);
});
