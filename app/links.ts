import { api } from '../api/visitor';
import { onLink, startLink } from '../platform/links';
import { GOOGLE_REDIRECT_URI } from '../platform/settings';
import { parseLink } from '../utils/link';

type Follow = (url: string) => void;

/** The link that opened the app, until a signed-in frame follows it. */
let waiting: string | undefined;
let follow: Follow | undefined;

/**
 * Reads the links that the phone hands over, signed in or not: a friend's code has to be known before
 * the sign-up that carries it. Called at each opening, for Android may keep the app's code running
 * after its window was closed. The answer ends it.
 */
export function watchLinks(): () => void {
  /** Android also gives a link that comes meanwhile as the one that opened the app. */
  let followed: string | undefined;
  const stop = onLink((url) => {
    rememberReferral(url);
    if (follow) followed = url;
    follow?.(url);
  });
  startLink()
    .then((url) => {
      if (!url || url === followed) return;
      rememberReferral(url);
      if (url.startsWith(GOOGLE_REDIRECT_URI)) return backFromGoogle(url);
      if (follow) follow(url);
      else waiting = url;
    })
    .catch(() => undefined);
  return stop;
}

const backFromGoogle = (url: string): Promise<void> =>
  import('../screens/onboarding/auth/comeBack').then(({ comeBack }) => comeBack(url));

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
