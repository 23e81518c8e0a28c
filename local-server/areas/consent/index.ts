import { signIn } from '@/local-server/areas/accounts';
import { signUpMember } from '@/local-server/areas/signup';
import { area } from '@/local-server/kernel/area';
import { requiredText } from '@/local-server/kernel/params';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import { anyone, type HttpRoute, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { LINKED_PATH, linkingPages, linkingRoutes } from './linking';
import { sendPage, toHtml } from './page';
import {
  accountFor,
  createGrant,
  isUnconfirmed,
  PROVIDERS,
  type Provider,
  spendGrant,
} from './providers';

const RETURN_PATH = '/response';
const ANDROID_PACKAGE = 'ke.brivano.app';

/**
 * The page on which another service asks members whether they want to sign in with it. It stands in
 * for that service, and sends the browser back with a token. For the app, the token is in the part
 * of the address that browsers don't send to servers. For linking an account, the server gets it.
 */
function consentPage(provider: Provider): HttpRoute {
  return (call, request, response) => {
    const url = new URL(request.url ?? '/', call.origin);
    const linkedUrl = call.origin + LINKED_PATH;
    const returnUrl = url.searchParams.get('redirect_uri') ?? call.origin + RETURN_PATH;
    if (![call.origin + RETURN_PATH, linkedUrl].includes(returnUrl)) {
      sendPage(response, 400, '<h1>This return address is not registered.</h1>');
      return;
    }
    const state = url.searchParams.get('state');
    const person = PROVIDERS[provider].people.find(
      ({ email }) => email === url.searchParams.get('as'),
    );
    const isRefused = url.searchParams.get('as') === 'nobody';
    if (person || isRefused) {
      const [prefix, name] = returnUrl === linkedUrl ? ['?', 'code'] : ['#', 'access_token'];
      const answer = new URLSearchParams(
        person ? { [name]: createGrant(call.world, provider, person) } : { error: 'access_denied' },
      );
      if (state) answer.set('state', state);
      response
        .writeHead(302, { Location: `${returnUrl}${prefix}${answer}`, 'Cache-Control': 'no-store' })
        .end();
      return;
    }
    const linkHtml = (as: string, html: string) => {
      url.searchParams.set('as', as);
      return `<a href="${toHtml(url.pathname + url.search)}">${html}</a>`;
    };
    const people = PROVIDERS[provider].people.map(({ name, email }) =>
      linkHtml(email, `<b>${toHtml(name)}</b><br>${toHtml(email)}`),
    );
    const body = `<h1>${PROVIDERS[provider].name} (stand-in)</h1><p>Choose an account to continue to Brivano</p>`;
    sendPage(response, 200, body + people.join('') + linkHtml('nobody', 'Cancel'));
  };
}

/** Exchanges the token for a session. */
const exchangeRoute = (provider: Provider) =>
  anyone((call, params) => {
    const { world } = call;
    const person = spendGrant(world, provider, requiredText(params, 'access_token', 500));
    if (!person) throw new Refusal('That sign-in has expired. Please try again.');
    const { name, email } = person;
    if (isUnconfirmed(world, provider, person)) {
      throw new Refusal(
        `There is already an account with ${email}, but this address was never confirmed. Log in to that account another way first.`,
      );
    }
    let account = accountFor(world, provider, email);
    if (!account) {
      const extras = isPlain() ? {} : params;
      account = signUpMember(world, { name, email, emailVerified: true }, extras);
      world.state.links.push({ userId: account.id, provider, email });
    }
    const { success, uid, session_id, ...otherFields } = signIn(call, account);
    const isGoogle = provider === 'google';
    return {
      success,
      ...(isGoogle ? { uid, session_id, name: otherFields.name } : {}),
      // After a sign-in with Bazelo, the app relies on the cookie.
      ...extraFields({ uid, session_id, ...otherFields }),
    };
  });

/**
 * The page to which the other service returns. In a browser, the app reads the address from here
 * and closes the window. A phone only opens the app automatically for links that it has verified.
 * For others, this page passes the address on, and only to our own package, because anyone who has
 * it can sign in.
 */
const RETURN_PAGE = `<p><a id="back">Back to Brivano</a></p><script>
if (!opener && /Android/.test(navigator.userAgent)) {
  const scheme = location.protocol.slice(0, -1);
  back.href = 'intent:' + location.href.slice(scheme.length + 1) +
    '#Intent;scheme=' + scheme + ';package=${ANDROID_PACKAGE};end';
  location.replace(back.href);
}
</script>`;

const rpcRoutes: RpcRoutes = {
  ...linkingRoutes,
  '/api/auth/google-token': exchangeRoute('google'),
  '/api/auth/bazelo-token': exchangeRoute('bazelo'),
  '/api/auth/bazelo-start': anyone(({ origin }) => ({
    success: true,
    url: origin + PROVIDERS.bazelo.consent,
  })),
};

const httpRoutes = {
  ...linkingPages,
  [`GET ${PROVIDERS.google.consent}`]: consentPage('google'),
  [`GET ${PROVIDERS.bazelo.consent}`]: consentPage('bazelo'),
  [`GET ${RETURN_PATH}`]: ((_call, _request, response) =>
    sendPage(response, 200, RETURN_PAGE)) satisfies HttpRoute,
};

export default area({
  seed: () => ({ grants: {}, links: [], linkings: {} }),
  rpcRoutes,
  httpRoutes,
});
