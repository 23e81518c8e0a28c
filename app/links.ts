import { api } from '../api/visitor';
import { onLink, startLink } from '../platform/links';
import { GOOGLE_REDIRECT_URI } from '../platform/settings';
import { parseLink } from '../utils/link';

type Follow = (url: string) => void;

/** The last link that came while nobody was signed in, until a frame follows it. */
let waiting: string | undefined;
let follow: Follow | undefined;

/**
 * Reads the links that the phone hands over, signed in or not: a friend's code has to be known before
 * the sign-up that carries it. Called at each opening, for Android may keep the app's code running
 * after its window was closed. The answer ends it.
 */
export function watchLinks(): () => void {
  /** Android also gives a link that comes meanwhile as the one that opened the app. */
  let taken: string | undefined;
  function take(url: string) {
    taken = url;
    rememberReferral(url);
    if (follow) follow(url);
    else if (leadsOn(url)) waiting = url;
  }
  const stop = onLink(take);
  startLink()
    .then((url) => {
      if (!url || url === taken) return;
      if (endsSignIn(url)) return comeBack(url);
      take(url);
    })
    .catch(() => undefined);
  return stop;
}

/** Google answers at an address of its own, Bazelo at the bare one. */
const endsSignIn = (url: string): boolean =>
  url.startsWith(GOOGLE_REDIRECT_URI) || (parseLink(url).path === '' && url.includes('#'));

/** The link that led to a sign-in still waits when that ends. */
const leadsOn = (url: string): boolean => parseLink(url).path !== '' && !endsSignIn(url);

const comeBack = (url: string): Promise<void> =>
  import('../screens/onboarding/auth/comeBack').then((end) => end.comeBack(url));

/** A gift link is known by its token alone. */
function rememberReferral(url: string): void {
  const { path, query } = parseLink(url);
  const [, gift] = /^gift\/([^/]+)/.exec(path) ?? [];
  api.rememberReferralCode(gift ?? query.ref ?? query.refid).catch(() => undefined);
}

/** Hands links to the frame while it stands, first the one that opened the app. */
export function followLinks(handler: Follow): () => void {
  follow = handler;
  if (waiting) handler(waiting);
  waiting = undefined;
  return () => {
    follow = undefined;
  };
}
