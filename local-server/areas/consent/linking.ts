/*
 * Lets members connect an outside account to their account here, through pages in a browser that
 * doesn't share the app's session. Opening the form stores a linking and gives the browser its
 * secret in a cookie; signing in adds the member to that linking and sends the browser on to the
 * other service. The return page then needs the same secret in both cookie and address, uses up
 * the linking and the grant, and records the link. The steps only work in this order and within
 * ten minutes. The app reads the outcome from a separate route.
 */
import type { IncomingMessage } from 'node:http';
import { accountById, checkPassword } from '@/local-server/areas/accounts';
import { readBody } from '@/local-server/kernel/http';
import { type HttpRoutes, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { digest, newToken } from '@/local-server/kernel/secrets';
import type { Account, World } from '@/local-server/kernel/world';
import { sendPage, toHtml } from './page';
import { accountFor, PROVIDERS, type Provider, spendGrant } from './providers';

const LINKING_MS = 10 * 60_000;
const COOKIE = 'linking';
export const LINKED_PATH = '/auth_oauth/return';

/**
 * Adds the field to the shared state by declaration merging; the area's seed has to provide it.
 */
declare module '@/local-server/kernel/world' {
  interface State {
    /**
     * Members who are linking an outside account, by the digest of a secret that only their browser
     * has. Nothing is linked before they have signed in here.
     */
    linkings: Record<string, { provider: Provider; endsAt: number; userId?: number }>;
  }
}

const EXPIRED = '<h1>This page has expired</h1><p>Go back to the app and tap “Connect” again.</p>';

/**
 * Compares ids as text and exactly, so "1" can match but "1 " can't. A missing parameter gives
 * undefined.
 */
const providerOf = (id: string | null): Provider | undefined =>
  (Object.keys(PROVIDERS) as Provider[]).find((key) => String(PROVIDERS[key].id) === id);

/**
 * The name must stand at the start or after a semicolon, so a cookie whose name merely ends in the
 * same letters doesn't match. "a=1; linking=abc" gives "abc".
 */
const stateInCookie = ({ headers }: IncomingMessage): string =>
  new RegExp(`(?:^|;\\s*)${COOKIE}=([^;\\s]+)`).exec(headers.cookie ?? '')?.[1] ?? '';

function startLinking(world: World, provider: Provider): string {
  const { linkings } = world.state;
  const now = world.now();
  // Abandoned linkings are cleared away whenever a new one starts, which keeps the state from
  // growing.
  for (const [key, { endsAt }] of Object.entries(linkings)) if (endsAt < now) delete linkings[key];
  const state = newToken();
  // Only the digest is stored. The secret itself goes back to the caller for the cookie.
  linkings[digest(state)] = { provider, endsAt: now + LINKING_MS };
  return state;
}

function findLinking(world: World, state: string) {
  const linking = world.state.linkings[digest(state)];
  // A linking is still good at the very moment it ends, in line with the clearing in
  // `startLinking`.
  return linking && linking.endsAt >= world.now() ? linking : undefined;
}

const signInForm = (
  provider: Provider,
  problem = '',
) => `<h1>Connect ${PROVIDERS[provider].name}</h1>
<p>First sign in to Brivano, so that we know whose account to connect.</p>
<p>No password yet? Get one in the app first, under “Change Password” in the settings.</p>
<p role="alert">${toHtml(problem)}</p><form method="post" action="/auth_oauth/signin">
<input name="login" aria-label="Email or phone number" placeholder="Email or phone number"
autocomplete="username" required>
<input name="password" type="password" aria-label="Password" placeholder="Password"
autocomplete="current-password" required><button>Continue</button></form>`;

/** Links the outside account. Returns a text for the member that says whether it worked. */
function linkAccount(world: World, account: Account, provider: Provider, email: string): string {
  const { name } = PROVIDERS[provider];
  const { links } = world.state;
  const owner = accountFor(world, provider, email);
  // Compares the objects themselves, so both accounts must come from the same world. If the owner
  // is this very account, the next check answers.
  if (owner && owner !== account)
    return `This ${name} account is already connected to another Brivano account.`;
  // An account has at most one link for each service; a second outside account doesn't replace the
  // first.
  if (links.some((one) => one.userId === account.id && one.provider === provider)) {
    return `Your account is already connected to ${name}.`;
  }
  links.push({ userId: account.id, provider, email });
  return `${name} is connected. You can sign in with it from now on.`;
}

/** Removes the links of a deleted account, so that nobody can sign in to it with them. */
export function removeLinksOf({ state }: World, userId: number): void {
  state.links = state.links.filter((one) => one.userId !== userId);
  // Linkings under way go too, since they already name the member.
  for (const [key, linking] of Object.entries(state.linkings)) {
    if (linking.userId === userId) delete state.linkings[key];
  }
}

export const linkingPages: HttpRoutes = {
  'GET /auth_oauth/signin': ({ world, origin }, request, response) => {
    const provider = providerOf(new URL(request.url ?? '/', origin).searchParams.get('provider'));
    if (!provider) return sendPage(response, 404, '<h1>There is no such sign-in service.</h1>');
    // The path covers both the form and the return page. `Lax` still lets the cookie come along
    // when another site redirects the browser back here.
    const cookie = `${COOKIE}=${startLinking(world, provider)}; Path=/auth_oauth; HttpOnly; SameSite=Lax`;
    response.setHeader('Set-Cookie', cookie);
    sendPage(response, 200, signInForm(provider));
  },

  'POST /auth_oauth/signin': async ({ world, origin }, request, response) => {
    const form = new URLSearchParams((await readBody(request, 10_000)).toString());
    // A form on another site is sent without the cookie.
    const state = stateInCookie(request);
    const linking = findLinking(world, state);
    if (!linking) return sendPage(response, 400, EXPIRED);
    const { provider } = linking;
    try {
      const login = form.get('login') ?? '';
      // Changes the stored linking itself, which is how the return page learns who signed in. If
      // the password is refused, `checkPassword` throws and no member is set.
      linking.userId = checkPassword(world, login, form.get('password') ?? '').id;
    } catch (refusal) {
      if (!(refusal instanceof Refusal)) throw refusal;
      // The linking stays, so the member can try again with the same cookie until it ends.
      return sendPage(response, 200, signInForm(provider, refusal.code));
    }
    const query = new URLSearchParams({ state, redirect_uri: origin + LINKED_PATH });
    const Location = `${PROVIDERS[provider].consent}?${query}`;
    // Status 303 makes the browser fetch the next page with GET, without sending the password
    // along.
    response.writeHead(303, { Location, 'Cache-Control': 'no-store' }).end();
  },

  [`GET ${LINKED_PATH}`]: ({ world, origin }, request, response) => {
    const { searchParams } = new URL(request.url ?? '/', origin);
    const state = stateInCookie(request);
    // The address must carry the same secret as the cookie, so a return address opened in another
    // browser finds nothing and leaves the linking unused.
    const linking = searchParams.get('state') === state ? findLinking(world, state) : undefined;
    const account = accountById(world, linking?.userId ?? 0);
    if (!linking || !account) return sendPage(response, 400, EXPIRED);
    // Removed before the outcome is known: after a refusal, too, the member has to start again.
    delete world.state.linkings[digest(state)];
    // When the member refuses, the address has an error instead of a code, and no person is found.
    const person = spendGrant(world, linking.provider, searchParams.get('code') ?? '');
    const message = person
      ? linkAccount(world, account, linking.provider, person.email)
      : 'Nothing was connected.';
    sendPage(response, 200, `<h1>${toHtml(message)}</h1><p>You can go back to the app now.</p>`);
  },
};

export const linkingRoutes: RpcRoutes = {
  '/api/linked-accounts': member(({ world, caller }) => ({
    success: true,
    providers: Object.entries(PROVIDERS).map(([key, { id, name }]) => ({
      id,
      key,
      name,
      is_linked: world.state.links.some(
        (link) => link.userId === caller.id && link.provider === key,
      ),
    })),
  })),
};
