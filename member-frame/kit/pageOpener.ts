import { readQuery, splitAt, subjectOf } from '@/utils/link';
import type { Navigate, NavigateNamed, RouteTarget } from '@/utils/routes';
import { openPrintPage } from './openOutside';

/** Pages whose route key isn't the first part of their address. */
const PAGES = new Map<string, RouteTarget>([
  ['challenges', 'quick-play'],
  ['challenge', 'quick-play'],
  ['battle', 'battles'],
  ['streak', 'rewards'],
  ['shop', 'coin-shop'],
  ['inbox', 'notifications'],
  ['squad', 'squad-pools'],
  ['', 'home'],
  ['gifts', 'gifts-hub'],
  ['gift', 'gifts-hub'],
]);

/**
 * Returns a function that opens the page of a notification, such as "/friend-quiz-play?token=…".
 * The page may not exist. Returns undefined if the notification has no link.
 */
export function pageOpener(url: string): ((go: Navigate) => void) | undefined {
  const [path, query] = splitAt(url, '?');
  const [segment] = splitAt(path.replace(/^\//, ''), '/');
  // A link mustn't sign the member out.
  if (url === '' || url === '/' || segment === 'logout') return undefined;
  const key = PAGES.get(segment) ?? (segment as RouteTarget);
  const subject = subjectOf(readQuery(query));
  return (go) => {
    if (openPrintPage(url)) return;
    if (subject) (go as NavigateNamed)(key, subject);
    else go(key as 'home');
  };
}
