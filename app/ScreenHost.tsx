import { V1NotFound } from '../member-frame/chrome/V1NotFound';
import { LoadingState } from '../member-frame/kit';
import { HistoryStep, useHistorySteps } from '../member-frame/kit/historyStep';
import { loadable } from '../member-frame/kit/loadable';
import { useEffectWhen } from '../member-frame/kit/useEffectWhen';
import { nameScreens } from '../services/screens';
import type { Forward, RouteKey, RouteParams, ScreenProps } from '../utils/routes';
import { isShortName, type Place } from './navigator';
import { SCREENS } from './screenTable';
import type { Row } from './screenTable/row';

const AdminStaffOnly = loadable(() => import('../screens/staff/home/AdminStaffOnly'), LoadingState);

nameScreens((key) => Object.hasOwn(SCREENS, key) || isShortName(key), fetchAhead);

interface ScreenHostProps {
  place: Place;
  history: readonly Place[];
  isStaff: boolean;
  frame: Frame;
}

interface Frame extends Omit<ScreenProps, 'params' | 'onForward'> {
  /** Also removes the `past` screens from the history, if they come right before this one. */
  onForward: (key: RouteKey, params?: RouteParams, past?: readonly RouteKey[]) => void;
}

/** Renders the screen of a place with the usual props. */
export function ScreenHost(props: ScreenHostProps) {
  useHistorySteps(props.place, props.history);
  return (
    <HistoryStep value={props.place}>
      <Chosen {...props} />
    </HistoryStep>
  );
}

function Chosen({ place: { key, params }, isStaff, frame }: ScreenHostProps) {
  const toHome = () => frame.onNavigate('community-home');
  if (key.startsWith('admin-') && !isStaff) return <AdminStaffOnly onHome={toHome} />;
  const row = rowOf(key);
  const instead = row && insteadOf(row, params);
  if (instead) return <Forwarding key={key} to={() => frame.onForward(instead)} />;
  if (!row || 'forward' in row) return <V1NotFound screenKey={key} onHome={toHome} />;
  const Screen = row.screen;
  // With other params, the page starts again, without what was typed or chosen before.
  const identity = row.identity ? row.identity(params) : JSON.stringify(params);
  const onForward = ((to, next) => frame.onForward(to, next, row.past)) as Forward;
  const usual = { ...frame, onForward, params };
  return <Screen key={identity} {...usual} {...row.props?.(usual)} />;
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

function insteadOf(row: Row, params: RouteParams): RouteKey | undefined {
  if ('forward' in row) return row.forward;
  return row.tells && params[row.tells.of] === undefined ? row.tells.otherwise : undefined;
}

function Forwarding({ to }: { to: () => void }) {
  useEffectWhen(true, to);
  return null;
}

/** Loads a screen's code before the first visit. */
export async function fetchAhead(key: RouteKey): Promise<void> {
  const row = rowOf(key);
  if (row && 'screen' in row) await row.screen?.load();
}
