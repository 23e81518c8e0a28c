/*
 * Spends, sends and earns diamonds through the pages of the community: offers after a scan at the
 * counter, transfers between two members, and a quiz. QR codes are drawn here, and reach the page
 * either through a replaced camera or as a chosen file. The balance is the main proof that
 * something happened once. It starts at 364 diamonds, which the expected amounts in these tests
 * build on.
 */
import type { Page } from '@playwright/test';
import encodeQR from 'qr';
import { expect, openScreen, pick, press, SMALL_PHONE, test } from './app';

/**
 * With `exact`, a string has to match the whole name, so “Finish” would not find a longer name
 * that contains it. Playwright ignores `exact` for regular expressions.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });

/**
 * Each module of the code becomes 6 × 6 pixels, large enough to be read from the camera picture of
 * 640 × 480.
 */
const pictureOf = (code: string) => Buffer.from(encodeQR(code, 'gif', { scale: 6 }));

/** Replaces the camera with one that only sees this picture. */
async function showToCamera(page: Page, picture: Buffer) {
  await page.context().grantPermissions(['camera']);
  // An init script runs before the scripts of the page, but only in documents loaded from then on.
  // Call this function before the app opens the page that scans.
  await page.addInitScript(
    (source) => {
      navigator.mediaDevices.getUserMedia = async () => {
        const image = new Image();
        image.src = source;
        // Drawing an image before it is decoded could leave the canvas empty.
        await image.decode();
        const canvas = document.createElement('canvas');
        canvas.width = 640;
        canvas.height = 480;
        const pen = canvas.getContext('2d');
        // A canvas stream only gets a new frame when something was drawn. A single drawing could
        // be over before the scanner starts to look, so the picture is drawn again ten times a
        // second.
        setInterval(() => {
          pen?.fillRect(0, 0, 640, 480);
          pen?.drawImage(image, 200, 120);
        }, 100);
        return canvas.captureStream(10);
      };
    },
    `data:image/gif;base64,${picture.toString('base64')}`,
  );
}

test.beforeEach(({ app }) => app.local({ plain: true }));

test('redeems an offer once after a scan at the counter if the reply is lost', async ({
  app,
  page,
  local,
}) => {
  // Changes the world of the server directly, before the page loads the offer.
  const offer = local.server.world.state.market.offers.find(({ id }) => id === 5201);
  // This is the last one, so the shop no longer lists the offer afterwards.
  if (offer) offer.most = offer.redeemed + 1;
  await showToCamera(page, pictureOf('nyota-hair-beauty-counter'));
  await app.signIn();
  await app.show('community-redeem', { offerId: 5201, merchantId: 2 });
  await press(page, 'Open scanner');
  const confirm = button(page, 'Confirm and use 60 diamonds');
  await expect(confirm).toBeVisible();

  // Set only now, after the scan, so that the fault hits the payment. There is no second press:
  // the page must find the result itself.
  await app.loseReply('/api/v1/community/redeem');
  await confirm.click();
  await expect(page.getByText('Offer redeemed!')).toBeVisible();
  await expect(page.getByText('Pay KSh 2,100 at the counter')).toBeVisible();
  // 364 − 60 = 304. Paying twice would leave 244.
  await expect(page.getByText('New balance: 304 diamonds')).toBeVisible();
  await expect(page.getByText('Verified online')).toBeVisible();

  await press(page, /^View in your redemption history/);
  // Exactly one entry, so the repeated question to the server has not redeemed the offer again.
  await expect(page.getByText('Knotless braids')).toHaveCount(1);
  // The receipt must still be there for the cashier after the member has opened another page.
  await press(page, 'Go back');
  await expect(page.getByText('Offer redeemed!')).toBeVisible();
  await expect(page.getByText('Verified online')).toBeVisible();
});

test('also accepts a photo of the code or the typed code, for a few minutes', async ({
  app,
  page,
}) => {
  await app.signIn();
  await page.context().grantPermissions(['camera']);
  await app.show('community-scan');
  const choose = async (code: string) => {
    await pick(page, 'Choose a photo of the code from your gallery', {
      name: 'code.gif',
      mimeType: 'image/gif',
      buffer: pictureOf(code),
    });
  };
  // The wrong code comes first, to show that the page still accepts another photo after an error.
  await choose('not a shop');
  await expect(page.getByText('That QR code was not recognised.')).toBeVisible();
  await choose('nyota-hair-beauty-counter');
  await expect(page.getByText('You are at Nyota Hair & Beauty')).toBeVisible();

  await press(page, 'Scan another');
  await press(page, 'Enter code manually');
  // Capital letters and stray spaces must not matter when the code is typed.
  await page.getByLabel('Merchant code').fill('NYOTA-hair -beauty- COUNTER');
  await press(page, 'Use this code');
  await expect(page.getByText('You are at Nyota Hair & Beauty')).toBeVisible();

  await press(page, /^Hair treatment/);
  // The time passes after the choice of the offer and before the payment, so that the scan is too
  // old when the member confirms.
  await app.local({ advanceMs: 6 * 60_000 });
  await press(page, 'Confirm and use 30 diamonds');
  await expect(page.getByText(/^That scan has expired/)).toBeInViewport({ ratio: 1 });
  await expect(button(page, 'Scan again')).toBeInViewport({ ratio: 1 });
});

/**
 * Stops at the review and sends nothing, so a test can still arrange a fault before the press that
 * pays.
 */
