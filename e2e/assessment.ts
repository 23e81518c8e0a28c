import type { Page } from '@playwright/test';
import { bankOf } from '../local-server/areas/badges/bank';
import { expect, onTop } from './app';

const QUESTIONS = 40;

/** Gives the right answers to the assessment of a badge; the page's clock is the journey's. */
export async function answerAll(page: Page, category: string): Promise<void> {
  const right = new Map(bankOf(category).map(({ text, answers }) => [text, answers[0] ?? '']));
  for (let place = 1; place <= QUESTIONS; place += 1) {
    await expect(onTop(page).getByText(`Q ${place}/${QUESTIONS}`)).toBeVisible();
    const question = await onTop(page).getByRole('heading', { level: 1 }).innerText();
    await onTop(page)
      .getByRole('radio', { name: right.get(question) })
      .click();
    await page.clock.runFor(800);
  }
}
