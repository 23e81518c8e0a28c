/*
 * Checks with quick and slow repeated taps that the app tells a wanted press from an unwanted one.
 * Many tests tap a button by its name, keep the point that this returns and tap there again, so
 * that later taps hit whatever is in that place by then. Counted requests or the content of the
 * page show what a tap has done. Replies of the server are held back where their arrival at the
 * wrong moment would blur the result. Further tests do the same with the double clicks of a mouse.
 */
import type { Page } from '@playwright/test';
import { pause } from '@/utils/pause';
import { contentOf, expect, holdBack, onTop, openPage, press, quiet, test } from './app';
import { fingerOn } from './finger';

/**
 * The second tap of a double tap must not press something that has just appeared under the finger.
 * All other taps count.
 */

type Visit = [key: string, params?: object];

const MEMBER = 11;
const QUICK_MS = 150;

/**
 * Looks for the element anew at each tap and takes the first match. Once a task is saved, its
 * button has another name, so tapping SAVE again reaches the next task.
 */
const named = (page: Page, name: string) =>
  page
    .getByRole('button', { name, exact: true })
    .or(page.getByRole('tab', { name, exact: true }))
    .first();

const SAVE = 'Not saved. Tap to save';
const FLOUR = 'One more Maize flour, 2 kg';
const THUMB = 'Insert 👍';

/**
 * The names are tapped in turn, and the pattern must then match the accessibility tree of the
 * page. It uses [\s\S]* where a match spans several lines, as a dot stops at the end of a line.
 * Four taps on FLOUR must end at 6, so the cart begins with 2 and no tap may get lost.
 */
const COUNTED: [title: string, visit: Visit, taps: string[], expected: RegExp][] = [
  [
    'follow two members',
    ['community-search'],
    ['Follow Hassan Ali', 'Follow Njeri Mwangi'],
    /Message Hassan Ali[\s\S]*Message Njeri Mwangi/,
  ],
  ['save two tasks', ['community-find-work'], [SAVE, SAVE], /"Saved\.[\s\S]*"Saved\./],
  [
    'open one tab after the other',
    ['community-courses'],
    ['Business', 'Digital skills'],
    /"Digital skills" \[selected\]/,
  ],
  [
    'order more of a thing',
    ['community-cart', { merchantId: 4 }],
    [FLOUR, FLOUR, FLOUR, FLOUR],
    /text: "6"/,
  ],
  [
    'send two emojis',
    ['community-thread', { conversationId: 4001 }],
    ['Emoji', THUMB, THUMB, 'Send message'],
    /text: 👍👍/,
  ],
];

for (const [title, [key, params], taps, expected] of COUNTED) {
  test(`quick taps ${title}`, async ({ app, page }) => {
    await app.signIn();
    await app.show(key, params);
    const finger = await fingerOn(page);
    // No reply is as quick as these taps, but on a slow machine, one could come between them.
    const replies = await holdBack(page, (path) => path.startsWith('/api/'));
    for (const name of taps) await finger.tap(named(page, name), QUICK_MS);
    replies.letGo();
    await expect.poll(() => onTop(page).ariaSnapshot()).toMatch(expected);
  });
}

test('quick taps go through a round', async ({ app, page, local }) => {
  const { attempts } = local.server.world.state.rounds;
  await app.signIn();
  await app.show('quiz-replay', {
    attemptId: attempts.find(({ userId }) => userId === MEMBER)?.id,
  });
  const finger = await fingerOn(page);
  // The round starts at the first question, so four taps lead to Q5. The page changes under the
  // finger after each tap, yet none of these taps may be swallowed.
  for (let step = 1; step <= 4; step += 1) await finger.tap(named(page, 'Next →'), QUICK_MS);
  await expect(onTop(page).getByText('Q5', { exact: true })).toBeVisible();
});

test('members can send short texts half a second apart', async ({ app, page }) => {
  await app.signIn();
  await app.show('activity-comments', { activityId: 9_451 });
  const finger = await fingerOn(page);
  const send = named(page, 'Send');
  for (const text of ['Sawa', 'Asante']) {
    const reply = await holdBack(page, (path) => path.endsWith('/comment/add'));
    await page.getByLabel('Your comment').fill(text);
    await finger.tap(send, 500);
    await reply.has('/comment/add');
    // Long enough for the app to notice any change of the button.
    await pause(100);
    reply.stop();
    reply.letGo();
    await expect(onTop(page).getByText(text, { exact: true })).toBeVisible();
    await quiet(page);
  }
});

