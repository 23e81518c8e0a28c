import { session } from '@/api/session';
import { api } from '@/api/visitor';
import { openAuthBrowser } from '@/platform/authBrowser';
import { randomId } from '@/platform/random';
import { secureStorage } from '@/platform/secureStorage';
import { GOOGLE_AUTH_ORIGIN, GOOGLE_CLIENT_ID, GOOGLE_REDIRECT_URI } from '@/platform/settings';
import { text } from '@/utils/json';
import { refusalOf } from '@/utils/reply';

type GoogleSignInResult =
  { ok: true; uid: unknown; name: string } | { ok: false; error: string; cancelled?: boolean };

const SCOPE = 'openid profile email';

const failureOf = (error: string, isCancelled = true): GoogleSignInResult => ({
  ok: false,
  error,
  cancelled: isCancelled,
});

/** Stores the state of a sign-in, because Android may close the app while the browser is open. */
const STATE_KEY = 'google_state';
/** Whether this run of the app is waiting for the browser. */
let isBrowserOpen = false;

/** Asks Google for a token in the browser, and exchanges it for a session. */
export async function signInWithGoogle(): Promise<GoogleSignInResult> {
  isBrowserOpen = true;
  try {
    return await requestToken();
  } finally {
    isBrowserOpen = false;
  }
}

async function requestToken(): Promise<GoogleSignInResult> {
  const state = randomId();
  secureStorage.set(STATE_KEY, state).catch(() => undefined);
  const result = await openAuthBrowser(() => consentAddress(state), GOOGLE_REDIRECT_URI);
  if (result.type === 'dismiss') {
    const message =
      'Google could not return you to the app. Use your phone number to sign in for now.';
    return failureOf(message, false);
  }
  if (result.type !== 'success' || !result.url) return failureOf('Google sign-in was cancelled.');
  return exchangeToken(result.url, state);
}

/**
 * Signs in with a link that has opened the app again. Returns undefined if the link isn't from
 * Google, or if `signInWithGoogle` is still waiting for it.
 */
export async function resumeGoogle(address: string): Promise<GoogleSignInResult | undefined> {
  const state = await secureStorage.get(STATE_KEY);
  if (isBrowserOpen || !state || fragmentOf(address).get('state') !== state) return undefined;
  return exchangeToken(address, state);
}

async function exchangeToken(address: string, state: string): Promise<GoogleSignInResult> {
  secureStorage.remove(STATE_KEY).catch(() => undefined);
  const fragment = fragmentOf(address);
  const token = fragment.get('access_token');
  // Without our state, this phone didn't ask for the token.
  if (!token || fragment.get('state') !== state) return failureOf('Google did not return a token.');

  const reply = await api.callSignUp('/api/auth/google-token', { access_token: token });
  if (reply?.success !== true || reply.error) {
    return { ok: false, error: refusalOf(reply) || 'Google sign-in failed.' };
  }
  // Without a `session_id`, the session is only in the cookie.
  await session.begin(text(reply.session_id) || undefined);
  return { ok: true, uid: reply.uid, name: text(reply.name) };
}

function consentAddress(state: string): string {
  const query = [
    'response_type=token',
    `client_id=${encodeURIComponent(GOOGLE_CLIENT_ID)}`,
    `redirect_uri=${encodeURIComponent(GOOGLE_REDIRECT_URI)}`,
    `scope=${encodeURIComponent(SCOPE)}`,
    `state=${state}`,
  ];
  return `${GOOGLE_AUTH_ORIGIN}/o/oauth2/auth?${query.join('&')}`;
}

/** Reads what the other service returned. It is after the "#", which is never sent to a server. */
export function fragmentOf(address: string): URLSearchParams {
  const index = address.indexOf('#');
  return new URLSearchParams(index < 0 ? '' : address.slice(index + 1));
}
