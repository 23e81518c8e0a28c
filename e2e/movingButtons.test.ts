/*
 * Taps fixed points of a page whose clock is stopped, and counts the calls that follow. A test
 * usually measures a button with pointOf, starts a counter, stops the clock, lets something appear
 * or move under the point, and taps before and after a pause. After stopClock, the page's time
 * passes only through runFor, so the milliseconds between taps are exact. The server has a clock
 * of its own, which goToPoolStart moves. Counters see only what is sent after they were made, so
 * they must come before the taps they judge.
 */
import type { Page } from '@playwright/test';
import { addCash } from '@/local-server/areas/wallet';
import type { World } from '@/local-server/kernel/world';
import {
  type App,
  answerAlert,
  expect,
  holdBack,
  onTop,
  openScreen,
  press,
  quiet,
  test,
} from './app';
import { fingerOn } from './finger';

/**
 * A finger must not press what has just appeared or moved under it. The page's clock stands still in
 * these tests, so the machine's speed doesn't matter.
 */

const [WANJIKU, KEVIN] = [11, 103];
const LIVE_QUIZ = 8_951;
/** The time between two pools. */
const QUARTER_MS = 15 * 60_000;

type Point = [x: number, y: number];

/**
 * Returns the middle of the button in the viewport: a box at x 20 and y 300, 100 wide and 40 high,
 * gives [70, 320]. The point doesn't follow the button. Tests keep it on purpose, to tap the same
 * place after the page has changed.
 */
async function pointOf(page: Page, name: string | RegExp): Promise<Point> {
  // Choices can be radios instead of buttons. Without `first`, Playwright would refuse to act on
  // several matches.
  const button = page.getByRole('button', { name }).or(page.getByRole('radio', { name })).first();
  await button.scrollIntoViewIfNeeded();
  // The layer around it may still be sliding in. A stopped clock doesn't stop that.
  await button.evaluate((element) =>
    Promise.all(
      document
        .getAnimations()
        .filter(({ effect }) => (effect as KeyframeEffect).target?.contains(element))
        .map(({ finished }) => finished),
    ),
  );
  // Measured last, because both the scrolling and the animations above move the box.
  const box = await button.boundingBox();
  if (!box) throw new Error(`There is no button "${name}".`);
  return [box.x + box.width / 2, box.y + box.height / 2];
}

/** Moves the clock on before it stops, so that no tap can belong to the last click. */
const stopClock = async (page: Page) =>
  page.clock.pauseAt(await page.evaluate(() => Date.now() + 5_000));

/** Counts the calls of this path from now on. */
function countCalls(page: Page, path: RegExp): () => number {
  // Requests count when they are sent, whether or not a reply comes. Only the path is compared, so
  // a query makes no difference.
  let count = 0;
  page.on('request', (request) => {
    if (path.test(new URL(request.url()).pathname)) count += 1;
  });
  // A function and not a number, so that expect.poll can read the count again and again.
  return () => count;
}

/** Taps a button that has just appeared, and again 0.3 seconds later. Only the second tap counts. */
async function expectCallAfterPause(
  page: Page,
  button: string | RegExp,
  callCount: () => number,
): Promise<void> {
  // Measuring takes no time on the stopped clock, so the button is still new to the page at the
  // first tap.
  const point = await pointOf(page, button);
  await page.touchscreen.tap(...point);
  await page.clock.runFor(300);
  await quiet(page);
  // The first tap must have been ignored. Without the wait above, its call might merely be late.
  expect(callCount()).toBe(0);
  await page.touchscreen.tap(...point);
  await expect.poll(callCount).toBe(1);
}

/** Moves the server's clock to some time before or after the next pool for $1 starts. */
function goToPoolStart(app: App, world: World, ms: number): Promise<void> {
  // The remainder is the time since the last quarter hour, so the difference is what is left until
  // the next one. At 10:02 with ms = -600,000 that is 13 - 10 = 3 minutes, which leads to 10:05.
  // From there, -18,000 leads to 10:14:42.
  return app.local({ advanceMs: QUARTER_MS - (world.now() % QUARTER_MS) + ms });
}

