/*
 * Takes visitors through the ways into the app, by SMS, email, another service, an invite or a
 * gift link, and then through the first questions and a guest quiz. The helpers cover the steps
 * that tests repeat, and app.findLine supplies the codes and the temporary password from the
 * messages sent. Two kinds of failure are played: loseNext stops one request before it reaches the
 * server, while app.loseReply concerns the answer to a request. Rewards are checked in the
 * server's own state, through world, because the test can reach it directly.
 */
import type { Locator, Page } from '@playwright/test';
import { bucketBalance } from '@/local-server/areas/diamonds';
import { invitesOf } from '@/local-server/areas/referrals';
import { judgeRound, startPractice } from '@/local-server/areas/rounds/attempts';
import { expect, openPage, press, quiet, test } from './app';
import { sessionOf } from './page';

/**
 * The wording depends on the form: the SMS forms show this sentence, while email, password and the
 * other services show the one below.
 */
const UNREACHABLE = 'We could not reach the server. Check your connection and try again.';
const LOST = 'Connection lost. Check your internet and try again.';

test.beforeEach(({ app }) => app.local({ plain: true }));

const accountButton = (page: Page) => page.getByRole('button', { name: 'Your account' });
/**
 * Without exact, “Continue” would also match “Continue with Google”, since Playwright accepts part
 * of a name by default.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * The path lets a visitor arrive through an invite or a gift link; without one, the start page
 * opens.
 */
async function openAuth(page: Page, tab: 'Sign Up' | 'Log In', path = '/') {
  await openPage(page, path);
  await page.getByLabel('Join Brivano free').click();
  await page.getByRole('tab', { name: tab }).click();
}

/** Makes the next call of this path fail without a connection. */
const loseNext = (page: Page, path: string) =>
  page.route(`**${path}`, (route) => route.abort(), { times: 1 });

/** Taps twice quickly, and returns how many calls of this path were sent. */
async function tapTwice(page: Page, control: Locator, path: string): Promise<number> {
  let calls = 0;
  const count = (request: { url(): string }) => {
    // Compares the end of the address, so the host does not matter, but a call with a query string
    // would not be counted.
    if (request.url().endsWith(path)) calls += 1;
  };
  page.on('request', count);
  await control.dblclick();
  await quiet(page);
  // The listener stays on until quiet has finished, so a second call that leaves a little after
  // the taps is counted too.
  page.off('request', count);
  return calls;
}

/** Accepts the suggested username, and checks that the home page opens, even after a restart. */
async function acceptUsername(page: Page) {
  await expect(page.getByText('Choose your username')).toBeVisible();
  await press(page, 'Continue');
  await expect(accountButton(page)).toBeVisible();
  await openPage(page);
  await expect(accountButton(page)).toBeVisible();
}

test('signs a member up by SMS, and rewards the friend who sent the link once', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  const countRewards = async () => {
    await page.request.post('/api/guest/init', { data: {} });
    // An invite counts once it has a paidAt, so one that is merely recorded does not raise the
    // number.
    return invitesOf(world, 12).filter(({ paidAt }) => paidAt).length;
  };
  const before = await countRewards();

  await openAuth(page, 'Sign Up', '/?ref=KARIBU12');
  await page.getByLabel('Full name').fill('Zawadi Njoroge');
  await page.getByLabel('Phone number').fill('0799 123 456');
  await loseNext(page, '/api/otp/send');
  await press(page, 'Send me a code');
  await expect(page.getByText(UNREACHABLE)).toBeVisible();
  // The call before was stopped on its way, so this is the first to reach the server. Two quick
  // taps must still send one call, or the member would get two codes.
  expect(await tapTwice(page, button(page, 'Send me a code'), '/api/otp/send')).toBe(1);

  // The number was typed as 0799 123 456, and the message goes to +254799123456: the country code
  // replaces the leading zero.
  const [code = ''] = await app.findLine(/SMS to \+254799123456: .* (\d{6})/);
  const field = page.getByLabel('Verification code');
  const verify = button(page, 'Verify and create account');
  // Picks a wrong code that cannot be right by chance: if the real code is 123456, the other one
  // is typed.
  await field.fill(code === '123456' ? '654321' : '123456');
  await verify.click();
  await expect(page.getByText('That code was not right. Try again.')).toBeVisible();
  await field.fill(code);
  // The code is accepted, but the connection is lost before the member is loaded.
  await loseNext(page, '/web/session/get_session_info');
  await verify.click();
  await expect(page.getByText(UNREACHABLE)).toBeVisible();
  // If the phone ends the app now, the next visitor must not find the member's name.
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('Zawadi');
  // The same code has to work again, because the server accepted it before the connection was
  // lost. The double tap checks that a hurried retry does no harm.
  await verify.dblclick();
  await acceptUsername(page);
  // Joining alone pays nothing. The reward is due after the newcomer has played the round below.
  expect(await countRewards()).toBe(before);
  // New accounts are added at the end of the list, so the last one is the member who has just
  // joined.
  const newcomer = world.state.accounts.accounts.at(-1)?.id ?? 0;
  const round = startPractice(world, newcomer);
  // Answers each question asked with its right answer.
  judgeRound(world, round, new Map(round.asked.map(({ id, right }) => [id, right])));
  expect(await countRewards()).toBe(before + 1);

  // The session must be gone from both the storage and the cookies, so that the same person comes
  // back as a stranger with the same link.
  await page.evaluate(() => localStorage.clear());
  await page.context().clearCookies();
  await openAuth(page, 'Sign Up', '/?ref=KARIBU12');
  await page.getByLabel('Full name').fill('Zawadi Njoroge');
  await page.getByLabel('Phone number').fill('799123456');
  await press(page, 'Send me a code');
  // The pattern below also fits the first SMS, so the form must have reached the code field before
  // the message is read.
  await field.waitFor();
  const [newCode = ''] = await app.findLine(/SMS to \+254799123456: .* (\d{6})/);
  await field.fill(newCode);
  await verify.click();
  await expect(accountButton(page)).toBeVisible();
  // The number already has an account, so the link counts as used: no username is asked for, and
  // the sender's rewards stay at one more than before.
  expect(await countRewards()).toBe(before + 1);
});

