import { session } from '../../../api/session';
import { api } from '../../../api/visitor';
import { openAuthBrowser } from '../../../platform/authBrowser';
import { secureStorage } from '../../../platform/secureStorage';
import { BACKEND_ORIGIN } from '../../../platform/settings';
import { text } from '../../../utils/json';
import { requireSuccessOr } from '../../../utils/reply';
import { originOf } from '../../../utils/url';
import { fragmentOf, signInWithGoogle } from './google';
import { type Outcome, reasonIn } from './signInCalls';

const UNAVAILABLE = 'Bazelo sign-in is unavailable right now.';

export async function withGoogle(): Promise<Outcome> {
  const result = await signInWithGoogle();
  if (result.ok) return 'accepted';
  return result.cancelled ? 'stopped' : { text: reasonIn(result.error, 'Google sign-in failed.') };
}

/**
 * Stores when the browser was opened. Android may close the app meanwhile, and the link that opens
 * it again doesn't say which phone has asked Bazelo for it.
 */
const ASKED_AT = 'bazelo_asked';
const LATEST_MS = 10 * 60_000;
/** Whether this run of the app is waiting for the browser. */
let isAwaited = false;

export async function withBazelo(): Promise<Outcome> {
  const start = requireSuccessOr(await api.bazeloStart(true, ''), UNAVAILABLE);
  const url = text(start.url);
  if (!mayOpen(url)) return { text: UNAVAILABLE };
  isAwaited = true;
  secureStorage.set(ASKED_AT, String(Date.now())).catch(() => undefined);
  const end = await openAuthBrowser(url, `${BACKEND_ORIGIN}/`).finally(() => {
    isAwaited = false;
    secureStorage.remove(ASKED_AT).catch(() => undefined);
  });
  if (end.type !== 'success' || !end.url) return { text: 'Bazelo sign-in was cancelled.' };
  return exchangeToken(end.url);
}

/**
 * Signs in with a link that has opened the app again. It must come soon after this phone asked, or
 * anybody could send the member a link that signs them in to a stranger's account.
 */
export async function takeLateBazelo(address: string): Promise<Outcome | undefined> {
  if (isAwaited) return undefined;
  const ago = Date.now() - Number(await secureStorage.get(ASKED_AT));
  await secureStorage.remove(ASKED_AT);
  return ago >= 0 && ago < LATEST_MS ? exchangeToken(address) : undefined;
}

async function exchangeToken(address: string): Promise<Outcome> {
  const token = fragmentOf(address).get('access_token');
  if (!token) return { text: 'Bazelo did not return a sign-in token.' };
  const reply = requireSuccessOr(await api.bazeloToken(token), 'Bazelo sign-in failed.');
  // Without a `session_id`, the session is only in the cookie.
  await session.begin(text(reply.session_id) || undefined);
  return 'accepted';
}

/** Opens only encrypted pages, except from our own server, which may be on this machine. */
function mayOpen(url: string): boolean {
  const origin = originOf(url);
  return Boolean(origin?.startsWith('https:') || (origin && origin === originOf(BACKEND_ORIGIN)));
}