// pauseAt and runFor act on this clock. It is installed before the tests sign in and runs normally
// until one of them stops it.
test.beforeEach(({ page }) => page.clock.install());

type Setup = (app: App, world: World, page: Page) => Promise<unknown>;

const APPEARING: [button: string | RegExp, call: RegExp, key: string, setup?: Setup][] = [
  ['Decline Joyce Muthoni', /requests\/\d+\/decline$/, 'community-requests'],
  ['Decline Faith Njeri’s challenge', /battles\/decline$/, 'battles'],
  ['Decline', /job-invite\/\d+\/respond$/, 'job-invites'],
  [
    'Unblock Kevin Mutua',
    /blocks\/103$/,
    'community-blocked',
    async (_, { state }) => state.chat.blocks.push({ by: WANJIKU, who: KEVIN }),
  ],
  [
    'Start Squad Pool',
    /squad\/\d+\/start$/,
    'squad-pool-invite',
    async (app, world, page) => {
      // 10,000 cents are $100, which covers the $50.00 for the pool. They are added as a deposit
      // because the payment is taken from the deposits.
      addCash(world, WANJIKU, 'deposit', 10_000, 'M-Pesa top-up');
      await app.show('squad-pool-invite');
      await press(page, 'Create Squad Pool');
      await answerAlert(page, /leaves My Deposits/, 'Pay $50.00 & Create');
      await answerAlert(page, /Invite code/, 'OK');
    },
  ],
];

for (const [button, call, key, setup] of APPEARING) {
  test(`a finger doesn't press "${button}" when it has just appeared`, async ({
    app,
    page,
    local,
  }) => {
    const { world } = local.server;
    await app.signIn();
    // Comes before the counter and the stopped clock, so its own calls aren't counted and its
    // questions can open and close as usual.
    await setup?.(app, world, page);
    const callCount = countCalls(page, call);
    await stopClock(page);
    // The last squad pool is the one that setup has just created for the squad's row. Without any
    // pool the id is undefined.
    await app.show(key, { squadId: world.state.squadPools.at(-1)?.id });
    // Some pages load their rows with a timer.
    await page.clock.runFor(1);
    await expectCallAfterPause(page, button, callCount);
  });
}

test('a finger declines only the requests that the member has seen in their place', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('community-requests');
  const callCount = countCalls(page, /decline$/);
  // Keeps the first request in the list until the place of the second one has been measured.
  const reply = await holdBack(page, (path) => path.endsWith('/decline'));
  await stopClock(page);
  await page.touchscreen.tap(...(await pointOf(page, 'Decline Joyce Muthoni')));
  // When the first request goes, the third moves up to this place, so the same point then declines
  // somebody else.
  const nextPoint = await pointOf(page, 'Decline Grace Chebet');
  await page.clock.runFor(2_000);
  reply.letGo();
  await expect(page.getByRole('button', { name: 'Decline Joyce Muthoni' })).toHaveCount(0);
  // The third request is there now. The finger stays down for longer than taps are ignored.
  const finger = await fingerOn(page);
  // The finger goes down right after the list has moved and comes up 310 ms later. The moment it
  // went down decides, so a long press must not count either.
  await finger.tap(nextPoint, 0, () => page.clock.runFor(310));
  await quiet(page);
  expect(callCount()).toBe(1);
  await page.clock.runFor(300);
  await page.touchscreen.tap(...nextPoint);
  await expect.poll(callCount).toBe(2);
});

