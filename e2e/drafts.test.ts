/*
 * Checks what happens to text in forms when the member leaves the page, reloads it or loses the
 * connection. The forms fall into two groups: those in `FORMS` keep their text until it is sent,
 * and those in the table of the second test only keep it through a reload. Each test types a text,
 * interrupts the member and opens the form again to compare the field. The last tests cover two
 * open tabs and the answers of a paid assessment, which have to survive as well.
 */
import type { Page } from '@playwright/test';
import { answerAlert, expect, onTop, openPage, openScreen, press, quiet, test } from './app';
import { answerAll } from './assessment';
import { VISITS } from './visits';

/**
 * Describes a form that keeps its draft. The test fills `field` with `text` and later expects the
 * same text there, so `send` only adds the other fields.
 */
interface Form {
  key: string;
  params?: object;
  /** The button that opens the form on its page. */
  open?: string;
  field: string;
  text: string;
  /** The form asks before the member leaves it. */
  asks?: true;
  /** Fills in what is missing, and sends the form. */
  send: (page: Page) => Promise<void>;
}

/**
 * By default, Playwright also finds labels that merely contain the text. With `exact`, “Title”
 * can’t match “Quiz Title”.
 */
const fill = (page: Page, label: string, text: string) =>
  onTop(page).getByLabel(label, { exact: true }).fill(text);

/**
 * Two forms below belong to the same task 3006. One of them adds “/1” to this link, so a draft
 * that turned up in the wrong form would be noticed.
 */
const LINK = 'https://drive.example.com/juma';

/**
 * The order matters: the test walks through this list twice, and the forms share one member and
 * one world, where the earlier ones have already been sent.
 */
const FORMS: Form[] = [
  {
    key: 'post-task',
    field: 'Task title',
    text: 'Label 200 photos of fruit',
    async send(page) {
      await fill(page, 'Description', 'Write what is on each photo: one word a picture.');
      await press(page, 'Continue');
      await press(page, /^Microtask/);
      await fill(page, 'Pay per completion ($)', '0.10');
      await fill(page, 'Number of workers needed', '1');
      await onTop(page).getByRole('tab', { name: 'Data Entry' }).click();
      await press(page, 'Continue');
      await press(page, 'Review & Confirm');
      await press(page, /^Fund & Post Task/);
      await answerAlert(page, /has been posted with/, 'View My Postings');
    },
  },
  {
    key: 'create-quiz',
    field: 'Quiz Title',
    text: 'Lakes of Kenya',
    asks: true,
    async send(page) {
      await fill(page, 'Description', 'Three of them');
      // Only the title is part of the draft check. The questions are filled in just before
      // sending, with the first two options of each.
      for (const number of [1, 2, 3]) {
        await fill(page, `Question ${number}`, `Which lake is number ${number}?`);
        await fill(page, `Option A of question ${number}`, 'Naivasha');
        await fill(page, `Option B of question ${number}`, 'Nakuru');
      }
      await press(page, 'Submit Quiz for Review');
      await answerAlert(page, /review/, 'OK');
    },
  },
  {
    key: 'ai-quiz',
    field: 'Topic',
    text: 'The lakes of Kenya and their birds',
    asks: true,
    async send(page) {
      await press(page, /^🤖 Generate/);
      await press(page, /^Save Quiz/);
      await answerAlert(page, /review/, 'OK');
    },
  },
  {
    key: 'friend-quiz-create',
    field: 'QUIZ TITLE',
    text: 'Who is Wanjiku?',
    asks: true,
    async send(page) {
      await press(page, 'EPL Football Quiz');
      await press(page, 'Publish & Get Share Link');
    },
  },
  {
    key: 'submit-work',
    params: { taskId: 3002, participantId: 3902 },
    field: 'Deliverable link',
    text: LINK,
    async send(page) {
      await press(page, 'Submit for review');
      await answerAlert(page, /submitted for review/, 'OK');
    },
  },
  {
    key: 'submit-activity',
    params: { taskId: 3006 },
    field: 'Proof URL',
    text: `${LINK}/1`,
    send: (page) => press(page, 'Submit Proof'),
  },
  {
    key: 'my-task-detail',
    params: { taskId: 3006 },
    field: 'Link to your post',
    text: LINK,
    async send(page) {
      await press(page, 'Submit & get paid');
      await answerAlert(page, 'Your proof has been submitted.', 'OK');
    },
  },
  {
    key: 'post-community-task',
    field: 'Task Title *',
    text: 'Read my letter',
    async send(page) {
      await fill(page, 'Description *', 'One page, to a landlord.');
      await press(page, 'Post Task');
      await answerAlert(page, /now live/, 'OK');
    },
  },
  {
    key: 'new-discussion',
    field: 'Title',
    text: 'Which pool should I try first?',
    async send(page) {
      await fill(page, 'Details', 'I have one dollar and an hour.');
      await press(page, 'Post discussion');
      await answerAlert(page, 'Your discussion has been created.', 'OK');
    },
  },
  {
    key: 'discussion-thread',
    params: { threadId: 9861 },
    field: 'Your reply',
    text: 'Start with the free one.',
    send: (page) => press(page, 'Post reply'),
  },
  {
    key: 'support-tickets',
    open: 'New Ticket',
    field: 'Title',
    text: 'My coins are gone',
    async send(page) {
      await fill(page, 'Description', 'Since last night.');
      await press(page, 'Submit Ticket');
      await answerAlert(page, 'Your ticket has been created.', 'OK');
    },
  },
  {
    key: 'merchant-apply',
    params: { step: 2 },
    field: 'Business name *',
    text: 'Duka la Juma',
    // Here, saving counts as sending: the application is not finished, but the draft in the
    // browser is no longer needed.
    send: (page) => press(page, 'Save and exit'),
  },
];

