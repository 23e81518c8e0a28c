/** @jest-environment node */
import crypto from 'node:crypto';
import type { LocalServer } from '@/local-server/start';
import { post, send } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { record, text } from '@/utils/json';
import { createGrant } from './consent/providers';
import { invitesOf } from './referrals';
import { judgeRound, startPractice } from './rounds/attempts';

const { server, pass, printed } = newServer();

/**
 * Posts an RPC call and returns its `result`. A refusal arrives as a reply with `success: false`,
 * not as an exception, so the tests look at the reply.
 */
const ask = async (path: string, params: object = {}, token = '') =>
  record((await post(server, path, JSON.stringify({ params }), token)).result);

/** The code or password that was sent last. */
const lastWord = () => printed.at(-1)?.split(' ').at(-1) ?? '';

const NUMBER = '254799123456';
const MINUTE = 60_000;

/**
 * With `create_account`, the verify route spends a code that was sent for `signup`. Without it,
 * the route looks for one sent for `login`.
 */
const signUp = { phone: NUMBER, create_account: true, name: 'Zawadi Njoroge' };

describe('codes', () => {
  it('work once for their phone number', async () => {
    await ask('/api/otp/send', { phone: NUMBER, purpose: 'signup' });
    const code = lastWord();
    const reply = await ask('/api/otp/verify', { ...signUp, code });
    expect(reply).toMatchObject({ success: true, name: 'Zawadi Njoroge' });
    // The account exists by now, and a valid code would simply sign its member in. The refusal
    // therefore shows that the code was used up.
    expect(await ask('/api/otp/verify', { ...signUp, code })).toMatchObject({ success: false });
  });

  // An unsuitable name doesn't stop the sign-up, because the code is spent by then: the account is
  // called "Member" instead. In the second row, the line break becomes a single space.
  it.each([
    ['Brivano Support', 'Member'],
    ['Zawadi\r\nNjoroge', 'Zawadi Njoroge'],
  ])('open an account for %j as %j', async (name, savedName) => {
    await ask('/api/otp/send', { phone: NUMBER, purpose: 'signup' });
    const reply = await ask('/api/otp/verify', { ...signUp, name, code: lastWord() });
    expect(reply).toMatchObject({ success: true, name: savedName });
  });

  // Each row spoils one thing, and `change` is spread last so that it overrides the valid details.
  // The first row asks for a `login` code although a `signup` code was sent. The last one waits
  // 600,001 ms, one more than ten minutes.
  it.each([
    ['is meant for something else', { create_account: false }, 0],
    ['belongs to another number', { phone: '254799123457' }, 0],
    ['is older than ten minutes', {}, 10 * MINUTE + 1],
  ])('are refused when the code %s', async (_, change, waitMs) => {
    await ask('/api/otp/send', { phone: NUMBER, purpose: 'signup' });
    await pass(waitMs);
    const reply = await ask('/api/otp/verify', { ...signUp, code: lastWord(), ...change });
    expect(reply).toMatchObject({ success: false });
  });

  it('stop working after five wrong tries', async () => {
    await ask('/api/otp/send', { phone: NUMBER, purpose: 'signup' });
    const code = lastWord();
    // The real code could happen to be 000000, and then the "wrong" tries would be right.
    const wrongCode = code === '000000' ? '111111' : '000000';
    for (let index = 0; index < 5; index += 1)
      await ask('/api/otp/verify', { ...signUp, code: wrongCode });
    expect(await ask('/api/otp/verify', { ...signUp, code })).toMatchObject({ success: false });
  });

  it('cannot be guessed by asking for new ones', async () => {
    // A new code is sent at 0, 5, 10 and 15, so four codes get five wrong tries each. If tries
    // were counted only for each code, the fifth code would still work below.
    for (let index = 0; index < 20; index += 1) {
      if (index % 5 === 0) await ask('/api/otp/send', { phone: NUMBER, purpose: 'signup' });
      const wrongCode = lastWord() === '000000' ? '111111' : '000000';
      await ask('/api/otp/verify', { ...signUp, code: wrongCode });
    }
    await pass(MINUTE + 1);
    await ask('/api/otp/send', { phone: NUMBER, purpose: 'signup' });
    // Reads the code when it is called, so the second use enters the code from the later message.
    const enterRightCode = () => ask('/api/otp/verify', { ...signUp, code: lastWord() });
    expect(await enterRightCode()).toMatchObject({ success: false });
    // The block outlasts the first wait of a minute, but has ended an hour later.
    await pass(60 * MINUTE);
    await ask('/api/otp/send', { phone: NUMBER, purpose: 'signup' });
    expect(await enterRightCode()).toMatchObject({ success: true });
  });

  it('are only sent a few times', async () => {
    // Hides the imported `send` inside this test. Five calls succeed and the sixth is refused.
    const send = () => ask('/api/otp/send', { phone: NUMBER, purpose: 'signup' });
    for (let index = 0; index < 5; index += 1)
      expect(await send()).toMatchObject({ success: true });
    expect(await send()).toMatchObject({ error: 'rate_limit_exceeded' });
  });
});

