import { halves, namedIn, readQuery } from '../../utils/link';
import type { Navigate, NavigateNamed, RouteTarget } from '../../utils/routes';
import { opensPrint } from './openOutside';

/** Where the first part of an address is no route key, or another one. */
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
 * The way to the page that a notice is about: "/friend-quiz-play?token=…". There may be no such
 * page. None for a notice that names none.
 */
export function wayTo(url: string): ((go: Navigate) => void) | undefined {
  const [path, query] = halves(url, '?');
  const [segment] = halves(path.replace(/^\//, ''), '/');
  // Nobody is signed out from outside.
  if (url === '' || url === '/' || segment === 'logout') return undefined;
  const key = PAGES.get(segment) ?? (segment as RouteTarget);
  const named = namedIn(readQuery(query));
  return (go) => {
    if (opensPrint(url)) return;
    if (named) (go as NavigateNamed)(key, named);
    else go(key as 'home');
  };
}
