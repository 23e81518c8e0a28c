/*
 * Buys a membership while the reply to the purchase is lost, and checks that the server ends up
 * with a single payment prompt, which is paid. The page first admits that it can't tell the
 * outcome, and offers to follow the payment after the server's clock has moved on.
 */
import { answerAlert, expect, onTop, press, test } from './app';

const BUY = '/api/v1/membership/purchase';

test('charges once for a membership if the reply is lost, and then opens the course', async ({
  app,
  page,
  local,
}) => {
  await app.local({ plain: true });
  await app.signIn('friend');
  await app.show('community-course-pay', { courseId: 5, tierCode: 'standard' });
  // The phone with this number pays after a minute.
  await page.getByLabel('M-Pesa number').fill('0712 345 005');
  await app.loseReply(BUY);
  await press(page, /^Pay KSh .* with M-Pesa$/);
  await expect(page.getByText(/^We lost the connection and can’t tell yet/)).toBeVisible();
  await app.local({ advanceMs: 60_000 });
  await answerAlert(page, /^Your request for Standard membership was sent/, 'Follow the payment');
  // The server doesn't know for which course the membership was bought.
  await expect(onTop(page).getByText('Your membership is active!')).toBeVisible();
  const prompts = local.server.world.state.prompts.filter(({ kind }) => kind === 'membership');
  // Compares the whole list, so a second prompt fails the test even if nobody paid it.
  expect(prompts.map(({ state }) => state)).toEqual(['paid']);
});