describe('a code by email', () => {
  const phoneOf = (world: LocalServer['world'], id: number) =>
    world.state.accounts.accounts.find((account) => account.id === id)?.phone;

  it('is sent only to the member’s own address', async () => {
    const member = { phone: '254700000011', email: 'member@example.com' };
    await ask('/api/otp/send-email', { ...member, email: 'thief@example.com' });
    // The route replies with success even when it sends nothing, so only the list of sent messages
    // shows the difference.
    expect(printed).toEqual([]);
    await ask('/api/otp/send-email', member);
    const verify = { phone: member.phone, code: lastWord() };
    expect(await ask('/api/otp/verify', verify)).toMatchObject({ success: true, uid: 11 });
    // An emailed code can be used either to log in or to sign up. This tries the spent code for
    // the other purpose, which must fail too.
    const newAccount = { ...verify, create_account: true };
    expect(await ask('/api/otp/verify', newAccount)).toMatchObject({ success: false });
  });

  it('does not open the account of another member who has joined with the number since', async () => {
    await ask('/api/otp/send-email', { phone: NUMBER, email: 'thief@example.com' });
    // Kept now, because the text message for the sign-up below changes what `lastWord` returns.
    const verify = { phone: NUMBER, code: lastWord() };
    await ask('/api/otp/send', { phone: NUMBER, purpose: 'signup' });
    const { uid } = await ask('/api/otp/verify', { ...signUp, code: lastWord() });
    // Makes sure that the number really has an account now. Otherwise, the refusal below would
    // prove nothing about it.
    expect(uid).toBeGreaterThan(0);
    expect(await ask('/api/otp/verify', verify)).toMatchObject({ success: false });
  });

  it('has the same limit for numbers with and without an account', async () => {
    const countTries = async (phone: string) => {
      let count = 0;
      const send = () => ask('/api/otp/send-email', { phone, email: `${phone}${count}@x.ke` });
      while (count < 9 && (await send()).success) count += 1;
      return count;
    };
    // A different count would reveal which numbers have an account.
    expect(await countTries('254700000011')).toBe(await countTries(NUMBER));
  });

  it('opens an account with the email address, but without the unconfirmed phone number', async () => {
    await ask('/api/otp/send-email', { phone: NUMBER, email: 'mpya@example.com' });
    const verify = { phone: NUMBER, create_account: true, code: lastWord() };
    const reply = await ask('/api/otp/verify', verify);
    expect(reply).toMatchObject({ success: true, name: 'Member' });
    // The code proved only the email address. Saving the number as well would give the member a
    // number that may be somebody else's.
    expect(phoneOf(server.world, Number(reply.uid))).toBe('');
  });
});

it('adds an email address to an account without one, unless it is somebody else’s', async () => {
  await ask('/api/otp/send', { phone: NUMBER, purpose: 'signup' });
  const { session_id } = await ask('/api/otp/verify', { ...signUp, code: lastWord() });
  // The empty password makes the route return right after it has dealt with the address.
  const addEmail = (email: string) =>
    ask('/api/onboarding/set-credentials', { email, password: '', user_id: 0 }, text(session_id));
  expect(await addEmail('member@example.com')).toMatchObject({ success: false });
  expect(await addEmail('zawadi@example.com')).toMatchObject({ success: true });
  // The message ends with a full link. Without the server's address, the rest is the path that
  // `send` needs.
  const link = lastWord().replace(server.url, '');
  const owner = () =>
    server.world.state.accounts.accounts.find(({ email }) => email === 'zawadi@example.com');
  // Until the link is opened, the address may be somebody else's.
  expect(owner()).toBeUndefined();
  await ask('/api/onboarding/set-credentials', { password: 'mpya 2027' }, text(session_id));
  await send(server, link);
  expect(owner()).toMatchObject({ phone: NUMBER, emailVerified: true });
  // The member's own address is accepted again without any change, but a different one is refused,
  // because an account that has an address can only change it in the settings.
  expect(await addEmail('zawadi@example.com')).toMatchObject({ success: true });
  expect(await addEmail('another@example.com')).toMatchObject({ success: false });
});

