import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { limitTries } from '@/local-server/kernel/limits';
import { requiredText, secretParam, validEmail } from '@/local-server/kernel/params';
import {
  type HttpRoutes,
  type MemberCall,
  member,
  Refusal,
  type RpcRoutes,
} from '@/local-server/kernel/routes';
import { digest, newToken } from '@/local-server/kernel/secrets';
import type { Account, World } from '@/local-server/kernel/world';
import { accountById, accountByLogin, requirePassword } from './accounts';
import { sendText } from './codes';

const LIFE_MS = DAY;

interface EmailLink {
  userId: number;
  /** The address that the link confirms. */
  email: string;
  /** The account's address when the link was sent. */
  from: string;
  /**
   * The digest of the password when the link was sent. A new password cancels the link, because
   * somebody else may have asked for it. The first password of an account doesn't.
   */
  password: string;
  isUsed: boolean;
  endsAt: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    /** By the digest of their token. */
    emailLinks: Record<string, EmailLink>;
  }
}

/** Deletes the member's links, except those to the address `exceptEmail`. */
export function dropEmailLinks({ state }: World, userId: number, exceptEmail?: string): void {
  for (const [key, link] of Object.entries(state.emailLinks)) {
    if (link.userId === userId && link.email !== exceptEmail) delete state.emailLinks[key];
  }
}

export function sendEmailLink({ world, caller, origin }: MemberCall, email: string): void {
  const { emailLinks } = world.state;
  limitTries(world, `link for ${caller.id}`, 5);
  const token = newToken();
  // Only the address that the member entered last can be confirmed.
  dropEmailLinks(world, caller.id, email);
  emailLinks[digest(token)] = {
    userId: caller.id,
    email,
    from: caller.email,
    password: digest(caller.password),
    isUsed: false,
    endsAt: world.now() + LIFE_MS,
  };
  sendText(world, email, `Confirm your address at ${origin}/verify-email/${token}`);
}

/**
 * Returns the account whose address a link confirms, or undefined if the link is no longer valid.
 */
function accountToConfirm(world: World, link: EmailLink): Account | undefined {
  const { userId, email, from, password, isUsed, endsAt } = link;
  const account = accountById(world, userId);
  if (!account || endsAt < world.now()) return;
  // A browser opens the link again if the reply was lost. Then confirm again, but change nothing.
  if (isUsed) return account.email === email ? account : undefined;
  const isOwnRequest = email === from || [digest(account.password), digest('')].includes(password);
  if (account.email !== from || !isOwnRequest) return;
  const owner = accountByLogin(world, email);
  return owner && owner !== account ? undefined : account;
}

const rpcRoutes: RpcRoutes = {
  '/api/auth/request-email-verify': member((call) => {
    const { email, emailVerified } = call.caller;
    if (emailVerified) return { success: true, already_verified: true };
    sendEmailLink(call, email);
    return { success: true };
  }),

  // The old address stays until the link in the email to the new one is opened.
  '/api/account/change-email': member((call, params) => {
    const { world, caller } = call;
    const email = validEmail(requiredText(params, 'new_email', 200));
    requirePassword(world, caller, secretParam(params, 'password'));
    if (email === caller.email) throw new Refusal('This is already your email address.');
    if (accountByLogin(world, email)) {
      throw new Refusal('Another account uses this email address.');
    }
    sendEmailLink(call, email);
    return { success: true };
  }),
};

const httpRoutes: HttpRoutes = {
  'GET /verify-email/:token': ({ world, pathParams }, _request, response) => {
    const link = world.state.emailLinks[digest(pathParams.token ?? '')];
    const account = link && accountToConfirm(world, link);
    if (account && !link.isUsed) {
      const { email: oldEmail } = account;
      link.isUsed = true;
      Object.assign(account, { email: link.email, emailVerified: true });
      if (oldEmail && oldEmail !== link.email) {
        sendText(
          world,
          oldEmail,
          'Your Brivano account has a new email address. Not you? Contact Brivano support.',
        );
      }
    }
    response.writeHead(account ? 200 : 410, { 'Content-Type': 'text/plain; charset=utf-8' });
    response.end(account ? 'Your email address is confirmed.' : 'This link no longer works.');
  },
};

export default area({ seed: () => ({ emailLinks: {} }), rpcRoutes, httpRoutes });
