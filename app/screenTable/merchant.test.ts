/*
 * Checks which merchant pages stay in the history once the steps of an application are over.
 * `walk` plays the part of the app: it takes the row of the current page, builds its props and
 * calls the resulting `onNavigate`, so the rows and the real navigator are tested together.
 */
import { type NavigatorState, navigate, startState } from '@/app/navigator';
import type { RouteKey, RouteParams, ScreenProps } from '@/utils/routes';
import { merchantScreens } from './merchant';
import type { ScreenRow } from './row';

/** Opens the pages one after another, and returns those that stay in the history. */
function walk(...steps: [key: RouteKey, params?: RouteParams][]): RouteKey[] {
  // Each walk starts from a fresh state, whose current page is 'community-home'. That is why this
  // key leads every expected list.
  let state: NavigatorState = startState();
  const go = (target: RouteKey, params: RouteParams = {}) => {
    state = navigate(state, { type: 'go', target, params });
  };
  for (const [key, params = {}] of steps) {
    // The row of the page being left, not of the target. It is undefined for 'community-home',
    // which then navigates with the usual props.
    const row = (merchantScreens as Partial<Record<RouteKey, ScreenRow>>)[state.current.key];
    const onForward = (key: RouteKey, params?: RouteParams) => {
      state = navigate(state, { type: 'forward', key, params, finishedKeys: row?.finishedKeys });
    };
    const usualProps = { onNavigate: go, onForward, params: state.current.params };
    const ownProps = row?.props?.(usualProps as unknown as ScreenProps);
    // The row's own props come last, so that its `onNavigate` replaces the usual one.
    ({ ...usualProps, ...ownProps }).onNavigate(key, params);
  }
  return [...state.history, state.current].map(({ key }) => key);
}

test.each<[string, [RouteKey, RouteParams?][], RouteKey[]]>([
  [
    'handed in',
    [
      ['merchant-apply', { step: 11 }],
      ['merchant-application-status', { just: 'submitted' }],
    ],
    ['merchant-apply-intro', 'merchant-application-status'],
  ],
  ['put aside', [['merchant-apply-intro']], ['merchant-apply-intro']],
  [
    'mended',
    [['merchant-apply-changes'], ['merchant-apply', { step: 3 }], ['merchant-apply-changes']],
    ['merchant-apply-intro', 'merchant-apply-changes'],
  ],
])('does not go back to the steps of an application that was %s', (_, then, pages) => {
  // Opens steps 1, 2 and 3 as separate pages, so there are several entries to remove.
  const steps: [RouteKey, RouteParams][] = [1, 2, 3].map((step) => ['merchant-apply', { step }]);
  expect(walk(['merchant-apply-intro'], ...steps, ...then)).toEqual(['community-home', ...pages]);
});