it('rewards a new member and the friend who invited them, after the first round', async () => {
  // Counts only the invitations by member 12 that have been paid. Others may exist already, so the
  // test compares with the count from before.
  const countRewards = () => invitesOf(server.world, 12).filter(({ paidAt }) => paidAt).length;
  const before = countRewards();
  const join = async () => {
    await ask('/api/otp/send', { phone: NUMBER, purpose: 'signup' });
    const params = { ...signUp, code: lastWord(), referral_code: 'karibu12' };
    return ask('/api/otp/verify', params);
  };
  const { uid } = await join();
  // The second sign-up finds the account by its number and only signs in. It must not open another
  // account or record a second invitation.
  expect(await join()).toMatchObject({ success: true, uid });
  const id = Number(uid);
  expect(countRewards()).toBe(before);
  // The first round pays the reward and the second must not pay it again, so the count is one
  // higher after both.
  for (let round = 0; round < 2; round += 1) {
    const attempt = startPractice(server.world, id);
    judgeRound(server.world, attempt, new Map([[1, 1]]));
    await ask('/api/otp/send', { phone: NUMBER, purpose: 'login' });
    expect(countRewards()).toBe(before + 1);
  }
});

it('remembers who invited a member who signs up by email or through another service', async () => {
  const referral_code = 'karibu12';
  const email = 'zawadi@example.com';
  await ask('/api/auth/email/send-code', { email });
  const signUpParams = { email, code: lastWord(), password: 'mpya 2027', referral_code };
  const emailReply = await ask('/api/auth/email/verify', signUpParams);
  const person = { name: 'Achieng', email: 'achieng@example.com' };
  // Stands in for the other service's sign-in page: the grant says who the person is, and the
  // route gets only the token.
  const access_token = createGrant(server.world, 'google', person);
  const googleReply = await ask('/api/auth/google-token', { access_token, referral_code });
  const invitedIds = invitesOf(server.world, 12).map(({ userId }) => userId);
  // Member 12 may have invited others before, so only the last two count, in the order in which
  // they signed up.
  expect(invitedIds.slice(-2)).toEqual([emailReply.uid, googleReply.uid]);
});

it('does not use the email address as the name of a member who entered none', async () => {
  const email = 'achieng.atieno1987@example.com';
  await ask('/api/auth/email/send-code', { email });
  const signUpParams = { email, code: lastWord(), password: 'mpya 2027' };
  const { session_id } = await ask('/api/auth/email/verify', signUpParams);
  const askAsMember = (path: string) => ask(path, {}, text(session_id));
  expect(await askAsMember('/web/session/get_session_info')).toMatchObject({ name: 'Member' });
  // The suggested username must not give away the address either, so it is built on "member".
  expect((await askAsMember('/api/username/suggest')).username).toMatch(/^member/);
});

it('accepts a temporary password until a new one is set, and then ends all other sessions', async () => {
  const login = (password: string) =>
    ask('/api/mobile/auth/login', { login: 'member@example.com', password });
  // This session is opened before the reset and is used again at the end, to see whether the new
  // password has ended it.
  const otherSession = text((await login('karibu2026')).session_id);

  await ask('/api/auth/forgot-password', { identifier: 'member@example.com' });
  const temporaryPassword = lastWord();
  // Asking for a reset must leave the old password working, or anybody who knows the address could
  // lock the member out.
  const oldLogin = await login('karibu2026');
  expect(oldLogin).toMatchObject({ success: true, must_reset_password: false });
  const newLogin = await login(temporaryPassword);
  expect(newLogin).toMatchObject({ success: true, must_reset_password: true });

  const session = text(newLogin.session_id);
  const setPassword = (password: string) =>
    ask('/api/onboarding/set-credentials', { email: '', password, user_id: 12 }, session);
  // The temporary password can't be kept as the permanent one, because the route compares the new
  // password with both saved hashes.
  expect(await setPassword(temporaryPassword)).toMatchObject({ success: false });
  expect(await setPassword('mpya 2027 ')).toMatchObject({ success: true });
  // Repeating the call after a lost reply is no error.
  expect(await setPassword('mpya 2027 ')).toMatchObject({ success: true });
  // The new password is set and no reset is due any more, so this route accepts only a repeat of
  // the same password.
  expect(await setPassword('another one')).toMatchObject({ success: false });

  expect(await login(temporaryPassword)).toMatchObject({ success: false });
  expect(await login('karibu2026')).toMatchObject({ success: false });
  expect(await login('mpya 2027 ')).toMatchObject({ success: true, must_reset_password: false });
  // A session that has ended gets no error here. The reply describes a visitor who isn't signed
  // in.
  const { is_public } = await ask('/web/session/get_session_info', {}, otherSession);
  expect(is_public).toBe(true);
});

