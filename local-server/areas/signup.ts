import { area, type Past } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { limitTries } from '@/local-server/kernel/limits';
import { requiredText, secretParam, textParam, validEmail } from '@/local-server/kernel/params';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import {
  anyone,
  type Call,
  type MemberCall,
  member,
  Refusal,
  type RpcRoutes,
} from '@/local-server/kernel/routes';
import { easyPassword, hashPassword, passwordMatches } from '@/local-server/kernel/secrets';
import type { Account, World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { nameProblem } from '@/utils/nameProblem';
import { kenyanPhone } from '@/utils/phone';
import { accountByLogin, endOtherSessions, openAccount, signIn, triesKeyOf } from './accounts';
import { countCode, sendCode, sendCodeByEmail, sendText, spendCode } from './codes';
import { addDiamonds } from './diamonds';
import { sendEmailLink } from './emailLinks';
import { excludeAgain, isReturning } from './former';
import { joinByGift } from './giftLinks';
import { invitesOf, joinByCode, payReward, rememberInvite } from './referrals';
import { STARTER_DIAMONDS } from './shops';

const TEMPORARY_MS = DAY;
/** Enough for three practice rounds. */
const STARTER_SILVER = 3_000;
export const SIGN_UP_GOLD = 50;

function phoneParam(params: Wire): string {
  const phone = kenyanPhone(requiredText(params, 'phone', 30));
  if (!phone) throw new Refusal('Enter a Kenyan mobile number, such as 0712 345 678.');
  return phone;
}

function emailParam(params: Wire): string {
  return validEmail(requiredText(params, 'email', 200));
}

/**
 * Opens an account with everything that new members get. Members who have deleted an account before
 * don't get it again. Remembers who invited the member. The agreed calls say so only for a sign-up
 * by SMS.
 */
export function signUpMember(
  world: World,
  details: Partial<Account> & { name: string },
  params: Wire = {},
): Account {
  const code = textParam(params, 'referral_code', 32);
  // A refusal here would use up the code. Members can choose another name later.
  const name = (!nameProblem(details.name) && details.name) || 'Member';
  const account = openAccount(world, { ...details, name });
  if (isReturning(world, account)) {
    excludeAgain(world, account);
    return account;
  }
  addDiamonds(world, account.id, STARTER_DIAMONDS, 'Welcome to Brivano', { type: 'earn_signup' });
  giveSilver(world, account.id);
  giveGold(world, account.id);
  if (code && !joinByGift(world, code, account.id)) joinByCode(world, code, account.id);
  return account;
}

const giveSilver = (world: World, userId: number) =>
  addDiamonds(world, userId, STARTER_SILVER, 'Welcome to Brivano', {
    bucket: 'silver',
    type: 'earn_signup',
  });

/** Gives the sign-up bonus. The dashboard shows a message about it until the member closes it. */
function giveGold(world: World, userId: number): void {
  addDiamonds(world, userId, SIGN_UP_GOLD, 'Sign-up bonus', {
    bucket: 'promo',
    type: 'earn_signup',
  });
  world.state.dashboard.welcomes.push(userId);
}

/** Sends a temporary password. Doesn't reveal whether the account exists. */
function sendTemporaryPassword(world: World, identifier: string): void {
  limitTries(world, `reset of ${triesKeyOf(world, identifier)}`, 5, 15 * 60_000);
  // Always hash a password: it takes time, which would reveal whether the account exists.
  const password = easyPassword();
  const hash = hashPassword(password);
  const account = accountByLogin(world, identifier);
  if (!account) return;
  account.temporary = { hash, endsAt: world.now() + TEMPORARY_MS };
  const address = identifier.includes('@') ? account.email : account.phone;
  sendText(world, address, `Your temporary Brivano password is ${password}`);
}

/**
 * Adds an email address during the older sign-up. Members who already have one change it in the
 * settings. The address is the member's only after they open the link, so its real owner can still
 * sign up with it.
 */
function addEmail(call: MemberCall, input: string): void {
  const { world, caller } = call;
  const email = validEmail(input);
  const owner = accountByLogin(world, email);
  if (owner === caller) return;
  if (owner) throw new Refusal('Another account uses this email address.');
  if (caller.email) throw new Refusal('You can change your email address in the settings.');
  sendEmailLink(call, email);
}

/**
 * Signs a member in after a code. The agreed reply has only the session, and the app asks for the
 * account with it.
 */
function signInAfterCode(call: Call, account: Account) {
  const { success, session_id, ...details } = signIn(call, account);
  return { success, session_id, ...extraFields(details) };
}

const rpcRoutes: RpcRoutes = {
  // Codes are sent whether or not there is an account, so only the owner of the number can find
  // out.
  '/api/otp/send': anyone(({ world }, params) => {
    const isNew = textParam(params, 'purpose') !== 'login';
    sendCode(world, isNew ? 'signup' : 'login', phoneParam(params));
    return { success: true };
  }),

  '/api/otp/verify': anyone((call, params) => {
    const { world } = call;
    const phone = phoneParam(params);
    const code = requiredText(params, 'code', 20);
    const isNew = params.create_account === true;
    const name = textParam(params, 'name', 80);
    const email = spendCode(world, isNew ? 'signup' : 'login', phone, code);
    // The code proves that the member owns the number, so a member who signs up again is simply
    // signed in. A code sent by email proves only the email address: the number may belong to
    // another member now.
    const existing = accountByLogin(world, email ?? phone);
    if (existing) return { ...signInAfterCode(call, existing), uid: existing.id };
    if (!isNew) {
      throw new Refusal('We found no account with that number. Sign up to create one.');
    }
    const contact = email ? { email, emailVerified: true } : { phone };
    const account = signUpMember(world, { name, ...contact }, params);
    return { ...signInAfterCode(call, account), uid: account.id };
  }),

  // Only the email address of the account gets the code. Otherwise, anyone could have the code for
  // another member's number sent to themselves.
  '/api/otp/send-email': anyone(({ world }, params) => {
    const phone = phoneParam(params);
    const email = emailParam(params);
    const account = accountByLogin(world, phone);
    countCode(world, email);
    if (account && account.email !== email) countCode(world, phone);
    else sendCodeByEmail(world, phone, email);
    return { success: true };
  }),

  '/api/auth/email/send-code': anyone(({ world }, params) => {
    sendCode(world, 'signup', emailParam(params));
    return { success: true };
  }),

  '/api/auth/email/verify': anyone((call, params) => {
    const { world } = call;
    const email = emailParam(params);
    const code = requiredText(params, 'code', 20);
    const password = secretParam(params, 'password');
    if (password.length < 8) {
      throw new Refusal('Choose a password of at least 8 characters.');
    }
    const name = textParam(params, 'name', 80);
    spendCode(world, 'signup', email, code);
    const existing = accountByLogin(world, email);
    if (existing) {
      // For example, the reply to the first sign-up was lost.
      if (!isPlain() && passwordMatches(password, existing.password))
        return signInAfterCode(call, existing);
      throw new Refusal('There is already an account with this email. Log in instead.');
    }
    const account = { name, email, password: hashPassword(password), emailVerified: true };
    return signInAfterCode(call, signUpMember(world, account, isPlain() ? {} : params));
  }),

  '/api/auth/forgot-password': anyone(({ world }, params) => {
    const identifier = requiredText(params, 'identifier', 200);
    sendTemporaryPassword(world, identifier);
    return {
      success: true,
      // This depends only on what was typed, so it doesn't reveal whether there is an account.
      sent_via: [identifier.includes('@') ? 'email' : 'sms'],
      message:
        'If an account exists with that phone or email, we have sent it a temporary password.',
    };
  }),

  '/api/onboarding/set-credentials': member((call, params) => {
    const { caller } = call;
    const password = secretParam(params, 'password');
    const email = textParam(params, 'email', 200);
    if (email) addEmail(call, email);
    if (email && !password) return { success: true };
    if (caller.password && !caller.mustResetPassword) {
      // The reply to the first try may have been lost.
      if (!isPlain() && passwordMatches(password, caller.password)) return { success: true };
      throw new Refusal('Your password is already set. You can change it in the settings.');
    }
    if (password.length < 6) {
      throw new Refusal('Password must be at least 6 characters');
    }
    const oldHashes = [caller.password, caller.temporary?.hash];
    if (oldHashes.some((hash) => hash && passwordMatches(password, hash))) {
      throw new Refusal('Choose a password that you have not used before.');
    }
    caller.password = hashPassword(password);
    caller.mustResetPassword = false;
    delete caller.temporary;
    // This signs out anyone who got in with the old password.
    endOtherSessions(call);
    return { success: true };
  }),
};

const pastInvite = (userId: number): Past => [
  40,
  (world) => {
    rememberInvite(world, 11, userId);
    for (const invite of invitesOf(world, 11)) if (!invite.paidAt) payReward(world, invite);
  },
];

const NEWCOMERS = [17, 18];

export default area({
  rpcRoutes,
  past: [
    ...[101, 103, 104].map(pastInvite),
    [
      60,
      (world) => {
        for (const { id } of world.state.accounts.accounts) giveSilver(world, id);
      },
    ],
    [
      0,
      (world) => {
        for (const id of NEWCOMERS) giveGold(world, id);
      },
    ],
  ],
});
