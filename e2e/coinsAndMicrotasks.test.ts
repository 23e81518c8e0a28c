import type { Page } from '@playwright/test';
import { expect, openScreen, test } from './app';

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });

async function closeAlert(page: Page, words: string | RegExp, choice = 'OK') {
  const alert = page.getByRole('alertdialog').or(page.getByRole('dialog'));
  await expect(alert.getByText(words)).toBeVisible();
  await alert.getByRole('button', { name: choice, exact: true }).click();
}

test('a member posts a task once, another helps, and the coins change hands', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('post-community-task');
  await page.getByLabel('Task Title *').fill('Read my letter');
  await page.getByLabel('Description *').fill('One page, to a landlord.');
  await app.loseAnswer('*/community-tasks/create');
  // The answer gets lost, but the task is found.
  await button(page, 'Post Task').click();
  await closeAlert(page, 'Your task is now live for the community.');
  await page.getByRole('tab', { name: 'Posted' }).click();
  await expect(page.getByText('Read my letter')).toHaveCount(1);

  const helper = await app.phoneOf('friend');
  await openScreen(helper, 'community-tasks');
  await helper.getByText('Read my letter').click();
  await button(helper, 'Apply to Help').click();
  await helper.getByPlaceholder('Why are you a good fit? (optional)').fill('I write many.');
  await button(helper, 'Submit Application').click();
  await closeAlert(helper, 'Application submitted!');
  await expect(button(helper, 'Apply to Help')).toHaveCount(0);

  await app.local({ advanceMs: 90_000 });
  await page.getByText('Read my letter').click();
  await expect(page.getByText('I write many.')).toBeVisible();
  await button(page, 'Approve & Pay').click();
  await closeAlert(page, 'Release escrowed coins to the helper?', 'Approve');
  await closeAlert(page, 'Task completed! Coins released to helper.');
  await expect(page.getByText('Released to helper', { exact: true })).toBeVisible();
});

test('microtasks are opened once, and a proof waits for the client', async ({ app, page }) => {
  const taskId = 3006;
  await app.signIn();
  await app.show('l0-gate');
  await button(page, 'Unlock for 20 💎').click();
  await closeAlert(page, 'You can now access microtasks and start earning.');
  await app.show('task-detail', { taskId });
  // Unlocking has paid for this day.
  await button(page, 'Apply now').click();
  await closeAlert(page, 'Applied!');

  await app.show('my-tasks');
  await page.getByText('Check the opening hours of a shop').click();
  await page.getByPlaceholder('Paste your live post link').fill('https://photos.example.com/1');
  await button(page, 'Submit & get paid').click();
  await closeAlert(page, 'Your proof has been submitted.');
  await expect(page.getByText('Under review')).toBeVisible();
  await expect(page.getByLabel('CAP LEFT: $0.90')).toBeVisible();

  await app.show('my-activities');
  await page.getByText('Check the opening hours of a shop').click();
  await expect(page.getByText('Submitted', { exact: true })).toBeVisible();
  await expect(button(page, 'Approve')).toHaveCount(0);
});
