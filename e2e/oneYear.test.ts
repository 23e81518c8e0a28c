/*
 * Follows one new member through most of a year in a single test, and then checks that the
 * server's books add up. The steps share one account and one world and build on each other: the
 * deposit and the earnings pay for what follows, so they can't be reordered freely. The page does
 * what the member does, while the test calls the server directly for what others do, such as
 * approving work and handing over an order. The clocks of the phone and the server are moved
 * together between steps. At the end, `expectAgreement` adds up the transfers of the whole world,
 * not just this member's.
 */
import type { Page } from '@playwright/test';
import { cashBookOf } from '@/local-server/areas/cashBook';
import { balanceOf } from '@/local-server/areas/diamonds';
import { certificationById } from '@/local-server/areas/exams/sittings';
import { balance, type Purse, unitOf } from '@/local-server/areas/money';
import { handOver, orderById } from '@/local-server/areas/orders/life';
import type { Order } from '@/local-server/areas/orders/state';
import { approveWork } from '@/local-server/areas/tasks/decisions';
import { questionsFor } from '@/local-server/areas/tasks/questions';
import { cashOf } from '@/local-server/areas/wallet';
import { withdrawableOf } from '@/local-server/areas/withdrawals';
import type { World } from '@/local-server/kernel/world';
import {
  type App,
  answerAlert,
  contentOf,
  expect,
  logIn,
  onTop,
  openPage,
  openScreen,
  press,
  quiet,
  test,
} from './app';
import { signIn } from './page';

/**
 * `codeIn` looks for this number in its international form, so the two have to change together.
 */
const PHONE = '0799 123 456';
const NAME = 'Zawadi Njoroge';
/**
 * The ids and names here have to match the local server's data: the ids open the pages, and the
 * names find the buttons on them.
 */
const FRIEND = { id: 12, name: 'Brian Otieno' };
const EXAM = 5;
const COURSE = 1;
const SHOP = 4;
const RECEIPTS = { id: 3046, name: 'Enter 200 receipts into a sheet' };
const DAY = 24 * 3600_000;

/**
 * Takes the first match because a text may appear more than once on a screen, and Playwright
 * refuses to check several elements at once.
 */
const expectText = (page: Page, text: string | RegExp) =>
  expect(onTop(page).getByText(text).first()).toBeVisible();

/** Moves the clocks of the phone and the server forward by the same time. */
async function passTime(app: App, page: Page, ms: number): Promise<void> {
  // Wait first, or a call that is on its way would seem to take that long.
  await quiet(page);
  await app.local({ advanceMs: ms });
  // `fastForward` jumps and fires a due timer at most once. Going through 330 days timer by timer
  // would repeat every short interval.
  await page.clock.fastForward(ms);
  // The jump can start new calls, so the next step waits until they are done.
  await quiet(page);
}

/** Returns the last code that the server sent. */
async function codeIn(app: App): Promise<string> {
  // The group in the pattern picks the six digits out of the message. Without a code the result is
  // an empty text, which the page can't accept as a code.
  const [code = ''] = await app.findLine(/SMS to \+254799123456: .* (\d{6})/);
  return code;
}

async function enterCode(app: App, page: Page, tab: 'Sign Up' | 'Log In'): Promise<void> {
  await page.getByLabel('Join Brivano free').click();
  await page.getByRole('tab', { name: tab }).click();
  if (tab === 'Sign Up') await page.getByLabel('Full name').fill(NAME);
  await page.getByLabel('Phone number').fill(PHONE);
  await press(page, 'Send me a code');
  const field = page.getByLabel('Verification code');
  // The field shows that the page has gone on from the request. Only then is the last code read,
  // since an earlier one may still be in the server's output.
  await field.waitFor();
  await field.fill(await codeIn(app));
  // Matches the start only, so that one pattern serves both tabs.
  await press(page, /^Verify and/);
}

