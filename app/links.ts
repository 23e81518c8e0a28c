import { api } from '../api/visitor';
import { onLink, startLink } from '../platform/links';
import { parseLink } from '../utils/link';

type Follow = (url: string) => void;

/** The link that opened the app, until a signed-in frame follows it. */
let waiting: string | undefined;
let follow: Follow | undefined;

/**
 * Reads the links that the phone hands over, for the whole run: a friend's code has to be known
 * before the sign-up that carries it. Called once, by the root.
 */
export function watchLinks(): void {
  onLink((url) => {
    rememberReferral(url);
    follow?.(url);
  });
  startLink().then(
    (url) => {
      if (!url) return;
      rememberReferral(url);
      if (follow) follow(url);
      else waiting = url;
    },
    () => undefined,
  );
}

function rememberReferral(url: string): void {
  const { ref, refid } = parseLink(url).query;
  api.rememberReferralCode(ref ?? refid).catch(() => undefined);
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
