/*
 * Checks that work between members is booked once even when replies get lost. One test posts a
 * community task, has a friend apply, and releases the coins. The other unlocks microtasks, sends
 * three proofs with the same link, and sends one of them again after the client has returned it.
 * In both, `app.loseReply` is called just before the press it should affect.
 */
import type { Page } from '@playwright/test';
import { answerAlert, expect, openScreen, pick, press, test } from './app';

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });

test.beforeEach(({ app }) => app.local({ plain: true }));

test('posts a task once, and pays the member who has helped', async ({ app, page }) => {
  await app.signIn();
  await app.show('post-community-task');
  await page.getByLabel('Task Title *').fill('Read my letter');
  await page.getByLabel('Description *').fill('One page, to a landlord.');
  await app.loseReply('*/community-tasks/create');
  // The reply is lost, but the app finds the task.
  await press(page, 'Post Task');
  await answerAlert(page, 'Your task is now live for the community.', 'OK');
  await page.getByRole('tab', { name: 'Posted' }).click();
  // A single match shows that the app recognised its own task and didn't post it a second time.
  await expect(page.getByText('Read my letter')).toHaveCount(1);

  const helper = await app.phoneOf('friend');
  await openScreen(helper, 'community-tasks');
  await helper.getByText('Read my letter').click();
  await press(helper, 'Apply to Help');
  await helper.getByPlaceholder('Why are you a good fit? (optional)').fill('I write many.');
  await press(helper, 'Submit Application');
  await answerAlert(helper, 'Application submitted!', 'OK');
  await expect(button(helper, 'Apply to Help')).toHaveCount(0);

  // The server's clock moves ahead by 90 seconds without the test having to wait.
  await app.local({ advanceMs: 90_000 });
  await page.getByText('Read my letter').click();
  await expect(page.getByText('I write many.')).toBeVisible();
  // The star stands for the id of the task, which the test doesn't know.
  await app.loseReply('/community-tasks/*/approve');
  await press(page, 'Approve & Pay');
  await answerAlert(page, 'Release escrowed coins to the helper?', 'Approve');
  await answerAlert(page, 'Task completed! Coins released to helper.', 'OK');
  await expect(page.getByText('Released to helper', { exact: true })).toBeVisible();
});

test('unlocks microtasks once, and sends each proof to the client, even if two have the same link', async ({
  app,
  page,
  local,
}) => {
  const taskId = 3006;
  await app.signIn();
  await app.show('l0-gate');
  await app.loseReply('/api/tasks/unlock');
  await press(page, 'Unlock for 20 💎');
  await answerAlert(page, 'You can now access microtasks and start earning.', 'OK');
  await app.show('task-detail', { taskId });
  await app.loseReply('/api/tasks/apply');
  await press(page, 'Apply now');
  await answerAlert(page, /Application fee: 2 Diamonds/, 'Pay 2 diamonds & Start Quiz');
  await answerAlert(page, 'Applied!', 'OK');

  await app.show('my-tasks');
  await page.getByText('Check the opening hours of a shop').click();
  // The same link is sent three times on purpose. After each round the number of proofs must have
  // grown by exactly one: equal links are not taken for a repeated call, and the lost reply in the
  // third round doesn't add a fourth proof.
  for (const proofCount of [1, 2, 3]) {
    await page.getByPlaceholder('Paste your live post link').fill('https://photos.example.com/all');
    if (proofCount === 3) await app.loseReply('/api/tasks/submit-activity');
    await press(page, 'Submit & get paid');
    await answerAlert(page, 'Your proof has been submitted.', 'OK');
    await expect(page.getByText('Under review')).toHaveCount(proofCount);
  }
  await expect(page.getByLabel('CAP LEFT: $0.70')).toBeVisible();

  const client = await app.phoneOf('employer');
  await openScreen(client, 'review-submissions');
  // The client sees several proofs with the same button, so one has to be picked; the other two
  // stay as they are.
  await button(client, 'Ask for changes').last().click();
  await client.getByLabel(/^Note to/).fill('It is dark');
  await press(client, 'Send back');
  await answerAlert(client, /sent back for changes/, 'OK');

  await app.show('my-activities');
  await app.show('my-task-detail', { taskId });
  await expect(page.getByText(/It is dark/)).toBeVisible();
  // Only the proof that is sent again gets a picture, which makes it recognisable in the final
  // check.
  await pick(page, 'Tap to attach', 'local-server/pictures/chat-ridge.jpg');
  await app.loseReply('/api/tasks/submit-activity');
  await press(page, 'Send again');
  await answerAlert(page, 'Your proof has been submitted.', 'OK');
  // The button to attach a file is back, so the picture that was just sent is no longer attached
  // to the form.
  await expect(button(page, 'Tap to attach')).toBeVisible();
  const proofs = local.server.world.state.tasks.activities.filter((one) => one.taskId === taskId);
  // There are still three proofs, so the corrected one took the place of the returned one instead
  // of becoming a fourth. Sorting makes the check independent of their order in the state, with
  // `false` before `true`.
  expect(proofs.map(({ state, file }) => [state, file !== '']).sort()).toEqual([
    ['submitted', false],
    ['submitted', false],
    ['submitted', true],
  ]);
});
