import type { Page } from '@playwright/test';
import { type App, expect, onTop, openPage, press, test } from './app';

/** Pays after a minute. */
const PHONE = '0712 345 005';
const MINUTE = 60_000;

interface Payment {
  what: string;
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
];

for (const { what, open, send, waits, paid } of PAYMENTS) {
  test(`one prompt and one payment, though it is left twice and confirmed late: ${what}`, async ({
    app,
    page,
    local,
  }) => {
    const screen = onTop(page);
    await app.local({ plain: true });
    // The other accounts have enough cash for an exam.
    await app.signIn('friend');
    await open(app, page);
    await send(page);
    await expect(screen.getByText(waits)).toBeVisible();

    await app.show('about');
    await open(app, page);
    await expect(screen.getByText(waits)).toBeVisible();
    // The app begins anew.
    await openPage(page);
    await open(app, page);
    await expect(screen.getByText(waits)).toBeVisible();
    await expect(screen.getByRole('button', { name: 'Pay once more' })).toBeVisible();

    await app.local({ advanceMs: MINUTE });
    await expect(screen.getByText(paid)).toBeVisible();
    const prompts = local.server.world.state.prompts.filter(({ phone }) => phone.endsWith('005'));
    expect(prompts.map(({ state }) => state)).toEqual(['paid']);
  });
}
