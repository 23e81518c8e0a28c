/*
 * Checks that a member can't easily pay twice, on the pages that send an M-Pesa prompt. `PAYMENTS`
 * describes how to open, fill in and send each payment, and two loops turn its entries into tests.
 * The first loop leaves the page while a late payment is pending, and the second loses the reply
 * and tries again. The last two tests cover a pair of pages and a pair of tabs. The phone number
 * decides how the payment goes, and the server's list of prompts shows how many were really sent.
 */
import type { Page } from '@playwright/test';
import type { World } from '@/local-server/kernel/world';
import { type App, expect, openPage, openScreen, press, test } from './app';

/** The first phone pays a minute after the prompt. The second never reacts. */
const LATE_PHONE = '0712 345 005';
const SILENT_PHONE = '0712 345 002';
/**
 * Just long enough for the late phone to pay.
 */
const MINUTE = 60_000;

interface Payment {
  name: string;
  /** The account that pays. By default, a member who has too little cash for an exam. */
  account?: string;
  /**
   * Has to work repeatedly, because the tests come back to the page this way. A prompt that is
   * still open must show up without `fill`.
   */
  open: (app: App, page: Page) => Promise<void>;
  /**
   * Also chooses the amount where the page asks for one, so it is called again before a second
   * attempt.
   */
  fill: (page: Page, phone: string) => Promise<void>;
  /** The button that sends the prompt, and the path of its call. */
  send: string | RegExp;
  path: string;
  /** The button that agrees to an alert. */
  agree?: string;
  /**
   * Shown while the prompt is open, and expected again after the page was left or the app
   * restarted.
   */
  waitText: string;
  paidText: string | RegExp;
}

const PAYMENTS: Payment[] = [
  {
    name: 'a gift to a mission',
    open: (app) => app.show('community-mission-contribute', { missionId: 901 }),
    async fill(page, phone) {
      await press(page, 'KSh 500');
      await page.getByLabel('Your M-Pesa number').fill(phone);
    },
    send: 'Send KSh 500 to this mission',
    path: '/api/v1/community/mission/901/contribute',
    waitText: 'Check your phone',
    paidText: /^KSh 500 received/,
  },
  {
    name: 'a top-up',
    // The button asks for KSh 205 but KSh 200 are added, so the texts for sending and for success
    // differ on purpose.
    open: (app) => app.show('topup'),
    fill: (page, phone) => page.getByTestId('topup-phone').fill(phone),
    send: 'Send payment request — KSh 205',
    path: '/wallet/topup',
    agree: 'OK',
    waitText: 'Waiting for Mobile Money...',
    paidText: 'KSh 200 has been added to your wallet.',
  },
  {
    name: 'a deposit',
    open: (app) => app.show('wallet'),
    async fill(page, phone) {
      await press(page, 'Deposit');
      await press(page, '$10');
      await press(page, /^Mobile money/);
      await page.getByLabel('Mobile Number').fill(phone);
    },
    send: 'Continue to payment',
    path: '/wallet/topup',
    waitText: 'Payment is being confirmed...',
    paidText: 'Payment received successfully!',
  },
  {
    name: 'money for an exam',
    open: (app) => app.show('community-exam-retake', { certId: 5 }),
    fill: (page, phone) => page.getByLabel('Your M-Pesa number').fill(phone),
    send: /^Send M-Pesa request/,
    path: '/wallet/topup',
    waitText: 'Check your phone',
    paidText: '✓ Payment received',
  },
  {
    name: 'a membership',
    // Choosing the plan belongs to opening, because the payment and its waiting text only show
    // after that press.
    async open(app, page) {
      await app.show('membership');
      await press(page, /^Choose Standard/);
    },
    fill: (page, phone) => page.getByLabel('M-Pesa number').fill(phone),
    send: 'Send M-Pesa prompt',
    path: '/api/v1/membership/purchase',
    waitText: 'Waiting for your approval',
    paidText: /^You are on Standard\. Receipt S/,
  },
  {
    name: 'a membership for a course',
    open: (app) => app.show('community-course-pay', { courseId: 5, tierCode: 'standard' }),
    fill: (page, phone) => page.getByLabel('M-Pesa number').fill(phone),
    send: /^Pay KSh .* with M-Pesa$/,
    path: '/api/v1/membership/purchase',
    waitText: 'Waiting for confirmation',
    paidText: 'PAYMENT CONFIRMED',
  },
  {
    name: 'diamonds for offers',
    account: 'merchant',
    open: (app) => app.show('merchant-offer-topup'),
    async fill(page, phone) {
      // KSh 260 give the 200 diamonds in the text below, at 1.3 shillings each.
      await page.getByLabel('Top-up amount in shillings').fill('260');
      await page.getByLabel('M-Pesa number to pay from').fill(phone);
    },
    send: 'Send M-Pesa prompt',
    path: '/api/v1/community/merchant/me/offer-balance/topup',
    waitText: 'Waiting for M-Pesa…',
    paidText: '200 diamonds added.',
  },
];

/**
 * Compares just the last three digits, because the server may write the number in another form:
 * "0712 345 005" and "+254712345005" both end in 005.
 */
