/*
 * Plays one live show on three phones at once: two members answer while a host moves it along. The
 * members can join and answer only after the host has gone live, so the steps on the phones have
 * to alternate. The expected answers come from the same show in the local server's state.
 */
import type { Page } from '@playwright/test';
import type { Show } from '@/local-server/areas/liveShows/show';
import { answerAlert, expect, onTop, openScreen, press, SMALL_PHONE, test } from './app';

const SHOW = 8_951;
/** Too long for a small phone to show it with its answers below the rest of the page. */
const LONG_QUESTION =
  'Which of these rivers begins on Mount Kenya, and flows into the Indian Ocean near Kipini?';

test.use({ viewport: SMALL_PHONE });

test('lets two members play a live show with a host, each on their own phone', async ({
  app,
  page,
  local,
}) => {
  const show = local.server.world.state.liveShows.find(({ id }) => id === SHOW) as Show;
  // Changes the show inside the server's state, before a phone opens it. Index 1 is the second
  // question, which the host sees as "Q2/10".
  Object.assign(show.asked[1] ?? {}, { text: LONG_QUESTION });
  await app.signIn();
  const friend = await app.phoneOf('friend');
  const host = await app.phoneOf('staff');
  await app.show('live-quiz');
  await press(page, new RegExp(show.name));
  await openScreen(friend, 'live-quiz-room', { quizId: SHOW });
  for (const phone of [page, friend]) {
    await expect(onTop(phone).getByText('Starting Soon')).toBeVisible();
  }
  await openScreen(host, 'live-quiz-host', { quizId: SHOW });
  await press(host, '▶ Go Live');
  await expect(onTop(host).getByText('Q1/10')).toBeVisible();

  const answer = async (phone: Page, index: number, isRight: boolean) => {
    const { text, answers, right } = show.asked[index] as Show['asked'][0];
    await expect(onTop(phone).getByRole('heading', { name: text })).toBeVisible();
    // `right` counts from 1. With 4 answers and `right` 2, the right one is at index 1 and the
    // wrong choice at 2. With `right` 4, the remainder is 0, so the wrong choice is the first
    // answer and stays inside the list.
    const choice = answers[isRight ? right - 1 : right % answers.length] ?? '';
    await onTop(phone).getByRole('radio', { name: choice }).first().click();
    await expect(onTop(phone).getByText(isRight ? 'Correct! +10 pts' : 'Wrong!')).toBeVisible();
  };
  for (const phone of [page, friend]) {
    await onTop(phone).getByRole('button', { name: 'Join Quiz to Answer' }).click();
    await expect(onTop(phone).getByText('YOUR SCORE')).toBeVisible();
  }
  await answer(page, 0, true);
  await answer(friend, 0, false);
  const ranking = onTop(page).getByRole('heading', { name: 'Leaderboard' });
  // Moves the member away from the question, so the check below passes only if the next one is
  // brought back into view.
  await ranking.evaluate((heading) => heading.scrollIntoView());
  await app.local({ advanceMs: 5_000 });
  await press(host, 'Next Question →');
  await expect(onTop(host).getByText('Q2/10')).toBeVisible();
  await answer(friend, 1, true);
  await expect(onTop(page).getByRole('heading', { name: LONG_QUESTION })).toBeInViewport();
  // The last answer has to fit completely, which is hard on a small phone with a question this
  // long.
  await expect(onTop(page).getByRole('radio').last()).toBeInViewport({ ratio: 1 });

  await press(host, 'End Quiz');
  await answerAlert(host, 'End Quiz?', 'End Quiz');
  await expect(onTop(host).getByText('Final Results')).toBeVisible();
  for (const phone of [page, friend]) {
    await expect(onTop(phone).getByText('Quiz Ended')).toBeVisible();
  }
});
