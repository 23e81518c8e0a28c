/*
 * Tests lessons with documents, audio and video: where a member continues, how much memory they
 * take, how documents zoom and turn, and how courses and watched videos are paid for. Most tests
 * open a course by its id and then work with the screen through `expectText` and `turnPage`.
 * Gestures go to the iframe in which a document is drawn, while the page number and the zoom are
 * read from the screen around it.
 */
import type { Locator, Page } from '@playwright/test';
import { balanceOf } from '@/local-server/areas/diamonds';
import { type App, drag, expect, onTop, openPage, press, test } from './app';
import { WANJIKU } from './deeds';
import { fingerOn } from './finger';

const [CAR_WASH, PAPERS] = [7, 8];
const MEGABYTE = 1024 * 1024;

/**
 * The same words may stand in several places, and Playwright would refuse to choose, so the first
 * match is enough.
 */
const expectText = (page: Page, text: string | RegExp) =>
  expect(onTop(page).getByText(text).first()).toBeVisible();

/** Returns the ids of the lessons whose files were requested, one for each request. */
function watchDownloads(page: Page): string[] {
  // The listener goes on filling this array after it has been returned, so the caller sees later
  // requests too. A URL with lessons/702/file adds '702'; other requests give no id and are passed
  // over.
  const ids: string[] = [];
  page.on('request', (request) => {
    const [, id] = /lessons\/(\d+)\/file/.exec(request.url()) ?? [];
    if (id) ids.push(id);
  });
  return ids;
}

/** Closes the app in the middle of a lesson, and continues the course later. */
async function comeBack(app: App, page: Page): Promise<void> {
  // The page is loaded anew, so whatever the lesson shows afterwards comes from a saved place and
  // not from the memory of the old page.
  await openPage(page);
  await app.show('community-course', { courseId: CAR_WASH });
  await press(page, 'Continue lesson');
}

async function turnPage(page: Page): Promise<void> {
  // The box is null if the document isn't visible. The finger is drawn 160 pixels to the left,
  // across the middle of the frame and 100 pixels below its top edge.
  const frame = await page.locator('iframe').boundingBox();
  if (!frame) throw new Error('No document is shown');
  const [x, y] = [frame.x + frame.width / 2, frame.y + 100];
  await drag(page, [x + 80, y], [x - 80, y]);
}

test.beforeEach(({ app }) => app.local({ plain: true }));

const complete = (page: Page) => press(page, 'Mark lesson complete');

test('continues each lesson of a course where the member left it', async ({ app, page }) => {
  // Has to start before the first lesson is opened, or early requests would be missed. At the end
  // 702 stands there twice, for its first opening and for the one after `comeBack`.
  const lessonIds = watchDownloads(page);
  await app.signIn();
  await app.show('community-courses');
  await press(page, /Start a car wash/);
  await app.loseReply('/api/v1/community/courses/enroll');
  await press(page, 'Start course');
  await press(page, 'Start first lesson');
  await expectText(page, 'Three promises');
  // The lesson must count as complete although the app doesn't hear so, otherwise the button for
  // lesson 2 would not appear.
  await app.loseReply('/api/v1/community/courses/complete-lesson');
  await complete(page);

  await press(page, 'Continue to lesson 2');
  await expectText(page, '1 / 4');
  await turnPage(page);
  await expectText(page, '2 / 4');
  await turnPage(page);
  await expectText(page, '3 / 4');
  // Changes the zoom as well, so that the return has to bring back both the page and the 125%.
  await press(page, 'Zoom in');
  await comeBack(app, page);
  await expectText(page, '3 / 4');
  await expectText(page, '125%');
  await complete(page);

  await press(page, 'Continue to lesson 3');
  // With the focus on the new heading and a new title, people who use a screen reader notice that
  // the lesson has changed.
  await expect(page.getByRole('heading', { name: 'See how it is done' })).toBeFocused();
  await expect(page).toHaveTitle('See how it is done · Brivano');
  await expectText(page, '0:00 / 0:41');
  await press(page, 'Forward 15 seconds');
  await expectText(page, '0:15 / 0:41');
  await comeBack(app, page);
  await expectText(page, '0:15 / 0:41');
  await complete(page);

  await press(page, 'Continue to lesson 4');
  await expectText(page, '1:30');
  // Playwright clicks in the middle of an element, so this seeks to half of 1:30, which is 0:45.
  // Going back 15 seconds then gives 0:30.
  await onTop(page)
    .getByLabel(/Tap to seek/)
    .click();
  await expectText(page, '0:45');
  await press(page, 'Back 15 seconds');
  await expectText(page, '0:30');
  await comeBack(app, page);
  await expectText(page, '0:30');
  await press(page, 'Play');
  // Two seconds past the restored place, so the sound really plays from there.
  await expectText(page, '0:32');
  await complete(page);

  await press(page, 'Continue to lesson 5');
  await complete(page);
  await press(page, 'Back to course');
  await expect(page).toHaveTitle('Courses · Brivano');
  await press(page, 'See your course summary');
  await expectText(page, '5 of 5');
  // Documents are loaded again. Audio and video are on the phone.
  expect(lessonIds).toEqual(['702', '702', '703', '704']);
});

