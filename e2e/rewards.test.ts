/*
 * Opens a gift box and plays the free quiz of the day while replies get lost or refused, and
 * compares the member's balances in the server's `world` with those from before. The same member
 * goes through both parts in one session, so the second depends on the first having restored the
 * connection.
 */
import { bucketBalance } from '@/local-server/areas/diamonds';
import { PRACTICE } from '@/local-server/areas/rounds/configs';
import { potOf } from '@/local-server/areas/wallet';
import { answerAlert, expect, openPage, press, test } from './app';

const MEMBER = 11;

test('keeps the prize of a gift box and the quiz of the day until they are credited, even if replies are lost', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  // Counted in cents: a prize of 2 dollars must add 200 below.
  const cash = () => potOf(world, MEMBER, 'pool');
  const before = cash();
  await app.local({ plain: true });
  await app.signIn();
  await app.show('gifts');
  await app.loseReply('/gift-box/open/*');
  await press(page, '🎁 Open Box');
  // Wait until the prize is fully shown, as an alert will open above it.
  const prizes = page.getByRole('dialog', { name: 'Your prize' });
  await expect(prizes).toBeVisible();
  // The box is already open on the server. After a fresh load the prize must come back, and no box
  // may be left to open.
  await openPage(page);
  await app.show('gift-box');
  await expect(prizes).toBeVisible();
  await expect(page.getByText('No pending boxes')).toBeVisible();

  // A reply that says no, unlike a lost one: the server credits nothing, so the balance is
  // unchanged after “Collect”.
  const refusal = { success: false, error: 'The wallet is closed for a moment.' };
  await app.local({ faults: [{ path: '/gift-box/claim/*', times: 1, result: refusal }] });
  await press(page, 'Collect');
  expect(cash()).toBe(before);
  // “Try again” sends the next claim at once, so the fault has to be set before the alert is
  // answered.
  await app.loseReply('/gift-box/claim/*');
  await answerAlert(page, 'The wallet is closed for a moment.', 'Try again');
  await expect(page.getByText('Not confirmed yet')).toBeVisible();
  await app.reconnect();
  await answerAlert(page, 'Not confirmed yet', 'Try again');
  await expect(page.getByText('Tap to collect')).toBeHidden();
  const prize = world.state.giftBoxes.find(({ userId }) => userId === MEMBER)?.prize;
  // The claim was sent several times, but the prize may be added only once. A prize without
  // dollars counts as 0 and must leave the balance as it was.
  expect(cash()).toBe(before + (prize?.dollars ?? 0) * 100);

  const silver = () => bucketBalance(world, MEMBER, 'silver');
  const silverBefore = silver();
  await app.show('daily-challenge');
  await app.loseReply('/api/quiz/practice/start');
  await press(page, 'Play Free');
  await answerAlert(page, 'Not confirmed yet', 'OK');
  await app.reconnect();
  const round = () => world.state.rounds.attempts.at(-1);
  // The round that the server started although its reply was lost. The poll below waits until the
  // latest round is another one.
  const lostId = round()?.id;
  await press(page, 'Play Free');
  await answerAlert(page, 'If you still see “Play Free”', 'Go on anyway');
  await expect.poll(() => round()?.id).not.toBe(lostId);
  expect(round()?.configId).toBe(PRACTICE.id);
  await expect(page.getByText(round()?.asked[0]?.text ?? '')).toBeVisible();
  // Both rounds were free, the lost one and the one that opened.
  expect(silver()).toBe(silverBefore);

  const playedRound = world.state.rounds.attempts.find(({ result }) => result);
  await app.show('share-card', { token: String(playedRound?.id) });
  await expect(page.getByText('🏆 Think you can beat this?')).toBeVisible();
});
