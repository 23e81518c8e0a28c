/*
 * Takes one exam from its start to its result while replies are lost, time runs out, or another
 * phone or member comes in between. Screens are driven in the browser, and `paidCents` and
 * `sittings` then show from the server's state whether a repeated call charged or started anything
 * twice. There are two clocks: `advanceMs` moves the server's time and `page.clock` the browser's.
 * Tests about the deadline have to move both, since neither follows the other.
 */
import type { Page } from '@playwright/test';
import { certificationById, RETAKE_FEE, WAIT_DAYS } from '@/local-server/areas/exams/sittings';
import { movesOf } from '@/local-server/areas/money';
import { addCash } from '@/local-server/areas/wallet';
import type { World } from '@/local-server/kernel/world';
import { type App, agree, expect, logIn, onTop, openScreen, press, quiet, test } from './app';

const MEMBER = 11;
const EXAM = 5;
const START = '/api/cert/start';
const SUBMIT = '/api/cert/submit';
/**
 * Taken from the server's own data, so the tests follow along if the exam gets more questions,
 * another time limit or another fee.
 */
const { questions, minutes, name, fee } = certificationById(EXAM);

/** Returns what the exam has cost, in cents. The money may come from several wallets. */
const paidCents = (world: World) =>
  movesOf(world, 'fees usd')
    .filter(({ why }) => why === `Exam: ${name}`)
    .reduce((total, { amount }) => total + amount, 0);
/**
 * Holds one entry for each attempt, the latest at the end, which `endOf` relies on.
 */
const sittings = (world: World) =>
  world.state.sittings.filter((one) => one.userId === MEMBER && one.certificationId === EXAM);

test.beforeEach(({ app }) => app.local({ plain: true }));

/**
 * The pattern fits both the first attempt and a retake, so the same steps serve for either.
 */
async function startExam(page: Page) {
  await press(page, /^Start (exam|retake)/);
  await agree(page, 'Start');
}

async function sitExam(app: App, page: Page) {
  await app.signIn();
  await app.show('community-exam-intro', { certificationId: EXAM });
  await startExam(page);
}

/** Answers the current question, and opens the next one if there is one. */
async function answerQuestion(page: Page) {
  // `textContent` reads just once, so the question must be on the screen before its heading is
  // used for the lookup.
  await expect(onTop(page).getByText(/^Question \d+ of/)).toBeVisible();
  const text = await onTop(page).getByRole('heading', { level: 2 }).textContent();
  // The server's data lists the right option first. It is picked by its text, so the order on the
  // screen does not matter.
  const rightAnswer = questions.find((one) => one.text === text)?.options[0] ?? '';
  await onTop(page).getByRole('radio', { name: rightAnswer, exact: true }).click();
  const next = onTop(page).getByRole('button', { name: 'Next', exact: true });
  // `isVisible` does not wait and returns false on the last question, which then stays open for
  // the step to the review.
  if (await next.isVisible()) await next.click();
}

async function answerAll(page: Page) {
  for (let questionNumber = 1; questionNumber <= questions.length; questionNumber += 1) {
    // Waits for the number to change; otherwise the previous question could be answered again.
    // Counting from 1 means that the exam must be at its first question when this is called.
    await expect(onTop(page).getByText(`Question ${questionNumber} of`)).toBeVisible();
    await answerQuestion(page);
  }
}

async function submitExam(page: Page) {
  await press(page, 'Submit exam');
  await agree(page, 'Submit');
}

/** The server accepts the exam, but the reply is lost. */
async function submitWithoutReply(app: App, page: Page) {
  // One lost reply is made up for by the app's own repeat, as the test with two attempts shows.
  // Nine outlast the repeats, so the member gets the message.
  await app.loseReply(SUBMIT, 9);
  await submitExam(page);
  await expect(page.getByText('Your answers are still here')).toBeVisible();
  // Ends the remaining losses, or the next submission would fail as well.
  await app.reconnect();
}

test('charges one fee and gives one result if the replies to the start and the submission are lost', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  await app.signIn();
  await app.show('community-exam-intro', { certificationId: EXAM });
  await app.loseReply(START, 9);
  await startExam(page);
  await expect(page.getByText('If it was, your time is running.')).toBeVisible();
  await app.reconnect();
  await press(page, 'Back to the exam details');
  // The attempt already exists on the server, so the member returns to it and does not start and
  // pay again.
  await press(page, 'Return to the exam');
  await answerAll(page);
  await press(page, 'Review answers');

  await submitWithoutReply(app, page);
  // The exam was accepted the first time. This call must bring back that result without a second
  // sitting.
  await submitExam(page);
  await expect(page.getByText('You passed this exam.')).toBeVisible();
  expect(paidCents(world)).toBe(fee);
  expect(sittings(world)).toHaveLength(1);

  // Neither going back nor a notification starts another exam.
  let calls = 0;
  // Counts each call that would start an exam and stops it, so a mistake is noticed without
  // changing the server's state.
  await page.route(START, (route) => {
    calls += 1;
    return route.abort();
  });
  for (const title of ['Review answers', 'Final exam']) {
    await press(page, 'Go back');
    await expect(onTop(page).getByRole('heading', { name: title })).toBeVisible();
  }
  await expect(page.getByText('No exam in progress.')).toBeVisible();
  await app.show('exam-quiz', { certId: 4 });
  await expect(page.getByText('No exam in progress.')).toBeVisible();
  expect(calls).toBe(0);
});

