/** @jest-environment node */
import { readBody } from '@/local-server/kernel/http';
import { send, signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';

/**
 * The tests need a fresh state each: the second expects the original address again after the first
 * has changed it, and the third takes the first two links printed.
 */
const { server, printed, member: ask } = newServer('member');

const change = (new_email: string, password = 'karibu2026') =>
  ask('/api/account/change-email', { new_email, password });

/**
 * Takes the first printed line with the address, so a later link to the same address would not be
 * found. Only the path is kept, because `send` adds the server.
 */
const linkTo = (address: string) =>
  printed.find((line) => line.includes(address))?.match(/\/verify-email\/\S+/)?.[0] ?? '';

async function open(link: string) {
  const reply = await send(server, link);
  await readBody(reply);
  return reply.statusCode;
}

it('changes the email address when the link in the email to the new one is opened', async () => {
  expect(await change('wanjiku@new.test', 'a guess')).toMatchObject({ success: false });
  expect(await change('friend@example.com')).toMatchObject({ success: false });
  expect(await change('typo@new.test')).toEqual({ success: true });
  // Spaces and capitals are removed, so the link is found under the lower-case address below.
  expect(await change(' Wanjiku@new.test ')).toEqual({ success: true });
  expect(await ask('/api/profile/me')).toMatchObject({ email: 'member@example.com' });

  // Asking for the second address deleted the link to the first.
  expect(await open(linkTo('typo@new.test'))).toBe(410);
  expect(await open(linkTo('wanjiku@new.test'))).toBe(200);
  expect(await ask('/api/profile/me')).toMatchObject({ email: 'wanjiku@new.test' });
  expect(printed.at(-1)).toMatch(/member@example\.com.*new email address/);

  // The reply was lost, and the browser opens the link again.
  expect(await open(linkTo('wanjiku@new.test'))).toBe(200);
  await change('later@new.test');
  expect(await open(linkTo('later@new.test'))).toBe(200);
  expect(await open(linkTo('wanjiku@new.test'))).toBe(410);
  expect(await ask('/api/profile/me')).toMatchObject({ email: 'later@new.test' });
});

it('cancels the change when the member changes the password', async () => {
  await change('thief@new.test');
  const [current_password, new_password] = ['karibu2026', 'kwaheri2027'];
  const change_password = { current_password, new_password, confirm_password: new_password };
  await ask('/api/account/change-password', change_password);
  // The link stores a digest of the password it was requested with, which no longer matches.
  expect(await open(linkTo('thief@new.test'))).toBe(410);
  expect(await ask('/api/profile/me')).toMatchObject({ email: 'member@example.com' });
});

it('refuses an address that another member has taken in the meantime', async () => {
  const friend = await signInAs(server, 'friend');
  await change('shared@new.test');
  await friend('/api/account/change-email', {
    new_email: 'shared@new.test',
    password: 'karibu2026',
  });
  const links = printed.flatMap((line) => line.match(/\/verify-email\/\S+/) ?? []);
  // Both requests were accepted while the address was free; the first link opened takes it.
  expect([await open(links[0] ?? ''), await open(links[1] ?? '')]).toEqual([200, 410]);
});