async function chooseTransfer(page: Page, address: string, amount: string) {
  await page.getByLabel('Recipient email or phone').fill(address);
  await press(page, 'Find member');
  await page.getByLabel('Amount of diamonds to send').fill(amount);
  await press(page, 'Review this transfer');
}

test('finds a transfer whose reply was lost, and makes a new one if the member sends the same again', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('community-send-diamonds');
  await chooseTransfer(page, 'friend@example.com', '40');
  await app.loseReply('/api/v1/diamonds/send');
  await press(page, 'Send 38 diamonds');
  await expect(page.getByText('On its way to Brian Otieno')).toBeVisible();
  // The sender pays the full 40, and 38 arrive: 364 − 40 = 324.
  await expect(button(page, '324 diamonds. Open your wallet.')).toBeVisible();

  await press(page, 'Send to someone else');
  await chooseTransfer(page, 'friend@example.com', '40');
  await press(page, 'Send 38 diamonds');
  await expect(page.getByText('On its way to Brian Otieno')).toBeVisible();
  // The same address and amount after a finished transfer are a new transfer, not a repetition of
  // the lost one: 324 − 40 = 284.
  await expect(button(page, '284 diamonds. Open your wallet.')).toBeVisible();

  const friend = await app.phoneOf('friend');
  await openScreen(friend, 'community-transfers');
  await press(friend, 'Claim 38 diamonds');
  await expect(friend.getByText('38 diamonds are now in your wallet.')).toBeVisible();
  await app.show('community-transfers');
  await expect(page.getByText(/^Brian Otieno claimed these on/)).toBeVisible();
});

test('updates the open page after a notification, without another step in the history', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('community-wallet');
  // The wallet is opened first, so that the step back at the end has a known place to lead to.
  await app.show('community-transfers');
  const friend = await app.phoneOf('friend');
  await openScreen(friend, 'community-send-diamonds');
  await chooseTransfer(friend, 'member@example.com', '40');
  await press(friend, 'Send 38 diamonds');
  // Waits until the transfer exists. Otherwise the button could be missing below just because
  // nothing was sent yet.
  await expect(friend.getByText('On its way to Wanjiku Kamau')).toBeVisible();

  const claim = button(page, 'Claim 38 diamonds');
  await expect(claim).toBeHidden();
  // Opens the page that is already open, as a notification does. The claim must appear, and going
  // back once must lead to the wallet and not to the same page again.
  await app.show('community-transfers');
  await expect(claim).toBeVisible();
  await page.goBack();
  await expect(page.getByText('Available balance')).toBeVisible();
});

test('scrolls to the question of a quiz and to the scanner of an offer on a small phone', async ({
  app,
  page,
}) => {
  await page.setViewportSize(SMALL_PHONE);
  await app.signIn();
  await app.show('community-redeem', { merchantId: 1, offerId: 5101 });
  await expect(button(page, 'Enter merchant code instead')).toBeInViewport({ ratio: 1 });
  await app.show('community-quiz-play', { quizId: 6 });
  await expect(page.getByText('QUESTION 01', { exact: true })).toBeInViewport({ ratio: 1 });
  await expect(page.getByRole('radio', { name: /^B\. / })).toBeInViewport({ ratio: 1 });
  // After that, the page stays where the member scrolls it.
  const count = page.getByText('Question 1 of');
  // The counter above the question has left the screen, which shows that the page has scrolled. It
  // serves as the marker for the scroll position below.
  await expect(count).not.toBeInViewport();
  await count.scrollIntoViewIfNeeded();
  await page.getByRole('radio', { name: /^A\. / }).click();
  // Choosing an answer must not scroll the page again; only the next question does.
  await expect(count).toBeInViewport();
  await press(page, 'Next question');
  await expect(page.getByText('QUESTION 02', { exact: true })).toBeInViewport({ ratio: 1 });
  await expect(page.getByText('Question 2 of')).not.toBeInViewport();
});

test('leads to the diamonds of a quiz if the reply with the result was lost', async ({
  app,
  page,
  local,
}) => {
  const { quizzes } = local.server.world.state;
  const questions = quizzes.list.find(({ id }) => id === 6)?.questions ?? [];
  await app.signIn();
  await app.show('community-quiz-play', { quizId: 6 });
  await app.loseReply('/api/v1/community/quiz/submit');
  for (const index of questions.keys()) {
    await expect(page.getByText(`Question ${index + 1} of ${questions.length}`)).toBeVisible();
    // Looks up the question by the text on the page instead of by `index`, so the test doesn’t
    // depend on the order in which questions are shown.
    const question = await page.getByRole('radiogroup').getAttribute('aria-label');
    // In the list of the server, the first answer is the right one. It is then found by its text,
    // wherever the page puts it.
    const rightAnswer = questions.find(({ text }) => text === question)?.answers[0] ?? '';
    await page.getByRole('radio', { name: rightAnswer }).click();
    // The last question has “Finish” in place of “Next question”, and this press sends the
    // answers.
    await press(page, /^(Next question|Finish)$/);
  }
  await expect(page.getByText('Something went wrong. Please try again.')).toBeVisible();
  await app.reconnect();
  await press(page, 'Finish');
  await expect(page.getByText(/^We may already have your answers/)).toBeVisible();
  // 364 + 6 = 370: the reward was added once, although the answers were sent twice.
  await expect(button(page, '370 diamonds. Open your wallet.')).toBeVisible();
  await press(page, 'Diamonds earned and spent');
  await expect(page.getByText(/^Quiz: /).first()).toBeVisible();
});
