/*
 * Checks that members who leave a page before the reply still learn the result, and that what they
 * asked for happens once. Each row of `PRESSES` becomes a test: it prepares a page, counts records
 * in the local server's state, leaves early, answers the message and opens the result. The last
 * test returns to the same page while its request is still held back.
 */
import type { Page } from '@playwright/test';
import { agree, answerAlert, expect, gate, onTop, openScreen, press, test } from './app';
import { APPLICATION, type Deed, GIFT, leaveEarly, WANJIKU } from './deeds';

const MISSION = 901;

/**
 * Adds to a deed what the member sees afterwards. `account` goes to `signIn` as it is, so a row
 * without it gets the default account. `shows` is a text on the page that `open` leads to.
 */
interface Press extends Deed {
  account?: string;
  /** The message for members who have left the page, and the button that opens the result. */
  message: RegExp;
  open: string;
  shows: string | RegExp;
}

const button = (page: Page, name: string | RegExp) =>
  onTop(page).getByRole('button', { name, exact: true });

const PRESSES: Press[] = [
  {
    name: 'an exam',
    path: '/api/cert/start',
    prepare: (app) => app.show('community-exam-intro', { certificationId: 5 }),
    // The confirmation belongs to the press and not to `prepare`, because the exam starts with
    // "Start" and the count is taken before it.
    async press(page) {
      await press(page, /^Start exam/);
      await agree(page, 'Start');
    },
    // Counts the sittings of one member, so those of others in the state can't affect the result.
    count: ({ state }) => state.sittings.filter(({ userId }) => userId === WANJIKU).length,
    change: 1,
    message: /^Your exam .*was started\. Your time is running\.$/,
    open: 'Go to the exam',
    shows: /^Question 1 of/,
  },
  {
    name: 'a paid round',
    path: '/api/mobile/quiz/start',
    // Stops at the question whether to pay. Agreeing is left to `press`, so nothing has been
    // charged when the test takes its first count.
    async prepare(app, page) {
      await app.show('quiz', { category: 'sports' });
      await onTop(page)
        .getByRole('radio', { name: /\$1\.00/ })
        .click();
      await press(page, 'Start round · $1.00');
    },
    press: (page) => agree(page, 'Pay & Play'),
    count: ({ state }) => state.rounds.attempts.length,
    change: 1,
    message: /^Your \$1\.00 entry to Sports was paid\.$/,
    open: 'See the round',
    shows: 'GET READY',
  },
  {
    name: 'a contribution',
    path: '/contribute',
    async prepare(app, page) {
      await app.show('community-mission-contribute', { missionId: MISSION });
      await press(page, 'KSh 100');
      await onTop(page).getByLabel('Your M-Pesa number').fill('0712 345 678');
    },
    press: (page) => button(page, /^Send KSh 100/).click(),
    // Counts the prompts that were sent, which matches the message: at that point the member still
    // has to enter the PIN.
    count: ({ state }) => state.prompts.length,
    change: 1,
    message: /^Your M-Pesa prompt for KSh 100 to .* was sent\. Enter your PIN on your phone\.$/,
    open: 'Follow the payment',
    shows: 'Thank you',
  },
  {
    name: 'a squad',
    path: '/squad/create/submit',
    async prepare(app, page) {
      await app.show('create-pool');
      await onTop(page).getByRole('radio', { name: '$ 20, Beginner' }).click();
      await press(page, 'Create Pool');
    },
    press: (page) => agree(page, 'Pay $20.00 & Create'),
    count: ({ state }) => state.squadPools.length,
    change: 1,
    message: /^Your \$20\.00 squad pool was created\.$/,
    open: 'Invite friends',
    shows: 'INVITE CODE',
  },
  {
    ...APPLICATION,
    // Properties after the spread replace those of the same name in `APPLICATION`. The gift row
    // below sets no `count` or `change`, so `GIFT` has to bring both.
    count: ({ state }) => state.tasks.attempts.length,
    change: 1,
    message: /^Your application for .* was sent\.$/,
    open: 'See the task',
    shows: 'Start the quiz — already paid',
  },
  {
    ...GIFT,
    message: /^Your Plate of pilau for Brian Otieno was sent\.$/,
    open: 'Open the chat',
    shows: 'You sent a gift',
  },
  {
    name: 'an assessment',
    path: '/api/badge/purchase',
    async prepare(app) {
      await app.show('badge-purchase', { badgeId: 2, badgeName: 'Social' });
    },
    press: (page) => button(page, /^Pay \d+ Coins/).click(),
    count: ({ state }) => state.badges.held.length,
    change: 1,
    message: /^Your Social assessment was unlocked\.$/,
    open: 'Start Assessment',
    shows: 'Begin Assessment',
  },
  {
    name: 'a listing',
    account: 'merchant',
    path: '/listing/save',
    async prepare(app, page) {
      await app.show('merchant-listing-new');
      await onTop(page).getByRole('textbox', { name: 'Listing name' }).fill('Samosas');
    },
    press: (page) => button(page, 'Save as draft').click(),
    count: ({ state }) => state.market.items.length,
    change: 1,
    message: /^Your listing “Samosas” was saved as a draft\.$/,
    open: 'Open the draft',
    shows: 'Edit listing',
  },
];

// `details` keeps the remaining properties, such as `path` and `press`, which `leaveEarly` needs.
for (const { name, account, prepare, count, change, ...details } of PRESSES) {
  test(`tells a member who has left the page before the reply, and opens the result: ${name}`, async ({
    app,
    page,
    local,
  }) => {
    const { world } = local.server;
    await app.signIn(account);
    await prepare(app, page);
    // Counted after `prepare`, so records that already exist don't matter: with 3 before and a
    // change of 1, the test waits for 4.
    const after = count(world) + change;
    await leaveEarly(page, details, () => expect.poll(() => count(world)).toBe(after));
    await answerAlert(page, details.message, details.open);
    await expect(onTop(page).getByText(details.shows)).toBeVisible();
    // Counts once more, because opening the result must not repeat the deed.
    expect(count(world)).toBe(after);
  });
}

test('shows on a page that is opened again what is still being sent, and then the result', async ({
  app,
  page,
}) => {
  const monday = onTop(page).getByRole('textbox', { name: 'Monday opens' });
  await app.signIn('merchant');
  await app.show('merchant-store-hours');
  await monday.fill('1000');
  // The route below waits for `arrival`, so the save stays on its way until the test calls
  // `arrive`.
  const [arrival, arrive] = gate();
  await page.route('**/store/save', async (route) => {
    await arrival;
    await route.continue();
  });
  await button(page, 'Save hours').click();

  // The promise is awaited at the end of the test, so that the checks in between run while the
  // save is still held back.
  const leaving = openScreen(page, 'about');
  await expect(onTop(page).getByRole('heading', { name: 'About Brivano' })).toBeVisible();
  const returning = openScreen(page, 'merchant-store-hours');
  // Until the reply arrives, the page shows the saved time and not the one being sent. Afterwards
  // the typed "1000" appears as "10:00".
  await expect(monday).toHaveValue('07:00');
  await expect(button(page, 'Saving…')).toBeDisabled();
  arrive();
  await answerAlert(page, 'The change to your store hours was saved.', 'OK');
  await expect(monday).toHaveValue('10:00');
  await expect(button(page, 'Save hours')).toBeEnabled();
  await Promise.all([leaving, returning]);
});