test('a finger does not pay for a pool that has just started', async ({ app, page, local }) => {
  const { world } = local.server;
  await goToPoolStart(app, world, -600_000);
  await app.signIn();
  await app.show('pools');
  const callCount = countCalls(page, /pool\/join$/);
  await stopClock(page);
  // The page still shows what it loaded ten minutes before the start. It learns the new time with
  // its next load, which makes the button appear.
  await goToPoolStart(app, world, -18_000);
  // The page loads the pools every ten seconds.
  await page.clock.runFor(10_000);
  await expectCallAfterPause(page, 'Join & Play — $1.00', callCount);
});

test('a finger gives no answer in a live quiz when the answers have just moved', async ({
  app,
  page,
}) => {
  await app.signIn();
  const host = await app.phoneOf('staff');
  await openScreen(host, 'live-quiz-host', { quizId: LIVE_QUIZ });
  await press(host, '▶ Go Live');
  await app.show('live-quiz-room', { quizId: LIVE_QUIZ });
  const callCount = countCalls(page, /answer$/);
  await stopClock(page);
  const join = onTop(page).getByRole('button', { name: 'Join Quiz to Answer' });
  await join.click();
  // Once this button is gone the answers have moved, and no time has passed on the page's clock
  // since then.
  await expect(join).toHaveCount(0);
  await expectCallAfterPause(page, /^A\. /, callCount);
});

test('a finger forwards nothing when the chats have just appeared, and the list stays open', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('community-thread', { conversationId: 4001 });
  await page.getByText('Why did I open this?').hover();
  await stopClock(page);
  // Holding the button down for a second of the page's time is a long press, which brings up
  // "Forward".
  await page.mouse.down();
  await page.clock.runFor(1_000);
  await page.mouse.up();
  await page.clock.runFor(1_000);
  await page.getByRole('button', { name: 'Forward', exact: true }).click();
  await page.getByRole('button', { name: 'Forward to Saturday hikers' }).waitFor();
  // The list slides in.
  await page.clock.runFor(250);
  await quiet(page);
  const point = await pointOf(page, 'Forward to Saturday hikers');
  const success = page.getByText('Sent to Saturday hikers.');
  await page.touchscreen.tap(...point);
  // The list has been open for 250 ms at the first tap, which is ignored, and for 300 ms at the
  // second, which counts.
  await page.clock.runFor(50);
  await quiet(page);
  await expect(success).toHaveCount(0);
  // Uses the same point again, so it also fails if the ignored tap has closed the list.
  await page.touchscreen.tap(...point);
  await expect(success).toBeVisible();
});

test('a slow double tap on "Join Pool" does not pay', async ({ app, page, local }) => {
  await goToPoolStart(app, local.server.world, -600_000);
  await app.signIn();
  await app.show('pools');
  const pay = page.getByRole('button', { name: 'Pay $20.00 & Join' });
  await press(page, 'Join Pool — $20.00');
  // Opens the question once and cancels it, only to learn where its button to pay will be.
  const [x, y] = await pointOf(page, 'Pay $20.00 & Join');
  await press(page, 'Cancel');
  // Scrolls "Join Pool" to where the question has its button to pay.
  await page.mouse.move(x, y);
  // Scrolls by the distance between the two buttons: with "Join Pool" at y 700 and the other at y
  // 500, the page moves by 200 pixels.
  await page.mouse.wheel(0, (await pointOf(page, 'Join Pool — $20.00'))[1] - y);
  await quiet(page);
  const callCount = countCalls(page, /pool\/join$/);
  await stopClock(page);
  await page.touchscreen.tap(x, y);
  await expect(pay).toBeVisible();
  // The second tap comes 500 ms after the first and must still be ignored, although 300 ms are
  // enough for a button on a page. The third one comes after 700 ms and pays.
  await page.clock.runFor(500);
  await page.touchscreen.tap(x, y);
  // A tap that counted would send its call only after some time on the clock, so without this step
  // the count would be 0 in either case.
  await page.clock.runFor(200);
  await quiet(page);
  expect(callCount()).toBe(0);
  await page.touchscreen.tap(x, y);
  await page.clock.runFor(200);
  await expect.poll(callCount).toBe(1);
});