test('keeps all accounts balanced while a member joins, learns, earns, spends and leaves', async ({
  app,
  page,
  local,
  browser,
}) => {
  const { world } = local.server;
  // Has to come before the page opens, so that the app starts with the clock that `passTime`
  // moves.
  await page.clock.install();
  await openPage(page);

  await test.step('joins by a code', async () => {
    await enterCode(app, page, 'Sign Up');
    await expect(page.getByText('Choose your username')).toBeVisible();
    await press(page, 'Continue');
    await expect(page.getByRole('button', { name: 'Your account' })).toBeVisible();
  });
  // The sign-up has just added this account, so it is the last one. Later steps use the id to find
  // the member's work, orders and balances on the server.
  const memberId = world.state.accounts.accounts.at(-1)?.id ?? 0;

  await test.step('adds money', async () => {
    await app.show('wallet');
    await press(page, 'Deposit');
    await press(page, '$50');
    await press(page, /^Mobile money/);
    await onTop(page).getByLabel('Mobile Number').fill(PHONE);
    await press(page, 'Continue to payment');
    await expectText(page, 'Payment received successfully!');
  });

  await test.step('learns', async () => {
    await app.show('community-course', { courseId: COURSE });
    await press(page, 'Start course');
    await press(page, 'Start first lesson');
    await press(page, 'Mark lesson complete');
    await press(page, 'Continue to lesson 2');
    await press(page, 'Mark lesson complete');
    await press(page, 'Continue to lesson 3');
    await press(page, 'Mark lesson complete');
    await press(page, 'Back to course');
    await press(page, 'See your course summary');
    await expectText(page, '3 of 3');
  });
  await passTime(app, page, 7 * DAY);

  await test.step('passes an exam', async () => {
    const { questions } = certificationById(EXAM);
    await app.show('community-exam-intro', { certificationId: EXAM });
    await press(page, /^Start exam/);
    // The search is limited to the dialog, because the button behind it also begins with "Start".
    await press(page, 'Start', page.getByRole('dialog'));
    for (let questionNumber = 1; questionNumber <= questions.length; questionNumber += 1) {
      // Waits for the new number before the heading is read, or the previous question could be
      // answered again.
      await expectText(page, `Question ${questionNumber} of`);
      const text = await onTop(page).getByRole('heading', { level: 2 }).textContent();
      // The right answer is the first option in the server's list. The question is looked up by
      // its text, so the order in which the page shows questions and options doesn't matter.
      const rightAnswer = questions.find((one) => one.text === text)?.options[0] ?? '';
      await onTop(page).getByRole('radio', { name: rightAnswer, exact: true }).click();
      if (questionNumber < questions.length) await press(page, 'Next');
    }
    await press(page, 'Review answers');
    await press(page, 'Submit exam');
    await press(page, 'Submit', page.getByRole('dialog'));
    await expectText(page, 'You passed this exam.');
  });

  await test.step('pays for a membership', async () => {
    await app.show('membership');
    await press(page, /^Choose Standard/);
    const sheet = page.getByRole('dialog');
    await sheet.getByLabel('M-Pesa number').fill(PHONE);
    await press(page, 'Send M-Pesa prompt', sheet);
    await expect(sheet.getByText(/^You are on Standard. Receipt S/)).toBeVisible();
    await press(page, 'Done', sheet);
    await expectText(page, 'Current: Standard');
  });

  await test.step('works', async () => {
    await app.show('task-detail', { taskId: RECEIPTS.id });
    await press(page, 'Apply now');
    await answerAlert(page, /Application fee/, 'Pay 20 diamonds & Start Quiz');
    // Maps the words of a question to its right answer, which comes first in the server's list.
    // The quiz can then be answered in whatever order it asks.
    const rightAnswers = new Map(
      questionsFor('Data Entry').map(({ text: words, answers: [right] }) => [words, right]),
    );
    for (let questionNumber = 1; questionNumber <= 10; questionNumber += 1) {
      await expect(page.getByText(`Q${questionNumber}/10 ·`)).toBeVisible();
      const words = await page.getByRole('heading', { level: 2 }).innerText();
      // The period and space tie the match to the start of the answer: ". 5" finds "B. 5" but not
      // "C. 15".
      await page.getByRole('button', { name: `. ${rightAnswers.get(words)}` }).click();
    }
    await press(page, 'View My Tasks');
    await onTop(page).getByText(RECEIPTS.name).click();
    await press(page, `Submit deliverable for ${RECEIPTS.name}`);
    await page.getByLabel('Deliverable link').fill('https://drive.example.com/receipts');
    await press(page, 'Submit for review');
    await answerAlert(page, /submitted for review/, 'OK');
    // The test takes the reviewer's part on the server, because the member's page can only submit
    // the work.
    const work = world.state.tasks.activities.find(({ userId }) => userId === memberId);
    if (work) approveWork(world, work);
  });

  await test.step('plays and wins', async () => {
    await app.show('explore');
    await press(page, /Kenyan History 5 quizzes/);
    await press(page, /Kenyan History: Starter/);
    await press(page, /Pay \$0\.50 & Play Now/);
    await press(page, 'Pay $0.50');
    await expectText(page, 'GET READY');
    // The round has just started, so the last attempt is this one. Its questions are read from the
    // server in the order in which they are asked.
    const attempt = world.state.rounds.attempts.at(-1);
    for (const [index, { text, answers, right }] of (attempt?.asked ?? []).entries()) {
      await expectText(page, `Q${index + 1}/10`);
      await expect(onTop(page).getByRole('heading', { name: text })).toBeVisible();
      // `right` counts from 1 and the array from 0, so 3 means `answers[2]`.
      await onTop(page)
        .getByRole('radio', { name: `. ${answers[right - 1]}` })
        .click();
      // Runs the page's timers for 1.5 seconds so that the next question comes up. Only the
      // phone's clock moves here, so ten questions put it 15 seconds ahead of the server.
      await page.clock.runFor(1_500);
    }
    await expect(onTop(page).getByText('10/10', { exact: true })).toBeVisible();
  });
  await passTime(app, page, 7 * DAY);

  await test.step('buys at a shop', async () => {
    await app.show('community-merchant', { merchantId: SHOP, tab: 'items' });
    await press(page, 'Add Tray of eggs to your cart');
    await press(page, 'View cart', page.getByRole('alert'));
    await press(page, 'Continue');
    await onTop(page).getByRole('radio', { name: 'Tomorrow' }).click();
    await onTop(page).getByRole('radio', { name: '09:00–11:00' }).click();
    await press(page, 'Continue to payment');
    await press(page, 'Choose payment');
    await onTop(page).getByRole('checkbox', { name: /terms/ }).click();
    await onTop(page).getByLabel('M-Pesa number').fill(PHONE);
    await press(page, 'Send M-Pesa prompt');
    await expectText(page, 'Order confirmed');
    await press(page, 'Track order');
    await expectText(page, 'Refresh status');
    // Searches from the end, which gives the member's newest order. The cast is needed because the
    // search could also find nothing.
    const order = world.state.orders.findLast(({ userId }) => userId === memberId) as Order;
    for (const state of ['Being prepared', 'Ready for pickup']) {
      // The order moves on by one state in each 30 seconds. The page is refreshed after each wait,
      // so that both states are seen in turn.
      await passTime(app, page, 30_000);
      await press(page, 'Refresh status');
      await expectText(page, state);
    }
    // The code is taken from the page and not from the order, so the handover gets what the member
    // would show at the shop.
    const code = await onTop(page)
      .getByLabel(/^Pickup code \d/)
      .textContent();
    handOver(world, orderById(world, order.id), code ?? '');
  });

  await test.step('writes to a friend, with a gift', async () => {
    await app.show('community-member', { id: FRIEND.id });
    await press(page, `Follow ${FRIEND.name}`);
    await press(page, `Message ${FRIEND.name}`);
    await page.getByLabel('Message input').fill('Habari Brian, karibu chai');
    await press(page, 'Send message');
    await press(page, /^Share something with/);
    await press(page, 'Gift — Make her day');
    await press(page, 'View all gifts');
    await page.getByPlaceholder('Search gifts').fill('pilau');
    await press(page, 'Plate of pilau, 15 diamonds');
    await press(page, `Send Plate of pilau to ${FRIEND.name}`);
    await expectText(page, 'You sent a gift');
  });

  await test.step('sees the same amounts on every page', async () => {
    // The server counts in cents and the pages show dollars: 1,250 becomes "$12.50".
    const cash = cashOf(world, memberId) / 100;
    const total = `$${cash.toFixed(2)}`;
    for (const key of ['wallet', 'ewallet', 'dashboard', 'legacy-home']) {
      await app.show(key);
      // The second argument names the page in the message if the check fails.
      await expect(onTop(page).getByText(total, { exact: true }).first(), key).toBeVisible();
    }
    // The amounts in the cash book are dollars with fractions, whose sum can be off by a tiny
    // rounding error. That is why the next line doesn't ask for exact equality.
    const bookTotal = cashBookOf(world, memberId).reduce((sum, { amount }) => sum + amount, 0);
    expect(bookTotal).toBeCloseTo(cash);
    await app.show('community-wallet');
    const diamonds = String(balanceOf(world, memberId).total);
    await expect(onTop(page).getByText(diamonds, { exact: true }).first()).toBeVisible();
    await expect(page.getByLabel(`${diamonds} diamonds. Open your wallet.`)).toBeVisible();
  });

  await test.step('withdraws as much as possible', async () => {
    // Gives the shortest form, so 4,950 cents become "49.5" and not "49.50". The button below
    // repeats the amount as it was typed.
    const withdrawable = String(withdrawableOf(world, memberId) / 100);
    await app.show('withdraw');
    await onTop(page).getByLabel('Amount to withdraw (USD)').fill(withdrawable);
    await press(page, /^Mobile Money/);
    await press(page, `Withdraw $${withdrawable} to M-Pesa →`);
    await press(page, 'Done');
    await expectText(page, '$0.00 available to withdraw now');
  });

  await test.step('gives the phone to somebody else, who sees none of it', async () => {
    // A new context has its own storage, so this phone has never seen the first member. Its pages
    // are the model for what the used phone may show.
    const newPhone = await (await browser.newContext()).newPage();
    // The first phone is already two weeks ahead. Without the same time, dates on the pages could
    // differ and fail the comparison.
    await newPhone.clock.install({ time: await page.evaluate(() => Date.now()) });
    await signIn(newPhone, 'member');
    await openPage(newPhone);
    const expectedPages = await readOwnPages(newPhone);
    await newPhone.close();
    await logOut(page);
    await logIn(page, 'member');
    await expect(page.getByText('Hi Wanjiku')).toBeVisible();
    // A text left over from the first member, such as a balance or a message, would make the two
    // results differ.
    expect(await readOwnPages(page)).toBe(expectedPages);
    await logOut(page);
  });
  // With the two weeks before, this makes 344 days, so the member comes back after a long absence.
  await passTime(app, page, 330 * DAY);

  await test.step('comes back and deletes the account', async () => {
    await enterCode(app, page, 'Log In');
    await expect(page.getByText(`Hi ${NAME.split(' ')[0]}`)).toBeVisible();
    await app.show('danger-zone');
    await press(page, 'Delete My Account');
    await press(page, 'Send the code');
    const field = page.getByPlaceholder('6-digit code');
    await field.waitFor();
    // By now the login code has been sent too, so this has to be the later code, the one for the
    // deletion.
    await field.fill(await codeIn(app));
    await press(page, 'Delete Forever');
    await answerAlert(page, 'Your account has been permanently deleted.', 'OK');
    await expect(page.getByLabel('Join Brivano free')).toBeVisible();
    const storedText = await page.evaluate(() => JSON.stringify(localStorage));
    // The optional space covers the number both as it was typed and in its international form.
    expect(storedText).not.toMatch(/Zawadi|799 ?123|access_token/);
  });
  // Runs after the deletion, so the books have to balance even though the account is gone.
  expectAgreement(world);
});