test('keeps an unfinished form until it is sent, however the member opens it', async ({
  app,
  page,
}) => {
  const show = async (form: Form) => {
    // Opens the form from scratch each time, with its button if it has one. The field is returned
    // as a locator, so it can also be used to check that the form is gone.
    await app.show(form.key, form.params);
    if (form.open) await press(page, form.open);
    return onTop(page).getByLabel(form.field, { exact: true });
  };
  await app.signIn();
  // The next steps prepare what some forms depend on: access to microtasks, an application for
  // task 3006 and a started merchant application.
  await app.show('l0-gate');
  await press(page, 'Unlock for 20 💎');
  await answerAlert(page, 'You can now access microtasks and start earning.', 'OK');
  await app.show('task-detail', { taskId: 3006 });
  await press(page, 'Apply now');
  await answerAlert(page, 'Applied!', 'OK');
  await app.show('merchant-apply-intro');
  await press(page, 'Start application');
  // All forms are filled before any is sent, so the drafts have to exist side by side without
  // replacing each other.
  for (const form of FORMS) {
    const field = await show(form);
    await field.fill(form.text);
    await page.goBack();
    if (form.asks)
      await answerAlert(page, 'You can also keep them and finish later.', 'Keep for later');
    // Waits until the form has closed, so that the next one isn’t opened while this one is still
    // leaving.
    await expect(field).toHaveCount(0);
  }
  await quiet(page);
  await page.reload();
  for (const form of FORMS) {
    // A step with the key of the form shows in the report which form has failed.
    await test.step(form.key, async () => {
      // Compares before sending, since `send` needs the restored text to complete the form.
      await expect(await show(form)).toHaveValue(form.text);
      await form.send(page);
      // An alert opens the next page when it has faded out.
      await expect(page.getByRole('dialog')).toHaveCount(0);
      await quiet(page);
    });
  }
  // Every sent form must have removed its own entry. An empty object is expected, not a missing
  // item, so the store itself stays.
  expect(await page.evaluate(() => localStorage.getItem('v1.forms'))).toBe('{}');
});