test('gives Gold to a member who joins with a gift link and plays, and to the sender', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  const headers = { Authorization: `Bearer ${await sessionOf(page.request, 'friend')}` };
  const reply = await page.request.post('/gift/send', { headers, data: { params: { note: '' } } });
  const { url } = (await reply.json()).result;
  // Calls through page.request share their cookies with the page. Clearing them makes sure that
  // the gift is opened by a visitor and not by its sender.
  await page.context().clearCookies();
  const gold = (id: number) => bucketBalance(world, id, 'promo');
  const before = gold(12);

  // Keeps just the path of the link, so it opens on the server under test whatever host the link
  // names.
  await openAuth(page, 'Sign Up', new URL(url).pathname);
  await page.getByLabel('Full name').fill('Amani Otieno');
  await page.getByLabel('Phone number').fill('0799 123 457');
  await press(page, 'Send me a code');
  const field = page.getByLabel('Verification code');
  await field.waitFor();
  const [code = ''] = await app.findLine(/SMS to \+254799123457: .* (\d{6})/);
  await field.fill(code);
  await press(page, 'Verify and create account');
  await expect(page.getByText('Choose your username')).toBeVisible();
  await press(page, 'Continue');
  // The link continues where the member stopped.
  await expect(page.getByText('Your first finished quiz unlocks this gift')).toBeVisible();

  const newcomer = world.state.accounts.accounts.at(-1)?.id ?? 0;
  // Read after the sign-up, so Gold that came with the account itself is not mistaken for the
  // gift.
  const startGold = gold(newcomer);
  const round = startPractice(world, newcomer);
  // One answer is enough here, because the gift asks for a finished quiz and not for a good score.
  judgeRound(world, round, new Map([[1, 1]]));
  await openPage(page);
  // The gift, and the reward for a friend who plays.
  await expect.poll(() => gold(12)).toBeGreaterThanOrEqual(before + 100);
  expect(gold(newcomer)).toBeGreaterThanOrEqual(startGold + 100);
});

test('signs a member in by SMS', async ({ app, page }) => {
  await openAuth(page, 'Log In');
  await page.getByLabel('Phone number').fill('+254 799 000 000');
  await press(page, 'Send me a code');
  // A code is sent even to a number without an account. The member learns that there is none after
  // entering it.
  const [uselessCode = ''] = await app.findLine(/SMS to \+254799000000: .* (\d{6})/);
  await page.getByLabel('Verification code').fill(uselessCode);
  await press(page, 'Verify and log in');
  await expect(page.getByText(/no account with that number/)).toBeVisible();
  await openAuth(page, 'Log In');
  await page.getByLabel('Phone number').fill('0700 000 011');
  await press(page, 'Send me a code');
  const [code = ''] = await app.findLine(/SMS to \+254700000011: .* (\d{6})/);
  await page.getByLabel('Verification code').fill(code);
  await loseNext(page, '/api/otp/verify');
  await press(page, 'Verify and log in');
  await expect(page.getByText(UNREACHABLE)).toBeVisible();
  expect(await tapTwice(page, button(page, 'Verify and log in'), '/api/otp/verify')).toBe(1);
  await expect(accountButton(page)).toBeVisible();
  await openPage(page);
  await expect(accountButton(page)).toBeVisible();
});

