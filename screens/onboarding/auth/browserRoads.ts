import { session } from '../../../api/session';
import { api } from '../../../api/visitor';
import { openAuthBrowser } from '../../../platform/authBrowser';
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

export async function withBazelo(): Promise<Outcome> {
  const start = succeededOr(await api.bazeloStart(true, ''), UNAVAILABLE);
  const url = text(start.url);
  if (!mayOpen(url)) return { text: UNAVAILABLE };
  const end = await openAuthBrowser(url, `${BACKEND_ORIGIN}/`);
  if (end.type !== 'success' || !end.url) return { text: 'Bazelo sign-in was cancelled.' };
  const token = fragmentOf(end.url).get('access_token');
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
