/*
 * Passes a 40-question assessment by looking up each question on the screen in the server's own
 * question bank, so the questions may come in any order.
 */
import type { Page } from '@playwright/test';
import { questionsIn } from '@/local-server/areas/badges/bank';
import { expect, onTop } from './app';

const QUESTION_COUNT = 40;

/**
 * Answers all questions of a badge's assessment correctly. The test must have installed the page's
 * clock.
 */
export async function answerAll(page: Page, category: string): Promise<void> {
  // The bank lists the right answer first. The screen may order them differently, as the button is
  // found by its text.
  const rightAnswers = new Map(
    questionsIn(category).map(({ text, answers }) => [text, answers[0] ?? '']),
  );
  for (let questionNumber = 1; questionNumber <= QUESTION_COUNT; questionNumber += 1) {
    await expect(onTop(page).getByText(`Q ${questionNumber}/${QUESTION_COUNT}`)).toBeVisible();
    const question = await onTop(page).getByRole('heading', { level: 1 }).innerText();
    await onTop(page)
      .getByRole('radio', { name: rightAnswers.get(question) })
      .click();
    await page.clock.runFor(800);
  }
}