/** Opens a document of 300 pages. */
async function openDocument(app: App, page: Page): Promise<void> {
  await app.signIn();
  await app.show('community-course', { courseId: PAPERS });
  await press(page, 'Start first lesson');
  await expectText(page, '1 / 300');
}

test('does not load a long video or document into memory at once', async ({ app, page }) => {
  // A session of the DevTools protocol is available in Chromium only.
  const tools = await page.context().newCDPSession(page);
  // Collects garbage first, so that only memory still in use is counted. The contents of array
  // buffers lie outside the JavaScript heap, and a video held in memory would be there, so
  // `backingStorageSize` is added; it counts as 0 if the browser doesn't report it.
  const memory = async () => {
    await tools.send('HeapProfiler.collectGarbage');
    const { usedSize, backingStorageSize = 0 } = (await tools.send(
      'Runtime.getHeapUsage',
    )) as unknown as Record<string, number>;
    return ((usedSize ?? 0) + backingStorageSize) / MEGABYTE;
  };
  await app.signIn();
  await app.show('community-course', { courseId: PAPERS });
  const before = await memory();
  await press(page, 'View all 6 lessons');
  await press(page, /^Lesson 5/);
  await expectText(page, '0:00 / 0:41');
  // Measured while the video is open and its length is known, before the document adds memory of
  // its own.
  const growth = (await memory()) - before;
  await press(page, 'Back to course');

  await press(page, 'Start first lesson');
  let startedAt = Date.now();
  await expectText(page, '1 / 300');
  const openMs = Date.now() - startedAt;
  startedAt = Date.now();
  // Pages 2 to 11 are ten turns, which is why the time is divided by 10.
  for (let pageNumber = 2; pageNumber <= 11; pageNumber += 1) {
    await turnPage(page);
    await expectText(page, `${pageNumber} / 300`);
  }
  const turnMs = (Date.now() - startedAt) / 10;
  console.log(
    `60 MB of video: ${growth.toFixed(1)} MB more memory. 300 pages: open after ${openMs} ms, ${turnMs} ms a page.`,
  );
  // Only the memory is checked. The times depend on the machine, so they are just printed.
  expect(growth).toBeLessThan(10);
});

test('opens a video that is ready before a slow phone shows it', async ({ app, page }) => {
  // An init script runs before the scripts of each page that is loaded, so it must be added before
  // `signIn` for the app to use the slow `createElement`.
  await page.addInitScript(() => {
    // From the video on, the phone needs 15 ms for each element.
    const create = document.createElement.bind(document);
    let delayMs = 0;
    document.createElement = (name: string) => {
      if (name === 'video') delayMs = 15;
      const end = performance.now() + delayMs;
      // The empty loop keeps the page's only thread busy, as slow drawing does. A timer would let
      // other events through and hide the problem that is tested. With 15 ms each, 20 elements
      // block the page for 300 ms.
      while (performance.now() < end);
      return create(name);
    };
  });
  await app.signIn();
  await app.show('community-course', { courseId: PAPERS });
  await press(page, 'View all 6 lessons');
  await press(page, /^Lesson 5/);
  await expectText(page, '0:00 / 0:41');
});

test('zooms a document with two fingers, and then turns its page with one', async ({
  app,
  page,
}) => {
  await openDocument(app, page);
  const finger = await fingerOn(page);
  // In `near` the fingers are 50 pixels apart, in `far` 100, and both pairs have their middle at x
  // = 195. Spreading them doubles the distance and so gives 200%, and the way back gives 100%.
  const near = [
    [170, 400],
    [220, 400],
  ] as const;
  const far = [
    [145, 400],
    [245, 400],
  ] as const;
  await finger.move(near, far);
  await expectText(page, '200%');
  await finger.move(far, near);
  await expectText(page, '100%');
  // Only one finger now, and the zoom is back at 100%, so the same movement that could shift an
  // enlarged page turns it.
  await finger.move([[300, 400]], [[100, 400]]);
  await expectText(page, '2 / 300');
});

