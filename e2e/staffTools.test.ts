/*
 * Tests two tools for staff: a runner that records test results with a screenshot, and a panel
 * that creates and drops agents. The first test checks the stored file on the server's disk, then
 * reopens the suite to find the result again. The second goes through an empty form, a lost reply,
 * a phone number that is taken, and a double click, each building on the agent left by the step
 * before.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { answerAlert, expect, pick, press, test } from './app';

test.beforeEach(({ app }) => app.local({ plain: true }));

/**
 * An exact name keeps 'Create' apart from '+ Create Agent'.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('shows the results of a tester when the suite is opened again', async ({
  app,
  page,
  local,
}) => {
  await app.signIn('staff');
  await app.show('qa-runner');
  const open = async () => {
    await page.getByText('Chat on a slow connection').click();
    await page.getByText('Sending').click();
  };
  await open();
  await press(page, '✗ Fail');
  await page.getByPlaceholder('Describe the bug...').fill('The second one came twice.');

  await pick(page, '📎 Attach Screenshot/File', 'local-server/pictures/chat-tilapia.jpg');
  await expect(button(page, '✅ chat-tilapia.jpg')).toBeVisible();
  await press(page, 'Save Result');
  await answerAlert(page, 'Result recorded.', 'OK');
  const { folder, state } = local.server.world;
  const [mark] = state.operator.marks;
  // Reads the first three bytes of the stored file as hex. ffd8ff is how a JPEG begins, so the
  // picture itself was saved and not just its name.
  expect(readFileSync(join(folder, mark?.file ?? '')).toString('hex', 0, 3)).toBe('ffd8ff');

  await press(page, 'Back to suites');
  await open();
  await expect(page.getByText('1✗ 1/3 ▲')).toBeVisible();
  await expect(page.getByPlaceholder('Describe the bug...')).toHaveValue(
    'The second one came twice.',
  );
});

test('lists a new agent if the reply was lost, and does not create it twice', async ({
  app,
  page,
}) => {
  await app.signIn('staff');
  await app.show('admin-panel');
  await press(page, 'Host Mobilization');
  await press(page, '+ Create Agent');
  await press(page, 'Create');
  await answerAlert(page, 'Name and phone are required', 'OK');
  const fill = async () => {
    await page.getByLabel('Full Name').fill('Faith Moraa');
    await page.getByLabel('Phone (07...)').fill('0722 000 111');
  };
  await fill();
  await app.loseReply('*/admin/agent/create');
  await press(page, 'Create');
  await expect(page.getByText(/^Agent created! Code: HOST-/)).toBeVisible();
  await app.reconnect();
  await expect(page.getByText('Faith Moraa')).toBeVisible();
  // The same details are sent again. The refusal proves that the first request was carried out
  // although its reply was lost.
  await fill();
  await press(page, 'Create');
  await expect(page.getByText('Another agent already has this phone number.')).toBeVisible();

  await press(page, 'Drop Agent Faith Moraa');
  await answerAlert(page, /no longer earn commissions/, 'Drop');
  await expect(button(page, 'Drop Agent Faith Moraa')).toHaveCount(0);
  // The form still holds the refused details, and dropping the agent has freed the phone number. A
  // second request from the double click would be refused for that number, so the test expects the
  // success text, an emptied form and no dialog.
  await button(page, 'Create').dblclick();
  await expect(page.getByText(/^Agent created! Code: HOST-/)).toBeVisible();
  await expect(page.getByLabel('Full Name')).toHaveValue('');
  await expect(page.getByRole('dialog')).toBeHidden();
});