test('charges one fee for each attempt at an exam, a week apart, even if each reply is lost once', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  const sitAnew = async () => {
    await app.signIn();
    await app.show('community-exam-intro', { certificationId: EXAM });
    await app.loseReply('/api/cert/start');
    await startExam(page);
    await expect(onTop(page).getByText('Question 1 of')).toBeVisible();
  };
  const submit = async () => {
    await app.loseReply('/api/cert/submit');
    await submitExam(page);
  };
  await sitAnew();
  // Goes to the review without answering anything, which makes this attempt fail and allows a
  // retake.
  await app.show('community-exam-review', { certId: EXAM });
  await submit();
  await expect(page.getByText('NOT PASSED YET')).toBeVisible();
  expect(paidCents(world)).toBe(fee);

  // Moves the server past the waiting time, without which the retake would not be open yet.
  await app.local({ advanceMs: WAIT_DAYS * 24 * 3600_000 });
  addCash(world, MEMBER, 'deposit', RETAKE_FEE, 'M-Pesa top-up');
  await sitAnew();
  await answerAll(page);
  await press(page, 'Review answers');
  await submit();
  await expect(page.getByText('You passed this exam.')).toBeVisible();
  // Each attempt had one start reply lost. If a repeat were charged, the total would exceed one
  // fee plus one retake fee.
  expect(paidCents(world)).toBe(fee + RETAKE_FEE);
  expect(sittings(world)).toHaveLength(2);
});

test('continues the same attempt after a restart, and says so if answers come too late', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  // The browser's timers can be controlled only after this, so it comes before the app is used.
  await page.clock.install();
  await sitExam(app, page);
  await answerQuestion(page);
  await page.goto('/');
  await app.show('community-exam-intro', { certificationId: EXAM });
  await press(page, 'Return to the exam');
  // The attempt lives on the server and goes on, but the answer given before the page was loaded
  // again is gone, so the counter is back at 0.
  await expect(onTop(page).getByText(`0/${questions.length}`)).toBeVisible();
  expect(paidCents(world)).toBe(fee);

  await answerAll(page);
  await press(page, 'Review answers');
  await submitWithoutReply(app, page);
  // Moves the server by the whole length of the exam, past the end. The earlier submission was in
  // time, so the result must still be a pass.
  await app.local({ advanceMs: minutes * 60_000 });
  // Not `runFor`: on a slow machine, calls would time out before their replies come.
  await page.clock.fastForward(minutes * 60_000);
  await expect(page.getByText('You passed this exam.')).toBeVisible();
  // The result came from this phone, so the message about another one would be wrong here.
  await expect(page.getByText('another phone')).toBeHidden();
});

test('shows the result on both phones if an exam was submitted on one', async ({
  app,
  page,
  local,
}) => {
  await sitExam(app, page);
  await answerAll(page);
  const otherPhone = await app.phoneOf('member');
  await openScreen(otherPhone, 'community-exam-intro', { certificationId: EXAM });
  await press(otherPhone, 'Return to the exam');
  // Only one question is answered on this phone, which makes its result, 1 correct, easy to tell
  // from the full set on the first phone.
  await answerQuestion(otherPhone);
  await openScreen(otherPhone, 'community-exam-review', { certId: EXAM });
  await submitExam(otherPhone);
  const result = `1 of ${questions.length} correct`;
  await expect(otherPhone.getByText(result)).toBeVisible();

  await press(page, 'Review answers');
  // These answers are all right but come second. The first result stands, and no further fee is
  // due.
  await submitExam(page);
  await expect(page.getByText('You submitted this exam on another phone')).toBeVisible();
  await expect(page.getByText(result)).toBeVisible();
  expect(paidCents(local.server.world)).toBe(fee);
});

/** Returns when the time of the current attempt ends. */
const endOf = (world: World) => Number(sittings(world).at(-1)?.endsAt);

