/** @jest-environment node */

import { readBody } from '@/local-server/kernel/http';
import { post, send, signInAs } from '@/local-server/testClient';
import { oneServer } from '@/local-server/testServer';
import { record, records } from '@/utils/json';

const PASSWORD = 'karibu2026';

/**
 * The tests share this server and run in order: links made in one are still there in the next.
 */
const { server, member } = oneServer('member');

/** A browser on the phone, without the app's session. */
function browser() {
  // Each browser keeps its own cookie, so two of them stand for two devices.
  let cookie = '';
  const visit = async (path: string, form?: object) => {
    const body = form && new URLSearchParams({ ...form }).toString();
    const type = { 'Content-Type': 'application/x-www-form-urlencoded', Cookie: cookie };
    const reply = await send(server, path, body, '', type);
    // Keeps only the name and value: "linking=abc; Path=/auth_oauth" becomes "linking=abc". A
    // reply that sets no cookie leaves the old one in place.
    cookie = reply.headers['set-cookie']?.[0]?.split(';')[0] ?? cookie;
    const { location = '' } = reply.headers;
    // Without the server's own address, the location can be passed straight to the next visit.
    return { location: location.replace(server.url, ''), text: String(await readBody(reply)) };
  };
  return {
    visit,
    /** Goes as far as the reply of the other service. */
    async consent(provider: number, login: string, as: string) {
      // This visit brings the cookie without which the form below is refused.
      await visit(`/auth_oauth/signin?provider=${provider}`);
      const { location } = await visit('/auth_oauth/signin', { login, password: PASSWORD });
      // The location already has a query, so the choice of account can be appended. The return
      // address is handed back unvisited, to let a test decide which browser opens it.
      return (await visit(`${location}&as=${as}`)).location;
    },
  };
}

/** Signs in with Google. */
async function signedInAs(email: string): Promise<unknown> {
  const { location } = await browser().visit(`/o/oauth2/auth?as=${email}`);
  // Without a `redirect_uri`, the token comes after the "#".
  const access_token = new URLSearchParams(location.split('#')[1]).get('access_token');
  const body = JSON.stringify({ params: { access_token } });
  return record((await post(server, '/api/auth/google-token', body)).result).login;
}

const linkedProviders = async () =>
  records((await member('/api/linked-accounts')).providers)
    .filter(({ is_linked }) => is_linked)
    .map(({ key }) => key);

test('an outside account is linked to the member who has signed in, who can use it to sign in from then on', async () => {
  const phone = browser();
  const returnUrl = await phone.consent(1, 'member@example.com', 'zawadi@example.com');
  // Consent alone links nothing; that happens when the return address is opened.
  expect(await linkedProviders()).toEqual([]);

  // Another browser can't finish the linking, and this one can't do it twice.
  expect((await browser().visit(returnUrl)).text).toContain('expired');
  expect((await phone.visit(returnUrl)).text).toContain('Google is connected');
  expect((await phone.visit(returnUrl)).text).toContain('expired');
  expect(await linkedProviders()).toEqual(['google']);

  expect(await signedInAs('zawadi@example.com')).toBe('member@example.com');

  // The friend signs in properly, but the outside account already belongs to the member.
  const friend = browser();
  const friendReturnUrl = await friend.consent(1, 'friend@example.com', 'zawadi@example.com');
  expect((await friend.visit(friendReturnUrl)).text).toContain(
    'already connected to another Brivano account',
  );
});

test('nothing is linked if the password is wrong, or if the member refuses at the other service', async () => {
  const phone = browser();
  const form = { login: 'friend@example.com', password: 'guessed' };
  // This browser hasn't opened the form yet, so it has no cookie.
  expect((await phone.visit('/auth_oauth/signin', form)).text).toContain('expired');
  expect((await phone.visit('/auth_oauth/signin?provider=google%20')).text).toContain('no such');
  await phone.visit('/auth_oauth/signin?provider=2');
  const refused = await phone.visit('/auth_oauth/signin', form);
  // An empty location shows that the browser isn't sent on to the other service.
  expect(refused).toMatchObject({ location: '', text: expect.stringContaining('Wrong email') });

  const back = await phone.consent(2, 'member@example.com', 'nobody');
  expect((await phone.visit(back)).text).toContain('Nothing was connected');
  // Google is still linked from the first test, and the refused service hasn't been added.
  expect(await linkedProviders()).toEqual(['google']);
});

test('an outside account does not open an account whose address was never confirmed', async () => {
  // Gives an existing account the address of the outside person, as if someone had registered it
  // without confirming it.
  const claimant = server.world.state.accounts.accounts.find(({ id }) => id === 18);
  Object.assign(claimant ?? {}, { email: 'kevin@example.com', emailVerified: false });
  expect(await signedInAs('kevin@example.com')).toBeUndefined();
  // Frees the address again, because the next test needs it for a new account.
  Object.assign(claimant ?? {}, { email: 'new@example.com' });
});

test('an outside account does not open a deleted account', async () => {
  const phone = browser();
  await phone.visit(await phone.consent(1, 'verify@example.com', 'kevin@example.com'));
  expect(await signedInAs('kevin@example.com')).toBe('verify@example.com');
  const leaving = await signInAs(server, 'verify');
  expect(await leaving('/api/account/delete', { password: PASSWORD })).toEqual({ success: true });
  // With the link gone, the same outside account gets a new account under its own address instead
  // of the deleted one.
  expect(await signedInAs('kevin@example.com')).toBe('kevin@example.com');
});
