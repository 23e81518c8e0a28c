import type { Page } from '@playwright/test';
import { type App, expect, onTop, openPage, press, test } from './app';

/** Pays after a minute. */
const PHONE = '0712 345 005';
const MINUTE = 60_000;

interface Payment {
  what: string;
  /** Who pays; else a member who has too little cash for an exam. */
  account?: string;
  open: (app: App, page: Page) => Promise<void>;
  send: (page: Page) => Promise<void>;
  waits: string | RegExp;
  paid: string | RegExp;
}

const PAYMENTS: Payment[] = [
  {
    what: 'a gift to a mission',
    open: (app) => app.show('community-mission-contribute', { missionId: 901 }),
    async send(page) {
      await press(page, 'KSh 500');
      await onTop(page).getByLabel('Your M-Pesa number').fill(PHONE);
      await press(page, 'Send KSh 500 to this mission');
    },
    waits: 'Check your phone',
    paid: /^KSh 500 received/,
  },
  {
    what: 'a top-up',
    open: (app) => app.show('topup'),
    async send(page) {
      await page.getByTestId('topup-phone').fill(PHONE);
      await press(page, 'Send payment request — KSh 205');
      await press(page, 'OK', page.getByRole('dialog'));
    },
    waits: 'Waiting for Mobile Money...',
    paid: 'KSh 200 has been added to your wallet.',
  },
  {
    what: 'a deposit',
    open: (app) => app.show('wallet'),
    async send(page) {
      await press(page, 'Deposit');
      await press(page, '$10');
      await press(page, /^Mobile money/);
      await onTop(page).getByLabel('Mobile Number').fill(PHONE);
      await press(page, 'Continue to payment');
    },
    waits: 'Payment is being confirmed...',
    paid: 'Payment received successfully!',
  },
  {
    what: 'money for an exam',
    open: (app) => app.show('community-exam-retake', { certId: 5 }),
    async send(page) {
      await onTop(page).getByLabel('Your M-Pesa number').fill(PHONE);
      await press(page, /^Send M-Pesa request/);
    },
    waits: 'Check your phone',
    paid: '✓ Payment received',
  },
  {
    what: 'a membership',
    async open(app, page) {
      await app.show('membership');
      await press(page, /^Choose Standard/);
    },
    async send(page) {
      await page.getByLabel('M-Pesa number').fill(PHONE);
      await press(page, 'Send M-Pesa prompt', page.getByRole('dialog'));
    },
    waits: 'Waiting for your approval',
    paid: /^You are on Standard\. Receipt S/,
  },
  {
    what: 'a membership for a course',
    open: (app) => app.show('community-course-pay', { courseId: 5, tierCode: 'standard' }),
    async send(page) {
      await page.getByLabel('M-Pesa number').fill(PHONE);
      await press(page, /^Pay KSh .* with M-Pesa$/);
    },
    waits: 'Waiting for confirmation',
    paid: 'PAYMENT CONFIRMED',
  },
  {
    what: 'diamonds for offers',
    account: 'merchant',
    open: (app) => app.show('merchant-offer-topup'),
    async send(page) {
      await page.getByLabel('Top-up amount in shillings').fill('260');
      await page.getByLabel('M-Pesa number to pay from').fill(PHONE);
      await press(page, 'Send M-Pesa prompt');
    },
    waits: 'Waiting for M-Pesa…',
    paid: '200 diamonds added.',
  },
];

for (const { what, account = 'friend', open, send, waits, paid } of PAYMENTS) {
  test(`one prompt and one payment, though it is left twice and confirmed late: ${what}`, async ({
    app,
    page,
    local,
  }) => {
    await app.local({ plain: true });
    await app.signIn(account);
    await open(app, page);
    await send(page);
    await expect(page.getByText(waits)).toBeVisible();

    await app.show('about');
    await open(app, page);
    await expect(page.getByText(waits)).toBeVisible();
    // The app begins anew.
    await openPage(page);
    await open(app, page);
    await expect(page.getByText(waits)).toBeVisible();
    const another = /^(Pay once more|Use a different number)$/;
    await expect(page.getByRole('button', { name: another })).toBeVisible();

    await app.local({ advanceMs: MINUTE });
    await expect(page.getByText(paid)).toBeVisible();
    const prompts = local.server.world.state.prompts.filter(({ phone }) => phone.endsWith('005'));
    expect(prompts.map(({ state }) => state)).toEqual(['paid']);
  });
}
