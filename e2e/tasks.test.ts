/*
 * Plays the life of one paid task in a browser, then two narrower cases: a failed quiz and a very
 * long list. The first test is a single story. Its steps share the member's page, the client's
 * page and the activity id read from the server, so they cannot be reordered or run alone. Many
 * steps set app.loseReply ahead of an action, then compare the outcome with what a single action
 * should have caused. Balances and the list of activities are read from the server through ask,
 * not from the screen.
 */
import type { Page } from '@playwright/test';
import { questionsFor } from '@/local-server/areas/tasks/questions';
import { answerAlert, expect, openScreen, pick, press, test } from './app';

const RECEIPTS = { id: 3046, name: 'Enter 200 receipts into a sheet' };
const LINK = 'https://drive.example.com/receipts';
const PNG = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

/**
 * Playwright ignores exact when the name is a pattern, so a regular expression has to bring its
 * own anchors.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });

/** Answers the ten questions correctly. */
async function passQuiz(page: Page) {
  // The right answer is the first in the server's list, so its text is taken from there. Its
  // letter on the screen is not known here, which is why passQuiz finds the button by text.
  const rightAnswers = new Map(
    questionsFor('Data Entry').map(({ text: words, answers: [right] }) => [words, right]),
  );
  for (let questionNumber = 1; questionNumber <= 10; questionNumber += 1) {
    // Waiting for the counter keeps the next line from reading the heading of the question before.
    await expect(page.getByText(`Q${questionNumber}/10 ·`)).toBeVisible();
    const words = await page.getByRole('heading', { level: 2 }).innerText();
    // For a question that is not in the map, this looks for the literal answer “?”, so it cannot
    // silently pick another one.
    await press(page, new RegExp(`^[A-E]\\. ${escaped(rightAnswers.get(words) ?? '?')}$`));
  }
}

/**
 * Puts a backslash before each character that has a meaning in patterns: “$12.40” becomes
 * “\$12\.40”, which matches just that text.
 */
