/*
 * Plays, buys and creates quizzes in the browser while chosen replies get lost, then looks into
 * the local server's `world` to see what was really charged and stored. A lost reply means that
 * the server has acted but the app can't know it, so the tests count entries before and after, and
 * compare. Each fault has to be set before the press that sends the request.
 */
import { bucketBalance } from '@/local-server/areas/diamonds';
import { movesOf } from '@/local-server/areas/money';
import { judgeRound, startPractice } from '@/local-server/areas/rounds/attempts';
import { answerAlert, expect, onTop, press, test } from './app';

/**
 * Must be the member whom `app.signIn()` signs in without an argument, as the balances read with
 * it are compared with what the page does.
 */
const MEMBER = 11;
const CHECK = '/api/mobile/quiz/check';
const SUBMIT = '/api/mobile/quiz/submit';

test('names each fee of a paid round before it is charged, and pays the prize once', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  // A function, so that each call counts the ledger anew. It counts the rounds of all members,
  // hence the comparison with `rewardsBefore`.
  const rewards = () =>
    world.state.diamonds.entries.filter(({ why }) => why === 'Quiz round').length;
  const rewardsBefore = rewards();
  const roundsBefore = world.state.rounds.attempts.length;
  const moves = (why: string) =>
    movesOf(world, `cash deposit ${MEMBER}`).filter((move) => move.why.startsWith(why));
  await app.local({ plain: true });
  await app.signIn();
  await app.show('explore');
  await press(page, /Kenyan History 5 quizzes/);
  await press(page, /Kenyan History: Starter/);
  await press(page, /Pay \$0\.50 & Play Now/);

  // If the alert came before the sheet has faded in, it would be behind the sheet.
  await expect(page.getByRole('dialog', { name: 'Confirm Entry' })).toBeVisible();
  await app.loseReply('/api/mobile/quiz/start');
  await press(page, 'Pay $0.50');
  // The fee was charged, but the reply with the round was lost. The app doesn't start another
  // round.
  await answerAlert(
    page,
    /^\$0\.50 was taken for “Quiz entry: Kenyan History.* reference: T\d+\./,
    'Contact support',
  );
  await expect(onTop(page).getByLabel('Description')).toHaveValue(/Reference: T\d+$/);
  await page.goBack();
  expect(moves('Quiz entry')).toHaveLength(1);
  await press(page, 'Pay $0.50');
  await expect(page.getByText('$0.50 deducted for Kenyan History')).toBeVisible();
  await expect(page.getByText('GET READY')).toBeVisible();
  // One fee for the round whose reply was lost, and one for the round that opened. Only the second
  // is on the page, so its questions are those of `attempts[1]`.
  expect(moves('Quiz entry')).toHaveLength(2);
  const attempts = world.state.rounds.attempts.slice(roundsBefore);
  expect(attempts).toHaveLength(2);
  const attempt = attempts[1];

  // A member who leaves before the first answer can open the same round again, without another fee.
  await app.show('explore');
  await press(page, /^Your \$0\.50 round of Kenyan History is ready/);

  for (const [index, { text, answers, right }] of (attempt?.asked ?? []).entries()) {
    await expect(onTop(page).getByText(`Q${index + 1}/10`)).toBeVisible();
    await expect(onTop(page).getByRole('heading', { name: text })).toBeVisible();
    // The check of the second answer fails, and the connection is restored only when the third
    // question is on the page. So the app has to move on without that reply.
    if (index === 1) await app.local({ faults: [{ path: CHECK, drop: true }] });
    if (index === 2) await app.reconnect();
    // Five answers (index 0 to 4) are given by now, so 5 of 10 are left and the round goes on at
    // Q6.
    if (index === 5) {
      // Android closes the app in the middle of the round.
      await page.reload();
      await press(page, /^Your round of Kenyan History isn’t over\. 5 questions left/);
      await expect(onTop(page).getByText('Q6/10')).toBeVisible();
    }
    // The tenth answer also submits the round, so the fault must be in place before the click.
    if (index === 9) {
      await app.loseReply(SUBMIT, 9);
      // The result must also open without a connection.
      await page.route('**/_expo/**', (route) => route.abort());
    }
    // One answer is wrong, as a perfect round would also pay the jackpot.
    const choice = answers[index === 0 ? right % answers.length : right - 1] ?? '';
    // `right` counts from 1: with four answers and `right` = 4, index 3 is correct, and 4 % 4 = 0
    // picks the first one as the wrong answer. The “. ” makes the match begin where the text of
    // the option begins.
    await onTop(page)
      .getByRole('radio', { name: `. ${choice}` })
      .click();
  }

  await expect(page.getByText('We can’t tell yet whether your answers were saved')).toBeVisible();
  await app.reconnect();
  await press(page, 'Try again');
  // The server accepts a round only once. The answer whose reply was lost counts too.
  await expect(page.getByText('Your round may already be saved')).toBeVisible();
  await expect(page.getByText('9/10')).toBeVisible();
  await expect(page.getByLabel(/^Diamonds: \d/)).toBeVisible();
  // Events may add to the prize.
  expect(rewards()).toBe(rewardsBefore + 1);
  // Neither opening the round again nor the reload took a further fee.
  expect(moves('Quiz entry')).toHaveLength(2);
  expect(world.state.rounds.attempts).toHaveLength(roundsBefore + 2);
});

