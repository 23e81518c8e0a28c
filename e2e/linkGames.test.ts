/*
 * Lets one member create games and a friend open them on a second phone, and compares the screens
 * with the local server's state. The first test covers a quiz, a dare, an anonymous message and a
 * poll, and the second a quiz with a stake. Links are built from the token or id of the newest
 * record, so a game has to be created before the friend's page opens. `loseReply` comes right
 * before the press whose reply should get lost.
 */
import { addCash, potOf } from '@/local-server/areas/wallet';
import { answerAlert, expect, onTop, openPage, openScreen, press, test } from './app';

test('opens games for friends with their links, and sends the answers to the member', async ({
  app,
  page,
  local,
}) => {
  const { state } = local.server.world;
  await app.local({ plain: true });
  await app.signIn();
  const friend = await app.phoneOf('friend');

  await app.show('friend-quiz-create');
  await press(page, 'EPL Football Quiz');
  await app.loseReply('/api/friend-quiz/save');
  await press(page, 'Publish & Get Share Link');
  await expect(onTop(page).getByText('Quiz published! Share the link with friends.')).toBeVisible();
  // Filters by title instead of taking the last quiz, so a duplicate created after the lost reply
  // would show up as a second match.
  const quizzes = state.friendQuizzes.filter(({ title }) => title === 'EPL Football Quiz');
  expect(quizzes).toHaveLength(1);
  await openPage(friend, `/friend-quiz/${quizzes[0]?.token}`);
  await press(friend, 'Start Quiz');
  for (const answer of ['Alan Shearer', 'Arsenal', 'Everton']) {
    await onTop(friend).getByRole('radio', { name: answer }).click();
  }
  // Two of the three answers count as right, and 2 / 3 is 66.7%, shown as 67%.
  await expect(onTop(friend).getByText('2 / 3 (67%)')).toBeVisible();
  await app.show('friend-quiz-mine');
  await press(page, 'Results');
  await expect(onTop(page).getByText('Brian Otieno')).toBeVisible();

  await app.show('dares');
  await press(page, /^Send Dare: Tell me the last lie/);
  await page.getByPlaceholder('Their name...').fill('Brian');
  // Taken before the press, so that exactly one more dare is accepted, even though the reply to
  // the first request is lost.
  const dareCount = state.dares.length;
  await app.loseReply('/api/dares/send');
  await press(page, 'Send via WhatsApp');
  await answerAlert(page, 'Copied', 'OK');
  expect(state.dares).toHaveLength(dareCount + 1);
  await openPage(friend, `/dare/${state.dares.at(-1)?.token}`);
  await onTop(friend).getByPlaceholder('Enter your name...').fill('Bro');
  await app.loseReply('/api/dares/respond');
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
  // Starts waiting before the press, as a fast response could otherwise arrive unnoticed.
  const inbox = page.waitForResponse('**/api/spills/*/inbox');
  await press(page, /^Roast me, I can take it, /);
  await expect(onTop(page).getByText('You sing too much')).toBeVisible();
  // Looks at the response itself, because the sender's name could be in the data without appearing
  // on the screen.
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
  const pollCount = state.polls.length;
  await app.loseReply('/api/polls/create');
  await press(page, 'Create & Share');
  await answerAlert(page, 'Share it with friends?', 'Later');
  expect(state.polls).toHaveLength(pollCount + 1);
  await openPage(friend, `/poll/${state.polls.at(-1)?.id}`);
  await press(friend, 'Boda');
  // The friend's vote is the first, so Boda has 1 of 1. Once the member has chosen Bus, it has 1
  // of 2, or 50%.
  await expect(onTop(friend).getByText('Boda — 100%')).toBeVisible();
  await openScreen(page, 'spills');
  await openScreen(page, 'polls');
  await press(page, 'Bus');
  await expect(onTop(page).getByText('Boda — 50%')).toBeVisible();
});

test('asks before a challenge for money, and charges each player once if replies are lost', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  const [MEMBER, FRIEND] = [11, 12];
  for (const id of [MEMBER, FRIEND]) addCash(world, id, 'deposit', 500, 'Top-up');
  const deposits = () => [MEMBER, FRIEND].map((id) => potOf(world, id, 'deposit'));
  // Read after the top-up, so the checks below compare with whatever the pots really hold.
  const [hers = 0, his = 0] = deposits();
  // Replaces the whole list, so this is the one follow in the state when the challenge is sent.
  world.state.people.follows = [{ by: MEMBER, who: FRIEND }];
  await app.local({ plain: true });
  await app.signIn();
  const friend = await app.phoneOf('friend');

  await app.show('social');
  await onTop(page).getByRole('tab', { name: 'Friend quizzes' }).click();
  await press(page, /^stake: Free/);
  // A press moves on to the next stake: from free to $0.50, and from there to $1.00. That is the
  // 100 taken from each pot below.
  await press(page, /^stake: \$0\.50/);
  await app.loseReply('/api/friend-quiz/save');
  await press(page, 'Send challenge');
  await expect(onTop(page).getByRole('button', { name: 'Challenge sent' })).toBeVisible();
  // Sending charges the member alone. The friend's pot stays the same until he agrees to play.
  expect(deposits()).toEqual([hers - 100, his]);

  await openPage(friend, `/friend-quiz/${world.state.friendQuizzes.at(-1)?.token}`);
  await press(friend, 'Start Quiz');
  await answerAlert(friend, 'Play for $1.00?', 'Play');
  await app.loseReply('/friend-quiz/*/submit');
  for (let questionNumber = 1; questionNumber <= 10; questionNumber += 1) {
    // Waits for the new number, so that a click can't land on the answers to the question before.
    await expect(onTop(friend).getByText(`${questionNumber} / 10`)).toBeVisible();
    await onTop(friend).getByRole('radio').first().click();
  }
  // The first answer may be right or wrong, so any score out of 10 will do.
  await expect(onTop(friend).getByText(/^\d+ \/ 10 \(\d+%\)$/)).toBeVisible();
  expect(deposits()).toEqual([hers - 100, his - 100]);
  expect(world.state.friendQuizzes.at(-1)?.plays).toHaveLength(1);
});
