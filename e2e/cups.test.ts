/*
 * Creates cups through the form and checks that they show up in the hub, can be left again and
 * cost their fee once. One test stays with a free cup and the history of the browser; the other
 * compares the deposits of the member on the server after each paid cup. That second test runs its
 * cups on one world, so each expected balance includes the fees before it.
 */
import { balance } from '@/local-server/areas/money';
import { addCash } from '@/local-server/areas/wallet';
import {
  agree,
  answerAlert,
  expect,
  holdBack,
  onTop,
  openPage,
  openScreen,
  press,
  test,
} from './app';

const WANJIKU = 11;

test('shows a new cup with its bracket in the hub, where members can leave it', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('tournament');
  await expect(onTop(page).getByText('Neighbours’ League')).toBeVisible();
  await press(page, 'Create cup');
  await onTop(page).getByPlaceholder('e.g. Weekend Quiz Championship').fill('Cup of our street');
  await press(page, 'Create Tournament');
  await answerAlert(page, 'Tournament Created!', 'OK');
  await press(page, /^Cup of our street/);
  await press(page, 'Leave Tournament');
  await answerAlert(page, 'Leave Tournament', 'Unregister');
  await answerAlert(page, 'Unregistered', 'OK');
  await expect(onTop(page).getByText('Neighbours’ League')).toBeVisible();
  await expect(onTop(page).getByText('Cup of our street')).toHaveCount(0);
  // Until the alert has faded out, the back button would close it instead of the page.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // Going back skips the form.
  await page.goBack();
  // Neither the hub nor the form may be on top now: creating and leaving the cup must not have
  // left extra pages in the history.
  await expect(onTop(page).getByText('Neighbours’ League')).toHaveCount(0);
  await expect(onTop(page).getByText('Tournament Name')).toHaveCount(0);
});

test('charges once for a cup if another tab creates it too before the reply, or if the reply is lost', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  // Amounts are in cents, so this adds $200, enough for the fees of $50 below.
  addCash(world, WANJIKU, 'deposit', 20_000, 'Top-up');
  const deposits = () => balance(world, `cash deposit ${WANJIKU}`);
  const before = deposits();
  await app.signIn();
  // A page of the same browser context shares cookies and storage with the first, so the member is
  // signed in there too.
  const otherTab = await page.context().newPage();
  await openPage(otherTab);
  const tabs = [page, otherTab];
  for (const tab of tabs) {
    await openScreen(tab, 'create-tournament', { fee: 50 });
    await onTop(tab).getByPlaceholder('e.g. Weekend Quiz Championship').fill('Cup of our street');
  }
  // Both tabs get as far as the question about the payment before either of them agrees.
  for (const tab of tabs) await press(tab, 'Create Tournament');
  const path = '/tournament/create/submit';
  const reply = await holdBack(page, (called) => called === path);
  await agree(page, 'Pay $50.00 & Create');
  // The second tab must agree while the first call is under way. If the first tab already had its
  // reply, this would test a different case.
  await reply.has(path);
  await agree(otherTab, 'Pay $50.00 & Create');
  // The button in the other tab stays disabled while the outcome of the first call is open.
  await expect(onTop(otherTab).getByRole('button', { name: 'Create Tournament' })).toBeDisabled();
  reply.stop();
  reply.letGo();
  await answerAlert(page, 'Tournament Created!', 'OK');
  const notice = /^The tournament “Cup of our street” was created\. Your new request was not sent/;
  await expect(otherTab.getByText(notice)).toBeVisible();
  // One fee of $50 is 5,000 cents. A second cup would have made it 10,000.
  expect(deposits()).toBe(before - 5_000);

  await openScreen(page, 'create-tournament', { fee: 50, size: 64 });
  await onTop(page).getByPlaceholder('e.g. Weekend Quiz Championship').fill('Cup of the night');
  // A round only counts for one cup.
  await onTop(page).getByRole('tab', { name: 'Sports' }).click();
  await expect(onTop(page).getByText('Up to 64')).toBeVisible();
  await app.loseReply('/tournament/create/submit');
  await press(page, 'Create Tournament');
  const pay = () => answerAlert(page, 'Create this cup?', 'Pay $50.00 & Create');
  await pay();
  // The member presses nothing after the lost reply: the page has to find out by itself that the
  // cup exists.
  await answerAlert(page, 'Tournament Created!', 'OK');
  // Two cups are paid by now, 2 × 5,000 cents.
  expect(deposits()).toBe(before - 10_000);

  await expect(onTop(page).getByText('Cup of the night')).toBeVisible();
  // The agreed replies lack the quiz that members would have to play, so nobody can pay for a cup.
  await app.local({ plain: true });
  await openScreen(page, 'create-tournament', { fee: 50 });
  await onTop(page).getByPlaceholder('e.g. Weekend Quiz Championship').fill('Cup of the plain');
  await press(page, 'Create Tournament');
  await pay();
  await expect(onTop(page).getByText(/^This can’t be played for money yet/)).toBeVisible();
  // The form stays open after the refusal and keeps the name, so only the fee has to change.
  await onTop(page).getByRole('tab', { name: 'Free' }).click();
  await app.loseReply('/tournament/create/submit');
  await press(page, 'Create Tournament');
  await answerAlert(page, 'Tournament Created!', 'OK');
  // A free cup leaves no trace in the deposits, so the cups themselves are counted. One also means
  // that the refused attempt with a fee has created none.
  expect(world.state.tournaments.filter(({ name }) => name === 'Cup of the plain')).toHaveLength(1);
});
