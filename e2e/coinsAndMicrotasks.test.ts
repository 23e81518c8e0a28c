import type { Page } from '@playwright/test';
import { answerAlert, expect, openScreen, press, test } from './app';

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });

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
  await press(page, 'Post Task');
  await answerAlert(page, 'Your task is now live for the community.', 'OK');
  await page.getByRole('tab', { name: 'Posted' }).click();
  await expect(page.getByText('Read my letter')).toHaveCount(1);

  const helper = await app.phoneOf('friend');
  await openScreen(helper, 'community-tasks');
  await helper.getByText('Read my letter').click();
  await press(helper, 'Apply to Help');
  await helper.getByPlaceholder('Why are you a good fit? (optional)').fill('I write many.');
  await press(helper, 'Submit Application');
  await answerAlert(helper, 'Application submitted!', 'OK');
  await expect(button(helper, 'Apply to Help')).toHaveCount(0);

  await app.local({ advanceMs: 90_000 });
  await page.getByText('Read my letter').click();
  await expect(page.getByText('I write many.')).toBeVisible();
  await press(page, 'Approve & Pay');
  await answerAlert(page, 'Release escrowed coins to the helper?', 'Approve');
  await answerAlert(page, 'Task completed! Coins released to helper.', 'OK');
  await expect(page.getByText('Released to helper', { exact: true })).toBeVisible();
});

test('microtasks are opened once, and a proof waits for the client', async ({ app, page }) => {
  const taskId = 3006;
  await app.signIn();
  await app.show('l0-gate');
  await press(page, 'Unlock for 20 💎');
  await answerAlert(page, 'You can now access microtasks and start earning.', 'OK');
  await app.show('task-detail', { taskId });
  // Unlocking has paid for this day.
  await press(page, 'Apply now');
  await answerAlert(page, 'Applied!', 'OK');

  await app.show('my-tasks');
  await page.getByText('Check the opening hours of a shop').click();
  await page.getByPlaceholder('Paste your live post link').fill('https://photos.example.com/1');
  await press(page, 'Submit & get paid');
  await answerAlert(page, 'Your proof has been submitted.', 'OK');
  await expect(page.getByText('Under review')).toBeVisible();
  await expect(page.getByLabel('CAP LEFT: $0.90')).toBeVisible();

  await app.show('my-activities');
  await page.getByText('Check the opening hours of a shop').click();
  await expect(page.getByText('Submitted', { exact: true })).toBeVisible();
  await expect(button(page, 'Approve')).toHaveCount(0);
});
