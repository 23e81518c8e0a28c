import { movesOf } from '../local-server/areas/money';
import { answerAlert, expect, hearReplies, loseReplies, onTop, press, test } from './app';

const MEMBER = 11;
const CHECK = '**/api/mobile/quiz/check';
const SUBMIT = '**/api/mobile/quiz/submit';

test('each fee of a paid round takes a press that names it, and a round that was played pays once', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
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

  // An alert that comes before the sheet has faded in would stand behind it.
  await expect(page.getByRole('dialog', { name: 'Confirm Entry' })).toBeVisible();
  await app.loseAnswer('/api/mobile/quiz/start');
  await press(page, 'Pay $0.50');
  // The fee is gone and its round got lost: no second one is begun for that.
  await answerAlert(
    page,
    /^\$0\.50 was taken for a round of Kenyan History.* reference: T\d+\./,
    'OK',
  );
  expect(moves('Quiz entry')).toHaveLength(1);
  await press(page, 'Pay $0.50');
  await expect(page.getByText('$0.50 deducted for Kenyan History')).toBeVisible();
  await expect(page.getByText('GET READY')).toBeVisible();
  expect(moves('Quiz entry')).toHaveLength(2);
  const attempts = world.state.rounds.attempts.slice(roundsBefore);
  expect(attempts).toHaveLength(2);
  const attempt = attempts[1];

  // Who leaves before the first answer finds it waiting, and opens it without another start.
  await app.show('explore');
  await press(page, /^Your \$0\.50 round of Kenyan History waits for you/);

  for (const [at, { text, answers, right }] of (attempt?.asked ?? []).entries()) {
    await expect(onTop(page).getByText(`Q${at + 1}/10`)).toBeVisible();
    await expect(onTop(page).getByRole('heading', { name: text })).toBeVisible();
    if (at === 1) await loseReplies(page, CHECK);
    if (at === 2) await hearReplies(page);
    if (at === 5) {
      // The phone ends the app in the middle.
      await page.reload();
      await press(page, /^Your round of Kenyan History isn’t over\. 5 questions left/);
      await expect(onTop(page).getByText('Q6/10')).toBeVisible();
    }
    if (at === 9) await loseReplies(page, SUBMIT);
    // One is wrong: a perfect round would pay the jackpot too.
    const chosen = answers[at === 0 ? right % answers.length : right - 1] ?? '';
    await onTop(page)
      .getByRole('radio', { name: `. ${chosen}` })
      .click();
  }

  await expect(page.getByText("We can't tell yet whether your answers were saved")).toBeVisible();
  await hearReplies(page);
  await press(page, 'Try again');
  // The server takes no round twice. The answer whose verdict got lost counts as well.
  await expect(page.getByText('Your round may be saved already')).toBeVisible();
  await expect(page.getByText('9/10')).toBeVisible();
  await expect(page.getByLabel(/^Diamonds: \d/)).toBeVisible();
  // Events may pay more on top.
  expect(rewards()).toBe(rewardsBefore + 1);
  expect(moves('Quiz entry')).toHaveLength(2);
  expect(world.state.rounds.attempts).toHaveLength(roundsBefore + 2);
});
