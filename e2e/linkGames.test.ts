import { answerAlert, expect, onTop, openPage, openScreen, press, test } from './app';

test('what a member makes for friends opens by its link, is answered there, and comes back', async ({
  app,
  page,
  local,
}) => {
  const { state } = local.server.world;
  await app.signIn();
  const friend = await app.phoneOf('friend');

  await app.show('friend-quiz-create');
  await press(page, 'EPL Football Quiz');
  await app.loseAnswer('/api/friend-quiz/save');
  await press(page, 'Publish & Get Share Link');
  await expect(onTop(page).getByText('Quiz published! Share the link with friends.')).toBeVisible();
  const quizzes = state.friendQuizzes.filter(({ title }) => title === 'EPL Football Quiz');
  expect(quizzes).toHaveLength(1);
  await openPage(friend, `/friend-quiz/${quizzes[0]?.token}`);
  await press(friend, 'Start Quiz');
  for (const answer of ['Alan Shearer', 'Arsenal', 'Everton']) {
    await onTop(friend).getByRole('radio', { name: answer }).click();
  }
  await expect(onTop(friend).getByText('2 / 3 (67%)')).toBeVisible();
  await app.show('friend-quiz-mine');
  await press(page, 'Results');
  await expect(onTop(page).getByText('Brian Otieno')).toBeVisible();

  await app.show('dares');
  await press(page, /^Send Dare: Tell me the last lie/);
  await page.getByPlaceholder('Their name...').fill('Brian');
  await press(page, 'Send via WhatsApp');
  await answerAlert(page, 'Copied', 'OK');
  await openPage(friend, `/dare/${state.dares.at(-1)?.token}`);
  await onTop(friend).getByPlaceholder('Enter your name...').fill('Bro');
  await press(friend, 'Accept Dare');
  await expect(onTop(friend).getByText('Dare Accepted!')).toBeVisible();
  await app.show('my-dares');
  await expect(onTop(page).getByText('Bro accepted this dare!')).toBeVisible();

  await app.show('spills');
  await onTop(page).getByRole('tab', { name: 'Roast' }).click();
  await press(page, 'Create & Share');
  await answerAlert(page, 'Copied', 'OK');
  await openPage(friend, `/spill/${state.spills.at(-1)?.token}`);
  await onTop(friend).getByPlaceholder('Type your anonymous message...').fill('You sing too much');
  await press(friend, 'Send Anonymously');
  await expect(onTop(friend).getByText('Message sent!')).toBeVisible();
  const inbox = page.waitForResponse('**/api/spills/*/inbox');
  await press(page, /^Roast me, I can take it, /);
  await expect(onTop(page).getByText('You sing too much')).toBeVisible();
  expect(await (await inbox).text()).not.toMatch(/otieno|friend@/i);

  await app.show('polls');
  await press(page, '+ Create');
  for (const [label, text] of [
    ['Your question', 'Bus or boda?'],
    ['Option A', 'Bus'],
    ['Option B', 'Boda'],
  ] as const) {
    await onTop(page).getByLabel(label).fill(text);
  }
  await press(page, 'Create & Share');
  await answerAlert(page, 'Share it with friends?', 'Later');
  await openPage(friend, `/poll/${state.polls.at(-1)?.id}`);
  await press(friend, 'Boda');
  await expect(onTop(friend).getByText('Boda — 100%')).toBeVisible();
  await openScreen(page, 'spills');
  await openScreen(page, 'polls');
  await press(page, 'Bus');
  await expect(onTop(page).getByText('Boda — 50%')).toBeVisible();
});