test('signs a member up by email, even if the app is closed and a reply is lost', async ({
  app,
  page,
}) => {
  await openAuth(page, 'Sign Up');
  await press(page, 'Use email and password instead');
  await page.getByLabel('Your name').fill('Kevin Kiplagat');
  // The spaces and the capital letter are there on purpose: the message must go to the trimmed
  // address in lower case.
  await page.getByLabel('Email', { exact: true }).fill(' Kiplagat@example.com ');
  await page.getByLabel('Password', { exact: true }).fill('safari 2026');
  await loseNext(page, '/api/auth/email/send-code');
  await press(page, 'Send me a code');
  await expect(page.getByText(LOST)).toBeVisible();
  const send = button(page, 'Send me a code');
  expect(await tapTwice(page, send, '/api/auth/email/send-code')).toBe(1);
  const [code = ''] = await app.findLine(/Email to kiplagat@example.com: .* (\d{6})/);
  const check = async (typed: string) => {
    await page.getByLabel('Verification code').fill(typed);
    await press(page, 'Verify and create account');
  };
  await check(code === '123456' ? '654321' : '123456');
  await expect(page.getByText('That code was not right. Try again.')).toBeVisible();
  await app.loseReply('/api/auth/email/verify');
  await check(code);
  await expect(page.getByText(LOST)).toBeVisible();
  await app.reconnect();
  // Opening the page again stands for closing the app. The form must come back at the code field,
  // without asking for the address again.
  await openPage(page);
  await page.getByLabel('Join Brivano free').click();
  await check(code);
  // The password is not kept over the restart, so the same code is refused until it is typed
  // again.
  await expect(page.getByText('Choose a password of at least 8 characters.')).toBeVisible();
  await page.getByLabel('Password', { exact: true }).fill('safari 2026');
  await press(page, 'Verify and create account');
  await acceptUsername(page);
});

for (const [service, person] of [
  ['Google', 'Zawadi Njoroge'],
  ['Bazelo', 'Baraka Fresh Produce'],
] as const) {
  test(`signs a member in with ${service}`, async ({ page }) => {
    const exchange = `/api/auth/${service.toLowerCase()}-token`;
    const enter = async (choice: string) => {
      // Waiting for the popup has to start before the tap, or a popup that opens fast would be
      // missed. The same holds for its closing below.
      const [popup] = await Promise.all([
        page.waitForEvent('popup'),
        button(page, `Continue with ${service}`).dblclick(),
      ]);
      // The app and one popup make two pages; a double tap that opened two popups would make
      // three.
      expect(page.context().pages()).toHaveLength(2);
      await Promise.all([popup.waitForEvent('close'), popup.getByText(choice).click()]);
    };
    await openAuth(page, 'Log In');
    await enter('Cancel');
    await expect(button(page, 'Send me a code')).toBeEnabled();
    // The person has been chosen, but the call that exchanges the token fails. The member must be
    // able to go through the popup again.
    await loseNext(page, exchange);
    await enter(person);
    await expect(page.getByText(LOST)).toBeVisible();
    await enter(person);
    await acceptUsername(page);
  });
}

test('returns from another service to the app on a phone, and to no other app', async ({
  browser,
}) => {
  const userAgent = 'Mozilla/5.0 (Linux; Android 14) Chrome/140.0 Mobile';
  const phone = await (await browser.newContext({ userAgent })).newPage();
  // Returns as soon as the navigation is committed, without waiting for the page to load. The part
  // after # has to survive unchanged in the link, because it carries the token and the state.
  await phone.goto('/response#access_token=t&state=s', { waitUntil: 'commit' });
  // host includes the port, which the link needs to lead back to the same server.
  const { host } = new URL(phone.url());
  await expect(phone.getByText('Back to Brivano')).toHaveAttribute(
    'href',
    `intent://${host}/response#access_token=t&state=s#Intent;scheme=http;package=ke.brivano.app;end`,
  );
});

