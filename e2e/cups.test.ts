import { answerAlert, expect, onTop, test } from './app';

test('a cup that a member creates is found in the hub, with its bracket and the way out of it', async ({
  app,
  page,
}) => {
  const button = (name: string) => onTop(page).getByRole('button', { name });
  await app.signIn();
  await app.show('tournament');
  await expect(onTop(page).getByText('Neighbours’ League')).toBeVisible();
  await button('Create cup').click();
  await onTop(page).getByPlaceholder('e.g. Weekend Quiz Championship').fill('Cup of our street');
  await button('Create Tournament').click();
  await answerAlert(page, 'Tournament Created!', 'OK');
  await button('Cup of our street').click();
  await button('Leave Tournament').click();
  await answerAlert(page, 'Leave Tournament', 'Unregister');
  await answerAlert(page, 'Unregistered', 'OK');
  await expect(onTop(page).getByText('Neighbours’ League')).toBeVisible();
  await expect(onTop(page).getByText('Cup of our street')).toHaveCount(0);
});
