/*
 * Plays the stake, push and bank game on a small phone while the replies to its calls get lost one
 * after another. The test reads the right answers and the member's cash straight from the world of
 * the local server, and presses buttons on the page like a member would. After a lost reply it
 * closes the alert, reconnects and presses again, then compares the cash with the amount at the
 * start. The steps build on each other: the sums at the end include the stakes of the earlier
 * games.
 */
import { balance } from '@/local-server/areas/money';
import { answerAlert, expect, onTop, press, SMALL_PHONE, test } from './app';

const WANJIKU = 11;

test.use({ viewport: SMALL_PHONE });

test('asks before a second stake and loses no winnings if each reply is lost once', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  // Adds both accounts of the member, because stakes and winnings need not move through the same
  // one. The amounts are in cents: a stake of $0.50 changes the sum by 50.
  const cash = () =>
    balance(world, `cash deposit ${WANJIKU}`) + balance(world, `cash pool ${WANJIKU}`);
  const loseReply = (step: string) => app.loseReply(`/api/crash/${step}`);
  const currentQuestion = () => {
    // Takes the newest game. `place` counts from 1, so the question at place 1 is `asked[0]`.
    // Without a game or a question, the defaults below remain, and callers still get an object.
    const { asked, place } = world.state.crash.at(-1) ?? { asked: [], place: 0 };
    return { text: '', answers: [], right: 0, ...asked[place - 1] };
  };
  const answer = async () => {
    // On a busy machine, the server may still be at the last question.
    const isShown = () =>
      onTop(page).getByRole('heading', { name: currentQuestion().text }).count();
    await expect.poll(isShown).toBe(1);
    const { answers, right } = currentQuestion();
    // `right` also counts from 1: 1 gives character 65, which is “A”, and 2 gives “B”.
    const letter = String.fromCharCode(64 + right);
    await onTop(page)
      .getByRole('radio', { name: `${letter}. ${answers[right - 1]}` })
      .click();
  };
  await app.local({ plain: true });
  await app.signIn();
  const before = cash();
  await app.show('crash');

  await loseReply('start');
  await press(page, /^Stake \$0\.50/);
  await answerAlert(page, /may pay a second stake/, 'OK');
  await app.reconnect();
  await press(page, /^Stake \$0\.50/);
  // The lost call has taken one stake. The second press must not take another until the member has
  // agreed in the alert.
  expect(cash()).toBe(before - 50);
  await answerAlert(page, /may pay a second stake/, 'Go on anyway');

  await loseReply('answer');
  await answer();
  await expect(onTop(page).getByText('Connection lost')).toBeVisible();
  await app.reconnect();
  // The lost reply contained the next question, so the page suggests to bank the winnings.
  await press(page, /^💰 Bank/);
  await expect(page.getByText('BANKED!')).toBeVisible();
  // Two stakes of 50 cents were paid, and the second game returned 15 cents.
  expect(cash()).toBe(before - 100 + 15);

  await press(page, 'Play Again');
  await press(page, /^Stake \$0\.50/);
  await answer();
  await expect(page.getByRole('button', { name: /Push for/ })).toBeInViewport({ ratio: 1 });
  // Members who have scrolled down must also see the next question at once.
  await page.mouse.move(180, 320);
  // The wheel acts on what is under the pointer, so the mouse has to move there first.
  await page.mouse.wheel(0, 300);
  await press(page, /Push for 0\.42x/);
  await expect(onTop(page).getByRole('heading', { name: currentQuestion().text })).toBeInViewport();
  await answer();

  await loseReply('push');
  await press(page, /Push for 0\.54x/);
  await answerAlert(page, /Push again/, 'OK');
  await app.reconnect();
  // The repeated push must offer the same 0.54x and lead to the third question, not skip one.
  await press(page, /Push for 0\.54x/);
  // The member leaves the game, and comes back in time.
  await app.show('community-notifications');
  await page.goBack();
  await answer();

  await expect(onTop(page).getByText('Q3 answered correctly')).toBeVisible();
  await app.show('community-notifications');
  await page.goBack();
  await loseReply('cashout');
  await press(page, /Bank \$0\.27/);
  await answerAlert(page, /may already be in Pool Winnings/, 'OK');
  await app.reconnect();
  await press(page, /Bank \$0\.27/);
  await answerAlert(page, /This game is over\. Your money may already be in/, 'OK');
  // The third stake makes 150. At 0.54x, a stake of 50 cents returns 27, which must arrive once
  // although the member pressed the button twice.
  expect(cash()).toBe(before - 150 + 15 + 27);
});
