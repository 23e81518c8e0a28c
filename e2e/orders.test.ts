/*
 * Takes orders from the cart to the pickup code and through their cancellations, on a local server
 * whose payments depend on the phone number. The largest group of tests repeats one purchase and
 * loses a different reply each time, while `pressNext` finds its way by what the page shows. Other
 * tests start later, with `completeCart` filling in the cart on the server and `payFrom` sending
 * the prompt. They compare the page with the order, its purse, the diamonds and the prompts, so
 * that a repeated charge can't go unnoticed. Where the page has a fake clock, `passTime` keeps it
 * in step with the server's.
 */
import type { Page } from '@playwright/test';
import { balanceOf } from '@/local-server/areas/diamonds';
import { balance } from '@/local-server/areas/money';
import { openDays } from '@/local-server/areas/orders/fulfilment';
import { cancelOrder, orderById, updateOrder } from '@/local-server/areas/orders/life';
import type { World } from '@/local-server/kernel/world';
import { type App, expect, onTop, openScreen, press, quiet, SMALL_PHONE, test } from './app';

const MEMBER = 11;
const SHOP = 4;
/** The member's cart at that shop, and the diamonds that its member price costs. */
const [CART, DIAMONDS, TOTAL] = [7006, 15, 1_310];
const EGGS_PRICE = 450;

const ORDERS = '**/api/v1/community/orders**';
/** The smallest number of replies between choosing an item and getting the pickup code. */
const REPLIES = 18;

/** Moves the clocks of the phone and the server forward by the same time. */
async function passTime(app: App, page: Page, ms: number): Promise<void> {
  // The server goes first, so that calls made by the page's timers already meet the later time.
  await app.local({ advanceMs: ms });
  // Runs the timers that fall due on the way, including repeated ones, so the page can ask for the
  // payment several times.
  await page.clock.runFor(ms);
  await quiet(page);
}

/** Presses what leads to the next page, like a member who sees the page for the first time. */
async function pressNext(page: Page): Promise<void> {
  // Looks for a dialog first because it covers the page, and then for a failed load. The heading
  // only decides if neither is there.
  const alert = page.getByRole('dialog').getByRole('button', { name: /^(OK|View cart)$/ });
  const retry = onTop(page).getByRole('button', { name: 'Try again' });
  if (await alert.isVisible()) return alert.click();
  if (await retry.isVisible()) return retry.click();
  const title = (await onTop(page).getByRole('heading').first().textContent()) ?? '';
  // With another heading, such as one shown while waiting, nothing is pressed. The caller lets
  // time pass and looks again.
  switch (title) {
    case 'Mlima Fresh Market':
      return press(page, 'Add Tray of eggs to your cart');
    case 'Your cart':
      return press(page, 'Continue');
    case 'Pickup':
      await onTop(page).getByRole('radio', { name: 'Tomorrow' }).click();
      await onTop(page).getByRole('radio', { name: '09:00–11:00' }).click();
      return press(page, 'Continue to payment');
    case 'Checkout':
      return press(page, 'Choose payment');
    case 'Payment': {
      const terms = onTop(page).getByRole('checkbox', { name: /terms/ });
      // Unlike a click, this leaves a ticked box ticked when the page is reached again. A failure
      // is ignored, because the page may have moved on meanwhile.
      await terms.setChecked(true).catch(() => undefined);
      // Lets the calls started by the tick finish before the payment is sent.
      await quiet(page);
      return press(page, 'Send M-Pesa prompt');
    }
    case 'Order confirmed':
      return press(page, 'Track order');
  }
}

/** Checks that the page never says something about the payment that isn't true. */
async function expectTruth(page: Page, world: World): Promise<void> {
  const isPaid = () => Boolean(orderById(world, CART).steps.paid);
  // The payment can arrive while the text is being read. A claim that it was paid is therefore
  // compared with the state after the reading, and a claim that it failed with the state before.
  // Otherwise a text that was true when it was read could fail the test.
  const wasPaid = isPaid();
  const pageText = (await onTop(page).textContent()) ?? '';
  if (/Order confirmed|Paid with M-Pesa|diamonds used/.test(pageText)) expect(isPaid()).toBe(true);
  if (pageText.includes('Payment not completed')) expect(wasPaid).toBe(false);
}

test.beforeEach(({ app }) => app.local({ plain: true }));

test('scrolls to the missing field when the text above a disabled button is pressed on a small phone', async ({
  app,
  page,
}) => {
  await page.setViewportSize(SMALL_PHONE);
  await app.signIn();
  await app.show('community-checkout-pickup', { orderId: CART });
  const time = onTop(page)
    .getByRole('radio', { name: /^\d\d:\d\d–/ })
    .first();
  await expect(time).not.toBeInViewport();
  await press(page, 'Choose a pickup time.');
  await expect(time).toBeInViewport();
  // Scrolling alone isn't enough: the keyboard has to continue at the times as well.
  await page.keyboard.press('Tab');
  await expect(page.locator(':focus')).toHaveRole('radio');
  await time.click();
  await expect(page.getByText('Choose a pickup time.')).toBeHidden();
});

