/*
 * Checks on a small phone that the part a member needs is in view without scrolling. Two tables
 * supply the cases, each with a name and a function that leads to the screen, and a loop turns
 * each row into a test. The first group plays ten questions and looks at the timer and the answers
 * before each choice. The second moves on from the end of a long text and expects the beginning of
 * the next. Those functions sign in themselves, because their accounts differ, while the question
 * test signs in before it opens anything.
 */
import type { Locator, Page } from '@playwright/test';
import type { World } from '@/local-server/kernel/world';
import { type App, agree, answerAlert, expect, onTop, press, SMALL_PHONE, test } from './app';
import { WANJIKU } from './deeds';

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
  ['a paid round', startRound],
  [
    'a paid round with pictures',
    async (app, page) => {
      // Lets the real server answer, then adds a picture to each question, which takes up height.
      // The route must exist before the round starts, because the questions come with that one
      // reply.
      await page.route('**/api/mobile/quiz/start', async (route) => {
        const response = await route.fetch();
        const reply = await response.json();
        for (const question of reply.result.questions) question.image_url = '/media/football.webp';
        // Keeps the status and headers of the real response and replaces only its body.
        await route.fulfill({ response, json: reply });
      });
      await startRound(app, page);
    },
  ],
];

/**
 * A function declaration can be used above its own line, as the table of questions does. A
 * constant would not have a value yet when that table is built.
 */
async function startRound(app: App, page: Page) {
  await app.show('quiz');
  await press(page, /^Sports, medium/);
  await press(page, /^Start round/);
  await answerAlert(page, /^Entry fee/, 'Pay & Play');
  await answerAlert(page, /deducted from wallet/, 'OK');
}

for (const [name, open] of QUESTIONS) {
  test(`shows the time and all answers of ${name} on a small phone`, async ({ app, page }) => {
    await app.signIn();
    // The time for a question never ends, so a slow machine can't miss one.
    await page.clock.setFixedTime(Date.now());
    await open(app, page);
    const screen = onTop(page);
    const timer = screen.getByRole('timer');
    const next = screen.getByRole('button', { name: 'Next', exact: true });
    // Some questions offer radio buttons and others plain buttons labelled "A. " to "D. ", so one
    // locator covers both forms.
    const answers = screen.getByRole('radio').or(screen.getByRole('button', { name: /^[A-D]\. / }));
    for (let questionNumber = 1; questionNumber <= 10; questionNumber += 1) {
      // The word boundary keeps question 1 from matching "Question 10". This wait also matters for
      // the next step, since all() doesn't wait for answers to appear.
      await expect(
        screen.getByText(new RegExp(`^(Question |Q)${questionNumber}\\b`)),
      ).toBeVisible();
      for (const part of [timer, ...(await answers.all())])
        await expect(part).toBeInViewport({ ratio: 1 });
      // The texts below the answers must not hide the time, or the next question.
      await screen.hover();
      // Tries to scroll far down. The timer must stay in view, whether the page scrolls below it
      // or not at all.
      await page.mouse.wheel(0, 1_000);
      await expect(timer).toBeInViewport({ ratio: 1 });
      // Only exams wait for the member before they open the next question.
      const hasNext = await next.isVisible();
      // Whether the answer is right doesn't matter here, as the test only needs to move on.
      await answers.last().click();
      if (hasNext) await next.click();
    }
  });
}

/** Opens the next text from the end of a long one, and returns its beginning. */
type OpenNext = (app: App, page: Page, world: World) => Promise<Locator>;

const NEXT_TEXTS: [name: string, open: OpenNext][] = [
  [
    'the changes to a listing',
    async (app, page) => {
      await app.signIn('merchant');
      await app.show('merchant-listing-edit', { itemId: 101 });
      // Eighty digits in each field make the review long, so the form is scrolled far from the top
      // when the review opens.
      for (const field of ['Product name', 'Description', 'Price (KSh)'])
        await onTop(page).getByLabel(field).fill('1'.repeat(80));
      await press(page, 'Review changes');
      return onTop(page).getByRole('heading', { name: 'Review changes' });
    },
  ],
  [
    'the next question of a replay',
    async (app, page, { state }) => {
      // Takes a finished round from the server's own state, since its number isn't fixed here. It
      // must belong to the member who signs in next.
      const round = state.rounds.attempts.find(({ userId }) => userId === WANJIKU);
      await app.signIn();
      await app.show('quiz-replay', { attemptId: round?.id });
      // Goes down to the last choice first. From the top, the test would pass even if the next
      // question kept the old scroll position.
      await onTop(page)
        .getByLabel(/^[A-Z]\. /)
        .last()
        .scrollIntoViewIfNeeded();
      await press(page, 'Next →');
      return onTop(page).getByRole('tablist');
    },
  ],
  [
    'the next journey of a tester',
    async (app, page) => {
      await app.signIn('staff');
      await app.show('qa-runner');
      await page.getByText('Orders and M-Pesa').click();
      await press(page, /^Paying/);
      // Opens the second journey while the first is open, whose steps take up space above it. The
      // heading of the new one must still end up in view.
      await press(page, /^At the counter/);
      return onTop(page).getByRole('button', { name: /^At the counter/ });
    },
  ],
];

for (const [name, open] of NEXT_TEXTS) {
  test(`shows the beginning of ${name} on a small phone`, async ({ app, page, local }) => {
    const beginning = await open(app, page, local.server.world);
    // The whole element has to be visible, so a heading cut off at the edge fails.
    await expect(beginning).toBeInViewport({ ratio: 1 });
  });
}
