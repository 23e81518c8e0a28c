/*
 * Drives the earning screens in a browser and checks the money against `world`, the state of the
 * local server that the test reads directly. Members act through the app, while staff decisions go
 * to the server over HTTP through `decideClaim`, so one page can play both sides. Pots are read
 * before and after a step, because only the difference shows what that step paid.
 */
import type { Page } from '@playwright/test';
import { potOf } from '@/local-server/areas/wallet';
import { addChat } from '@/local-server/testChat';
import { answerAlert, expect, onTop, pick, press, test } from './app';
import { sessionOf } from './page';

const MEMBER = 11;
const FRIEND = 12;
const POST = 'https://www.tiktok.com/@brivano/video/7399';
const SCREENSHOT = 'local-server/pictures/chat-ridge.jpg';

/** Decides as staff on a claim that is waiting. */
async function decideClaim(page: Page, kind: string, id: number, action: string, reason?: string) {
  // The staff session goes only into the header of this request, so the member's screens can stay
  // open between two decisions.
  const reply = await page.request.post('/api/v1/admin/community/review/action', {
    headers: { Authorization: `Bearer ${await sessionOf(page.request, 'staff')}` },
    data: { params: { kind, id, action, reason } },
  });
  // Playwright does not throw on an HTTP error status, so without this check a refused decision
  // would show up only later, as a wrong amount.
  expect((await reply.json()).result).toMatchObject({ success: true });
}

test.beforeEach(({ app }) => app.local({ plain: true }));

test('refuses a post and a video with a reason, and pays once after they were sent again', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  const screen = onTop(page);
  await app.signIn('friend');

  async function sendPost() {
    await app.show('community-home');
    await app.show('community-engagement');
    // The link is typed with spaces around it, but the filter below compares with the bare `POST`.
    // A claim is found only if the spaces were removed on the way.
    await screen.getByLabel('Post link').fill(` ${POST} `);
    await pick(page, 'Add screenshot', SCREENSHOT);
    await expect(screen.getByLabel('Your screenshot')).toBeVisible();
    await press(page, 'Send for review');
    await answerAlert(page, 'We will check it and pay KSh 20 if it is approved.', 'OK');
    // The emptied field shows that the app is done with the submission. Claims read earlier might
    // not contain the new one.
    await expect(screen.getByLabel('Post link')).toHaveValue('');
    const claims = world.state.earn.claims.filter(({ postUrl }) => postUrl === POST);
    // The cast only informs the type checker. With no claim at all, `first` would be undefined and
    // reading its id would throw.
    return claims as [(typeof claims)[0], ...typeof claims];
  }
  // Has to be set before the form is sent. Exactly one claim may exist afterwards, so a repeated
  // call must not add a second.
  await app.loseReply('/api/v1/community/earn/engagement/submit');
  const [first, ...more] = await sendPost();
  expect(more).toEqual([]);
  await decideClaim(page, 'engagement', first.id, 'reject', 'The comment can’t be seen.');
  // The refused claim stays in the list, so the new one is expected at index 1.
  const [, second] = await sendPost();
  await expect(screen.getByText('Not approved · The comment can’t be seen.')).toBeVisible();
  const cash = potOf(world, FRIEND, 'deposit');
  await decideClaim(page, 'engagement', second?.id ?? 0, 'approve');
  expect(potOf(world, FRIEND, 'deposit')).toBeGreaterThan(cash);

  // A function, not a constant: the id is read again for each decision, since another entry may be
  // first after the video was sent again.
  const video = () => world.state.earn.videos[0]?.id ?? 0;
  await decideClaim(page, 'video', video(), 'reverse', 'The hashtag is missing.');
  // Read after the reversal, so the later comparison shows that sending the video again pays
  // nothing before staff approve it.
  const earnedAmount = potOf(world, FRIEND, 'creator');
  await app.show('community-creator-submit');
  await expect(screen.getByText('The hashtag is missing.')).toBeVisible();
  await press(page, 'Submit again');
  await press(page, 'Send for review');
  await answerAlert(page, 'Your video must meet all four to be paid.', 'OK');
  for (const rule of await screen.getByRole('checkbox').all()) await rule.click();
  await press(page, 'Send for review');
  await answerAlert(page, 'We will check it within 72 hours.', 'OK');
  await expect(screen.getByText('Waiting for review')).toBeVisible();
  expect(potOf(world, FRIEND, 'creator')).toBe(earnedAmount);
  await decideClaim(page, 'video', video(), 'approve');

  await app.show('community-earn');
  await press(page, 'Reward history');
  await expect(screen.getByText('Engagement Bonus')).toHaveCount(2);
  await expect(screen.getByText('Video: Nairobi in a minute')).toBeVisible();
});

test('counts a friend who joined with the link for the chat bonus, and pays it once', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  const screen = onTop(page);
  await app.signIn();
  await app.show('community-chat-bonus');
  const link = await screen.getByText(/\?ref=/).textContent();

  const phone = '+254799555444';
  const ask = (path: string, params: object) => page.request.post(path, { data: { params } });
  await ask('/api/otp/send', { phone });
  const [code] = await app.findLine(/SMS to \+254799555444: .* (\d{6})/);
  // The code comes from the link on the screen, so the test also proves that the link a member
  // shares carries a usable one.
  const referral_code = new URL(link ?? '').searchParams.get('ref');
  await ask('/api/otp/verify', {
    phone,
    code,
    create_account: true,
    name: 'Zawadi',
    referral_code,
  });
  const friends = world.state.earn.invites.filter(({ by }) => by === MEMBER);
  // A negative slice takes the end of the list, where the friend who has just joined is expected,
  // and gives each of these chats the same amount.
  for (const { userId } of friends.slice(-3)) addChat(world, MEMBER, userId, 5);

  await app.show('community-earn');
  await press(page, 'Claim');
  await expect(screen.getByLabel('Zawadi, counts')).toBeVisible();
  const before = potOf(world, MEMBER, 'deposit');
  await app.loseReply('/api/v1/community/chat-bonus/claim');
  await press(page, 'Claim $5');
  await expect(screen.getByText('KSh 650 was added to your wallet.')).toBeVisible();
  await expect(screen.getByRole('button', { name: 'Claim $5' })).toBeHidden();
  // The pot is in US cents: $5 is 500, shown as KSh 650 at 130 shillings to the dollar. A claim
  // paid twice after the lost reply would add 1000.
  expect(potOf(world, MEMBER, 'deposit')).toBe(before + 500);
});