test('scrolls to the refund of a cancelled order on a small phone', async ({ app, page }) => {
  const shop = await app.phoneOf('merchant');
  await app.signIn('friend');
  for (const phone of [page, shop]) await phone.setViewportSize(SMALL_PHONE);

  await app.show('community-order', { orderId: 7005 });
  await press(page, 'Cancel order');
  // The button in the dialog has the same name as the one on the page, so the search is limited to
  // the dialog.
  await press(page, 'Cancel order', page.getByRole('dialog'));
  await expect(onTop(page).getByText('Refund on its way')).toBeInViewport();

  await openScreen(shop, 'merchant-order', { orderId: 7004 });
  await press(shop, "Can't fulfil");
  await onTop(shop).getByRole('radio').first().click();
  await press(shop, 'Cancel order');
  await expect(onTop(shop).getByText(/refund is being arranged/)).toBeInViewport();
});

// Makes 19 tests, from 0 to 18. Replies are counted from 1, so 0 loses none and serves as the
// comparison.
for (let lostNumber = 0; lostNumber <= REPLIES; lostNumber += 1) {
  const condition = lostNumber ? `although reply ${lostNumber} is lost` : 'with all replies';
  test(`makes one order with one charge, ${condition}`, async ({ app, page, local }) => {
    const { world } = local.server;
    const before = balanceOf(world, MEMBER).earned;
    let replyCount = 0;
    await page.clock.install();
    await page.route(ORDERS, async (route) => {
      replyCount += 1;
      if (replyCount !== lostNumber) return route.continue();
      // Lets the server handle the call before the connection is cut. Without this line the
      // request would be lost instead of the reply, and nothing could happen twice.
      await route.fetch();
      await route.abort('connectionreset');
    });
    await app.signIn();
    await app.show('community-merchant', { merchantId: SHOP, tab: 'items' });

    const code = page.getByLabel(/^Pickup code \d/);
    // Stops at the code, or after 30 steps if the purchase gets stuck. With 5 seconds a step, that
    // is at most 150 seconds on the fake clock.
    for (let step = 0; step < 30 && !(await code.isVisible()); step += 1) {
      await expectTruth(page, world);
      await pressNext(page);
      await passTime(app, page, 5_000);
    }
    const order = orderById(world, CART);
    await expect(code).toHaveText(`${order.code.slice(0, 3)} ${order.code.slice(3)}`);
    // Makes sure that the chosen reply was reached at all, or the test would pass without having
    // lost anything.
    expect(replyCount).toBeGreaterThanOrEqual(lostNumber);

    // The space after the number keeps a longer one, such as BV70061, from matching.
    const prompts = world.state.prompts.filter(({ what }) => what.includes(`BV${CART} `));
    // The list must hold exactly one prompt, for 1,310 + 450 = 1,760 shillings.
    expect(prompts).toMatchObject([{ state: 'paid', amount: TOTAL + EGGS_PRICE }]);
    const promptLine = new RegExp(`^M-Pesa prompt .*BV${CART} `);
    expect(local.lines.filter((line) => promptLine.test(line))).toHaveLength(1);
    // The diamonds must be taken once: 15 less than before, not 30.
    expect(balanceOf(world, MEMBER).earned).toBe(before - DIAMONDS);
    expect(
      world.state.orders.filter(
        ({ merchantId, state }) => merchantId === SHOP && state === 'ready',
      ),
    ).toHaveLength(1);
  });
}

/** Fills in everything that the cart needs before the payment. */
function completeCart(world: World): void {
  const order = orderById(world, CART);
  // Takes the last open day and its first time slot, which the server itself offers for this
  // order.
  const day = openDays(world, order).at(-1);
  Object.assign(order.fulfilment, { date: day?.date, slot: day?.slots[0] });
  order.termsAccepted = true;
}

test('opens the order after the reply to its prompt was lost, and no longer asks for the PIN', async ({
  app,
  page,
  local,
}) => {
  completeCart(local.server.world);
  await app.signIn();
  await app.show('community-checkout-pay', { orderId: CART });
  await app.loseReply('/api/v1/community/orders/pay');
  await press(page, 'Send M-Pesa prompt');
  await expect(page.getByText('Order confirmed')).toBeVisible();
  await expect(page.getByText('Enter your PIN on your phone.')).toBeHidden();
});

test('leads to the terms if they are out of sight', async ({ app, page, local }) => {
  completeCart(local.server.world);
  // Undoes one part of `completeCart`, so the terms are the only thing left that keeps the prompt
  // from being sent.
  orderById(local.server.world, CART).termsAccepted = false;
  await page.setViewportSize(SMALL_PHONE);
  await app.signIn();
  await app.show('community-checkout-pay', { orderId: CART });
  const terms = onTop(page).getByRole('checkbox', { name: /terms/ });
  await expect(terms).not.toBeInViewport();
  await press(page, 'Send M-Pesa prompt');
  await expect(terms).toBeInViewport();
});

