import type { Page } from '@playwright/test';
import { bankOf } from '../local-server/areas/badges/bank';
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

for (const plain of [false, true]) {
  const server = plain ? 'the agreed replies alone' : 'all replies';
  test(`forty answers of a paid assessment outlive a dead line and the app: ${server}`, async ({
    app,
    page,
  }) => {
    const badge = { badgeId: 4, badgeName: 'Phone Smart' };
    await app.local({ plain });
    await page.clock.install();
    await app.signIn();
    await app.show('badge-purchase', badge);
    await press(page, /^Pay 50 Coins/);
    await answerAlert(page, /You can now take the Phone Smart assessment/, 'Start Assessment');
    await press(page, 'Begin Assessment');
    const right = new Map(bankOf('Tech').map(({ text, answers }) => [text, answers[0] ?? '']));
    await app.local({ faults: [{ path: '/api/assessment/submit', drop: true }] });
    for (let place = 1; place <= 40; place += 1) {
      await expect(onTop(page).getByText(`Q ${place}/40`)).toBeVisible();
      const question = await onTop(page).getByRole('heading', { level: 1 }).innerText();
      await onTop(page)
        .getByRole('radio', { name: right.get(question) })
        .click();
      await page.clock.runFor(800);
    }
    await expect(onTop(page).getByText('Your answers were not sent')).toBeVisible();

    await app.mendLine();
    await page.reload();
    await app.show('badge-test', badge);
    await press(page, 'Send again');
    await expect(onTop(page).getByText('40/40 correct')).toBeVisible();
    await app.show('badges');
    await app.show('badge-test', badge);
    await expect(onTop(page).getByText('Begin Assessment')).toBeVisible();
  });
}
