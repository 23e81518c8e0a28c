import { balance } from '../local-server/areas/money';
import { addCash } from '../local-server/areas/wallet';
import { answerAlert, expect, loseReplies, onTop, openScreen, test } from './app';

const MINUTE = 60_000;

test('a battle whose answer got lost is paid once, and each player sees their own end of it', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  for (const id of [11, 12]) addCash(world, id, 'deposit', 2_000, 'Top-up');
  const before = [11, 12].map((id) => balance(world, `cash deposit ${id}`));
  await app.signIn();
  await app.show('battles-create');
  const create = onTop(page).getByRole('button', { name: 'Create Battle — $10.00' });
  await onTop(page).getByRole('button', { name: '10', exact: true }).click();
  await create.click();
  await expect(onTop(page).getByText('Select a category')).toBeVisible();
  await onTop(page).getByRole('button', { name: 'Geography' }).click();
  await loseReplies(page, '**/api/battles/create');
  await create.click();
  await answerAlert(page, 'Waiting for opponent...', 'OK');
  await expect(onTop(page).getByText('Wanjiku Kamau vs ?')).toHaveCount(1);

  const friend = await app.phoneOf('friend');
  await openScreen(friend, 'battles');
  await onTop(friend)
    .getByRole('button', { name: 'Accept the challenge of Wanjiku Kamau' })
    .click();
  await expect(onTop(friend).getByText('in progress')).toBeVisible();

  const battle = world.state.battles.list.find(
    ({ stake, opponentId }) => stake && opponentId === 12,
  );
  Object.assign(battle ?? {}, { scores: [4, 7] });
  await app.local({ advanceMs: 2 * MINUTE });
  for (const phone of [page, friend]) {
    await openScreen(phone, 'battle-play', { battleId: battle?.id });
  }
  await expect(onTop(page).getByText('You Lost')).toBeVisible();
  await expect(onTop(friend).getByText('You Won!')).toBeVisible();
  await expect(onTop(friend).getByText('+$ 18 won')).toBeVisible();
  expect([11, 12].map((id) => balance(world, `cash deposit ${id}`))).toEqual(
    before.map((cents) => cents - 1_000),
  );
  expect(balance(world, 'cash pool 12')).toBe(1_800);
});
