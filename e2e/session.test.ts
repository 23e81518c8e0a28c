/*
 * Ends or disturbs sessions in several ways and checks who is signed in afterwards, and which
 * unsent texts are still there. Two buttons tell the state: the one to join shows that nobody is
 * signed in, and the one for the account that somebody is. Sessions are ended by emptying the
 * server's list, which leaves the browser unaware until its next contact with the server. Texts
 * belong to a member: they outlive an expired session, but must not show up for somebody else.
 */
import type { Page } from '@playwright/test';
import { expect, logIn, openPage, press, quiet, test } from './app';

const joinButton = (page: Page) => page.getByLabel('Join Brivano free');
const accountButton = (page: Page) => page.getByRole('button', { name: 'Your account' });

test('keeps a member signed in after a reload, until they sign out', async ({ app, page }) => {
  await openPage(page);
  await page.getByText('Log in', { exact: true }).last().click();
  const password = page.getByPlaceholder('Your password');
  // The login page may open with another way to log in. `isVisible` answers at once without
  // waiting, so the link is only clicked if the password field isn't there yet.
  if (!(await password.isVisible())) await page.getByText('Use email and password instead').click();
  await page.getByPlaceholder('Enter your email address').fill('member@example.com');
  await password.fill('wrong');
  await page.getByRole('button', { name: 'Log in' }).last().click();
  await expect(page.getByText('Wrong email address or password.')).toBeVisible();
  await password.fill('karibu2026');
  await page.getByRole('button', { name: 'Log in' }).last().click();
  await expect(accountButton(page)).toBeVisible();
  await app.show('community-mission-create');
  // This draft is looked for in the browser's storage after the member has logged out.
  await page.getByLabel('Why this mission exists').fill('For the roof of our school');
  await quiet(page);

  await openPage(page);
  await expect(accountButton(page)).toBeVisible();

  // A failing server doesn't end the session, and the app asks again. Neither does a gateway that
  // refuses some calls.
  await app.local({
    faults: [
      { path: '/web/session/get_session_info', times: 1, status: 502 },
      { path: '/web/session/get_session_info', times: 1, status: 429, body: { message: 'Slow' } },
      { path: '/api/wallet/balance', times: 1, status: 401 },
      { path: '/api/coin/wallet', status: 403 },
    ],
  });
  // The faults meet the calls that the app makes at its start. Those with `times: 1` are used up
  // by one call each, while the 403 stays for the rest of the test.
  await openPage(page);
  await expect(accountButton(page)).toBeVisible();

  await page.getByLabel('Open menu').click();
  await page.getByText('Log out').click();
  await expect(joinButton(page)).toBeVisible();
  const stored = () => page.evaluate(() => Object.values(localStorage).join());
  // Polled, as the storage may be cleared a moment after the welcome page appears.
  await expect.poll(stored).not.toContain('For the roof');
  await openPage(page);
  await expect(joinButton(page)).toBeVisible();
});

test('opens the welcome page if the server has ended the session', async ({ app, page }) => {
  await app.signIn();
  // Without `times`, every call gets the 401, so asking again doesn't help. A single 401 must not
  // sign the member out, as the test above shows.
  await app.local({ faults: [{ path: '/api/wallet/balance', status: 401 }] });
  await openPage(page);
  await expect(joinButton(page)).toBeVisible();
  await expect(page.getByText('You were signed out. Log in again.')).toBeVisible();
});

test('opens the welcome page after a session has ended, even if most of the code is still loading', async ({
  app,
  page,
  local,
}) => {
  await app.signIn();
  local.server.world.state.accounts.sessions = {};
  const commonCode = '**/__common-*';
  // The handler neither answers nor aborts, so the request for this code stays open for good.
  await page.route(commonCode, () => {});
  // The load event can't be awaited while that request hangs, hence “commit”. Waiting for the
  // request starts together with the navigation, so it can't be missed, and it proves that the
  // pattern matches a file the app asks for.
  await Promise.all([page.waitForRequest(commonCode), page.goto('/', { waitUntil: 'commit' })]);
  await expect(page.getByText('You were signed out. Log in again.')).toBeVisible();
  await expect(joinButton(page)).toBeVisible();
});