for (const isDown of [false, true]) {
  const finger = isDown ? 'a finger that is already down' : 'a finger';
  test(`${finger} does not pay for a squad if the question opens late, under it`, async ({
    app,
    page,
  }) => {
    await app.signIn();
    await app.show('squad-pools');
    await page.getByLabel('Invite code').fill('SQ-7F3A09CD');
    await press(page, 'Join');
    const point = await pointOf(page, 'Pay & Join');
    await press(page, 'Cancel');
    const callCount = countCalls(page, /squad\/join\//);
    // Holds all replies of the API, so the question can't open before the test lets them go.
    const reply = await holdBack(page, (path) => path.startsWith('/api/'));
    await stopClock(page);
    await page.getByRole('button', { name: 'Join', exact: true }).click();
    // Three seconds separate the tap on "Join" from the question, so this isn't a double tap. Only
    // the question's own age can protect the member.
    await page.clock.runFor(3_000);
    // The time runs after the question has appeared. A finger that was down before is lifted 400
    // ms later, and a new one taps after 200 ms.
    const openQuestion = async () => {
      reply.letGo();
      await page.getByRole('button', { name: 'Pay & Join' }).waitFor();
      await page.clock.runFor(isDown ? 400 : 200);
    };
    // The finger goes down first, and the question opens under it before it comes up.
    if (isDown) await (await fingerOn(page)).tap(point, 0, openQuestion);
    else {
      await openQuestion();
      await page.touchscreen.tap(...point);
    }
    // The first round finds that the tap above sent nothing, and then taps again. The second round
    // finds the one call from that tap.
    for (const expectedCount of [0, 1]) {
      // The answer counts when the question has faded out.
      await page.clock.runFor(200);
      await quiet(page);
      expect(callCount()).toBe(expectedCount);
      await page.touchscreen.tap(...point);
    }
  });
}

test('a slow double tap on "OK" does not pay the next worker', async ({ app, page }) => {
  const activities = [1, 2, 3, 4, 5, 6].map((id) => ({ id, can_fund: true, payout: 3 }));
  // These faults replace replies instead of losing them. Each key becomes the end of a path, so
  // `queue` answers /api/tasks/activity/queue with the six activities and success: true.
  const replies = { queue: { activities }, get: { activity: activities[0] }, approve: {} };
  await app.local({
    faults: Object.entries(replies).map(([name, reply]) => ({
      path: `/api/tasks/activity/${name}`,
      result: { success: true, ...reply },
    })),
  });
  await app.signIn('employer');
  await app.show('review-submissions');
  await press(page, 'Approve & pay');
  const [x, y] = await pointOf(page, 'OK');
  await press(page, 'OK');
  // Scrolls a button to where the alert has its own. The next one moves there once the first is gone.
  const box = await page.getByRole('button', { name: 'Approve & pay' }).nth(2).boundingBox();
  await page.mouse.move(x, y);
  await page.mouse.wheel(0, box ? box.y + box.height / 2 - y : 0);
  await quiet(page);
  // Starts here, so the approval that was needed to find the place of "OK" isn't counted.
  const callCount = countCalls(page, /activity\/approve$/);
  await stopClock(page);
  await page.touchscreen.tap(x, y);
  await page.getByRole('button', { name: 'OK' }).waitFor();
  await page.clock.runFor(2_000);
  await page.touchscreen.tap(x, y);
  // The tap above closes the alert. The first tap here, 400 ms later, hits the next worker's
  // button, which has just moved there, so the count stays at 1. The second, after 800 ms, pays
  // and makes it 2.
  for (const expectedCount of [1, 2]) {
    await page.clock.runFor(400);
    await page.touchscreen.tap(x, y);
    await quiet(page);
    expect(callCount()).toBe(expectedCount);
  }
});
