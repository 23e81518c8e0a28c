/*
 * Plays a paid quiz round while replies are lost at the start, at a power-up, during the answers
 * and at the end. After each step the server's balances and state are compared with what the
 * member was told. The amounts are in cents, so 100 is one dollar.
 */
import { balance } from '@/local-server/areas/money';
import { answerAlert, expect, onTop, press, test } from './app';

const WANJIKU = 11;
const CHECK = '/api/mobile/quiz/check';
const SUBMIT = '/api/mobile/quiz/submit';

test('takes one fee and one power-up for each press in a paid round, even if replies are lost', async ({
  app,
  page,
  local: { server },
}) => {
  const { world } = server;
  const deposits = () => balance(world, `cash deposit ${WANJIKU}`);
  const rewards = () => world.state.diamonds.entries.filter(({ why }) => why === 'Quiz round');
  const before = {
    deposits: deposits(),
    pool: balance(world, `cash pool ${WANJIKU}`),
    rewards: rewards().length,
  };
  await app.local({ plain: true });
  await app.signIn();
  await app.show('quiz');
  const screen = onTop(page);
  await press(page, /^Sports, medium/);
  await screen.getByRole('radio', { name: /\$1\.00/ }).click();
  await press(page, 'Start round · $1.00');
  await app.loseReply('/api/mobile/quiz/start');
  await answerAlert(page, 'Entry fee: $1.00', 'Pay & Play');
  await answerAlert(page, /^\$1\.00 was taken for “Quiz entry: Sports/, 'OK');
  // The first press has paid although its reply was lost. The second press is a new payment, which
  // makes 200 in total.
  expect(deposits()).toBe(before.deposits - 100);
  await press(page, 'Start round · $1.00');
  await answerAlert(page, 'Entry fee: $1.00', 'Pay & Play');
  await answerAlert(page, /\$1\.00 deducted from wallet/, 'OK');
  expect(deposits()).toBe(before.deposits - 200);

  // This must be read after the second start, so that it is the round now on the screen.
  const attempt = world.state.rounds.attempts.at(-1);
  await app.loseReply('/api/powerups/use');
  await press(page, 'Use life, 2 left');
  await answerAlert(page, 'Power-up used!', 'OK');
  expect(world.state.powerups[WANJIKU]?.life).toBe(1);
  await expect(screen.getByRole('button', { name: 'Use life, 1 left' })).toBeDisabled();
  for (const [index, { text, answers, right }] of (attempt?.asked ?? []).entries()) {
    await expect(screen.getByRole('heading', { name: text })).toBeVisible();
    // The check of the fifth answer fails, and the connection returns before the sixth is given.
    // The replies to the submission are lost from the tenth on.
    if (index === 4) await app.local({ faults: [{ path: CHECK, drop: true }] });
    if (index === 5) await app.reconnect();
    if (index === 9) await app.loseReply(SUBMIT, 9);
    // The right answer is counted from 1, so 3 gives the letter C and the answer at index 2.
    const letter = 'ABCD'[right - 1];
    await screen.getByRole('radio', { name: `${letter}. ${answers[right - 1]}` }).click();
  }
  await expect(screen.getByText(/can’t tell yet whether your answers were saved/)).toBeVisible();
  await app.reconnect();
  await press(page, 'Try again');
  await expect(screen.getByText('Your round may already be saved')).toBeVisible();
  expect(deposits()).toBe(before.deposits - 200);
  // Submitting again must not reward the round twice: one entry, and 10,000 cents in the pool.
  expect(rewards()).toHaveLength(before.rewards + 1);
  expect(balance(world, `cash pool ${WANJIKU}`)).toBe(before.pool + 10_000);
});