test('accepts a temporary password until a new one is set, on every phone', async ({
  app,
  page,
  browser,
}) => {
  const logIn = async (phone: Page, password: string) => {
    await openAuth(phone, 'Log In');
    await press(phone, 'Use email and password instead');
    await phone.getByLabel('Email', { exact: true }).fill('member@example.com');
    await phone.getByLabel('Password', { exact: true }).fill(password);
    await press(phone, 'Log in');
  };
  await logIn(page, 'forgotten');
  await expect(page.getByText('Wrong email address or password.')).toBeVisible();
  await press(page, 'Forgot your password?');
  await page.getByLabel('Phone number or email').fill('member@example.com');
  await press(page, 'Send reset');
  const [temporary = ''] = await app.findLine(/Email to member@example.com: .* password is (\S+)/);
  await press(page, 'Back to log in');
  await page.getByLabel('Password', { exact: true }).fill(temporary);
  await loseNext(page, '/api/mobile/auth/login');
  await press(page, 'Log in');
  await expect(page.getByText(LOST)).toBeVisible();
  const loginButton = button(page, 'Log in').first();
  expect(await tapTwice(page, loginButton, '/api/mobile/auth/login')).toBe(1);

  await expect(page.getByText('Set a new password')).toBeVisible();
  // Logging in with the temporary password is not enough: after a restart, the app must still ask
  // for a new one.
  await openPage(page);
  await page.getByLabel('Password', { exact: true }).fill('mpya 2027');
  await page.getByLabel('Confirm Password', { exact: true }).fill('mpya 2027');
  await loseNext(page, '/api/onboarding/set-credentials');
  await press(page, 'Continue');
  await expect(page.getByText(LOST)).toBeVisible();
  await press(page, 'Continue');
  await expect(page.getByText('Password Updated')).toBeVisible();
  await button(page, 'Continue').last().click();
  await expect(accountButton(page)).toBeVisible();

  // A new context shares no cookies or storage with the first, so it acts as a second phone.
  const otherPhone = await (await browser.newContext()).newPage();
  // Setting the new password must end the temporary one for the whole account, not just on the
  // phone where it was changed.
  await logIn(otherPhone, temporary);
  await expect(otherPhone.getByText('Wrong email address or password.')).toBeVisible();
  await otherPhone.getByLabel('Password', { exact: true }).fill('mpya 2027');
  await press(otherPhone, 'Log in');
  await expect(accountButton(otherPhone)).toBeVisible();
});

test('opens the home page after the questions about work', async ({ app, page }) => {
  await app.signIn();
  await app.show('onboarding-skill-level');
  await page.getByText('Semi-Skilled').click();
  await press(page, 'Continue');
  await page.getByText('Data Entry').click();
  await press(page, 'Continue');
  await page.getByText('Kisumu', { exact: true }).click();
  const [saveRequest] = await Promise.all([
    page.waitForRequest('**/api/profile/update'),
    button(page, 'Continue').click(),
  ]);
  // The exact comparison makes sure that this screen saves its own answer and does not send the
  // earlier ones along.
  expect(saveRequest.postDataJSON().params).toEqual({ city: 'Kisumu' });
  await expect(page.getByText('Where are you based?')).toBeHidden();
});

test('shows the answers and the name of a new member everywhere at once', async ({ app, page }) => {
  const next = () => press(page, 'Continue');
  await app.signIn('new');
  await acceptUsername(page);
  await app.show('onboarding-name');
  await page.getByLabel('First name').fill('Zawadi');
  await page.getByLabel('Last name').fill('Hassan');
  await next();
  await page.getByText('Female').click();
  await next();
  // This second tap passes a screen without answering it.
  await next();
  await page.getByText('Moi University').click();
  await next();
  await press(page, 'Skip for now');
  await press(page, 'Skip for now');
  await page.getByText('Mombasa', { exact: true }).click();
  await next();
  await expect(button(page, 'Location: Mombasa. Change it.')).toBeVisible();
  await expect(page.getByText('Hi Zawadi')).toBeVisible();
  await app.show('community-edit-profile');
  await expect(page.getByText('Female')).toBeVisible();
  await expect(page.getByText('Moi University')).toBeVisible();

  // Onboarding asked for two names, but the profile has one field. The greeting must follow at
  // once and use the first word of the new name.
  await page.getByLabel('Name', { exact: true }).fill('Amina Hassan');
  await press(page, 'Save profile');
  await expect(page.getByText('Hi Amina')).toBeVisible();
  await app.show('skill-passport');
  await expect(page.getByText('Amina Hassan')).toBeVisible();
});

test('shows the score of a guest quiz from the server', async ({ app, page }) => {
  await app.signIn();
  await app.show('guest-challenge');
  await press(page, 'Start Challenge');
  let score = 0;
  for (let questionNumber = 1; questionNumber <= 5; questionNumber += 1) {
    await expect(page.getByText(`Q ${questionNumber}/5`)).toBeVisible();
    await page.getByText('A', { exact: true }).click();
    const judgedAnswer = page.getByRole('button', { name: /, right answer$/ });
    // The right answer is marked after a wrong choice too, so it shows that judging is over. That
    // matters because count in the next line does not wait.
    await expect(judgedAnswer).toBeVisible();
    if ((await page.getByRole('button', { name: /, wrong answer$/ }).count()) === 0) score += 1;
  }
  // The test keeps its own score from the marks on the screen: with three questions free of a
  // wrong mark, the page must show 3/5.
  await expect(page.getByText(`${score}/5`)).toBeVisible();
});
