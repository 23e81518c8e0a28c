/*
 * Plays a $10 battle between two phones, from its creation to the payout. The pages do all that
 * members do, while the test reads the questions, the right answers and the balances from the
 * server's `world`. A free battle is created first and stays open, so the later counts of battles
 * include it.
 */
import type { Page } from '@playwright/test';
import { balance } from '@/local-server/areas/money';
import { addCash } from '@/local-server/areas/wallet';
import type { World } from '@/local-server/kernel/world';
import { answerAlert, expect, onTop, openScreen, press, test } from './app';

/**
 * The user ids behind the `member` and `friend` accounts.
 */
const [WANJIKU, BRIAN] = [11, 12];

/**
 * Needs both a stake and an opponent, so it finds nothing until the friend has accepted, and
 * passes over the free battle that is still waiting.
 */
const runningBattle = ({ state }: World) =>
  state.battles.list.find(({ opponentId, stake }) => stake && opponentId);

/** Plays the free quiz that is open, with this many right answers. */
async function playQuiz(phone: Page, world: World, userId: number, rightCount: number) {
  await press(phone, '▶ Play Now — FREE');
  await press(phone, 'Pay $0.00');
  await expect(onTop(phone).getByText('Q1/10')).toBeVisible();
  // Takes the member's newest round, which exists once the first question is on the screen. If
  // there were none, the loop would answer nothing and the check of the score would fail.
  const round = world.state.rounds.attempts.findLast((one) => one.userId === userId);
  for (const [index, { text, answers, right }] of (round?.asked ?? []).entries()) {
    await expect(onTop(phone).getByRole('heading', { name: text })).toBeVisible();
    if (index === 3) {
      // Android closes the app in the middle of the quiz.
      await phone.reload();
      await openScreen(phone, 'battle-play', { battleId: runningBattle(world)?.id });
      // At index 3, three of the ten questions are answered, so seven are left. The quiz must
      // resume at the question that was open, as the loop answers that one next.
      await press(phone, /isn’t over\. 7 questions left/);
    }
    // `right` counts from 1. With four answers and `right` 4, the right choice is `answers[3]`,
    // and the wrong one wraps round to `answers[0]`.
    const choice = answers[index < rightCount ? right - 1 : right % answers.length] ?? '';
    // Names match by any part of their text. The dot and space in front keep a short answer from
    // matching the end of a longer one.
    await onTop(phone)
      .getByRole('radio', { name: `. ${choice}` })
      .click();
  }
  await expect(onTop(phone).getByText(`${rightCount}/10`)).toBeVisible();
}

test('charges two members $10 once, lets each play the free quiz, and pays the better one $18', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  // Amounts are in cents, so each member gets $20, enough for the stake. The balances below are
  // read after this.
  for (const id of [WANJIKU, BRIAN]) addCash(world, id, 'deposit', 2_000, 'Top-up');
  const before = [WANJIKU, BRIAN].map((id) => balance(world, `cash deposit ${id}`));
  await app.local({ plain: true });
  await app.signIn();
  await app.show('battles-create');
  await press(page, '10');
  const create = (name: string) => onTop(page).getByRole('button', { name }).click();
  await create('Create Battle — $10.00');
  await expect(onTop(page).getByText('Select a category')).toBeVisible();
  await press(page, 'Geography');
  await create('Create Battle — $10.00');
  // The agreed replies lack the quiz that the members would have to play.
  await expect(onTop(page).getByText(/^This can’t be played for money yet/)).toBeVisible();
  await press(page, 'Free');
  await app.loseReply('/api/battles/create');
  await create('Create Free Battle');
  await answerAlert(page, 'Waiting for opponent...', 'OK');
  // The reply was lost, but one battle must appear, not two. The paid battle later makes the count
  // 2.
  await expect(onTop(page).getByText('Wanjiku Kamau vs ?')).toHaveCount(1);

  await app.local({ plain: false });
  await app.show('battles-create');
  await press(page, '10');
  await press(page, 'Geography');
  await app.loseReply('/api/battles/create');
  await create('Create Battle — $10.00');
  await answerAlert(page, 'Waiting for opponent...', 'OK');
  await expect(onTop(page).getByText('Wanjiku Kamau vs ?')).toHaveCount(2);

  const friend = await app.phoneOf('friend');
  await openScreen(friend, 'battles');
  const challenges = onTop(friend).getByRole('button', {
    name: 'Accept Wanjiku Kamau’s challenge',
  });
  await expect(challenges).toHaveCount(2);
  // Both challenges have the same name. The paid one was created second and is expected last,
  // which the alert about My Deposits confirms.
  await challenges.last().click();
  await answerAlert(friend, 'You pay it from My Deposits.', 'Play');
  await press(friend, /^Wanjiku Kamau vs Brian Otieno.* accepted$/);
  await expect(onTop(friend).getByText('Battle Accepted')).toBeVisible();
  await press(friend, 'Play your round');
  await expect(onTop(friend).getByText(/^This isn’t practice/)).toBeVisible();
  await openScreen(page, 'community-notifications');
  await press(page, /Your battle has started/);
  await press(page, 'Play your round');
  const battle = runningBattle(world);
  // Both play at the same time. Each call finds its own round by user id, so the two quizzes don't
  // mix.
  await Promise.all([playQuiz(page, world, WANJIKU, 4), playQuiz(friend, world, BRIAN, 7)]);
  // Both phones count the right answers themselves, so the server may not have the rounds yet.
  await expect.poll(() => battle?.settled).toBe(true);
  for (const phone of [page, friend]) {
    await openScreen(phone, 'battle-play', { battleId: battle?.id });
  }
  await expect(onTop(page).getByText('You Lost')).toBeVisible();
  await expect(onTop(friend).getByText('You Won!')).toBeVisible();
  await expect(onTop(friend).getByText('+$ 18 won')).toBeVisible();
  // The stake leaves each deposit once, 1,000 cents, even for the winner. The prize goes to
  // another account: 1,800 of the 2,000 cents staked.
  expect([WANJIKU, BRIAN].map((id) => balance(world, `cash deposit ${id}`))).toEqual(
    before.map((cents) => cents - 1_000),
  );
  expect(balance(world, `cash pool ${BRIAN}`)).toBe(1_800);
});
