/*
 * Follows a merchant's listing from the first draft to what customers see. The tests cover the
 * steps of the form with a lost reply, a slow choice of photo, changes that a member sees on a
 * second phone, and text that must survive a visit to another page. In the third test two pages
 * are open at once, and the member's page has to load the item again before a change can show
 * there.
 */
import { resolve } from 'node:path';
import { answerAlert, expect, openScreen, pick, press, test } from './app';

test.beforeEach(({ app }) => app.local({ plain: true }));

test('keeps a new listing as one draft through all steps, and then shows it in the shop', async ({
  app,
  page,
}) => {
  await app.signIn('merchant');
  await app.show('merchant-listing-new');
  await page.getByLabel('Listing name').fill('Cassava crisps');
  await press(page, 'Category: not chosen');
  await page.getByRole('radio', { name: 'Groceries' }).click();
  await page.getByLabel('Description').fill('Salted, 200 g.');
  await pick(page, 'Choose from gallery', 'local-server/pictures/chat-tilapia.jpg');
  // Waits until the first photo is counted before choosing the second, so the two don't overlap.
  await expect(page.getByText('1 of 5 photos')).toBeVisible();
  await pick(page, 'Choose from gallery', 'local-server/pictures/chat-ridge.jpg');
  await expect(page.getByText('2 of 5 photos')).toBeVisible();
  await page.getByRole('checkbox').click();

  // The server creates the draft, but the reply is lost.
  await app.loseReply('*/listing/save');
  await press(page, 'Continue to pricing');

  await page.getByLabel('Selling price (KSh)').fill('150');
  await page.getByLabel('Quantity').fill('12');
  await press(page, 'Continue to review');
  await expect(page.getByText('2 photos · Cover selected')).toBeVisible();
  // Goes back from the review to the price and then to the first step, to check that each still
  // holds what was entered.
  await page.getByLabel('Go back').click();
  await expect(page.getByLabel('Selling price (KSh)')).toHaveValue('150');
  await page.getByLabel('Go back').click();
  // This heading shows that the form now edits the saved draft and doesn't begin another one.
  await expect(page.getByText('Edit listing')).toBeVisible();
  await expect(page.getByLabel('Listing name')).toHaveValue('Cassava crisps');
  await expect(page.getByLabel('Current cover photo')).toBeVisible();
  await press(page, 'Continue to pricing');
  await press(page, 'Continue to review');
  await page.getByRole('checkbox').click();
  await press(page, 'Publish listing');
  await expect(page.getByText('Your listing is live!')).toBeVisible();

  await press(page, 'Back to Listings');
  await page.getByLabel('Search listings').fill('crisps');
  await page.keyboard.press('Enter');
  // A second draft created after the lost reply would match the search too and change this number.
  // `exact` keeps the text from matching inside a longer one, such as "11 listings".
  await expect(page.getByText('1 listing', { exact: true })).toBeVisible();
});

test('accepts a photo even if the member needs long to choose it', async ({ app, page }) => {
  await app.signIn('merchant');
  await app.show('merchant-listing-new');
  // Speaks to the browser directly, because a Playwright handle to the file field would itself
  // refer to the field and could keep it alive.
  const browser = await page.context().newCDPSession(page);
  const nodeIds: (number | undefined)[] = [];
  // The listener has to exist before the press, or the event with the field's id would be missed.
  browser.on('Page.fileChooserOpened', ({ backendNodeId }) => nodeIds.push(backendNodeId));
  await browser.send('Page.enable');
  // Keeps the system's dialog closed. The browser reports the field that asked for a file instead.
  await browser.send('Page.setInterceptFileChooserDialog', { enabled: true });
  await press(page, 'Choose from gallery');
  await expect.poll(() => nodeIds).toHaveLength(1);
  // Browsers do this from time to time. It removes the file field if nothing refers to it.
  await browser.send('HeapProfiler.collectGarbage');
  const files = [resolve('local-server/pictures/chat-tilapia.jpg')];
  // An id doesn't hold on to the field, so this works only if the page has kept it through the
  // garbage collection.
  await browser.send('DOM.setFileInputFiles', { files, backendNodeId: nodeIds[0] });
  await expect(page.getByText('1 of 5 photos')).toBeVisible();
});

test('shows members a changed price, and hides a paused listing', async ({ app, page }) => {
  await app.signIn('merchant');
  await app.show('merchant-listing', { itemId: 101 });
  await press(page, 'Edit');
  await page.getByLabel('Price (KSh)').fill('380');
  await press(page, 'Review changes');
  // The review still shows the price from before the edit, as nothing has been saved yet.
  await expect(page.getByText('KSh 350')).toBeVisible();
  await press(page, 'Save changes');
  await answerAlert(page, 'Customers see the changes now.', 'OK');

  const phone = await app.phoneOf('member');
  const openItem = () => openScreen(phone, 'community-item', { itemId: 101, merchantId: 1 });
  await openItem();
  await expect(phone.getByText('The regular price is KSh 380')).toBeVisible();

  await press(page, 'Pause listing');
  await page.getByRole('radio', { name: /return date/ }).click();
  await page.getByRole('checkbox').click();
  await press(page, 'Pause listing');
  await expect(page.getByText(/^Temporarily unavailable · back \d/)).toBeVisible();
  // Leaves the item first, so that `openItem` opens it anew and doesn't stay on the page with the
  // old state.
  await openScreen(phone, 'community-home');
  await openItem();
  await expect(phone.getByText('This item is no longer available')).toBeVisible();

  await page.getByRole('switch', { name: 'Visible to customers' }).click();
  await expect(page.getByText('Visible to customers')).toBeVisible();
  // The member's page still says that the item is gone, and has to recover without being left.
  await press(phone, 'Try again');
  await expect(phone.getByText('The regular price is KSh 380')).toBeVisible();
});

test('keeps the text in a form while the merchant accepts a new order', async ({ app, page }) => {
  // Opens an order on top of the current page and goes back afterwards. It waits for "Update
  // status" first, so the order has been accepted before the page is left.
  const accept = async (orderId: number) => {
    await app.show('merchant-order', { orderId });
    await press(page, 'Accept order');
    await expect(page.getByRole('button', { name: 'Update status' })).toBeVisible();
    await page.getByLabel('Go back').click();
  };
  await app.signIn('merchant');
  await app.show('merchant-listing-new');
  await page.getByLabel('Listing name').fill('Cassava crisps');
  await accept(7005);
  await expect(page.getByLabel('Listing name')).toHaveValue('Cassava crisps');

  // Members can't go back to the form from a tab, so the app asks first.
  await page.getByRole('tab', { name: 'Orders' }).click();
  await answerAlert(page, 'What you entered will be lost.', 'Keep editing');
  await expect(page.getByLabel('Listing name')).toHaveValue('Cassava crisps');
});