// These forms protect their text from a reload only. Leaving the page gives it up, after a
// question in those marked with `asks`.
for (const { account, key, open, field, asks } of [
  { key: 'community-mission-create', field: 'Why this mission exists', asks: true },
  { key: 'community-edit-profile', field: 'Bio', asks: true },
  { key: 'social-profile', field: 'TikTok', asks: true },
  { key: 'community-new-group', field: 'Group name' },
  { key: 'support-tickets', open: /^Top-up not in my wallet/, field: 'Your reply' },
  { account: 'merchant', key: 'merchant-listing-new', field: 'Description', asks: true },
  { account: 'merchant', key: 'merchant-listing-edit', field: 'Description', asks: true },
  { account: 'merchant', key: 'merchant-store-details', field: 'About your business', asks: true },
  { account: 'staff', key: 'admin-listing-new', field: 'Description', asks: true },
]) {
  test(`keeps the text in ${key} after a restart, but not after the page was left`, async ({
    app,
    page,
  }) => {
    const show = async () => {
      await app.show(key, VISITS[key]);
      if (open) await press(page, open);
      return onTop(page).getByLabel(field, { exact: true });
    };
    await app.signIn(account);
    const firstField = await show();
    // Some of these fields may already have a text, so the last check compares with this value and
    // not with an empty field.
    const before = await firstField.inputValue();
    await firstField.fill('Since last night.');
    await quiet(page);
    await page.reload();
    const restoredField = await show();
    await expect(restoredField).toHaveValue('Since last night.');
    await page.goBack();
    // Discarding is the opposite of “Keep for later” in the first test: afterwards, the text must
    // be gone for good.
    if (asks) await answerAlert(page, 'What you entered will be lost.', 'Discard');
    await expect(restoredField).toHaveCount(0);
    // Reloads on another page, so that the form starts anew and can only show what was stored.
    await app.show('settings');
    await page.reload();
    await expect(await show()).toHaveValue(before);
  });
}

test('keeps the notes about finished work while the member copies its link from another app', async ({
  app,
  page,
}) => {
  const show = async () => {
    await app.show('task-marketplace');
    await page.getByRole('tab', { name: 'My tasks' }).click();
    await press(page, 'Submit work');
    // The field lies behind a tab and a button, so after the reload the test has to take the whole
    // way again.
    return page.getByLabel('Notes for the client (optional)');
  };
  await app.signIn();
  await (await show()).fill('Lines 20 to 30 are new.');
  await quiet(page);
  // Reloads with the notes still open and not sent, as when a phone has closed the browser in the
  // background.
  await page.reload();
  await expect(await show()).toHaveValue('Lines 20 to 30 are new.');
});

test('clears a form in all tabs after it was sent in one', async ({ app, page, context }) => {
  await app.signIn();
  await app.show('new-discussion');
  await fill(page, 'Title', 'Which pool should I try first?');
  await fill(page, 'Details', 'I have one dollar and an hour.');
  // The tabs share the storage of their context. That is why the second one starts with the draft
  // of the first.
  const otherTab = await context.newPage();
  await openPage(otherTab);
  await openScreen(otherTab, 'new-discussion');
  const title = onTop(otherTab).getByLabel('Title', { exact: true });
  await expect(title).toHaveValue('Which pool should I try first?');
  await press(page, 'Post discussion');
  await answerAlert(page, 'Your discussion has been created.', 'OK');
  // A browser without a window has no event for a change of tabs.
  await otherTab.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  // The tab was not reloaded. It must notice by itself that the draft was sent, or the member
  // could post the same text twice.
  await expect(title).toHaveValue('');
});

for (const plain of [false, true]) {
  const replies = plain ? 'only the agreed replies' : 'all replies';
  test(`keeps forty answers of a paid assessment after a lost connection and a restart: ${replies}`, async ({
    app,
    page,
  }) => {
    // The pages for the purchase and for the test get the same values, so both are about one
    // badge.
    const badge = { badgeId: 4, badgeName: 'Phone Smart' };
    await app.local({ plain });
    // The fake clock has to be in place before the page starts the timers that it should control.
    await page.clock.install();
    await app.signIn();
    await app.show('badge-purchase', badge);
    await press(page, /^Pay 50 Coins/);
    await answerAlert(page, /You can now take the Phone Smart assessment/, 'Start Assessment');
    await press(page, 'Begin Assessment');
    // The fault starts after the payment and the beginning of the assessment, so only the sending
    // of the answers fails.
    await app.local({ faults: [{ path: '/api/assessment/submit', drop: true }] });
    await answerAll(page, 'Tech');
    await expect(onTop(page).getByText('We don’t have your result yet')).toBeVisible();

    await app.reconnect();
    // The reload removes what the page had in memory. “Send again” can then only work with answers
    // that were kept elsewhere.
    await page.reload();
    await app.show('badge-test', badge);
    await press(page, 'Send again');
    // All forty are right, so a single answer lost on the way would change this result.
    await expect(onTop(page).getByText('40/40 correct')).toBeVisible();
    await app.show('badges');
    await app.show('badge-test', badge);
    // Once the result is there, the kept answers must be gone: the page offers a new start instead
    // of sending them again.
    await expect(onTop(page).getByText('Begin Assessment')).toBeVisible();
  });
}
