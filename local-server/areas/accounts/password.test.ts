/** @jest-environment node */
import { signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';

/**
 * The tests below share this server, and its printed lines are how one of them reads what a member
 * would be sent.
 */
const { server, printed } = newServer();

/**
 * The confirmation copies the new password, so no refusal below comes from a mismatch between the
 * two.
 */
const params = (current_password: string, new_password: string) => ({
  current_password,
  new_password,
  confirm_password: new_password,
});

test('a new password replaces the old one, and other devices can be signed out', async () => {
  const ask = await signInAs(server, 'member');
  // This second session of the same member is the one that the sign-out further down must end.
  const askOnLostPhone = await signInAs(server, 'member');
  const friend = await signInAs(server, 'friend');
  const change = (current: string, newPassword: string) =>
    ask('/api/account/change-password', params(current, newPassword));
  const logIn = (password: string) =>
    friend('/api/mobile/auth/login', { login: 'member@example.com', password });

  // Neither refusal changes anything: the next request still gets through with the same current
  // password.
  expect(await change('a guess', 'mpya 2027')).toMatchObject({ success: false });
  expect(await change('karibu2026', 'short')).toMatchObject({ success: false });
  expect(await change('karibu2026', 'mpya 2027')).toEqual({ success: true });
  // The reply was lost, and the member tries again.
  expect(await change('karibu2026', 'mpya 2027')).toEqual({ success: true });
  // The old password is dead even though the repeated request was accepted, so that success does
  // not mean that it still works.
  expect(await logIn('karibu2026')).toMatchObject({ success: false });

  // The count is 1 because the asking session stays signed in, and the friend's session belongs to
  // another account.
  expect(await ask('/settings/sessions/revoke-all')).toEqual({ success: true, revoked: 1 });
  await expect(askOnLostPhone('/api/profile/me')).rejects.toThrow('Session expired');
  expect(await ask('/api/profile/me')).toMatchObject({ id: 11 });
  expect(await friend('/api/profile/me')).toMatchObject({ id: 12 });
  expect(await logIn('mpya 2027')).toMatchObject({ success: true });
});

test('a temporary password works on the page that asks for it, once', async () => {
  const ask = await signInAs(server, 'verify');
  await ask('/api/auth/forgot-password', { identifier: 'verify@example.com' });
  // Takes the last word of the newest printed line, so that line must end with the password
  // itself.
  const temporary = printed.at(-1)?.split(' ').at(-1) ?? '';
  const change = (next: string) => ask('/api/account/change-password', params(temporary, next));
  // The temporary password can't be kept as the new one. This refusal doesn't use it up, as the
  // next change shows.
  expect(await change(temporary)).toMatchObject({ success: false });
  expect(await change('mpya 2027')).toEqual({ success: true });
  // Asks for a different new password, so this is not the harmless repeat that the first test
  // allows.
  expect(await change('mpya 2028')).toMatchObject({ success: false });
});

test('a password cannot be guessed on a phone that was left unlocked', async () => {
  const ask = await signInAs(server, 'member');
  const guess = () => ask('/api/account/change-password', params('a guess', 'mpya 2027'));
  // Ten wrong guesses use up the allowance. The error text is checked below because a wrong
  // password alone would also give success: false.
  for (let index = 0; index < 10; index++) await guess();
  expect(
    await ask('/api/account/change-password', params('karibu2026', 'mpya 2027')),
  ).toMatchObject({
    success: false,
    error: expect.stringContaining('Too many'),
  });
});