async function logOut(page: Page): Promise<void> {
  await page.getByLabel('Open menu').click();
  await page.getByText('Log out').click();
  // Waits for the start page, so that the next login or clock change doesn't begin while the
  // member is still signed in.
  await expect(page.getByLabel('Join Brivano free')).toBeVisible();
}

/** Returns all texts on the pages about the member. */
async function readOwnPages(page: Page): Promise<string> {
  const pages: string[] = [];
  for (const key of [
    'community-home',
    'wallet',
    'community-inbox',
    'community-orders',
    'my-tasks',
  ]) {
    await openScreen(page, key);
    // Each text is read before the next screen opens. The fixed order of the screens makes two
    // results comparable as plain text.
    pages.push(await contentOf(page));
  }
  return pages.join('\n\n');
}

/**
 * Checks that no account is below zero, and that all money inside the system has come from outside.
 */
function expectAgreement(world: World): void {
  // Collects both sides of each transfer, and the set keeps a purse from being added twice. A
  // purse without transfers is missing, but it would add nothing.
  const purses = new Set<Purse>(world.state.money.flatMap(({ from, to }) => [from, to]));
  const sums: Record<string, number> = {};
  for (const purse of purses) {
    const amount = balance(world, purse);
    // Purses outside may go below zero, because they are where the money comes from.
    if (!purse.startsWith('outside')) expect(amount, purse).toBeGreaterThanOrEqual(0);
    // Dollars and shillings are added separately. A deposit of $50 leaves -5,000 outside and 5,000
    // inside, which makes 0.
    sums[unitOf(purse)] = (sums[unitOf(purse)] ?? 0) + amount;
  }
  // The amounts are whole cents, so the sums must be exactly 0. A unit other than these two would
  // fail the check as well.
  expect(sums).toEqual({ usd: 0, kes: 0 });
}
