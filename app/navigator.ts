import { ADMIN_TAB_KEYS, MERCHANT_TAB_KEYS, V1_TAB_KEYS } from '../member-frame/chrome/tabs';
import type { RouteAlias, RouteKey, RouteParams, RouteTarget } from '../utils/routes';
import { sameContent } from '../utils/same';

/** How many earlier screens are kept; nobody goes back further. */
const DEPTH = 50;

export interface Place {
  key: RouteKey;
  params: RouteParams;
}

export interface NavigatorState {
  current: Place;
  /** Earlier places, the latest last. */
  history: readonly Place[];
  /**
   * Those that were opened. A tab that is opened again shows what was read there, also without a
   * connection.
   */
  tabs: readonly Place[];
  /** The place on show was opened by the way back or from outside, not by a tap in the app. */
  restored?: boolean;
}

/** Signing out is no step of the navigator. */
export type Destination = Exclude<RouteTarget, 'logout'>;

type NavigatorAction =
  | { type: 'go'; target: Destination; params?: RouteParams; restored?: boolean }
  | {
      type: 'forward';
      key: RouteKey;
      params?: RouteParams;
      /** The page that asks; who has left it is led from where they are by now. */
      from?: Place;
      /** Steps right before this one that are done with it. */
      past?: readonly RouteKey[];
    }
  | { type: 'back' };

/** Each place is a thing of its own: what its page has shown is kept with it. */
const home = (): Place => ({ key: 'community-home', params: {} });

export function atStart(): NavigatorState {
  const current = home();
  return { current, history: [], tabs: [current] };
}

const ALIASES: Record<Exclude<RouteAlias, 'logout' | 'more'>, RouteKey> = {
  tasks: 'tasks-marketplace',
  'find-tasks': 'tasks-marketplace',
  test: 'explore',
  shop: 'coin-shop',
  creator: 'studio',
  employer: 'employer-dashboard',
  help: 'faq',
  blog: 'news-page',
  home: 'community-home',
};

const TAB_KEYS: ReadonlySet<RouteKey> = new Set([
  ...V1_TAB_KEYS,
  ...ADMIN_TAB_KEYS,
  ...MERCHANT_TAB_KEYS,
]);

/** From there no way leads back to the page before. */
export const isTab = (target: RouteTarget): boolean =>
  TAB_KEYS.has(isAlias(target) ? ALIASES[target] : (target as RouteKey));

function isAlias(target: RouteTarget): target is keyof typeof ALIASES {
  return Object.hasOwn(ALIASES, target);
}

/** Whether a key that came from outside is one of the shorter names or an order to the frame. */
export const isShortName = (key: string): boolean =>
  Object.hasOwn(ALIASES, key) || key === 'more' || key === 'logout';

export function navigate(state: NavigatorState, action: NavigatorAction): NavigatorState {
  switch (action.type) {
    case 'go':
      return {
        ...go(state, action.target, action.params ?? {}),
        ...(action.restored && { restored: true }),
      };
    case 'forward': {
      const { from, key: target, params } = action;
      if (from && !sameContent(from, state.current)) return go(state, target, params ?? {});
      const current = { key: target, params: params ?? {} };
      const isPast = ({ key }: Place) => action.past?.includes(key) === true;
      const history = state.history.slice(0, state.history.findLastIndex((p) => !isPast(p)) + 1);
      // A page that changed what the member came from leads back there: it doesn't stand in the
      // history as well.
      const isBack = sameContent(history.at(-1), current);
      return { ...state, current, history: isBack ? history.slice(0, -1) : history };
    }
    case 'back': {
      const current = state.history.at(-1);
      if (!current) return { ...go(state, 'home', {}), restored: true };
      return { ...state, current, history: state.history.slice(0, -1), restored: true };
    }
  }
}

function go(
  { current, history, tabs }: NavigatorState,
  target: Destination,
  params: RouteParams,
): NavigatorState {
  if (target === 'more') return { current: { key: 'profile', params: {} }, history, tabs };
  const next = { key: isAlias(target) ? ALIASES[target] : target, params };
  // The page on show is read anew for its new place; the way back leads on from it as before.
  const isOnShow = sameContent(next, current);
  // A card in a chat opens a tab about one thing: the way back leads to the chat.
  if (TAB_KEYS.has(next.key) && params.targetId === undefined) {
    const left = tabs.find((tab) => sameContent(tab, next));
    const place = (!isOnShow && left) || next;
    return { current: place, history: [], tabs: [...tabs.filter((tab) => tab !== left), place] };
  }
  if (isOnShow) return { current: next, history, tabs };
  return { current: next, history: [...history, current].slice(-DEPTH), tabs };
}

/** What the hardware back button does here; none leaves the app. */
export function hardwareBack({ current, history }: NavigatorState): NavigatorAction | undefined {
  if (history.length > 0) return { type: 'back' };
  return current.key === 'community-home' ? undefined : { type: 'go', target: 'community-home' };
}