it.each([
  ['/api/auth/forgot-password', 'identifier', 'member@example.com', 'nobody@example.com'],
  ['/api/auth/email/send-code', 'email', 'member@example.com', 'nobody@example.com'],
  ['/api/otp/send', 'phone', '254700000011', '254700000099'],
])('%s does not reveal who has an account', async (path, param, member, nobody) => {
  // Only the route that sends text messages reads `purpose`. The other two ignore it, so one
  // helper serves all three rows.
  const askAbout = (who: string) => ask(path, { [param]: who, purpose: 'login' });
  expect(await askAbout(member)).toEqual(await askAbout(nobody));
});

it('signs in members who sign up again, but only with their password', async () => {
  const signUpAgain = async (password: string) => {
    // The capital letter must not lead to a second account: the sign-up has to find member 11.
    const email = 'Member@example.com';
    await ask('/api/auth/email/send-code', { email });
    return ask('/api/auth/email/verify', { email, password, code: lastWord() });
  };
  expect(await signUpAgain('karibu2026')).toMatchObject({ success: true, uid: 11 });
  // This password is long enough and the code is new, so only the password itself can be the
  // reason for the refusal. The code alone doesn't open an account that exists.
  expect(await signUpAgain('something else')).toMatchObject({ success: false });
});

it('counts wrong passwords for each account, however the login is written', async () => {
  const logIn = (login: string, password = 'wrong') =>
    ask('/api/mobile/auth/login', { login, password });
  // Four spellings of one member's login get three wrong tries each, twelve in total. The right
  // password is then refused under a fifth spelling that hasn't been used yet, which only happens
  // if the tries are counted together.
  for (const login of ['member@example.com', 'MEMBER@example.com', '0700000011', '0700 000 011']) {
    for (let index = 0; index < 3; index += 1) await logIn(login);
  }
  expect(await logIn('+254700000011', 'karibu2026')).toMatchObject({ success: false });
  await pass(MINUTE + 1);
  expect(await logIn('+254700000011', 'karibu2026')).toMatchObject({ success: true });
});

it('accepts a token from another service once, and only for that service', async () => {
  const { headers } = await send(server, '/bazelo/authorize?as=baraka@example.com');
  // Takes everything after `access_token=` in the address of the redirect, so the token has to be
  // its last part.
  const token = headers.location?.split('access_token=')[1];
  const signIn = (service: string) => ask(`/api/auth/${service}-token`, { access_token: token });
  // The wrong service comes first, because its refusal must not use up the token: the next call
  // still needs it.
  expect(await signIn('google')).toMatchObject({ success: false });
  expect(await signIn('bazelo')).toMatchObject({ success: true });
  expect(await signIn('bazelo')).toMatchObject({ success: false });
});

describe('usernames', () => {
  // The first name is taken apart from its capitals, so the reply suggests it in small letters
  // with a 2. The others, with a dot, two letters and 21 letters, are refused without a
  // suggestion.
  it.each([
    ['Brian_Otieno', 'brian_otieno2'],
    ['amina.yusuf', undefined],
    ['ab', undefined],
    ['a'.repeat(21), undefined],
  ])('refuse %s', async (username, suggestion) => {
    const password = 'karibu2026';
    const login = await ask('/api/mobile/auth/login', { login: 'new@example.com', password });
    const session = text(login.session_id);
    const reply = await ask('/api/username/set', { username }, session);
    expect(reply).toMatchObject({ success: false });
    expect(reply.suggestion).toBe(suggestion);
  });
});

it.each([
  ['signing in', '/api/mobile/auth/login', { password: 'wrong' }],
  ['a forgotten password', '/api/auth/forgot-password', {}],
])('%s takes as long for an address without an account', async (_, path, more) => {
  // Deriving keys takes most of the time.
  const derived = jest.spyOn(crypto, 'scryptSync');
  const countKeys = async (login: string) => {
    derived.mockClear();
    // One route reads `login` and the other `identifier`, so both are sent.
    await ask(path, { login, identifier: login, ...more });
    return derived.mock.calls.length;
  };
  const keyCount = await countKeys('member@example.com');
  // Without this, the test would also pass if the spy saw no calls at all, because both counts
  // would be 0.
  expect(keyCount).toBeGreaterThan(0);
  expect(await countKeys('nobody@example.com')).toBe(keyCount);
});
