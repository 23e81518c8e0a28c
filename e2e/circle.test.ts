/*
 * Plays whole orders between a shop, a customer, staff and a helper, each on a page of their own,
 * and compares what they see with the money and diamonds on the local server. The helpers at the
 * top must run in order: `applyForShop`, `approveShop` and `addMeal` create the shop and its meal,
 * and only then can `openPayment` find it. `payOrder` completes what `openPayment` has prepared.
 * Both tests read `local.server.world` directly, and the second also changes it to bring about a
 * new price.
 */
import type { Page } from '@playwright/test';
import { balanceOf } from '@/local-server/areas/diamonds';
import { balance } from '@/local-server/areas/money';
import { itemById } from '@/local-server/areas/shops';
import { poolOf } from '@/local-server/areas/shops/pool';
import type { Item } from '@/local-server/areas/shops/state';
import { type App, answerAlert, expect, onTop, openScreen, pick, press, test } from './app';

/**
 * The id of the account that signs in as 'friend'; orders and diamond balances are looked up by
 * it.
 */
const CUSTOMER = 12;
const SHOP = "Mama Njeri's Kitchen";
const PHOTO = 'local-server/pictures/chat-tilapia.jpg';
/**
 * Only the header of a PDF, kept in memory, so the document slots need no file on disk.
 */
