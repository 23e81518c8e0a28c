/*
 * Takes a merchant application through a real browser from both sides, the applicant's and the
 * staff's. The first test jumps between steps by route, leaves them and comes back, and checks
 * that the pin and the pictures are still there. The second passes one application between two
 * phones: staff ask for changes, the owner answers, staff approve, and the owner opens the shop.
 * Each part needs what the other phone has just sent to the local server, so the order of the
 * blocks matters.
 */
import { answerAlert, expect, openScreen, pick, press, test } from './app';

test('keeps everything in a shop application, from the place on the map to the documents', async ({
  app,
  page,
}) => {
  await app.signIn('member');
  await page.getByRole('tab', { name: 'Profile' }).click();
  await press(page, 'Sell on Brivano. Become a merchant');
  await press(page, 'Start application');
  await expect(page.getByText('Step 1 of 11')).toBeVisible();
  await app.show('merchant-apply', { step: 3 });
  await press(page, 'Continue');
  // Without a place, the step must refuse to continue and bring the message into view.
  // `toBeVisible` would also pass if the text were far down the page.
  await expect(page.getByText('Place your shop on the map or use your location.')).toBeInViewport();
  await press(page, 'Place on the map');
  await page.locator('.leaflet-container').click({ position: { x: 100, y: 100 } });
  // Only the whole degrees and the five decimals are fixed, as the exact point depends on how the
  // map is drawn. A pin such as -1.28640, 36.81720 passes.
  await expect(page.getByText(/^Pinned at -1\.\d{5}, 36\.\d{5}$/)).toBeVisible();
  await page.getByLabel('Street or road *').fill('Moi Avenue');
  await page.getByRole('checkbox', { name: 'They visit my shop' }).click();
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Owner details' })).toBeVisible();

  await app.show('merchant-apply', { step: 5 });
  await pick(page, 'Front of your ID: add', 'local-server/pictures/chat-ridge.jpg');
  await expect(page.getByText('chat-ridge.jpg')).toBeVisible();
  // A notification opens another page, and members can't go back from a tab.
  await app.show('about');
  await page.getByRole('tab', { name: 'Home' }).click();
  // "Stay" must also leave the browser's history as it was, because `goBack` below has to return
  // from the about screen to step 5.
  await answerAlert(page, /step 5 of your application will be lost/, 'Stay');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.goBack();
  await expect(page.getByText('chat-ridge.jpg')).toBeVisible();
  await press(page, 'Continue');
  await expect(page.getByText('Add a photo of the back.')).toBeInViewport();

  await app.show('merchant-apply', { step: 3 });
  await expect(page.getByText(/^Pinned at/)).toBeVisible();
  await app.show('merchant-apply', { step: 5 });
  // Only the front was picked, so one picture has this label. The front is kept although
  // "Continue" was refused for the missing back.
  await expect(page.getByText('Added. Tap to replace')).toHaveCount(1);

  await app.show('merchant-apply', { step: 7 });
  await pick(page, 'Cover photo *: add', 'local-server/pictures/chat-ridge.jpg');
  await pick(page, 'Add shop photo', 'local-server/pictures/chat-ridge.jpg');
  await expect(page.getByRole('img', { name: 'Shop photo 1' })).toBeVisible();
  // The same file is picked twice on purpose: both must be kept, and the number in the name tells
  // them apart.
  await pick(page, 'Add shop photo', 'local-server/pictures/chat-ridge.jpg');
  await app.show('about');
  await page.goBack();
  await expect(page.getByRole('img', { name: 'Shop photo 2' })).toBeVisible();
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Business operations' })).toBeVisible();
  await press(page, 'Go back');
  await expect(page.getByText('Shop photos (2 saved)')).toBeVisible();

  await app.show('merchant-apply', { step: 11 });
  await press(page, 'Payout setup: Needs attention. Edit');
  await expect(page.getByLabel('M-Pesa number *')).toBeVisible();
});

test('approves a shop that has made the requested changes, and opens it for its owner', async ({
  app,
  page,
}) => {
  // This shop must belong to the `friend` account, which answers the reviewer below.
  const merchantId = 13;
  const staff = await app.phoneOf('staff');
  await openScreen(staff, 'admin-merchant', { merchantId });
  await press(staff, 'Request changes');
  await staff.getByRole('textbox', { name: 'Review note' }).fill('Which building is it?');
  await staff.getByRole('checkbox', { name: 'Location wrong' }).click();
  await press(staff, 'Send back');
  await answerAlert(staff, 'Changes requested', 'OK');

  await app.signIn('friend');
  await app.show('merchant-apply-intro');
  await press(page, 'Answer the reviewer');
  // The name of the button joins the ticked reason and the typed note, so this proves that the
  // owner gets both.
  await press(page, /^Location wrong, Which building is it\?/);
  await page.getByLabel('Building and shop number').fill('Shamba House');
  await press(page, 'Continue');
  // The last reply is lost, but the changes have arrived.
  await app.loseReply('*/merchant-application/submit');
  await press(page, 'Submit updates');
  await expect(page.getByRole('heading', { name: 'Updates submitted' })).toBeVisible();

  await openScreen(staff, 'admin-merchants');
  await openScreen(staff, 'admin-merchant', { merchantId });
  // The building goes in front of the address that the shop already had. The exact match shows
  // that the rest of the address survived the update.
  await expect(
    staff.getByText('Shamba House, Kenyatta Market, stall 14, Nairobi', { exact: true }),
  ).toBeVisible();
  for (const name of [/^Business info/, /^Owner identity/, /^Business reg/, /^KRA PIN/]) {
    await staff.getByRole('checkbox', { name }).click();
  }
  await press(staff, 'Approve merchant');
  await expect(staff.getByRole('heading', { name: 'Merchant approved' })).toBeVisible();

  await press(page, 'Refresh status');
  await expect(page.getByText('Tamu Juice Bar is ready to sell on Brivano.')).toBeVisible();
  await press(page, 'Go to merchant dashboard');
  await expect(page.getByText("Here's how Tamu Juice Bar is doing.")).toBeVisible();

  await app.show('community-notifications');
  // The wait starts before the press. Otherwise the poster could open before anything listens for
  // it, and the test would hang until its timeout.
  const opening = page.waitForEvent('popup');
  await press(page, /Your QR code/);
  const poster = await opening;
  await expect(poster.getByText(/^Or type tamu-juice-bar-counter/)).toBeVisible();
  await expect(poster.locator('svg')).toBeVisible();
});
