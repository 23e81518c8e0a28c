/*
 * Takes a squad pool from its creation to the countdown of its round, with two members on two
 * pages. The deposits of both are read from the server at each stage, to show who has paid and
 * that a lost reply doesn't charge twice.
 */
import { balance } from '@/local-server/areas/money';
import { answerAlert, expect, onTop, openScreen, press, test } from './app';

const [WANJIKU, BRIAN] = [11, 12];

test('charges once for a squad pool if the reply is lost, and lets a friend join with its code', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  // Balances in cents, the creator's first and the friend's second.
  const deposits = () => [WANJIKU, BRIAN].map((id) => balance(world, `cash deposit ${id}`));
  const before = deposits();
  await app.local({ plain: true });
  await app.signIn();
  await app.show('compete');
  const hub = onTop(page);
  await press(page, 'Browse pools');
  await press(page, '$0.50');
  await press(page, '5');
  await press(page, 'Review & create pool →');
  // Reviewing the pool must not cost anything yet.
  expect(deposits()).toEqual(before);
  await app.loseReply('/squad/create/submit');
  await press(page, 'Create pool for $0.50');
  await expect(hub.getByText('Pool created. Your invite code is')).toBeVisible();
  const [squad] = world.state.squadPools;
  await expect(hub.getByText(squad?.code ?? 'none')).toBeVisible();
  // $0.50 is 50 cents, taken once from the creator; the friend hasn't paid.
  expect(deposits()).toEqual([Number(before[0]) - 50, before[1]]);

  const friend = await app.phoneOf('friend');
  await openScreen(friend, 'squad-pools');
  // The code is typed in lower case, since members may not copy its capitals.
  await onTop(friend)
    .getByLabel('Invite code')
    .fill(squad?.code.toLowerCase() ?? '');
  await press(friend, 'Join');
  await answerAlert(friend, 'Join this squad pool?', 'Pay & Join');
  await expect(onTop(friend).getByText(/^Joined\. \$0\.50 has left/)).toBeVisible();
  await expect(onTop(friend).getByText('2 of 5 joined')).toBeVisible();
  expect(deposits()).toEqual(before.map((cents) => cents - 50));

  await press(page, 'Go to your squad →');
  await press(page, 'Start Squad Pool');
  await answerAlert(page, /has started/, 'OK');
  // A started squad is found under the same id in the list of pools, which knows its starting
  // time.
  const round = world.state.pools.list.find(({ id }) => id === squad?.id);
  // Sets the server's clock to 15 seconds before the start, wherever it stands now. With a start
  // at 100,000 and a clock at 40,000 it advances by 45,000; if the clock is already at 92,000, it
  // goes back by 7,000.
  const goToCountdown = () =>
    app.local({ advanceMs: (round?.startsAt ?? 0) - 15_000 - world.now() });
  await goToCountdown();
  await openScreen(friend, 'squad-pools');
  await onTop(friend)
    .getByRole('tab', { name: /^Starting/ })
    .click();
  await press(friend, /^Play Now/);
  // A slow machine may have needed longer than the countdown takes.
  await goToCountdown();
  await expect(friend.getByText('Pool starting in...')).toBeVisible();
});
