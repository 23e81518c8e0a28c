import { PRACTICE } from '../local-server/areas/rounds/configs';
import { potOf } from '../local-server/areas/wallet';
import { answerAlert, expect, press, test } from './app';

const MEMBER = 11;

test('a member opens a gift box, whose prize stays until it is credited, and plays the quiz of the day', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  const cash = () => potOf(world, MEMBER, 'pool');
  const before = cash();
  await app.signIn();
  await app.show('gifts');
  await press(page, '🎁 Open Box');
  // Only once it is wholly there, another layer comes over it.
  await expect(page.getByRole('dialog', { name: 'Your prize' })).toBeVisible();

  const refusal = { success: false, error: 'The wallet is closed for a moment.' };
  await app.local({ faults: [{ path: '/gift-box/claim/*', times: 1, result: refusal }] });
  await press(page, 'Collect');
  expect(cash()).toBe(before);
  await answerAlert(page, 'The wallet is closed for a moment.', 'Try again');
  await expect(page.getByText('Tap to collect')).toBeHidden();
  const prize = world.state.giftBoxes.find(({ userId }) => userId === MEMBER)?.prize;
  expect(cash()).toBe(before + (prize?.dollars ?? 0) * 100);

  await app.show('daily-challenge');
  await press(page, 'Play Free');
  const round = () => world.state.rounds.attempts.at(-1);
  await expect.poll(() => round()?.configId).toBe(PRACTICE.id);
  await expect(page.getByText(round()?.asked[0]?.text ?? '')).toBeVisible();

  const played = world.state.rounds.attempts.find(({ result }) => result);
  await app.show('share-card', { token: String(played?.id) });
  await expect(page.getByText('🏆 Think you can beat this?')).toBeVisible();
});