test('a new page can be scrolled at once', async ({ app, page }) => {
  await app.signIn();
  await app.show('community-courses');
  const finger = await fingerOn(page);
  const point = await finger.tap(page.getByRole('button', { name: /^Start a car wash/ }));
  const title = onTop(page).getByRole('heading', { name: 'Start a car wash' });
  await expect(title).toBeVisible();
  await quiet(page);
  const top = async () => (await title.boundingBox())?.y ?? 0;
  const before = await top();
  // Scrolls from the very point of the tap, so protection against a second tap must not block
  // this. Scrolling moves the title up, which makes its y smaller.
  await finger.scroll(point, 100, QUICK_MS);
  await expect.poll(top).toBeLessThan(before);
});

/** Each of these sends only one request, however often the member taps. */
const ONCE: [title: string, visit: Visit, first: string[], name: string, call: RegExp][] = [
  ['buy one thing', ['coin-shop'], ['Buy: Savannah border'], 'Buy', /coin-shop\/redeem/],
  [
    'send one gift',
    [
      'community-gift-send',
      { recipientId: 103, recipientName: 'Kevin Mwangi', conversationId: 4003, giftId: 9403 },
    ],
    [],
    'Send Slice of cake to Kevin Mwangi',
    /gift\/send$/,
  ],
  ['delete one notice', ['notifications'], [], 'Delete: Order ready', /notifications\/delete/],
  [
    'mark all notices as read and delete none',
    ['notifications'],
    [],
    'Mark all read',
    /notifications\/(mark|delete)/,
  ],
  ['follow one member', ['followers'], [], '+ Follow Samuel Wekesa', /follow\/toggle/],
  ['accept one request', ['community-requests'], [], 'Accept Joyce Muthoni', /accept/],
];

// The names in the third place are pressed first, to reach the button in question. The pattern can
// be wider than the wanted call: for "Mark all read" it also matches a deletion, so an unwanted
// one would raise the count to 2.
for (const [title, [key, params], firstNames, name, call] of ONCE) {
  test(`repeated taps on one button ${title}`, async ({ app, page }) => {
    await app.signIn();
    await app.show(key, params);
    for (const step of firstNames) await named(page, step).click();
    // Starts to listen after the preparing clicks, whose requests don't matter here.
    const calls: string[] = [];
    page.on('request', (request) => {
      if (call.test(request.url())) calls.push(request.url());
    });
    const finger = await fingerOn(page);
    const point = await finger.tap(named(page, name));
    // Taps the point and not the name, since the button may have changed or gone by now.
    await finger.tap(point, 100);
    await expect.poll(() => calls.length).toBe(1);
    const before = (await contentOf(page)).split('\n');
    await finger.tap(point, 100);
    // A long list may still be rendering more rows.
    expect((await contentOf(page)).split('\n')).toEqual(expect.arrayContaining(before));
    expect(calls).toHaveLength(1);
  });
}

/** Nobody has read what is in the place of the first button half a second later. */
const UNREAD: [title: string, visit: Visit, name: string, call: RegExp][] = [
  ['pays no stake', ['compete'], 'Play crash quiz', /crash\/start$/],
  ['deletes no notices', ['notifications'], 'Mark all read', /notifications\/delete-read$/],
  ['deletes no other notice', ['notifications'], 'Delete: Order ready', /notifications\/delete$/],
];

// The pattern describes what the button that moves into the place of the first one would send.
// "Mark all read", for example, makes way for one that deletes the read notices.
for (const [title, [key, params], name, call] of UNREAD) {
  test(`the second tap of a slow double tap ${title}, and the next tap counts`, async ({
    app,
    page,
  }) => {
    await app.signIn();
    await app.show(key, params);
    const finger = await fingerOn(page);
    const point = await finger.tap(named(page, name));
    await quiet(page);
    // Counts from here, when the first tap has had its effect, because deleting a notice is itself
    // a call to notifications/delete.
    let callCount = 0;
    page.on('request', (request) => {
      if (call.test(request.url())) callCount += 1;
    });
    // This tap must do nothing, but the one after it, another half second later, has to count. So
    // the app may swallow one tap and no more.
    await finger.tap(point, 500);
    await quiet(page);
    expect(callCount).toBe(0);
    await finger.tap(point, 500);
    await expect.poll(() => callCount).toBe(1);
  });
}