test('accepts answers that were submitted a minute before the end on a dead connection', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  await page.clock.install();
  await sitExam(app, page);
  await answerAll(page);
  await press(page, 'Review answers');
  // The time left, less one minute: with 40 minutes to go, both clocks move by 39.
  const waitMs = endOf(world) - world.now() - 60_000;
  await page.clock.fastForward(waitMs);
  // The first call gets neither a reply nor an error.
  const faults = [{ path: '/api/cert/submit', times: 1, delayMs: 120_000, drop: true }];
  // The fault hits one call only and holds it for two minutes, longer than the minute that is
  // left, so only a repeat can save the answers.
  await app.local({ advanceMs: waitMs, faults });
  // Begins listening before the submission, since a request sent earlier than that would be
  // missed.
  const request = page.waitForRequest(SUBMIT);
  await submitExam(page);
  // Time may move on only after the first call has gone out; otherwise it would not be the one
  // that hangs.
  await request;
  await app.local({ advanceMs: 25_000 });
  // Unlike a jump, `runFor` fires the timers along the way, so the app can give up on the first
  // call and repeat it. After 25 of the 60 seconds, 35 are left for that.
  await page.clock.runFor(25_000);
  await expect(page.getByText('You passed this exam.')).toBeVisible();
});

test('ends the attempt as failed when the time runs out', async ({ app, page, local }) => {
  await page.clock.install();
  await sitExam(app, page);
  await answerQuestion(page);
  // Stops the browser's clock 55 seconds before the end, so the display stays at 0:5x while it is
  // checked.
  await page.clock.pauseAt(endOf(local.server.world) - 55_000);
  await expect(page.getByText(/^0:5\d left — finish now$/)).toBeVisible();
  await app.local({ advanceMs: minutes * 60_000 });
  // 60 seconds are more than the 55 left, so the countdown passes zero. The server was moved
  // beyond its own end first.
  await page.clock.runFor(60_000);
  await page.clock.resume();
  await expect(page.getByText('this attempt is recorded as a fail')).toBeVisible();
  await press(page, 'See your exam status');
  await expect(page.getByText('0% · not passed')).toBeVisible();
  // The array must have the same length, so this also proves that there was one attempt only.
  expect(sittings(local.server.world)).toMatchObject([{ result: { passed: false } }]);
});

async function logOut(page: Page) {
  await page.getByLabel('Open menu').click();
  await page.getByText('Log out').click();
}

test('keeps the answers for the same member, and never shows them to another one', async ({
  app,
  page,
  local,
}) => {
  await sitExam(app, page);
  await answerQuestion(page);
  await answerQuestion(page);
  await logOut(page);
  await logIn(page, 'member');
  // The menu shows that the login is complete; a screen opened earlier might still belong to
  // nobody.
  await expect(page.getByLabel('Open menu')).toBeVisible();
  await app.show('exam-quiz', { certId: EXAM });
  // Logging out and in does not load the page again, and both answers must still be there for
  // their owner.
  await expect(onTop(page).getByText(`2/${questions.length}`)).toBeVisible();

  await logOut(page);
  await logIn(page, 'friend');
  await expect(page.getByLabel('Open menu')).toBeVisible();
  await app.show('community-exam-review', { certId: EXAM });
  await expect(page.getByText('No exam in progress')).toBeVisible();
  await app.show('exam-quiz', { certId: EXAM });
  await expect(page.getByText('The exam did not start')).toBeVisible();
  // `paidCents` adds up the fees of all members, so a charge to the friend for opening the quiz
  // would show here too.
  expect(paidCents(local.server.world)).toBe(fee);
});

test('continues an exam without a connection, and asks before a reload deletes the answers', async ({
  app,
  page,
}) => {
  await sitExam(app, page);
  await expect(onTop(page).getByText('Question 1 of')).toBeVisible();
  await quiet(page);
  // Blocks scripts that are not loaded yet: the rest of the exam must work with what the page
  // already has.
  await page.route('**/*.js', (route) => route.abort());
  await answerAll(page);

  const dialog = page.waitForEvent('dialog');
  // Not awaited, because the reload hangs until the dialog is answered. Dismissing it can make the
  // reload fail, and that error is expected.
  void page.reload().catch(() => undefined);
  const question = await dialog;
  expect(question.type()).toBe('beforeunload');
  // Dismissing keeps the page, so the submission below uses the answers from before.
  await question.dismiss();

  await press(page, 'Review answers');
  await submitExam(page);
  await expect(
    onTop(page)
      .getByText(/passed/i)
      .first(),
  ).toBeVisible();
});

test('accepts a certificate on a phone whose clock is years ahead', async ({ app, page }) => {
  // Set before signing in, so the app sees the wrong time from its start. The certificate must
  // count as valid even though this clock is five years ahead.
  await page.clock.install({ time: Date.now() + 5 * 365 * 86_400_000 });
  await app.signIn();
  await app.show('community-certificate', { certId: 4, courseId: 4 });
  await expect(page.getByText('VERIFIED')).toBeVisible();
});
