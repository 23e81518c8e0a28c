/*
 * Runs each staff decision through two kinds of trouble: the reply is lost while staff stay on the
 * page, or staff leave before it comes. A table describes how to prepare and press each decision,
 * how to read its outcome from the server's world, and what staff should then see. A loop turns
 * each entry into two tests, so a new entry is covered both ways. A separate test lets two
 * colleagues refund the same order.
 */
import type { Page } from '@playwright/test';
import { balance } from '@/local-server/areas/money';
import type { World } from '@/local-server/kernel/world';
import { type App, answerAlert, expect, onTop, openScreen, press, test } from './app';
import { leaveEarly } from './deeds';

/** A shop that is waiting for approval. */
const SHOP = 13;
/** One order's payment isn't certain. The other was cancelled, and needs a refund. */
const [DOUBTFUL, REFUND_DUE] = [7007, 7002];
const BRIAN = 12;

/**
 * Matches the same report before the decision, when it must be visible, and after it, when it must
 * be hidden.
 */
const PIN = /^"Asks for my M-Pesa PIN/;

/**
 * Returns a check instead of running it, so that the table can hold it and the test can call it
 * later with its own page.
 */
const expectText = (words: string | RegExp) => (page: Page) =>
  expect(page.getByText(words).first()).toBeVisible();
const inDialog = (page: Page) => page.getByRole('dialog');
/**
 * Gives undefined for an unknown id, which is why the table reads results with `?.`.
 */
const order = ({ state }: World, id: number) => state.orders.find((one) => one.id === id);
const shop = ({ state }: World, id: number) => state.market.merchants.find((one) => one.id === id);

/**
 * One decision and what it takes to test it. `prepare` must stop just short of the deciding press,
 * because the tests arrange the lost reply or the early exit between the two.
 */
interface Decision {
  name: string;
  /**
   * The end of the request's path. The lost-reply test puts a `*` before it.
   */
  path: string;
  /** Does everything before the press. */
  prepare(app: App, page: Page): Promise<void>;
  press(page: Page): Promise<void>;
  /** Returns the state on the server, which is `after` once the press has worked. */
  current(world: World): unknown;
  /**
   * Compared with toBe, so it should be a plain value such as a string or number. It must differ
   * from the state before the press.
   */
  after: unknown;
  /** Checks the page if staff have stayed on it. */
  sees(page: Page): Promise<void>;
  /** The message for staff who have left the page. */
  message: RegExp;
}