test('begins each page of a document at its upper left corner, and keeps its place when it is drawn again', async ({
  app,
  page,
}) => {
  await openDocument(app, page);
  const viewer = page.frameLocator('iframe');
  const [pages, words] = [viewer.locator('#area'), viewer.locator('#words')];
  // The browser limits a scroll position to what the content allows. 900 is more than the width of
  // the page, so the view ends up at its right edge.
  const scroll = (view: Locator) => view.evaluate((element) => element.scrollTo(900, 90));
  // Pages are drawn some time after the action, so the position is polled until it fits.
  const expectPlace = (view: Locator, left: number, top: number) =>
    expect
      .poll(() => view.evaluate(({ scrollLeft, scrollTop }) => [scrollLeft, scrollTop]))
      .toEqual([left, top]);
  const expectWidth = (width: number) =>
    expect(viewer.locator('canvas')).toHaveCSS('width', `${width}px`);

  for (const percent of ['125%', '150%', '175%', '200%']) {
    await press(page, 'Zoom in');
    await expectText(page, percent);
  }
  await expectWidth(652);
  await scroll(pages);
  // A narrower window makes the document draw its page again. At 200% the page is now 632 pixels
  // wide, twice the 316 of the view, so the right edge is at 632 - 316 = 316. The view must still
  // be there, and still 90 pixels down.
  await page.setViewportSize({ width: 380, height: 844 });
  await expectWidth(632);
  await expectPlace(pages, 316, 90);
  await turnPage(page);
  await expectText(page, '2 / 300');
  await expectPlace(pages, 0, 0);

  await scroll(pages);
  await press(page, 'More options');
  await press(page, 'Read as text');
  // The pages of this document are short.
  await words.evaluate(({ style }) => Object.assign(style, { paddingBottom: '900px' }));
  await scroll(words);
  await turnPage(page);
  await expectText(page, '3 / 300');
  await expectPlace(words, 0, 0);
  // The text is scrolled before the switch, to show that its position isn't carried over to the
  // drawn pages.
  await scroll(words);
  await press(page, 'More options');
  await press(page, 'Show the pages');
  await expectPlace(pages, 0, 0);

  await scroll(pages);
  await turnPage(page);
  // The text is filled in although the drawn pages are shown, and this check works on hidden
  // elements too. It makes sure that page 4 is ready before the switch.
  await expect(words).toContainText('4 / 300');
  await press(page, 'More options');
  await press(page, 'Read as text');
  await expectPlace(words, 0, 0);
});

test('says so if a document differs from what the server has recorded', async ({ app, page }) => {
  await app.signIn();
  await app.show('community-course', { courseId: PAPERS });
  // Each lesson has a document with a different problem, and the member must be able to go back to
  // the course after each message. `as const` keeps the pairs as tuples, so the lesson is typed as
  // a regular expression and not as a string or one.
  for (const [lesson, words] of [
    [/^Lesson 2/, /does not match the one the server recorded/],
    [/^Lesson 3/, /expected 500 bytes/],
    [/^Lesson 4/, 'This document is password-protected'],
  ] as const) {
    await press(page, lesson);
    await expectText(page, words);
    await press(page, 'Back to course');
  }
});

test('sells a membership for a course, and then opens the course', async ({ app, page }) => {
  await app.signIn('friend');
  await app.show('community-course', { courseId: 3 });
  await press(page, 'Start course');
  await press(page, 'Choose Standard');
  await onTop(page).getByRole('checkbox').click();
  await press(page, /^Continue/);
  await onTop(page).getByLabel('M-Pesa number').fill('712 345 678');
  await press(page, /^Pay KSh/);
  await expectText(page, 'Check your phone');
  // Nothing is pressed between the two texts: the screen moves on by itself once the payment has
  // arrived.
  await expectText(page, "You're enrolled!");
  // Going back skips the payment page.
  await press(page, 'Go back');
  await expectText(page, 'Your progress');
});

test('pays once for a watched video, and says so even if the reply is lost', async ({
  app,
  page,
  local,
}) => {
  // The screen speaks of coins, but the reward is booked in the member's balance of diamonds.
  const coins = () => balanceOf(local.server.world, WANJIKU).total;
  const before = coins();
  // Must come before the app is loaded, so that its timers run on the clock that the test
  // controls.
  await page.clock.install();
  await app.signIn();
  await app.show('learn');
  await press(page, /Take a photo that sells/);
  await press(page, /Start Watching/);
  // The server has a clock of its own, which `page.clock` doesn't touch. It is moved ahead by the
  // length of the video, so that 45 seconds have passed there too.
  await app.local({ advanceMs: 45_000 });
  await app.loseReply('/learn/complete');
  await expectText(page, /^Watching\.\.\. \d:\d\d \/ 0:45$/);
  // Goes second by second, and `runFor` fires the timers that fall due on the way, so the app
  // counts the time as if the member was watching.
  for (let second = 0; second < 41; second += 1) await page.clock.runFor(1_000);
  await expectText(page, '+12 Coins Earned!');
  // The server paid before its reply was lost, so a second payment for the repeated call would
  // show up here as 24.
  expect(coins()).toBe(before + 12);
  await press(page, 'Back to Learn Hub');
  await press(page, /Take a photo that sells/);
  await expectText(page, 'Already watched today');
});