const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Sends calls to the server as the page's member, without the app. */
const ask = (page: Page, path: string, params: object) =>
  page.evaluate(
    async ([url, body]) => {
      // This function runs inside the browser. It can use the page's storage but no variable of
      // the test, so the path and the params are handed over as arguments.
      const token = localStorage.getItem('secure.plendo_access_token');
      const reply = await fetch(url as string, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` },
        body: JSON.stringify({ params: body }),
      });
      return (await reply.json()).result;
    },
    [path, params] as const,
  );

test.beforeEach(({ app }) => app.local({ plain: true }));

test('lets members find a task, apply for it, submit the work, and get paid', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('community-find-work');
  const search = page.getByPlaceholder('Search tasks');
  await search.fill('receipts');
  await search.press('Enter');
  await search.fill('not searched yet');
  await expect(page.getByText(/matching “receipts”$/)).toBeVisible();
  await page.getByText(RECEIPTS.name).click();

  const diamonds = async () => (await ask(page, '/api/coin/wallet', {})).balance_earned;
  await test.step('names the fee before it is charged, even after a lost reply', async () => {
    await app.loseReply('/api/tasks/apply');
    await press(page, 'Apply — 20 diamonds');
    await answerAlert(page, /Application fee: 20 Diamonds/, 'Pay 20 diamonds & Start Quiz');
    await answerAlert(page, /We lost the connection/, 'OK');
    expect(await diamonds()).toBe(304 - 20);
    await app.reconnect();
    await press(page, 'Apply — 20 diamonds');
    // Pressing the button again must charge nothing by itself. The balance stays at 284 until the
    // member confirms the warning below.
    expect(await diamonds()).toBe(304 - 20);
    await answerAlert(page, /You may have paid already/, 'Pay 20 diamonds & Start Quiz');
  });

  await test.step('accepts a member who has passed the quiz, even if the reply is lost', async () => {
    await app.loseReply('/api/tasks/quiz-complete');
    await passQuiz(page);
    await expect(page.getByText("You're in!")).toBeVisible();
    // Both confirmed fees count: 304 − 20 − 20 = 264. The lost reply to the quiz must not add
    // another.
    expect(await diamonds()).toBe(304 - 40);
  });

  await test.step('keeps the checklist when the page is left', async () => {
    await press(page, 'View My Tasks');
    await page.getByText(RECEIPTS.name).click();
    await expect(page.getByText('0 of 4 done')).toBeVisible();
    await page.getByRole('checkbox').first().click();
    await page.getByPlaceholder('Add a to-do...').fill('Ask about the blurred ones');
    await press(page, 'Add to-do');
    await expect(page.getByText('4 checklist items still open.')).toBeVisible();
    // One of four items is ticked and a fifth is added, so 1 of 5 is done and 4 are open. A reload
    // drops what the page holds in memory, so the count below has to come from saved data.
    await page.reload();
    await openScreen(page, 'task-room', { taskId: RECEIPTS.id });
    await expect(page.getByText('1 of 5 done')).toBeVisible();
    await press(page, /^Message /);
    await expect(page.getByText('Send a message to start the conversation')).toBeVisible();
    await page.goBack();
  });

  await test.step('submits the work once, with its screenshot', async () => {
    await press(page, `Submit deliverable for ${RECEIPTS.name}`);
    await page.getByLabel('Deliverable link').fill('my drive');
    await press(page, 'Submit for review');
    await answerAlert(page, /could not be validated/, 'OK');
    await page.getByLabel('Deliverable link').fill(LINK);
    await pick(page, 'Tap to attach a screenshot', {
      name: 'sheet.png',
      mimeType: 'image/png',
      buffer: PNG,
    });
    await expect(button(page, 'Remove the attached screenshot')).toBeVisible();
    await app.loseReply('/api/tasks/submit-work');
    await press(page, 'Submit for review');
    await answerAlert(page, /submitted for review/, 'OK');
    await expect(page.getByText('Track every opportunity')).toBeVisible();
  });

  const { activities } = await ask(page, '/api/tasks/activities', { state: 'pending' });
  const ownActivities = activities.filter(
    (one: { task_id: number }) => one.task_id === RECEIPTS.id,
  );
  // The reply to the submission was lost, so work that was sent twice would show up here as a
  // second activity.
  expect(ownActivities).toHaveLength(1);
  const [{ id }] = ownActivities;

  const client = await app.phoneOf('employer');
  await openScreen(client, 'activity-detail', { activityId: id });
  await expect(client.getByText(LINK)).toBeVisible();
  await expect(client.getByText('View screenshot ↗')).toBeVisible();

  await test.step('lets the member submit the work again after the client has asked for changes', async () => {
    await client.getByLabel('Note to the worker').fill('Row 9 is blurred');
    await app.loseReply('/api/tasks/activity/revision');
    await press(client, 'Revise');
    await answerAlert(client, /sent back for changes/, 'OK');
    await app.show('my-tasks');
    await press(page, /^Changes asked for[\s\S]*Enter 200 receipts[\s\S]*Due in /);
    await expect(page.getByText(/Row 9 is blurred/).first()).toBeVisible();
    await page.getByPlaceholder('Paste your live post link').fill(LINK);
    await app.loseReply('/api/tasks/submit-activity');
    await press(page, 'Submit & get paid');
    await answerAlert(page, 'Your proof has been submitted.', 'OK');
    await expect(page.getByText('Under review')).toHaveCount(1);
  });

  await test.step('lets only the client approve the work, and pays once', async () => {
    const params = { activity_id: id };
    const wallet = async () => (await ask(page, '/api/wallet/balance', {})).wallets.task_wallet;
    const before = await wallet();
    // ask uses the member's own token, so the server itself has to refuse, whatever buttons the
    // app shows.
    expect(await ask(page, '/api/tasks/activity/approve', params)).toMatchObject({
      success: false,
    });
    expect(await wallet()).toBe(before);
    await openScreen(client, 'review-submissions');
    const work = client.getByTestId('screen');
    await app.loseReply('/api/tasks/activity/approve');
    await work.getByRole('button', { name: 'Approve & pay' }).last().click();
    await answerAlert(client, /Pay \$12\.40 to/, 'Approve & pay');
    await answerAlert(client, /submission was approved/, 'OK');
    // A second payment would make the difference 24.8. The comparison allows for the small
    // rounding errors of decimal fractions.
    expect(await wallet()).toBeCloseTo(before + 12.4, 5);
  });

  await app.show('my-tasks');
  await expect(button(page, /^Paid[\s\S]*Enter 200 receipts/)).toBeVisible();
});

test('says that the quiz was failed, and shows the remaining diamonds', async ({ app, page }) => {
  await app.local({
    faults: [
      {
        path: '/api/tasks/quiz-complete',
        result: { success: true, passed: false, score: 2, total: 10 },
      },
    ],
  });
  await app.signIn();
  await app.show('task-detail', { taskId: RECEIPTS.id });
  await expect(page.getByText('You have 304')).toBeVisible();
  await press(page, 'Apply now');
  await answerAlert(page, /Application fee/, 'Pay 20 diamonds & Start Quiz');
  // The time for one question runs out. The others are answered at once.
  await expect(page.getByText('Q2/10 ·')).toBeVisible();
  // Starts at 2 because question 1 was left to run out. Any answer will do, since the result set
  // above fixes the score at 2 of 10.
  for (let questionNumber = 2; questionNumber <= 10; questionNumber += 1) {
    await expect(page.getByText(`Q${questionNumber}/10 ·`)).toBeVisible();
    await press(page, /^A\. /);
  }
  await answerAlert(page, 'Scored 2/10. Need 60%.', 'OK');
  await expect(page.getByText('You have 284')).toBeVisible();
});

test('renders only the visible ones of 2,000 open tasks', async ({ app, page }) => {
  const tasks = Array.from({ length: 2_000 }, (_, index) => ({
    id: index + 1,
    name: `Task ${index + 1}`,
    reward_usd: 5 + (index % 40),
  }));
  await app.local({
    faults: [{ path: '/api/tasks/list', result: { success: true, tasks, total: 2_000 } }],
  });
  await app.signIn();
  await app.show('community-find-work');
  const rows = page.getByText(/^Task \d+$/);
  await expect(rows.first()).toBeVisible();
  // The wheel acts on what lies under the pointer, so the pointer has to be over the list first.
  await rows.first().hover();
  for (let turn = 0; turn < 10; turn += 1) await page.mouse.wheel(0, 2_000);
  await expect(rows.first()).not.toBeInViewport();
  // This counts the rows that exist in the page, including those outside the view, so a list that
  // builds all 2,000 fails.
  expect(await rows.count()).toBeLessThan(100);
});
