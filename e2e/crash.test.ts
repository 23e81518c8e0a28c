import { balance } from '../local-server/areas/money';
import { answerAlert, expect, hearReplies, loseReplies, onTop, press, test } from './app';

const WANJIKU = 11;

test('a run whose every reply is lost once costs one stake and pays once', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  const cash = () =>
    balance(world, `cash deposit ${WANJIKU}`) + balance(world, `cash pool ${WANJIKU}`);
  const answer = async () => {
    const { asked, place } = world.state.crash.at(-1) ?? { asked: [], place: 0 };
    const { text = '', answers = [], right = 0 } = asked[place - 1] ?? {};
    await expect(onTop(page).getByRole('heading', { name: text })).toBeVisible();
    const letter = String.fromCharCode(64 + right);
    await onTop(page)
      .getByRole('radio', { name: `${letter}. ${answers[right - 1]}` })
      .click();
  };
  await app.signIn();
  const before = cash();
  await app.show('crash');

  await loseReplies(page, '**/api/crash/start');
  await press(page, /^Stake \$0\.50/);
  await answerAlert(page, /See whether it was done/, 'OK');
  await hearReplies(page);
  await press(page, /^Stake \$0\.50/);
  await answerAlert(page, /See whether it was done/, 'Go on anyway');

  await loseReplies(page, '**/api/crash/answer');
  await answer();
  await answerAlert(page, /Connection lost/, 'OK');
  await hearReplies(page);
  await answer();

  await loseReplies(page, '**/api/crash/push');
  await press(page, /Push for 0\.42x/);
  await answerAlert(page, /Push again/, 'OK');
  await hearReplies(page);
  await press(page, /Push for 0\.42x/);
  await answer();

  await loseReplies(page, '**/api/crash/cashout');
  await press(page, /Bank \$0\.21/);
  await answerAlert(page, /See whether it was done/, 'OK');
  await hearReplies(page);
  await press(page, /Bank \$0\.21/);
  await answerAlert(page, /See whether it was done/, 'Go on anyway');
  await expect(onTop(page).getByText('BANKED!')).toBeVisible();
  expect(cash()).toBe(before - 50 + 21);
});