const PAPER = { name: 'paper.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };

/**
 * `exact` matters for plain strings only. Playwright ignores it when the name is a regular
 * expression.
 */
const button = (page: Page, name: string | RegExp) =>
  onTop(page).getByRole('button', { name, exact: true });
const write = (page: Page, name: string, words: string) =>
  onTop(page).getByRole('textbox', { name, exact: true }).fill(words);
/**
 * Clicks one after the other: the promise of each click is the start value for the next, so
 * 'National ID' is clicked only when the click on 'Owner' has finished. Without names it resolves
 * at once.
 */
const choose = (page: Page, ...names: string[]) =>
  names.reduce(
    (before, name) =>
      before.then(() => onTop(page).getByRole('radio', { name, exact: true }).click()),
    Promise.resolve(),
  );
/**
 * The empty default matches a checkbox of whatever name. Playwright refuses to click if a locator
 * matches several elements, so leave out the name only on steps that show a single checkbox.
 */
const tick = (page: Page, name: string | RegExp = '') =>
  onTop(page).getByRole('checkbox', { name }).click();
const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click();

/**
 * The name of the slot's button changes from "add" to "added, tap to replace". Waiting for that
 * keeps the caller from pressing Continue while the file is still on its way.
 */
async function addFile(page: Page, slot: string, file: string | typeof PAPER) {
  await pick(page, `${slot}: add`, file);
  await expect(button(page, `${slot}: added, tap to replace`)).toBeVisible();
}

/** Goes through all steps of a shop application, from the member's own profile. */
async function applyForShop(page: Page) {
  // Called after some of the Continue presses, so that the next words aren't typed before the new
  // step is there.
  const expectStep = (title: string) =>
    expect(onTop(page).getByRole('heading', { name: title })).toBeVisible();
  await openTab(page, 'Profile');
  await press(page, 'Sell on Brivano. Become a merchant');
  await press(page, 'Start application');
  await write(page, 'Business phone number *', '0712 555 111');
  await choose(page, 'Phone calls');
  await press(page, 'Continue');
  await expectStep('Business details');
  await write(page, 'Business name *', SHOP);
  await choose(page, 'Restaurant', 'Sole proprietor');
  await write(page, 'Short public description *', 'Home cooking, every day.');
  await press(page, 'Continue');
  await press(page, 'Place on the map');
  // The position is in pixels from the upper left corner of the map element, not a place in the
  // world.
  await page.locator('.leaflet-container').click({ position: { x: 100, y: 100 } });
  await write(page, 'Street or road *', 'Moi Avenue');
  await tick(page, 'They visit my shop');
  await press(page, 'Continue');
  await expectStep('Owner details');
  await write(page, 'Full legal name *', 'Wanjiku Kamau');
  await write(page, 'Date of birth * (YYYY-MM-DD)', '1990-05-21');
  await choose(page, 'Owner', 'National ID');
  await write(page, 'ID number *', '27110022');
  await tick(page);
  await press(page, 'Continue');
  await expectStep('Verify your identity');
  for (const photo of ['Front of your ID', 'Back of your ID', 'A clear selfie of your face']) {
    await addFile(page, photo, PHOTO);
  }
  await tick(page);
  await press(page, 'Continue');
  await expectStep('Business documents');
  // The loop adds the asterisk of required fields, so 'KRA PIN certificate' becomes the button
  // 'KRA PIN certificate *: add'.
  for (const paper of [
    'County business permit',
    'KRA PIN certificate',
    'Proof of business address',
  ]) {
    await addFile(page, `${paper} *`, PAPER);
  }
  await tick(page);
  await press(page, 'Continue');
  await addFile(page, 'Cover photo *', PHOTO);
  await press(page, 'Continue');
  await tick(page, 'Pickup from my shop');
  await press(page, 'Continue');
  // A shop that doesn't deliver skips the step about delivery.
  await write(page, 'M-Pesa number *', '0712 555 111');
  await tick(page);
  await press(page, 'Continue to review');
  await tick(page);
  await press(page, 'Submit application');
  await expect(onTop(page).getByText('Application submitted')).toBeVisible();
}

/**
 * Needs an application that `applyForShop` has submitted, because the shop is found by its name in
 * the list of waiting merchants. It returns when the access code is visible, which shows that the
 * approval went through.
 */
async function approveShop(staff: Page) {
  await openTab(staff, 'Profile');
  await press(staff, /^Admin console/);
  await press(staff, /merchants waiting for review$/);
  await press(staff, `Manage ${SHOP}`);
  for (const check of [/^Business info/, /^Owner identity/, /^Business reg/, /^KRA PIN/]) {
    await tick(staff, check);
  }
  await press(staff, 'Approve merchant');
  await expect(onTop(staff).getByText('Merchant access code — shown once')).toBeVisible();
}

/** Puts a meal on sale, with KSh 130 off for 100 diamonds. */
async function addMeal(page: Page) {
  // The approval happened on the phone of staff, so the owner's page has to ask for the new status
  // before it offers the first listing.
  await press(page, 'Refresh status');
  await press(page, 'Create first listing');
  await write(page, 'Listing name', 'Pilau plate');
  await press(page, 'Category: not chosen');
  await page.getByRole('radio', { name: 'Food & drinks' }).click();
  await write(page, 'Description', 'With kachumbari.');
  await pick(page, 'Choose from gallery', PHOTO);
  await expect(onTop(page).getByText('1 of 5 photos')).toBeVisible();
  await tick(page);
  await press(page, 'Continue to pricing');
  await write(page, 'Selling price (KSh)', '450');
  await write(page, 'Quantity', '10');
  await press(page, 'Continue to review');
  await tick(page);
  await press(page, 'Publish listing');
  await press(page, /^Create offer/);
  // With the price of 450 set above, a customer who uses the offer pays 450 - 130 = 320 shillings.
  await write(page, 'Discount in shillings', '130');
  await write(page, 'Maximum redemptions', '20');
  // 864e5 milliseconds are one day, so the offer ends 20 days from now, whenever the test runs.
  // The first ten characters of the ISO string are the date as YYYY-MM-DD, in UTC.
  await write(page, 'End date', new Date(Date.now() + 20 * 864e5).toISOString().slice(0, 10));
  await press(page, 'Review offer');
  await tick(page);
  await press(page, 'Publish offer');
  await answerAlert(page, 'Offer is live', 'OK');
}

/**
 * The owner invites a phone number, and the account 'employer' accepts on a page of its own. That
 * page is returned already signed in and with access to the shop, so the caller can handle orders
 * on it.
 */
async function hireHelper(app: App, page: Page): Promise<Page> {
  await openTab(page, 'More');
  await press(page, /^Staff & access/);
  await write(page, 'Their phone number', '0700 000 015');
  await press(page, 'Send invitation');
  await answerAlert(page, 'Invitation sent', 'OK');
  const helper = await app.phoneOf('employer');
  await openScreen(helper, 'merchant-staff-invite');
  await press(helper, 'Accept');
  await expect(onTop(helper).getByText('Store active')).toBeVisible();
  return helper;
}

/** Goes from the search to the payment page. */
async function openPayment(customer: Page, shop: string, item: string) {
  // Stops just before the payment, with the terms ticked, so that a test can still change
  // something on the server. The shop's name goes into a regular expression as it is, so it must
  // not contain characters that have a special meaning there.
  await openScreen(customer, 'community-merchants');
  await customer.getByPlaceholder('Search shops, services or products').fill(item);
  await press(customer, new RegExp(`^${shop}`));
  await press(customer, 'Browse items');
  await press(customer, `Add ${item} to your cart`);
  await answerAlert(customer, `${item} added`, 'View cart');
  await press(customer, 'Continue');
  // Pickup times are matched by their form, such as "10:30–", so no fixed time is needed; the last
  // one listed is taken.
  await onTop(customer)
    .getByRole('radio', { name: /^\d\d:\d\d–/ })
    .last()
    .click();
  await press(customer, 'Continue to payment');
  await press(customer, 'Choose payment');
  await tick(customer, /terms/);
}

/**
 * Kept apart from `openPayment` because the second test first presses the prompt by itself, is
 * told about the new price, and only then pays.
 */
async function payOrder(customer: Page) {
  await press(customer, 'Send M-Pesa prompt');
  await press(customer, 'Track order');
}

test('lets a member open a shop, sell to another member, and withdraw the money to their phone', async ({
  app,
  page,
  local,
}) => {
  // This is the state that the local server works with, not a copy from a reply, so the checks
  // below see what has really been booked.
  const { world } = local.server;
  const [customer, staff] = await Promise.all([app.phoneOf('friend'), app.phoneOf('staff')]);
  await app.signIn('member');
  await applyForShop(page);
  await approveShop(staff);
  await addMeal(page);
  const helper = await hireHelper(app, page);
  // The shop got its id during this test, so it has to be looked up by name.
  const shopId = world.state.market.merchants.find(({ name }) => name === SHOP)?.id ?? 0;
  // Both values are read before the purchase, because the offer takes 100 diamonds from the
  // customer's earned ones and 100 from the pool of the shop. The checks below compare against
  // these.
  const { earned } = balanceOf(world, CUSTOMER);
  const pool = poolOf(world, shopId);
  await openPayment(customer, SHOP, 'Pilau plate');
  await payOrder(customer);

  // The shop, staff and the helper see the same order.
  const order = world.state.orders.find(({ merchantId }) => merchantId === shopId);
  // The screens show an order as BV followed by its id, so order 57 would be BV57.
  const number = `BV${order?.id}`;
  await openTab(page, 'Orders');
  await expect(button(page, `Review order for order ${number}`)).toBeVisible();
  await openTab(staff, 'Orders');
  await expect(button(staff, new RegExp(`^Order ${number}, ${SHOP}, Confirmed`))).toBeVisible();
  await openTab(helper, 'Orders');
  await press(helper, `Review order for order ${number}`);
  await press(helper, 'Accept order');
  await press(helper, 'Update status');
  await press(helper, 'Mark as preparing');
  await press(helper, 'Mark as ready');
  // The helper changed the order on another phone, so the customer refreshes before the pickup
  // code is read.
  await press(customer, 'Refresh status');
  // The code is taken from the customer's screen and typed in by the helper, as at the counter.
  // Reading it from the server's state would not show that the customer can see it.
  const code = await onTop(customer).getByLabel('Pickup code').innerText();
  await write(helper, "Customer's code", code);
  await press(helper, 'Complete handover');
  await answerAlert(helper, `Order ${number} is complete.`, 'OK');

  // The shop gets 95% of KSh 450 less 130, and the 130 from its offer balance.
  expect(balance(world, `shop ${shopId}`)).toBe(434_00);
  expect(balanceOf(world, CUSTOMER).earned).toBe(earned - 100);
  expect(poolOf(world, shopId)).toBe(pool - 100);
  await openTab(page, 'Dashboard');
  // Sales count what the customer paid, so 320 appears here, while the earnings that can be
  // withdrawn are 434.
  await expect(onTop(page).getByText('KSh 320').first()).toBeVisible();
  await press(page, /^Earnings balance/);
  await press(page, 'Request payout');
  await press(page, 'Withdraw all KSh 434');
  await press(page, 'Withdraw');
  await answerAlert(page, 'Withdraw KSh 434?', 'Withdraw');
  await expect(onTop(page).getByText('KSh 434 is on its way to your M-Pesa.')).toBeVisible();
  // The whole balance leaves the shop's account as soon as the payout is requested, so it can't be
  // withdrawn a second time.
  expect(balance(world, `shop ${shopId}`)).toBe(0);

  await openScreen(page, 'merchant-insights');
  await expect(onTop(page).getByText('KSh 320').first()).toBeVisible();
  await openTab(staff, 'Dashboard');
  await openTab(staff, 'Orders');
  await expect(onTop(staff).getByText('KSh 320').first()).toBeVisible();
  await press(staff, new RegExp(`^Order ${number}, ${SHOP}, Collected`));
  await expect(onTop(staff).getByText('KSh 434')).toBeVisible();
  await openScreen(customer, 'community-history');
  await expect(onTop(customer).getByText(SHOP)).toBeVisible();
});

test('shows a higher price before the payment, and refunds everybody if the order is cancelled', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  // The cast relies on item 102 being in the starting data. It is the live object of the server,
  // so the changes to its stock and price below take effect at once.
  const item = itemById(world, 102) as Item;
  item.stock = 5;
  // A function, because the three numbers are read before the order, after the payment and after
  // the cancellation. It covers the customer's diamonds, the shop's pool and the stock.
  const balances = () => [balanceOf(world, CUSTOMER).earned, poolOf(world, 1), item.stock];
  const before = balances();
  await app.signIn('friend');
  await openPayment(page, 'Mama Zawadi Kitchen', item.name);
  // Raised while the customer is already on the payment page, so the price shown there is now out
  // of date. The first press has to bring up the message instead of a payment.
  item.price += 50;
  await press(page, 'Send M-Pesa prompt');
  await expect(onTop(page).getByText(/^The price has changed/)).toBeVisible();
  await payOrder(page);
  // The customer may have older orders, so the last one in the list is taken.
  const order = world.state.orders.findLast(({ userId }) => userId === CUSTOMER);
  // Proves that the purchase did move diamonds or stock. Otherwise the equality after the
  // cancellation would hold even if nothing was ever given back.
  expect(balances()).not.toEqual(before);

  const [shop, staff] = await Promise.all([app.phoneOf('merchant'), app.phoneOf('staff')]);
  await openScreen(shop, 'merchant-order', { orderId: order?.id });
  await press(shop, "Can't fulfil");
  await choose(shop, 'An item is out of stock.');
  await press(shop, 'Cancel order');
  await press(page, 'Refresh status');
  await expect(onTop(page).getByText('Refund on its way')).toBeVisible();
  // Cancelling returns diamonds and stock right away, although the money is still to be refunded
  // by staff.
  expect(balances()).toEqual(before);

  await openScreen(staff, 'admin-order', { orderId: order?.id });
  await press(staff, 'Record refund');
  await staff.getByRole('textbox', { name: 'M-Pesa refund reference' }).fill('SXX1234567');
  // The page and its dialog both have a button of this name, so the search is limited to the
  // dialog.
  await press(staff, 'Record refund', staff.getByRole('dialog'));
  await expect(onTop(staff).getByText(/^Refunded/)).toBeVisible();
  // Staff recorded the refund on another phone, so the customer leaves the order for the list and
  // opens it again.
  await openScreen(page, 'community-orders');
  await openScreen(page, 'community-order', { orderId: order?.id });
  await expect(onTop(page).getByText('Refund sent')).toBeVisible();
  // The money of the order is held in an account of its own until the refund is recorded, and
  // nothing may be left there afterwards.
  expect(balance(world, `order ${order?.id ?? 0}`)).toBe(0);
});
