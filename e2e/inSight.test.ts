import type { Page } from '@playwright/test';
import { type App, agree, answerAlert, expect, onTop, press, SMALL_PHONE, test } from './app';

test.use({ viewport: SMALL_PHONE });

const QUESTIONS: [name: string, open: (app: App, page: Page) => Promise<void>][] = [
  [
    'an exam',
    async (app, page) => {
      await app.show('community-exam-intro', { certificationId: 5 });
      await press(page, /^Start (exam|retake)/);
      await agree(page, 'Start');
    },
  ],
  [
    'the quiz before a paid task',
    async (app, page) => {
      await app.show('task-detail', { taskId: 3046 });
      await press(page, 'Apply — 20 diamonds');
      await answerAlert(page, /Application fee: 20 Diamonds/, 'Pay 20 diamonds & Start Quiz');
    },
  ],
  [
    'a paid round',
    async (app, page) => {
      await app.show('quiz');
      await press(page, /^Sports, medium/);
      await press(page, /^Start round/);
      await answerAlert(page, /^Entry fee/, 'Pay & Play');
      await answerAlert(page, /deducted from wallet/, 'OK');
    },
  ],
];

for (const [name, open] of QUESTIONS) {
  test(`shows the time and all answers of ${name} on a small phone`, async ({ app, page }) => {
    await app.signIn();
    await open(app, page);
    const answers = onTop(page)
      .getByRole('radio')
      .or(onTop(page).getByRole('button', { name: /^[A-D]\. / }));
    const timer = onTop(page).getByRole('timer');
    const firstQuestion = await onTop(page).getByRole('heading').last().innerText();
    const expectInSight = async () => {
      await expect(answers).not.toHaveCount(0);
      for (const part of [timer, ...(await answers.all())])
        await expect(part).toBeInViewport({ ratio: 1 });
    };
    await expectInSight();

    await answers.last().click();
    // The verdict and the other texts are below the answers.
    await onTop(page).hover();
    await page.mouse.wheel(0, 1_000);
    await expect(timer).toBeInViewport({ ratio: 1 });
    const next = onTop(page).getByRole('button', { name: 'Next', exact: true });
    if (await next.isVisible()) await next.click();
    await expect(onTop(page).getByText(firstQuestion, { exact: true })).toHaveCount(0);
    await expectInSight();
  });
}
