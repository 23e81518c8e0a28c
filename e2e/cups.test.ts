import type { Page } from '@playwright/test';
import { answerAlert, expect, onTop, openPage, openScreen, press, test } from './app';

test('a cup that a member creates is found in the hub, with its bracket and the way out of it', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('tournament');
  await expect(onTop(page).getByText('Neighbours’ League')).toBeVisible();
  await press(page, 'Create cup');
  await onTop(page).getByPlaceholder('e.g. Weekend Quiz Championship').fill('Cup of our street');
  await press(page, 'Create Tournament');
  await answerAlert(page, 'Tournament Created!', 'OK');
  await press(page, /^Cup of our street/);
  await press(page, 'Leave Tournament');
  await answerAlert(page, 'Leave Tournament', 'Unregister');
  await answerAlert(page, 'Unregistered', 'OK');
  await expect(onTop(page).getByText('Neighbours’ League')).toBeVisible();
  await expect(onTop(page).getByText('Cup of our street')).toHaveCount(0);
  // The alert takes the back button until it has faded.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The form is done with.
  await page.goBack();
  await expect(onTop(page).getByText('Neighbours’ League')).toHaveCount(0);
  await expect(onTop(page).getByText('Tournament Name')).toHaveCount(0);
});

test('a cup that two tabs create at the same moment is created once, and both tell of it', async ({
  app,
  page,
  local,
}) => {
  await app.signIn();
  const other = await page.context().newPage();
  await openPage(other);
  const tabs = [page, other];
  for (const tab of tabs) {
    await openScreen(tab, 'create-tournament');
    await onTop(tab).getByPlaceholder('e.g. Weekend Quiz Championship').fill('Cup of our street');
  }
  await app.local({ faults: [{ path: '/tournament/create/submit', times: 2, delayMs: 500 }] });
  const create = (tab: Page) => onTop(tab).getByRole('button', { name: 'Create Tournament' });
  await Promise.all(tabs.map((tab) => create(tab).click()));
  for (const tab of tabs) await answerAlert(tab, 'Tournament Created!', 'OK');
  const { tournaments } = local.server.world.state;
  expect(tournaments.filter(({ name }) => name === 'Cup of our street')).toHaveLength(1);
});