test('names the price of a practice round before it is charged, even after a lost reply', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  await app.local({ plain: true });
  // The first practice round of a day is free.
  judgeRound(world, startPractice(world, MEMBER), new Map());
  const silver = () => bucketBalance(world, MEMBER, 'silver');
  const before = silver();
  await app.signIn();
  await app.show('practice');
  await app.loseReply('/api/quiz/practice/start');
  await press(page, 'Practice Play (1,000 Silver)');
  await answerAlert(page, /can’t tell yet whether your practice round was/, 'OK');
  // If the member had 5,000 Silver, it is 4,000 here although the page can't tell, still 4,000
  // after “Not now”, and 3,000 after “Go on anyway”.
  expect(silver()).toBe(before - 1_000);
  await press(page, 'Practice Play (1,000 Silver)');
  await answerAlert(page, /another 1,000 Silver/, 'Not now');
  expect(silver()).toBe(before - 1_000);
  await app.reconnect();
  await press(page, 'Practice Play (1,000 Silver)');
  await answerAlert(page, /another 1,000 Silver/, 'Go on anyway');
  await expect(onTop(page).getByText('Q1/10')).toBeVisible();
  expect(silver()).toBe(before - 2_000);
});

test('submits a new quiz once, unless the member wants it twice, and lets them edit it', async ({
  app,
  page,
  local,
}) => {
  // A reference to the array in the server's state, so `made.length` grows when the server adds a
  // quiz to it.
  const { made } = local.server.world.state.rounds;
  const before = made.length;
  await app.local({ plain: true });
  await app.signIn();
  await app.show('create-quiz');
  // Exact, because “Title” would otherwise also match a longer label such as “Quiz Title”.
  const fill = (name: string, text: string) =>
    onTop(page).getByLabel(name, { exact: true }).fill(text);
  await fill('Quiz Title', 'Lakes of Kenya');
  await fill('Description', 'Three of them');
  for (const number of [1, 2, 3]) {
    await fill(`Question ${number}`, `Which lake is number ${number}?`);
    await fill(`Option A of question ${number}`, 'Naivasha');
    await fill(`Option B of question ${number}`, 'Nakuru');
  }
  await app.loseReply('/quiz/create/submit');
  await press(page, 'Submit Quiz for Review');
  await expect(page.getByText(/whether your quiz “Lakes of Kenya” was submitted/)).toBeVisible();
  // This press may only bring up the question. If it were sent, two new quizzes would be counted
  // below.
  await press(page, 'Submit Quiz for Review');
  await answerAlert(page, /whether your quiz “Lakes of Kenya” was submitted/, 'Not now');
  expect(made).toHaveLength(before + 1);

  await app.show('notifications');
  await press(page, /Your quiz is being reviewed/);
  await expect(onTop(page).getByText('Draft — Pending Review')).toBeVisible();
  await fill('Title', 'The lakes of Kenya');
  await press(page, 'Save Changes');
  await answerAlert(page, 'Quiz updated', 'OK');
  expect(made.at(-1)?.name).toBe('The lakes of Kenya');
});
