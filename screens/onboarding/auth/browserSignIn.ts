import { session } from '@/api/session';
import { api } from '@/api/visitor';
import { openAuthBrowser } from '@/platform/authBrowser';
import { secureStorage } from '@/platform/secureStorage';
import { BACKEND_ORIGIN } from '@/platform/settings';
import { text } from '@/utils/json';
import { requireSuccessOr } from '@/utils/reply';
import { originOf } from '@/utils/url';
import { fragmentOf, signInWithGoogle } from './google';
import { type Outcome, reasonIn } from './signInCalls';

const UNAVAILABLE = 'Bazelo sign-in is unavailable right now.';

export async function tryGoogle(): Promise<Outcome> {
  const result = await signInWithGoogle();
  if (result.ok) return 'accepted';
  return result.cancelled ? 'stopped' : { text: reasonIn(result.error, 'Google sign-in failed.') };
}

/**
 * Stores when the browser was opened. Android may close the app meanwhile, and the link that opens
 * it again doesn't say which phone has asked Bazelo for it.
 */
const ASKED_AT_KEY = 'bazelo_asked';
const MAX_AGE_MS = 10 * 60_000;
/** Whether this run of the app is waiting for the browser. */
let isBrowserOpen = false;

export async function tryBazelo(): Promise<Outcome> {
  const result = await openAuthBrowser(requestAddress, `${BACKEND_ORIGIN}/`).finally(() => {
    isBrowserOpen = false;
    secureStorage.remove(ASKED_AT_KEY).catch(() => undefined);
  });
  if (result.type !== 'success' || !result.url) return { text: 'Bazelo sign-in was cancelled.' };
  return exchangeToken(result.url);
}

async function requestAddress(): Promise<string> {
  const reply = requireSuccessOr(await api.bazeloStart(true, ''), UNAVAILABLE);
  const url = text(reply.url);
  if (!canOpen(url)) throw new Error(UNAVAILABLE);
  isBrowserOpen = true;
  secureStorage.set(ASKED_AT_KEY, String(Date.now())).catch(() => undefined);
  return url;
}

/**
 * Signs in with a link that has opened the app again. It must come soon after this phone asked, or
 * anybody could send the member a link that signs them in to a stranger's account.
 */
export async function resumeBazelo(address: string): Promise<Outcome | undefined> {
  if (isBrowserOpen) return undefined;
  const age = Date.now() - Number(await secureStorage.get(ASKED_AT_KEY));
  await secureStorage.remove(ASKED_AT_KEY);
  return age >= 0 && age < MAX_AGE_MS ? exchangeToken(address) : undefined;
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
function canOpen(url: string): boolean {
  const origin = originOf(url);
  return Boolean(origin?.startsWith('https:') || (origin && origin === originOf(BACKEND_ORIGIN)));
}
