import { V1NotFound } from '@/member-frame/chrome/V1NotFound';
import { LoadingState } from '@/member-frame/kit';
import { HistoryStep, useHistorySteps } from '@/member-frame/kit/historyStep';
import { loadable } from '@/member-frame/kit/loadable';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { registerScreens } from '@/services/screens';
import type { Forward, RouteKey, RouteParams, ScreenProps } from '@/utils/routes';
import { isShortName, type Step } from './navigator';
import { SCREENS } from './screenTable';
import type { Row } from './screenTable/row';

const AdminStaffOnly = loadable(() => import('@/screens/staff/home/AdminStaffOnly'), LoadingState);

registerScreens((key) => Object.hasOwn(SCREENS, key) || isShortName(key), fetchAhead);

interface ScreenHostProps {
  step: Step;
  history: readonly Step[];
  isStaff: boolean;
  frame: Frame;
}

interface Frame extends Omit<ScreenProps, 'params' | 'onForward'> {
  /**
   * Also removes the screens `finishedKeys` from the history, if they come right before this one.
   */
  onForward: (key: RouteKey, params?: RouteParams, finishedKeys?: readonly RouteKey[]) => void;
}

/** Renders the screen of a step with the usual props. */
export function ScreenHost(props: ScreenHostProps) {
  useHistorySteps(props.step, props.history);
  return (
    <HistoryStep value={props.step}>
      <ScreenContent {...props} />
    </HistoryStep>
  );
}

function ScreenContent({ step: { key, params }, isStaff, frame }: ScreenHostProps) {
  const goHome = () => frame.onNavigate('community-home');
  if (key.startsWith('admin-') && !isStaff) return <AdminStaffOnly onHome={goHome} />;
  const row = rowOf(key);
  const replacement = row && replacementFor(row, params);
  if (replacement) return <Forwarding key={key} forward={() => frame.onForward(replacement)} />;
  if (!row || 'forward' in row) return <V1NotFound screenKey={key} onHome={goHome} />;
  const Screen = row.screen;
  // With other params, the page starts again, without what was typed or chosen before.
  const identity = row.identity ? row.identity(params) : JSON.stringify(params);
  const onForward = ((to, next) => frame.onForward(to, next, row.finishedKeys)) as Forward;
  const usualProps = { ...frame, onForward, params };
  return <Screen key={identity} {...usualProps} {...row.props?.(usualProps)} />;
}

/** Links and notifications can contain any key, even one that every object inherits. */
function rowOf(key: RouteKey): Row | undefined {
  return Object.hasOwn(SCREENS, key) ? SCREENS[key] : undefined;
}

/** Whether a page has a layout for wide windows. */
export function isWide(key: RouteKey): boolean {
  const row = rowOf(key);
  return row !== undefined && 'isWide' in row;
}

function replacementFor(row: Row, params: RouteParams): RouteKey | undefined {
  if ('forward' in row) return row.forward;
  return row.needs && params[row.needs.param] === undefined ? row.needs.otherwise : undefined;
}

function Forwarding({ forward }: { forward: () => void }) {
  useEffectWhen(true, forward);
  return null;
}

/** Loads a screen's code before the first visit. */
export async function fetchAhead(key: RouteKey): Promise<void> {
  const row = rowOf(key);
  if (row && 'screen' in row) await row.screen?.load();
}
