import { area } from '../kernel/area';
import { DAY } from '../kernel/days';
import { limit } from '../kernel/limits';
import { type HttpRoutes, member, type RpcRoutes } from '../kernel/routes';
import { digest, newToken } from '../kernel/secrets';
import { tell } from './codes';

const LIFE_MS = DAY;

declare module '../kernel/world' {
  interface State {
    /** By the digest of the token in the link: the address that it proves. */
    emailLinks: Record<string, { userId: number; email: string; endsAt: number }>;
  }
}

const routes: RpcRoutes = {
  '/api/auth/request-email-verify': member(({ world, caller, origin }) => {
    const { id: userId, email, emailVerified } = caller;
    if (emailVerified) return { success: true, already_verified: true };
    limit(world, `link for ${userId}`, 5);
    const token = newToken();
    world.state.emailLinks[digest(token)] = { userId, email, endsAt: world.now() + LIFE_MS };
    tell(world, email, `Confirm your address at ${origin}/verify-email/${token}`);
    return { success: true };
  }),
};

const pages: HttpRoutes = {
  'GET /verify-email/:token': ({ world, path }, _request, response) => {
    const key = digest(path.token ?? '');
    const link = world.state.emailLinks[key];
    delete world.state.emailLinks[key];
    const account = world.state.accounts.accounts.find(({ id }) => id === link?.userId);
    const good = link && account?.email === link.email && link.endsAt > world.now();
    if (good) account.emailVerified = true;
    response.writeHead(good ? 200 : 410, { 'Content-Type': 'text/plain; charset=utf-8' });
    response.end(good ? 'Your e-mail address is confirmed.' : 'This link no longer works.');
  },
};

export default area({ seed: () => ({ emailLinks: {} }), routes, pages });