const DECISIONS: Decision[] = [
  {
    name: 'a merchant is approved',
    path: '/merchant/approve',
    async prepare(app, page) {
      await app.show('admin-merchant', { merchantId: SHOP });
      for (const check of await onTop(page).getByRole('checkbox').all()) await check.click();
    },
    press: (page) => onTop(page).getByRole('button', { name: 'Approve merchant' }).click(),
    // The access code is part of the reply. If that is lost, the page can only offer to issue a
    // new code, while staff who have left get the code in their message.
    current: (world) => shop(world, SHOP)?.state,
    after: 'approved',
    sees: expectText(/^The access code did not arrive\. Issue a new one/),
    message: / was approved\. The access code for its owner is .+\. It cannot be shown again\.$/,
  },
  {
    name: 'an order is approved',
    path: '/order/action',
    async prepare(app, page) {
      await app.show('admin-orders', { status: 'needs_action' });
      await press(page, `Checked: proceed: BV${DOUBTFUL}`);
    },
    press: (page) => inDialog(page).getByRole('button', { name: 'Checked: proceed' }).click(),
    current: (world) => order(world, DOUBTFUL)?.state,
    after: 'paid',
    sees: expectText('1 order'),
    message: /^Order BV7007 was approved\.$/,
  },
  {
    name: 'an order is cancelled',
    path: '/order/action',
    async prepare(app, page) {
      await app.show('admin-order', { orderId: DOUBTFUL });
      await press(page, 'Cancel order');
      await page.getByLabel('Why is it cancelled?').last().fill('Nobody knows the payer.');
    },
    press: (page) => inDialog(page).getByRole('button', { name: 'Cancel order' }).click(),
    // Reading the reason proves two things at once: the order is cancelled, and the text typed by
    // staff was stored with it.
    current: (world) => order(world, DOUBTFUL)?.cancelled?.reason,
    after: 'Nobody knows the payer.',
    sees: expectText(/^Refund due: KSh/),
    message: /^Order BV7007 was cancelled\. A refund of KSh [\d,]+ is due\.$/,
  },
  {
    name: 'a refund is recorded',
    path: '/order/action',
    async prepare(app, page) {
      await app.show('admin-order', { orderId: REFUND_DUE });
      await press(page, 'Record refund');
      await page.getByLabel('M-Pesa refund reference').last().fill('SJK4X1');
    },
    press: (page) => inDialog(page).getByRole('button', { name: 'Record refund' }).click(),
    // The order's account still holds the customer's money before the refund, and must be at 0
    // after it.
    current: (world) => balance(world, `order ${REFUND_DUE}`),
    after: 0,
    sees: expectText('Refunded (SJK4X1)'),
    message: /^Order BV7002 was refunded\.$/,
  },
  {
    name: 'a listing is made',
    path: '/listing/save',
    async prepare(app, page) {
      await app.show('admin-listing-new', { merchantId: 1, merchantName: 'Mama Zawadi' });
      await page.getByLabel('Product or service name').fill('Tamarind juice');
      await press(page, /^Category/);
      await page.getByRole('radio', { name: 'Groceries' }).click();
      await page.getByLabel('In stock').fill('24');
      await press(page, 'Continue');
      await page.getByLabel('Regular price (KSh)').fill('1,500');
      await page.getByRole('switch', { name: /^Diamond offer/ }).click();
    },
    press: (page) => onTop(page).getByRole('button', { name: 'Create listing' }).click(),
    // Counts the listings with this name, so one that was saved twice would give 2 and fail.
    current: ({ state }) =>
      state.market.items.filter(({ name }) => name === 'Tamarind juice').length,
    after: 1,
    sees: expectText('Listing created'),
    message: /^The listing “Tamarind juice” was created\.$/,
  },
  {
    name: 'a post is paid',
    path: '/review/action',
    async prepare(app, page) {
      await app.show('admin-reviews');
      await press(page, /^Brian Otieno/);
    },
    press: (page) => inDialog(page).getByRole('button', { name: 'Approve & pay' }).click(),
    // A member can have several claims. The last one is the one under test.
    current: ({ state }) => state.earn.claims.findLast(({ userId }) => userId === BRIAN)?.state,
    after: 'approved',
    sees: (page) => expect(page.getByText(/^Brian Otieno/)).toHaveCount(0),
    message: /^Brian Otieno’s claim was decided\.$/,
  },
  {
    name: 'a report is decided',
    path: '/report/action',
    async prepare(app, page) {
      await app.show('admin-reports');
      // Waits until the report is on the page, so that its later absence means something.
      await expectText(PIN)(page);
      await page.getByLabel('What you did, or why nothing is needed').first().fill('Called him');
    },
    press: (page) => onTop(page).getByRole('button', { name: 'Dismiss' }).first().click(),
    // Counts the decided reports. The test relies on this count not being 1 at the start.
    current: ({ state }) => state.reports.filter(({ decision }) => decision).length,
    after: 1,
    sees: (page) => expect(page.getByText(PIN)).toBeHidden(),
    message: /^The report by .+ was decided\.$/,
  },
];

test.beforeEach(async ({ app }) => {
  await app.local({ plain: true });
  await app.signIn('staff');
});

// What is left in `decision` is the path, the press and the message, which leaveEarly receives as
// one object.
for (const { name, prepare, current, after, sees, ...decision } of DECISIONS) {
  test(`${name}, and the page says so even if the reply is lost`, async ({ app, page, local }) => {
    const { world } = local.server;
    await prepare(app, page);
    // Without this check, a decision that was already in place would let the test pass with no
    // effect from the press.
    expect(current(world)).not.toBe(after);
    // Has to be set up before the press, or the reply could arrive first.
    await app.loseReply(`*${decision.path}`);
    await decision.press(page);
    await sees(page);
    // Needs no polling: `sees` has already waited for the page to show the result.
    expect(current(world)).toBe(after);
  });

  test(`${name}, and staff are told if they have left the page`, async ({ app, page, local }) => {
    const { world } = local.server;
    await prepare(app, page);
    // The server may still be working when staff leave, so its state is polled until the decision
    // is in.
    await leaveEarly(page, decision, () => expect.poll(() => current(world)).toBe(after));
    expect(current(world)).toBe(after);
  });
}

test('tells the second of two colleagues to reverse their refund of the same order', async ({
  app,
  page,
}) => {
  const colleague = await app.phoneOf('staff');
  const recordRefund = async (phone: Page, reference: string) => {
    await phone.getByLabel('M-Pesa refund reference').last().fill(reference);
    await press(phone, 'Record refund', inDialog(phone));
  };
  // Both dialogs are open before either refund is recorded, so the second colleague acts on an
  // order that looked unpaid when they opened it.
  for (const phone of [page, colleague]) {
    await openScreen(phone, 'admin-order', { orderId: REFUND_DUE });
    await press(phone, 'Record refund');
  }
  await recordRefund(colleague, 'SJK4X1');
  await recordRefund(page, 'SJK9Z9');
  // The money may have been sent twice outside the app, so the alert names the reference recorded
  // first, and the page keeps that one.
  await answerAlert(page, /SJK4X1\. Did you send it too\? Ask M-Pesa to reverse yours\.$/, 'OK');
  await expect(page.getByText('Refunded (SJK4X1)')).toBeVisible();
});
