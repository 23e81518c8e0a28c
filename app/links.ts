import { api } from '@/api/visitor';
import { getStartLink, onLink } from '@/platform/links';
import { GOOGLE_REDIRECT_URI } from '@/platform/settings';
import { parseLink } from '@/utils/link';

type LinkHandler = (url: string) => void;

/**
 * The last link that was opened while nobody was signed in. `followLinks` opens it after the
 * sign-in.
 */
let waitingUrl: string | undefined;
let linkHandler: LinkHandler | undefined;

/**
 * Handles the links that open the app, even if nobody is signed in: the sign-up needs a friend's
 * code. Call this whenever the app's window opens, as Android may keep the code running after it
 * was closed. Returns a function that stops this.
 */
export function watchLinks(): () => void {
  /** The last link that was handled. Android may also return it as the one that opened the app. */
  let lastUrl: string | undefined;
  function handleLink(url: string) {
    lastUrl = url;
    rememberReferral(url);
    if (linkHandler) linkHandler(url);
    else if (opensPage(url)) waitingUrl = url;
  }
  const stop = onLink(handleLink);
  getStartLink()
    .then((url) => {
      if (!url || url === lastUrl) return;
      if (endsSignIn(url)) return finishSignIn(url);
      handleLink(url);
    })
    .catch(() => undefined);
  return stop;
}

/**
 * Whether the link comes from the end of a sign-in: Google uses its own address, and Bazelo one
 * without a path.
 */
const endsSignIn = (url: string): boolean =>
  url.startsWith(GOOGLE_REDIRECT_URI) || (parseLink(url).path === '' && url.includes('#'));

/**
 * Whether the link opens a page. A link from the end of a sign-in must not replace the waiting one.
 */
const opensPage = (url: string): boolean => parseLink(url).path !== '' && !endsSignIn(url);

const finishSignIn = (url: string): Promise<void> =>
  import('@/screens/onboarding/auth/completeSignIn').then((signIn) => signIn.completeSignIn(url));

/** Stores the link's referral code. For a gift link, this is the gift's token. */
function rememberReferral(url: string): void {
  const { path, query } = parseLink(url);
  const [, gift] = /^gift\/([^/]+)/.exec(path) ?? [];
  api.rememberReferralCode(gift ?? query.ref ?? query.refid).catch(() => undefined);
}

/**
 * Passes links to the frame while it is mounted, first the waiting one. Returns a function that
 * stops this.
 */
export function followLinks(handler: LinkHandler): () => void {
  linkHandler = handler;
  if (waitingUrl) handler(waitingUrl);
  waitingUrl = undefined;
  return () => {
    // When Android opens the window again, the new frame may appear before the old one is gone.
    if (linkHandler === handler) linkHandler = undefined;
  };
}
