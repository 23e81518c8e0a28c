import { api } from '../../../api/visitor';
import { openAuthBrowser } from '../../../platform/authBrowser';
import { BACKEND_ORIGIN } from '../../../platform/settings';
import { text } from '../../../utils/json';
import { refusalOf } from '../../../utils/reply';
import { originOf } from '../../../utils/url';
import { fragmentOf, signInWithGoogle } from './google';
import type { Outcome } from './roads';

export async function withGoogle(): Promise<Outcome> {
  const result = await signInWithGoogle();
  if (result.ok) return 'accepted';
  return result.cancelled ? 'stopped' : { text: result.error };
}

export async function withBazelo(): Promise<Outcome> {
  const start = await api.bazeloStart(true, '');
  const url = text(start?.url);
  if (start?.success !== true || !mayOpen(url)) {
    return { text: refusalOf(start) || 'Bazelo sign-in is unavailable right now.' };
  }
  const end = await openAuthBrowser(url, `${BACKEND_ORIGIN}/`);
  if (end.type !== 'success' || !end.url) return { text: 'Bazelo sign-in was cancelled.' };
  const token = fragmentOf(end.url).get('access_token');
  if (!token) return { text: 'Bazelo did not return a sign-in token.' };

  const reply = await api.bazeloToken(token);
  if (reply?.success !== true || reply.error) {
    return { text: refusalOf(reply) || 'Bazelo sign-in failed.' };
  }
  await api.adoptSession(text(reply.session_id));
  return 'accepted';
}

/** Only encrypted pages; a server on this machine may do without. */
function mayOpen(url: string): boolean {
  const origin = originOf(url);
  return Boolean(origin?.startsWith('https:') || (origin && origin === originOf(BACKEND_ORIGIN)));
}
