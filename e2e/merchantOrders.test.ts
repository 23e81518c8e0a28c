/*
 * Works through a shop's orders on a small phone. The first test takes an order from acceptance to
 * handover with the code from the customer's own phone, loses the replies to the last step, and
 * checks that the shop is credited once. The second opens a question on one order and moves to
 * another, where the question must be gone.
 */
import { balance } from '@/local-server/areas/money';
import { answerAlert, expect, onTop, openScreen, press, quiet, SMALL_PHONE, test } from './app';

/** The friend has paid KSh 350 for this order, and the shop hasn't accepted it yet. */
const ORDER = { orderId: 7005 };
/**
 * The shop's share in cents: 95% of KSh 350 is KSh 332.50, and 350 * 95 = 33,250.
 */
const SHARE = 350 * 95;

const STEP = '*/merchant/me/order/action';
const LOOK = '*/merchant/me/order';

test.use({ viewport: SMALL_PHONE });

test.beforeEach(({ app }) => app.local({ plain: true }));

test('completes an order once with the customer’s code if no reply comes', async ({
  app,
  page,
  local,
}) => {
  const earnings = () => balance(local.server.world, 'shop 1');
  const before = earnings();
  await app.signIn('merchant');
  await app.show('merchant-orders');
  await press(page, 'Review order for order BV7005');
  await press(page, 'Accept order');
  await press(page, 'Update status');
  await press(page, 'Mark as preparing');
  await press(page, 'Mark as ready');

  // The code comes from the customer's screen, as it would at the counter, so this also checks
  // that the customer can see it.
  const friend = await app.phoneOf('friend');
  await openScreen(friend, 'community-order', ORDER);
  const code = await onTop(friend).getByLabel('Pickup code').innerText();

  await onTop(page).getByRole('textbox', { name: "Customer's code" }).fill(code);
  // Set after the earlier steps, so that only the handover loses its replies.
  await app.local({
    faults: [
      { path: STEP, drop: 'answers' },
      { path: LOOK, drop: true },
    ],
  });
  await press(page, 'Complete handover');
  await expect(onTop(page).getByRole('alert')).toContainText('We lost the connection');
  expect(earnings() - before).toBe(SHARE);
  // The page loads the order again automatically, and this reply is lost too.
  await quiet(page);

  await app.reconnect();
  // The order is already complete on the server, so this second press must only find that out.
  // Another credit would make the difference 66,500 instead of 33,250.
  await press(page, 'Complete handover');
  await answerAlert(page, 'Order BV7005 is complete.', 'OK');
  await expect(onTop(page).getByText('Collected', { exact: true })).toBeVisible();
  expect(earnings() - before).toBe(SHARE);
});

test('does not apply the question about one order to the next', async ({ app, page }) => {
  await app.signIn('merchant');
  await app.show('merchant-order', ORDER);
  await press(page, "Can't fulfil");
  // Clicks the last reason, which waits until the page has stopped scrolling.
  await onTop(page).getByRole('radio', { name: 'The shop can’t fulfil the order.' }).click();
  await expect(onTop(page).getByText("Why can't you fulfil it?")).toBeInViewport();
  await app.show('merchant-order', { orderId: 7004 });
  await quiet(page);
  await expect(onTop(page).getByRole('heading', { name: 'Order BV7004' })).toBeVisible();
  // This button would still be there if the open question had been carried over from the last
  // order.
  await expect(onTop(page).getByRole('button', { name: 'Cancel order' })).toBeHidden();
});
