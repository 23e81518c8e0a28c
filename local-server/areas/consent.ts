import type { ServerResponse } from 'node:http';
import { area } from '../kernel/area';
import { neededText } from '../kernel/params';
import { anyone, type Call, type HttpRun, Refusal, type RpcRoutes } from '../kernel/routes';
import { digest, newToken } from '../kernel/secrets';
import { accountByLogin, signIn } from './accounts';
import { welcome } from './signup';

const GRANT_MS = 5 * 60_000;
const RETURN_PATH = '/response';
const ANDROID_PACKAGE = 'ke.brivano.app';

type Provider = 'google' | 'bazelo';

interface Person {
  name: string;
  email: string;
}

declare module '../kernel/world' {
  interface State {
    /** By the digest of the token that the browser carries back. */
    grants: Record<string, Person & { provider: Provider; endsAt: number }>;
  }
}

/** Accounts that exist at the other service alone, so nobody's password is passed by. */
const PEOPLE: Record<Provider, readonly Person[]> = {
  google: [
    { name: 'Zawadi Njoroge', email: 'zawadi@example.com' },
    { name: 'Kevin Kiplagat', email: 'kevin@example.com' },
  ],
  bazelo: [{ name: 'Baraka Fresh Produce', email: 'baraka@example.com' }],
};

const TITLES: Record<Provider, string> = {
  google: 'Google (stand-in)',
  bazelo: 'Bazelo (stand-in)',
};

/**
 * The page on which a member lets another service vouch for them. It stands in for that service
 * and sends the browser back with a token in the part of the address that no server sees.
 */
function consentPage(provider: Provider): HttpRun {
  return (call, request, response) => {
    const here = new URL(request.url ?? '/', call.origin);
    const back = `${call.origin}${RETURN_PATH}`;
    if ((here.searchParams.get('redirect_uri') ?? back) !== back) {
      sendPage(response, 400, '<h1>This return address is not registered.</h1>');
      return;
    }
    const state = here.searchParams.get('state');
    const chosen = PEOPLE[provider].find(({ email }) => email === here.searchParams.get('as'));
    const refused = here.searchParams.get('as') === 'nobody';
    if (chosen || refused) {
      const answer = new URLSearchParams(
        chosen ? { access_token: grant(call, provider, chosen) } : { error: 'access_denied' },
      );
      if (state) answer.set('state', state);
      response.writeHead(302, { Location: `${back}#${answer}`, 'Cache-Control': 'no-store' }).end();
      return;
    }
    const link = (as: string, words: string) => {
      here.searchParams.set('as', as);
      return `<a href="${escaped(here.pathname + here.search)}">${words}</a>`;
    };
    const people = PEOPLE[provider].map(({ name, email }) =>
      link(email, `<b>${escaped(name)}</b><br>${escaped(email)}`),
    );
    const body = `<h1>${TITLES[provider]}</h1><p>Choose an account to continue to Brivano</p>`;
    sendPage(response, 200, body + people.join('') + link('nobody', 'Cancel'));
  };
}

function grant({ world }: Call, provider: Provider, { name, email }: Person): string {
  const token = newToken();
  const endsAt = world.now() + GRANT_MS;
  world.state.grants[digest(token)] = { provider, name, email, endsAt };
  return token;
}

/** Trades the token for a session; a token is good for one exchange. */
const exchange = (provider: Provider) =>
  anyone((call, params) => {
    const { world } = call;
    const key = digest(neededText(params, 'access_token', 500));
    const grant = world.state.grants[key];
    if (grant?.provider !== provider || grant.endsAt < world.now()) {
      throw new Refusal('That sign-in is no longer good. Please try again.');
    }
    delete world.state.grants[key];
    const { name, email } = grant;
    const known = accountByLogin(world, email);
    return signIn(call, known ?? welcome(world, { name, email, emailVerified: true }));
  });

/**
 * Where the answer arrives. A browser's page reads it from here and closes the window. A phone opens
 * the app by itself only for links that it has verified; for any other this page hands the address
 * over, to our package alone, since whoever has it can sign in.
 */
const RETURN_PAGE = `<p><a id="back">Back to Brivano</a></p><script>
if (!opener && /Android/.test(navigator.userAgent)) {
  const scheme = location.protocol.slice(0, -1);
  back.href = 'intent:' + location.href.slice(scheme.length + 1) +
    '#Intent;scheme=' + scheme + ';package=${ANDROID_PACKAGE};end';
  location.replace(back.href);
}
</script>`;

const escaped = (text: string): string =>
  text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

function sendPage(response: ServerResponse, status: number, body: string): void {
  response.writeHead(status, {
    'Content-Type': 'text/html; charset=utf-8',
    'Cache-Control': 'no-store',
  });
  response.end(`<!doctype html><html lang="en"><meta name="viewport" content="width=device-width">
<title>Sign in</title><style>
body{font:16px/1.5 system-ui,sans-serif;max-width:380px;margin:48px auto;padding:0 20px;color:#222}
a{display:block;margin:12px 0;padding:14px 16px;border:1px solid #ccd;border-radius:12px;
color:inherit;text-decoration:none}</style>${body}</html>`);
}

const routes: RpcRoutes = {
  '/api/auth/google-token': exchange('google'),
  '/api/auth/bazelo-token': exchange('bazelo'),
  '/api/auth/bazelo-start': anyone(({ origin }) => ({
    success: true,
    url: `${origin}/bazelo/authorize`,
  })),
};

const pages = {
  'GET /o/oauth2/auth': consentPage('google'),
  'GET /bazelo/authorize': consentPage('bazelo'),
  [`GET ${RETURN_PATH}`]: ((_call, _request, response) =>
    sendPage(response, 200, RETURN_PAGE)) satisfies HttpRun,
};

export default area({ seed: () => ({ grants: {} }), routes, pages });
