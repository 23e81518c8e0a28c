import { session } from '../../../api/session';
import { api } from '../../../api/visitor';
import { openAuthBrowser } from '../../../platform/authBrowser';
import { secureStorage } from '../../../platform/secureStorage';
import { BACKEND_ORIGIN } from '../../../platform/settings';
import { text } from '../../../utils/json';
import { succeededOr } from '../../../utils/reply';
import { originOf } from '../../../utils/url';
import { fragmentOf, signInWithGoogle } from './google';
import { type Outcome, reasonIn } from './roads';

const UNAVAILABLE = 'Bazelo sign-in is unavailable right now.';

export async function withGoogle(): Promise<Outcome> {
  const result = await signInWithGoogle();
  if (result.ok) return 'accepted';
  return result.cancelled ? 'stopped' : { text: reasonIn(result.error, 'Google sign-in failed.') };
}

/**
 * Stored while the browser is open: since when. Android may end the app behind it, and what Bazelo
 * sends back has nothing of ours in it.
 */
const ASKED = 'bazelo_asked';
const LATEST_MS = 10 * 60_000;
/** The member who asked is still there for the answer. */
let isAwaited = false;

export async function withBazelo(): Promise<Outcome> {
  const start = succeededOr(await api.bazeloStart(true, ''), UNAVAILABLE);
  const url = text(start.url);
  if (!mayOpen(url)) return { text: UNAVAILABLE };
  isAwaited = true;
  secureStorage.set(ASKED, String(Date.now())).catch(() => undefined);
  const end = await openAuthBrowser(url, `${BACKEND_ORIGIN}/`).finally(() => {
    isAwaited = false;
    secureStorage.remove(ASKED).catch(() => undefined);
  });
  if (end.type !== 'success' || !end.url) return { text: 'Bazelo sign-in was cancelled.' };
  return trade(end.url);
}

/**
 * The same for an answer that opened the app anew. Only right after this phone asked: else anybody's
 * link could sign the member in to a stranger's account.
 */
export async function takeLateBazelo(address: string): Promise<Outcome | undefined> {
  if (isAwaited) return undefined;
  const ago = Date.now() - Number(await secureStorage.get(ASKED));
  await secureStorage.remove(ASKED);
  return ago >= 0 && ago < LATEST_MS ? trade(address) : undefined;
}

async function trade(address: string): Promise<Outcome> {
  const token = fragmentOf(address).get('access_token');
  if (!token) return { text: 'Bazelo did not return a sign-in token.' };
  const reply = succeededOr(await api.bazeloToken(token), 'Bazelo sign-in failed.');
  // Without one the session is in the cookie alone.
  await session.begin(text(reply.session_id) || undefined);
  return 'accepted';
}

/** Only encrypted pages; a server on this machine may do without. */
function mayOpen(url: string): boolean {
  const origin = originOf(url);
  return Boolean(origin?.startsWith('https:') || (origin && origin === originOf(BACKEND_ORIGIN)));
}
