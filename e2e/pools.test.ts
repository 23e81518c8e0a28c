/*
 * Plays one pool from entry to payout on two phones, against a local server whose clock the test
 * moves. The screens show what members see, while the server's state gives the expected questions
 * and proves what was charged and paid. The steps build on each other: both members must join
 * before the start, and each answer must fall within its question's turn.
 */
import type { Page } from '@playwright/test';
import { balance, movesOf } from '@/local-server/areas/money';
import { type Contest, seatOf } from '@/local-server/areas/pools/contest';
import { answerAlert, expect, onTop, openScreen, press, SMALL_PHONE, test } from './app';

const MINUTE = 60_000;
const TURN_MS = 16_000;

test.use({ viewport: SMALL_PHONE });

/** The first pool in the list costs a dollar. */
async function joinPool(page: Page) {
  await press(page, 'Join Pool — $1.00');
  await answerAlert(page, /Entry: \$1\.00/, 'Pay $1.00 & Join');
  await answerAlert(page, 'You are registered. Good luck!', 'OK');
}

test('charges two members once for a pool, and asks both the same question at the same time', async ({
  app,
  page,
  local,
}) => {
  // At 7 minutes past a quarter this advances 15 - 7 + 1 = 9 minutes, to one minute past the next
  // quarter.
  const { world } = local.server;
  // Just after a quarter of an hour, when members can still book the next pool.
  await app.local({ advanceMs: 15 * MINUTE - (world.now() % (15 * MINUTE)) + MINUTE });
  await app.local({ plain: true });
  await app.signIn();
  const friend = await app.phoneOf('friend');
  await app.show('pools');
  // Reads the movements anew on each call, so the counts before and after joining can differ.
  const entries = () =>
    movesOf(world, 'cash deposit 11').filter(({ why }) => why.startsWith('Pool entry'));
  const before = entries().length;
  // The first reply is lost after the request is sent, yet joining must add exactly one entry fee.
  await app.loseReply('/api/pool/join');
  await joinPool(page);
  expect(entries()).toHaveLength(before + 1);
  const contest = world.state.pools.list.find((one) => seatOf(one, 11)) as Contest;
  await openScreen(friend, 'pool-play', { poolId: contest.id });
  await expect(friend.getByText('You have not joined this pool')).toBeVisible();
  await press(friend, 'See open pools');
  await joinPool(friend);

  // Times count from the start of the pool, so negative ones lie before it. The step is worked out
  // from the server's present time.
  const goTo = (ms: number) => app.local({ advanceMs: contest.startsAt + ms - world.now() });
  await goTo(-18_000);
  for (const phone of [page, friend]) {
    await onTop(phone).getByRole('button', { name: '▶ Play Now' }).click();
  }
  await goTo(-10_000);
  for (const phone of [page, friend]) {
    await expect(phone.getByText('Pool starting in...')).toBeVisible();
  }

  const answer = async (phone: Page, index: number, isRight: boolean) => {
    await goTo(index * TURN_MS + 500);
    const { text, answers, right } = contest.asked[index] as Contest['asked'][0];
    await expect(onTop(phone).getByRole('heading', { name: text })).toBeInViewport();
    // The right answer is counted from 1. If it is 4 of 4, a right choice takes index 3 and a
    // wrong one wraps round to index 0.
    const choice = answers[isRight ? right - 1 : right % answers.length] ?? '';
    await onTop(phone).getByRole('radio', { name: choice }).first().click();
  };
  await answer(page, 0, true);
  await answer(friend, 0, false);
  // The leaderboard is below the answers. Its last row is the sixth.
  await onTop(page).getByText('6.', { exact: true }).scrollIntoViewIfNeeded();

  // An answer can be sent again if its reply is lost.
  await app.local({ faults: [{ path: '/api/pool/sync-answer/*', times: 9, drop: true }] });
  await answer(page, 1, true);
  await expect(page.getByText(/didn’t get through/)).toBeInViewport({ ratio: 1 });
  await app.local({ faults: [] });
  // The same answer is sent again, and the seat must then hold two answers, one for each question.
  await answer(page, 1, true);
  await expect.poll(() => Object.keys(seatOf(contest, 11)?.given ?? {})).toHaveLength(2);

  // Ten turns of 16 seconds are over after 160 seconds. Questions left unanswered add nothing to
  // the score.
  await goTo(10 * TURN_MS);
  await expect(onTop(page).getByLabel('Score: 2 of 10')).toBeVisible();
  await expect(onTop(friend).getByLabel('Score: 0 of 10')).toBeVisible();
  await press(page, 'View Results');
  await expect(onTop(page).getByText('2/10 correct', { exact: false })).toBeVisible();
  // Nothing may stay in the pot once the results are out.
  expect(balance(world, `pot ${contest.id}`)).toBe(0);
});