test('a tap on one notification does not delete the next one, which moves under the finger', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('notifications');
  const reply = await holdBack(page, (path) => path === '/notifications/delete');
  const finger = await fingerOn(page);
  const trash = page.getByRole('button', { name: /^Delete: / });
  // Fixes the name that a row has now. A bare nth(1) would mean another notice as soon as the
  // first is gone.
  const noticeAt = async (index: number) =>
    named(page, (await trash.nth(index).getAttribute('aria-label')) ?? '');
  const [first, next] = [await noticeAt(0), await noticeAt(1)];
  const point = await finger.tap(first);
  // The second tap lands after the first notice has vanished and the next one has moved up to the
  // same point. It must not delete that one, but the fresh tap below has to.
  await finger.tap(point, QUICK_MS, () => {
    reply.letGo();
    return expect(first).toBeHidden();
  });
  await quiet(page);
  await expect(next).toBeVisible();
  await finger.tap(next);
  await expect(next).toBeHidden();
});

test('a tap on a sheet that is fading out does not pay again', async ({ app, page, local }) => {
  const { squadPools } = local.server.world.state;
  await app.signIn();
  await app.show('squad-pools');
  await press(page, 'Review & create pool →');
  const pay = page.getByRole('button', { name: /^Create pool for/ });
  // Clicks where the button is, once it no longer says “Working…” and the sheet is still there.
  await pay.evaluate((button) => {
    const title = button.textContent;
    const changes = new MutationObserver(() => {
      // The first change gives the button another text, so nothing happens yet. When the old title
      // is back, the work is over and the sheet begins to go. The observer then stops, so that
      // there is just one extra click.
      if (button.textContent !== title) return;
      changes.disconnect();
      setTimeout(() => {
        const { x, y, width, height } = button.getBoundingClientRect();
        // Asks what is really at the middle of the button, and clicks it only if it still belongs
        // to a sheet.
        const element = document.elementFromPoint(x + width / 2, y + height / 2);
        if (element instanceof HTMLElement && element.closest('[role=dialog]')) element.click();
      }, 50);
    });
    changes.observe(button, { subtree: true, childList: true, characterData: true });
  });
  const reply = await holdBack(page, (path) => path.startsWith('/squad/create'));
  await pay.click();
  // A later click isn't part of a double click.
  await pause(500);
  reply.letGo();
  await expect(pay).toBeHidden();
  await quiet(page);
  expect(squadPools).toHaveLength(1);
});

test('a double tap on "Back" leaves only one page', async ({ app, page }) => {
  await app.signIn();
  await app.show('community-profile');
  await app.show('community-member', { id: 103 });
  // A third page makes a second step back possible: the first leads to member 103, and another
  // would lead on to the profile.
  await app.show('community-member', { id: 101 });
  const finger = await fingerOn(page);
  const point = await finger.tap(named(page, 'Go back'));
  await quiet(page);
  const before = await contentOf(page);
  await finger.tap(point, QUICK_MS);
  expect(await contentOf(page)).toBe(before);
});

test('a double tap on Send does not start a recording when the microphone replaces the button', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('community-thread', { conversationId: 4001 });
  const finger = await fingerOn(page);
  // The gaps cover a fast, a usual and a slower double tap. Each round writes a new text, as the
  // microphone takes the place of Send once the field is empty.
  for (const delay of [60, 150, 280]) {
    await page.getByLabel('Message input').fill(`After ${delay}`);
    const point = await finger.tap(named(page, 'Send message'));
    await quiet(page);
    await finger.tap(point, delay);
    await quiet(page);
    await expect(page.getByText(/recording/i)).toHaveCount(0);
  }
});

test('sends both of two quick texts in a chat', async ({ app, page }) => {
  await app.signIn();
  await app.show('community-thread', { conversationId: 4001 });
  const finger = await fingerOn(page);
  const field = page.getByLabel('Message input');
  for (const text of ['Niko njiani', 'Dakika tano']) {
    await field.fill(text);
    await finger.tap(named(page, 'Send message'), 300);
    await expect(field).toHaveValue('');
    await expect(onTop(page).getByText(text, { exact: true })).toBeVisible();
  }
});