test('keeps an unsent text for the same member when the session expires', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  const thread = { conversationId: 4001 };
  const input = page.getByLabel('Message input');
  const expectConnected = () => expect(page.getByText('Connected', { exact: true })).toBeVisible();
  /**
   * Ends the session. The phone finds out with the next chat event, or when it tries to reconnect.
   */
  const expireSession = async () => {
    world.state.accounts.sessions = {};
    world.push(11, 'chat:typing:stop', thread);
    await expect(joinButton(page)).toBeVisible();
  };
  await app.signIn();
  await app.show('community-thread', thread);
  // The chat has to be connected first, or the event that `expireSession` pushes would not reach
  // the page.
  await expectConnected();
  await input.fill('Niko njiani');
  await expireSession();
  await logIn(page, 'member');
  await expect(input).toHaveValue('Niko njiani');

  await expectConnected();
  // With the chat cut, the message can't leave the phone. It is still waiting to be sent when the
  // session ends.
  await app.local({ chat: { cut: [11] } });
  await expect(page.getByText('Connected', { exact: true })).toBeHidden();
  await press(page, 'Send message');
  await expireSession();
  await logIn(page, 'member');
  await expect(accountButton(page)).toBeVisible();
  await app.show('community-thread', thread);
  await expect(page.getByTestId('screen').getByText('Niko njiani')).toBeVisible();

  // This text is left in the field and not sent. The friend, who logs in next on the same phone,
  // must see neither it nor the earlier message.
  await input.fill('Uko wapi?');
  await expireSession();
  await logIn(page, 'friend');
  await expect(accountButton(page)).toBeVisible();
  await app.show('community-thread', thread);
  await expectConnected();
  await expect(input).toHaveValue('');
  await expect(page.getByText('Niko njiani')).toHaveCount(0);

  // The friend also leaves a text, which the member must not get.
  await input.fill('Nakuja');
  await press(page, 'Open menu');
  await page.getByText('Log out').click();
  await logIn(page, 'member');
  await expect(accountButton(page)).toBeVisible();
  await app.show('community-thread', thread);
  // The member gets back the text from before the friend's visit, not “Nakuja”, which the friend
  // left in the same chat.
  await expect(input).toHaveValue('Uko wapi?');
});

test('keeps a form, however often the session expires', async ({ app, page, local }) => {
  const field = page.getByLabel('Quiz Title');
  await app.signIn();
  await app.show('create-quiz');
  await field.fill('Lakes');
  for (const typed of ['Lakes of', 'Lakes of Kenya']) {
    local.server.world.state.accounts.sessions = {};
    // The event makes the app look at its session again, as if the member had come back to the
    // tab.
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await expect(joinButton(page)).toBeVisible();
    await logIn(page, 'member');
    // A keyboard is enough.
    await field.press('End');
    // Only the missing end is typed: “Lakes” has 5 characters, so “ of” is added in the first
    // turn, and “ Kenya” in the second.
    await page.keyboard.type(typed.slice((await field.inputValue()).length));
    await expect(field).toHaveValue(typed);
  }
});

test('tells members if the server can not be reached at the start, and continues when it is back', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.local({ faults: [{ path: '/web/session/get_session_info', drop: true }] });
  // Installed before the page is opened, so that the app's timers run on the clock that the test
  // can move forward.
  await page.clock.install();
  await page.goto('/');
  const notice = page.getByText('You are still signed in');
  // The test doesn't depend on when exactly the app gives up: each attempt moves the clock by 2
  // seconds and looks briefly for the notice, until it is there.
  await expect(async () => {
    await page.clock.runFor(2_000);
    await expect(notice).toBeVisible({ timeout: 100 });
  }).toPass();
  await expect(joinButton(page)).toBeVisible();
  await app.local({ faults: [] });
  // Within these 30 seconds the app must ask again by itself, as the page isn't reloaded.
  await page.clock.runFor(30_000);
  await expect(accountButton(page)).toBeVisible();
});

test('asks for a new password even if the profile could not be loaded at first', async ({
  app,
  page,
}) => {
  const faults = [{ path: '/api/profile/completeness', status: 500 }];
  await app.local({ faults });
  await app.signIn('reset');
  await expect(accountButton(page)).toBeVisible();
  // The profile can be loaded from now on. The request for a new password must then appear without
  // a reload.
  await app.local({ faults: [] });
  await expect(page.getByText('Set a new password')).toBeVisible();
});
