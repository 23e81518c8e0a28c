import { eventBonus } from '../local-server/areas/megaEvents';
import { movesOf } from '../local-server/areas/money';
import { expect, hearReplies, loseReplies, onTop, press, test } from './app';

const MEMBER = 11;
const CHECK = '**/api/mobile/quiz/check';
const SUBMIT = '**/api/mobile/quiz/submit';

test('a paid round on a line that loses replies costs one fee, has one result and pays once', async ({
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
  await app.signIn();
  await app.show('explore');
  await press(page, /Kenyan History 5 quizzes/);
  await press(page, /Kenyan History: Starter/);
  await press(page, /Pay \$0\.50 & Play Now/);

  await app.loseAnswer('/api/mobile/quiz/start');
  await press(page, 'Pay $0.50');
  // The fee is gone: the round that it paid for is found, and no second one is begun.
  await expect(page.getByText('$0.50 deducted for Kenyan History')).toBeVisible();
  await expect(page.getByText('GET READY')).toBeVisible();
  expect(moves('Quiz entry')).toHaveLength(1);
  const attempts = world.state.rounds.attempts.slice(roundsBefore);
  expect(attempts).toHaveLength(1);
  const [attempt] = attempts;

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
  // The answer whose verdict got lost counts as well.
  await expect(page.getByText('9/10')).toBeVisible();
  await expect(page.getByText("We can't tell yet")).toBeHidden();
  const diamonds = (attempt?.result?.diamonds ?? 0) + eventBonus(world, attempt?.id ?? 0);
  await expect(page.getByLabel(`Diamonds: ${diamonds}`, { exact: true })).toBeVisible();
  // Events may pay more on top.
  expect(rewards()).toBe(rewardsBefore + 1);
  expect(moves('Quiz entry')).toHaveLength(1);
});