const WRITING: [visit: Visit, field: string, button: string][] = [
  [['community-thread', { conversationId: 4001 }], 'Message input', 'Send message'],
  [['community-event-discussion', { id: 1 }], 'Message', 'Send'],
  [['discussion-thread', { threadId: 9861 }], 'Your reply', 'Post reply'],
];

for (const [[key, params], label, button] of WRITING) {
  test(`the keyboard stays open after a text has been sent on ${key}`, async ({ app, page }) => {
    await app.signIn();
    await app.show(key, params);
    const finger = await fingerOn(page);
    const field = page.getByLabel(label, { exact: true });
    await finger.tap(field);
    await field.fill('Sawa');
    // Pressing a button normally takes the focus from the field, and a phone then closes its
    // keyboard. The test cannot see a keyboard, so the focus stands for it.
    await finger.tap(named(page, button));
    await expect(field).toHaveValue('');
    await expect(field).toBeFocused();
  });
}

/** The tests below use a mouse, for which the browser itself reports double clicks. */

test('a double click goes only one step further, and does not answer a question', async ({
  app,
  page,
}) => {
  await app.signIn();
  // Loads the next page first, so that it appears before the second click.
  await app.show('onboarding-university-main');
  await app.show('onboarding-socials-main');
  await page.getByText('Skip →').dblclick();
  await quiet(page);
  // The first click leads from the socials to this question. A second "Skip" would pass over it.
  await expect(page.getByText('Where do you study?')).toBeVisible();

  let answers = 0;
  page.on('request', (request) => {
    if (request.url().endsWith('/guest-challenge/check')) answers += 1;
  });
  await app.show('guest-challenge');
  // If the second click counted and hit an answer of the new page, the app would send a check.
  await page.getByRole('button', { name: 'Start Challenge' }).dblclick();
  await quiet(page);
  await expect(page.getByText('Q 1/5')).toBeVisible();
  expect(answers).toBe(0);
});

test('a double click does not close the sheet or page that it has opened', async ({ page }) => {
  await openPage(page);
  await page.getByLabel('Join Brivano free').dblclick();
  await page.getByRole('tab', { name: 'Log In' }).click();
  await page.getByText('Use email and password instead').click();
  await page.getByText('Forgot your password?').dblclick();
  await quiet(page);
  await expect(page.getByText('Reset your password')).toBeVisible();
  await page.getByRole('button', { name: 'Back to log in' }).click();
  await expect(page.getByText('Reset your password')).toBeHidden();
});

// Playwright sets up just those fixtures that a test names, so app is requested here although the
// test makes no use of it.
test('a double click next to a sheet presses nothing behind it', async ({ app: _, page }) => {
  await page.goto('/kit');
  const opener = page.getByRole('button', { name: 'Open sheet' });
  await opener.evaluate((button) => button.scrollIntoView());
  await opener.click();
  const sheet = page.getByRole('dialog', { name: 'A sheet with a field' });
  await expect(sheet).toBeVisible();
  // Measured while the sheet is open, because the double click goes to this point of the page
  // behind it. The first click closes the sheet, and the second must not open it again.
  const box = await opener.boundingBox();
  if (!box) throw new Error('There is no button beneath.');
  await page.mouse.dblclick(box.x + 20, box.y + 10);
  await quiet(page);
  await expect(sheet).toBeHidden();
  await opener.click();
  await expect(sheet).toBeVisible();
});

test('a screen reader can press buttons in Firefox after a layer has opened without a tap', async ({
  app: _,
  page,
}) => {
  await page.goto('/kit');
  // Opens the sheet with the keyboard, so no pointer has touched the page before the click below.
  await page.getByRole('button', { name: 'Open sheet' }).press('Enter');
  const sheet = page.getByRole('dialog', { name: 'A sheet with a field' });
  await expect(sheet).toBeVisible();
  // Firefox sends only this click, as if from a pointer that it doesn't know.
  const click = (button: Element) =>
    button.dispatchEvent(new PointerEvent('click', { bubbles: true, detail: 1 }));
  await sheet.getByRole('button', { name: 'Send' }).evaluate(click);
  await expect(sheet).toBeHidden();
});
