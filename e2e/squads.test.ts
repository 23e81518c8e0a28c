/*
 * Plays one squad pool from its creation to its results on two phones that share a local server.
 * The test presses its way through the pages, but reads cash balances, the pool and the contest
 * straight from the server's world, so a double charge can't hide behind a correct page. The steps
 * depend on each other: create, join, start, then move the server's clock through the round.
 */
import { balance } from '@/local-server/areas/money';
import { type Contest, seatOf } from '@/local-server/areas/pools/contest';
import { addCash } from '@/local-server/areas/wallet';
import { answerAlert, expect, onTop, openPage, press, test } from './app';

const [WANJIKU, OTIENO] = [11, 12];
const TURN_MS = 16_000;

test('charges friends once for a squad if replies are lost, and lets both play its round', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  const deposits = (id: number) => balance(world, `cash deposit ${id}`);
  // Both top-ups come before the balances are read, so the later comparison sees the squad's
  // charges alone.
  for (const id of [WANJIKU, OTIENO]) addCash(world, id, 'deposit', 10_000, 'M-Pesa top-up');
  const before = [WANJIKU, OTIENO].map(deposits);

  await app.local({ plain: true });
  await app.signIn();
  await app.show('squad-pool-invite');
  await app.loseReply('/squad/create/submit');
  await press(page, 'Create Squad Pool');
  await answerAlert(page, /\$50\.00 leaves My Deposits/, 'Pay $50.00 & Create');
  await expect.poll(() => world.state.squadPools.length).toBe(1);
  const code = world.state.squadPools[0]?.code;
  await answerAlert(page, `Invite code: ${code}`, 'OK');
  await expect(onTop(page).getByText('Squad Members (1/3)')).toBeVisible();

  // The link asks before it takes money.
  const friend = await app.phoneOf('friend');
  await openPage(friend, `/squad/join/${code}`);
  await expect(friend.getByText('Join this squad pool?')).toBeVisible();
  expect(deposits(OTIENO)).toBe(before[1]);
  await app.loseReply('/squad/join/*');
  await answerAlert(friend, /from My Deposits.* between \$0\.50 and \$200/, 'Pay & Join');
  await answerAlert(friend, /^You are now in the squad\. \$50\.00 has left/, 'OK');
  await expect(onTop(friend).getByText(/^Cancel your booking.* \$50\.00 back$/)).toBeVisible();
  await expect(onTop(friend).getByText('Squad Members (2/3)')).toBeVisible();
  // Balances are in cents, so $50.00 is 5,000. If a request was charged again after its lost
  // reply, the difference would be 10,000.
  expect([WANJIKU, OTIENO].map(deposits)).toEqual(before.map((cents) => cents - 5_000));

  // The friend is still being asked when the round starts.
  await press(friend, /^Cancel your booking/);
  await press(page, 'Start Squad Pool');
  await answerAlert(page, /The squad pool has started/, 'OK');
  for (const phone of [page, friend]) {
    await expect(phone.getByText('Pool starting in...')).toBeVisible();
    await expect(phone.getByRole('dialog')).toHaveCount(0);
  }
  const contest = world.state.pools.list.find(({ size }) => size) as Contest;
  // Takes a time relative to the round's start, while the clock moves by a difference. If the
  // start is 60,000 ms away, goTo(500) advances 60,500.
  const goTo = (ms: number) => app.local({ advanceMs: contest.startsAt + ms - world.now() });
  await goTo(500);
  const [{ text, answers, right }] = contest.asked as [Contest['asked'][0]];
  for (const phone of [page, friend]) {
    await expect(onTop(phone).getByRole('heading', { name: text })).toBeVisible();
    // `right` counts from one, so 2 stands for answers[1].
    await onTop(phone)
      .getByRole('radio', { name: answers[right - 1] })
      .first()
      .click();
  }
  // Both answers must be on the server before the clock jumps past the questions, or the scores
  // below would miss them.
  await expect
    .poll(() => [WANJIKU, OTIENO].map((id) => Object.keys(seatOf(contest, id)?.given ?? {}).length))
    .toEqual([1, 1]);
  await goTo(contest.asked.length * TURN_MS);
  for (const phone of [page, friend]) {
    await expect(onTop(phone).getByLabel('Score: 1 of 10')).toBeVisible();
  }
  expect(contest.seats).toHaveLength(3);
  // Once the round is over, the pot's account must be back at zero.
  expect(balance(world, `pot ${contest.id}`)).toBe(0);

  await app.show('squad-pool-invite', { squadId: contest.id });
  await press(page, 'See Results');
  await expect(onTop(page).getByText('1/10 correct', { exact: false }).first()).toBeVisible();
});