/** Opens the cart's payment page, and sends the prompt to this phone. */
async function payFrom(app: App, page: Page, world: World, phone: string): Promise<void> {
  completeCart(world);
  // Comes before the app loads, so that its timers for the payment follow `passTime`.
  await page.clock.install();
  await app.signIn();
  await app.show('community-checkout-pay', { orderId: CART });
  await page.getByLabel('M-Pesa number').fill(phone);
  await press(page, 'Send M-Pesa prompt');
  await expect(page.getByText('Waiting for payment')).toBeVisible();
}

// The last digits of the number choose the ending. The second phone never answers, so its prompt
// needs the full five minutes to run out, while the others are decided within 6 seconds.
for (const [phone, ms, ending, words] of [
  ['0712 345 001', 6_000, 'Payment not completed', 'cancelled on the phone.'],
  ['0712 345 002', 300_000, 'Payment not completed', 'not approved in time.'],
  ['0712 345 003', 6_000, 'Payment not completed', 'not enough money in that M-Pesa account.'],
  ['0712 345 004', 6_000, 'We are checking your payment', 'you do not need to pay again'],
] as const) {
  test(`the phone ${phone} ends the payment with "${words}"`, async ({ app, page, local }) => {
    const { world } = local.server;
    const { earned } = balanceOf(world, MEMBER);
    await payFrom(app, page, world, phone);
    await passTime(app, page, ms);
    await expect(onTop(page).getByText(ending)).toBeVisible();
    await expect(onTop(page).getByText(words)).toBeVisible();
    // The diamonds stay untouched in all four cases, even in the last one, where the money has
    // arrived but isn't confirmed yet.
    expect(balanceOf(world, MEMBER).earned).toBe(earned);
    const isPaid = phone.endsWith('004');
    // For the number ending in 004 the order's purse holds 131,000 cents although the page is
    // still checking. For the others it must be empty.
    expect(balance(world, `order ${CART}`)).toBe(isPaid ? TOTAL * 100 : 0);
    if (isPaid) return;

    await press(page, 'Try again');
    // Wait until the order has loaded: it fills in the last number, and would replace the new one.
    await quiet(page);
    await page.getByLabel('M-Pesa number').fill('0712 345 678');
    await press(page, 'Send M-Pesa prompt');
    await expect(page.getByText('Waiting for payment')).toBeVisible();
    await passTime(app, page, 6_000);
    await expect(onTop(page).getByText('Order confirmed')).toBeVisible();
    // The failed attempt must not have left anything, so the purse holds the price once.
    expect(balance(world, `order ${CART}`)).toBe(TOTAL * 100);
    // Going back doesn't open the receipt again.
    await page.goBack();
    await expect(page.getByText('Complete challenges')).toBeVisible();
  });
}

test('places the order once if the payment is approved after the member stopped waiting', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  await payFrom(app, page, world, '0712 345 005');
  await press(page, 'Cancel');
  await press(page, 'Stop waiting');
  // The page has loaded the order before the payment arrives.
  await expect(onTop(page).getByRole('button', { name: 'Choose payment' })).toBeVisible();
  // The prompt stays open after the member stopped waiting, and this phone approves it a minute
  // later.
  await passTime(app, page, 60_000);
  // The page still shows the order as unpaid, so this press has to find the payment and open the
  // receipt instead of asking for money again.
  await press(page, 'Choose payment');
  await expect(onTop(page).getByText('Order confirmed')).toBeVisible();
  expect(balance(world, `order ${CART}`)).toBe(TOTAL * 100);
});

test('shows the refund if the shop cancels an order that was just paid', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  await payFrom(app, page, world, '0712 345 678');
  updateOrder(world, orderById(world, CART));
  // Cancels on the server while the page still waits, so the page's next check meets a cancelled
  // order instead of a confirmed one.
  cancelOrder(world, updateOrder(world, orderById(world, CART)), 'shop', 'Sold out');
  await passTime(app, page, 3_000);
  await expect(onTop(page).getByText('Order cancelled')).toBeVisible();
  await expect(onTop(page).getByText('KSh 1,310 will be sent back')).toBeVisible();
});

test('hides the code of an order as soon as another order opens', async ({ app, page }) => {
  await app.signIn();
  await app.show('community-order', { orderId: 7003 });
  const code = page.getByLabel(/^Pickup code/);
  await expect(code).toBeVisible();
  // Set only after the first code is visible, so that the second order can't load. The old code
  // then has nothing to replace it and must disappear by itself.
  await app.local({ faults: [{ path: '/api/v1/community/orders/get', drop: true }] });
  await app.show('community-order', { orderId: 7002 });
  await expect(onTop(page).getByRole('alert')).toBeVisible();
  await expect(code).toBeHidden();
});