const promptsTo = ({ state }: World, phone: string) =>
  state.prompts.filter((prompt) => prompt.phone.endsWith(phone.slice(-3)));

for (const { name, account = 'friend', open, fill, send, agree, waitText, paidText } of PAYMENTS) {
  test(`sends one prompt and takes one payment if the page is left twice and the payment is late: ${name}`, async ({
    app,
    page,
    local,
  }) => {
    await app.local({ plain: true });
    await app.signIn(account);
    await open(app, page);
    await fill(page, LATE_PHONE);
    await press(page, send);
    if (agree) await press(page, agree, page.getByRole('dialog'));
    await expect(page.getByText(waitText)).toBeVisible();
    const restart = /^(Start a new payment|Use a different number)$/;
    // The page must offer exactly one way to start over while it waits.
    await expect(page.getByRole('button', { name: restart })).toHaveCount(1);

    // Leaves the page inside the app first. The restart further down then shows that the open
    // prompt isn't only kept in the page's memory.
    await app.show('about');
    await open(app, page);
    await expect(page.getByText(waitText)).toBeVisible();
    // The app starts again.
    await openPage(page);
    await open(app, page);
    await expect(page.getByText(waitText)).toBeVisible();
    await press(page, restart);
    // Starting over asks first, and this answer must bring back the same prompt instead of sending
    // a new one.
    await press(page, 'Keep waiting');
    await expect(page.getByText(waitText)).toBeVisible();

    // Moves the server's clock alone. The page keeps real time and has to notice the payment by
    // itself.
    await app.local({ advanceMs: MINUTE });
    await expect(page.getByText(paidText)).toBeVisible();
    // Compares the whole list, so a second prompt would fail the test even if it was never paid.
    expect(promptsTo(local.server.world, LATE_PHONE).map(({ state }) => state)).toEqual(['paid']);
  });
}

// Not for shops, which find the lost prompt in their history.
for (const { name, open, fill, send, path } of PAYMENTS.filter(({ account }) => !account)) {
  test(`asks before it sends a second prompt after a lost reply: ${name}`, async ({
    app,
    page,
    local,
  }) => {
    // A function, so that it counts anew at each call and can be polled at the end.
    const countPrompts = () => promptsTo(local.server.world, SILENT_PHONE).length;
    await app.local({ plain: true });
    await app.signIn('friend');
    await open(app, page);
    await fill(page, SILENT_PHONE);
    // The server still gets the call and sends the prompt, but the page can't know that.
    await app.loseReply(path);
    await press(page, send);
    await expect(page.getByText(/can’t tell yet whether your/).first()).toBeVisible();

    await app.reconnect();
    // Restarts the app, so the warning has to come from something that outlasts the page.
    await openPage(page);
    await open(app, page);
    await fill(page, SILENT_PHONE);
    await press(page, send);
    await press(page, 'Not now');
    // Declining must leave the server with the first prompt only.
    expect(countPrompts()).toBe(1);
    // After "Not now", some pages offer another try and others show their sending button again, so
    // the pattern covers both.
    await press(page, /^Try again$|^Send |^Pay KSh|^Continue to payment$/);
    await press(page, 'Go on anyway');
    await expect.poll(countPrompts).toBe(2);
  });
}

test('also asks about a top-up without a reply on the other page that adds money', async ({
  app,
  page,
  local,
}) => {
  // Relies on the order of the table, where the top-up comes before the deposit. The exam payment
  // has the same path too, but comes third and is left out.
  const [topup, deposit] = PAYMENTS.filter(({ path }) => path === '/wallet/topup');
  if (!topup || !deposit) throw new Error('Two pages add money.');
  await app.local({ plain: true });
  await app.signIn('friend');
  await deposit.open(app, page);
  await deposit.fill(page, SILENT_PHONE);
  await app.loseReply(deposit.path);
  await press(page, deposit.send);
  await press(page, 'OK');
  await app.reconnect();

  await topup.open(app, page);
  await topup.fill(page, SILENT_PHONE);
  await press(page, topup.send);
  // The $10.00 are the deposit's amount, so the top-up page knows about a prompt that it didn't
  // send.
  await expect(page.getByRole('dialog').getByText(/your M-Pesa prompt for \$10\.00/)).toBeVisible();
  expect(promptsTo(local.server.world, SILENT_PHONE)).toHaveLength(1);
});

test('shows a prompt in another tab too, and asks before it sends a second one there', async ({
  app,
  page,
  local,
}) => {
  await app.signIn('friend');
  // A page in the same context shares the login and the storage with the first one, like a second
  // tab.
  const otherTab = await page.context().newPage();
  await openPage(otherTab);
  await openScreen(otherTab, 'topup');
  await app.show('topup');
  await page.getByTestId('topup-phone').fill(SILENT_PHONE);
  await press(page, /^Send payment request/);
  await press(page, 'OK', page.getByRole('dialog'));

  // Stands in for the member switching to this tab, which is when the app should look for news.
  await otherTab.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(otherTab.getByText('Waiting for Mobile Money...')).toBeVisible();
  await press(otherTab, 'Start a new payment');
  await press(otherTab, 'Keep waiting');
  expect(promptsTo(local.server.world, SILENT_PHONE)).toHaveLength(1);
});
