/*
 * Plays taps that change something on the server, and checks that each takes effect a single time
 * while replies get lost. An entry of TAPS brings the page to the point just before the deciding
 * tap, makes that tap, and reads a number from the local server's world that the tap should
 * change. tapOnce runs this sequence for both tests, which differ in the fault they pass in and in
 * how much of the page they read afterwards.
 */
import type { Page } from '@playwright/test';
import { balance } from '@/local-server/areas/money';
import type { Fault } from '@/local-server/kernel/faults';
import type { World } from '@/local-server/kernel/world';
import { type App, answerAlert, expect, onTop, press, quiet, test } from './app';
import { APPLICATION, type Deed, GIFT, MISSION, WANJIKU } from './deeds';

interface Tap extends Deed {
  account: string;
}

const TAPS: Tap[] = [
  { ...GIFT, account: 'member' },
  {
    name: 'a transfer',
    account: 'member',
    path: '/api/v1/diamonds/send',
    async prepare(app, page) {
      await app.show('community-send-diamonds');
      await page.getByLabel('Recipient email or phone').fill('friend@example.com');
      await press(page, 'Find member');
      await page.getByLabel('Amount of diamonds to send').fill('40');
      await press(page, 'Review this transfer');
    },
    // 40 diamonds were typed, but the button offers 38, so the amount on the button isn't the one
    // in the field.
    press: (page) => press(page, 'Send 38 diamonds'),
    count: (world) => world.state.diamonds.transfers.length,
    change: 1,
  },
  { ...MISSION, account: 'member' },
  {
    name: 'a cart',
    account: 'member',
    path: '/api/v1/community/orders/cart/add',
    prepare: (app) => app.show('community-merchant', { merchantId: 4, tab: 'items' }),
    press: (page) => press(page, 'Add Tray of eggs to your cart'),
    // Adds up quantities, not lines, so an item added twice is noticed even if it only raises the
    // quantity of an existing line.
    count: ({ state }) =>
      state.orders
        .filter(({ userId }) => userId === WANJIKU)
        .flatMap(({ lines }) => lines)
        .reduce((total, { qty }) => total + qty, 0),
    change: 1,
  },
  { ...APPLICATION, account: 'member' },
  {
    name: "a shop's money",
    account: 'merchant',
    path: '/api/v1/community/merchant/me/payout/withdraw',
    async prepare(app, page) {
      await app.show('merchant-earnings');
      await press(page, 'Request payout');
      await onTop(page).getByRole('textbox').fill('500');
      await press(page, 'Withdraw');
    },
    // Pressing "Withdraw" in prepare only opens the question. The answer to it is the tap that
    // moves money.
    press: (page) => answerAlert(page, 'Withdraw KSh 500?', 'Withdraw'),
    // The balance is in cents, so the 500 shillings typed above show as -50,000. A second
    // withdrawal would make it -100,000.
    count: (world) => balance(world, 'shop 1'),
    change: -50_000,
  },
  {
    name: "staff's step of an order",
    account: 'staff',
    path: '*/order/action',
    async prepare(app, page) {
      await app.show('admin-orders');
      await press(page, 'Start preparing: BV7004');
    },
    press: (page) => press(page, 'Start preparing', page.getByRole('dialog')),
    count: ({ state }) => state.orders.filter((order) => order.state === 'preparing').length,
    change: 1,
  },
];

/** Texts that members must not see after something was done. */
const DENIALS =
  /not (saved|sent|added|created|done)|nothing (was|has been)|could(n['’]t| not) be|failed to|something went wrong/i;

interface Setup {
  app: App;
  page: Page;
  world: World;
  /** What happens to the replies after the tap. */
  fault: Fault;
}

/** Checks that a tap acts only once although replies are lost. Leaves the page open. */
async function tapOnce({ app, page, world, fault }: Setup, { account, ...tap }: Tap) {
  await app.signIn(account);
  await tap.prepare(app, page);
  await quiet(page);
  // Fixed before the tap, because the number need not start at zero.
  const after = tap.count(world) + tap.change;
  // Set only now, so that signing in and preparing still get their replies.
  await app.local({ faults: [fault] });
  await tap.press(page);
  await expect.poll(() => tap.count(world)).toBe(after);
  await quiet(page);
  // The poll passes as soon as the first call has acted. Only this second look, once the page is
  // quiet, catches a repeated call that acted again.
  expect(tap.count(world)).toBe(after);
}

test.beforeEach(({ app }) => app.local({ plain: true }));

for (const tap of TAPS) {
  test(`acts once after one tap if the first reply to each call is lost: ${tap.name}`, async ({
    app,
    page,
    local,
  }) => {
    const fault: Fault = { path: '*', drop: 'answer' };
    await tapOnce({ app, page, world: local.server.world, fault }, tap);
    expect(await onTop(page).innerText()).not.toMatch(DENIALS);
  });

  test(`does not say that nothing was done if no reply comes: ${tap.name}`, async ({
    app,
    page,
    local,
  }) => {
    const fault: Fault = { path: tap.path, drop: 'answers' };
    await tapOnce({ app, page, world: local.server.world, fault }, tap);
    // Reads the whole page and not just its top layer, so a denial further down counts too.
    expect(await page.locator('body').innerText()).not.toMatch(DENIALS);
  });
}
