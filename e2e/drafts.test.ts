import type { Page } from '@playwright/test';
import { answerAlert, expect, onTop, press, test } from './app';

interface Form {
  key: string;
  params?: object;
  /** Leads to the form from the page on which it opens. */
  open?: string;
  field: string;
  /** Asks before it is left. */
  asks?: true;
}

const FORMS: Form[] = [
  { key: 'post-task', field: 'Task title' },
  { key: 'create-quiz', field: 'Quiz Title', asks: true },
  { key: 'ai-quiz', field: 'Topic', asks: true },
  { key: 'friend-quiz-create', field: 'QUIZ TITLE', asks: true },
  { key: 'submit-work', params: { taskId: 3002 }, field: 'Notes for the employer' },
  { key: 'submit-activity', params: { taskId: 3003 }, field: 'Proof URL' },
  { key: 'my-task-detail', params: { taskId: 3006 }, field: 'Link to your post' },
  { key: 'post-community-task', field: 'Description' },
  { key: 'new-discussion', field: 'Details' },
  { key: 'support-tickets', open: 'New Ticket', field: 'Description' },
  { key: 'merchant-apply', params: { step: 2 }, field: 'Business name' },
];

const fieldOf = (page: Page, { field }: Form) => onTop(page).getByLabel(field).first();

test('a half-written form is there until it is sent, however the member comes to it', async ({
  app,
  page,
}) => {
  const show = async (form: Form) => {
    await app.show(form.key, form.params);
    if (form.open) await press(page, form.open);
  };
  await app.signIn();
  await app.show('l0-gate');
  await press(page, 'Unlock for 20 💎');
  await answerAlert(page, 'You can now access microtasks and start earning.', 'OK');
  await app.show('task-detail', { taskId: 3006 });
  await press(page, 'Apply now');
  await answerAlert(page, 'Applied!', 'OK');
  await app.show('merchant-apply-intro');
  await press(page, 'Start application');
  for (const form of FORMS) {
    await show(form);
    await fieldOf(page, form).fill(`Habari ya ${form.key}`);
    await page.goBack();
    if (form.asks) await answerAlert(page, 'You can go on with it later.', 'Keep for later');
    await expect(fieldOf(page, form)).toHaveCount(0);
  }
  await page.reload();
  for (const form of FORMS) {
    await show(form);
    await expect(fieldOf(page, form), form.key).toHaveValue(`Habari ya ${form.key}`);
  }
});
