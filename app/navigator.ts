import { ADMIN_TAB_KEYS, MERCHANT_TAB_KEYS, V1_TAB_KEYS } from '@/member-frame/chrome/tabs';
import type { RouteAlias, RouteKey, RouteParams, RouteTarget } from '@/utils/routes';
import { sameContent } from '@/utils/same';

/** How many earlier screens the history keeps. */
const MAX_HISTORY = 50;

export interface Step {
  key: RouteKey;
  params: RouteParams;
}

export interface NavigatorState {
  current: Step;
  /** Earlier steps, the latest last. */
  history: readonly Step[];
  /**
   * The tabs that were opened. If one is opened again, it shows its earlier content, even without a
   * connection.
   */
  tabs: readonly Step[];
  /**
   * The current step was opened by going back or from outside the app, not by a tap in the app.
   */
  isRestored?: boolean;
}

/** The frame handles signing out, not the navigator. */
export type Destination = Exclude<RouteTarget, 'logout'>;

type NavigatorAction =
  | { type: 'go'; target: Destination; params?: RouteParams; isRestored?: boolean }
  | {
      type: 'forward';
      key: RouteKey;
      params?: RouteParams;
      /**
       * The page that forwards. If the member has left it, the new page opens from where they are
       * now.
       */
      from?: Step;
      /** Screens right before this one that are also removed from the history. */
      finishedKeys?: readonly RouteKey[];
    }
  | { type: 'back' };

/** Makes a new object each time, as the page's content is cached by it. */
const homeStep = (): Step => ({ key: 'community-home', params: {} });

export function startState(): NavigatorState {
  const current = homeStep();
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

/** Whether the target is a tab. Members can't go back from a tab to the page before it. */
export const isTab = (target: RouteTarget): boolean =>
  TAB_KEYS.has(isAlias(target) ? ALIASES[target] : (target as RouteKey));

function isAlias(target: RouteTarget): target is keyof typeof ALIASES {
  return Object.hasOwn(ALIASES, target);
}

/** Whether a key from outside the app is an alias or a command to the frame. */
export const isShortName = (key: string): boolean =>
  Object.hasOwn(ALIASES, key) || key === 'more' || key === 'logout';

export function navigate(state: NavigatorState, action: NavigatorAction): NavigatorState {
  switch (action.type) {
    case 'go':
      return {
        ...openTarget(state, action.target, action.params ?? {}),
        ...(action.isRestored && { isRestored: true }),
      };
    case 'forward': {
      const { from, key: target, params } = action;
      if (from && !sameContent(from, state.current)) return openTarget(state, target, params ?? {});
      const current = { key: target, params: params ?? {} };
      const isFinished = ({ key }: Step) => action.finishedKeys?.includes(key) === true;
      const history = state.history.slice(
        0,
        state.history.findLastIndex((step) => !isFinished(step)) + 1,
      );
      // If the page forwards to the one that the member came from, they go back to it. Otherwise,
      // it would be in the history twice, and without what was typed there.
      const previous = history.at(-1);
      if (previous && sameContent(previous, current)) {
        return { ...state, current: previous, history: history.slice(0, -1) };
      }
      return { ...state, current, history };
    }
    case 'back': {
      const current = state.history.at(-1);
      if (!current) return { ...openTarget(state, 'home', {}), isRestored: true };
      return { ...state, current, history: state.history.slice(0, -1), isRestored: true };
    }
  }
}

function openTarget(
  { current, history, tabs }: NavigatorState,
  target: Destination,
  params: RouteParams,
): NavigatorState {
  if (target === 'more') return { current: { key: 'profile', params: {} }, history, tabs };
  const nextStep = { key: isAlias(target) ? ALIASES[target] : target, params };
  // If the page is already open, it is loaded again and the history stays as it was.
  const isOpen = sameContent(nextStep, current);
  // With a `targetId`, a card in a chat has opened the tab, so the history stays and leads back to
  // the chat.
  if (TAB_KEYS.has(nextStep.key) && params.targetId === undefined) {
    const savedTab = tabs.find((tab) => sameContent(tab, nextStep));
    const tabStep = (!isOpen && savedTab) || nextStep;
    return {
      current: tabStep,
      history: [],
      tabs: [...tabs.filter((tab) => tab !== savedTab), tabStep],
    };
  }
  if (isOpen) return { current: nextStep, history, tabs };
  return { current: nextStep, history: [...history, current].slice(-MAX_HISTORY), tabs };
}

/** Returns what the hardware back button does. `undefined` closes the app. */
export function hardwareBack({ current, history }: NavigatorState): NavigatorAction | undefined {
  if (history.length > 0) return { type: 'back' };
  return current.key === 'community-home' ? undefined : { type: 'go', target: 'community-home' };
}
