import type { ComponentType } from 'react';
import { V1NotFound } from '../member-frame/chrome/V1NotFound';
import { LoadingState } from '../member-frame/kit';
import { HistoryStep, useShown } from '../member-frame/kit/historyStep';
import { loadable } from '../member-frame/kit/loadable';
import { useWhen } from '../member-frame/kit/useWhen';
import { nameScreens } from '../services/screens';
import type { Forward, RouteKey, RouteParams, ScreenProps } from '../utils/routes';
import { isShortName, type Place } from './navigator';
import { SCREENS } from './screenTable';
import type { Frame, Row, ScreenRow } from './screenTable/row';

const AdminStaffOnly = loadable(() => import('../screens/staff/home/AdminStaffOnly'), LoadingState);

nameScreens((key) => Object.hasOwn(SCREENS, key) || isShortName(key), fetchAhead);

interface ScreenHostProps {
  place: Place;
  history: readonly Place[];
  isStaff: boolean;
  frame: Omit<Frame, keyof ScreenProps> & Pick<ScreenProps, 'restored'>;
}

/** Chooses the one screen that the place stands for, and hands it the frame's operations. */
export function ScreenHost(props: ScreenHostProps) {
  useShown(props.place, props.history);
  return (
    <HistoryStep value={props.place}>
      <Chosen {...props} />
    </HistoryStep>
  );
}

function Chosen({ place: { key, params }, isStaff, frame }: ScreenHostProps) {
  const toHome = () => frame.go('community-home');
  if (key.startsWith('admin-') && !isStaff) return <AdminStaffOnly onHome={toHome} />;
  const row = rowOf(key);
  const instead = row && insteadOf(row, params);
  if (instead) return <Forwarding key={key} to={() => frame.replace(instead)} />;
  if (!row || 'forward' in row) return <V1NotFound screenKey={key} onHome={toHome} />;
  const Screen = row.screen;
  // Another thing is another page: nothing that was typed or chosen for the one before remains.
  const identity = row.identity ? row.identity(params) : JSON.stringify(params);
  const usual: ScreenProps = {
    onNavigate: frame.go,
    onForward: ((to, next) => frame.forward(to, next, row.past)) as Forward,
    onBack: frame.back,
    params,
    restored: frame.restored,
    onBalanceChange: frame.refreshFigures,
  };
  const props = { ...usual, ...row.props?.({ ...frame, ...usual }) };
  if (!row.useLive) return <Screen key={identity} {...props} />;
  return <Live key={identity} Screen={Screen} useLive={row.useLive} props={props} />;
}

/** Links and notifications can name anything, also what every object inherits. */
function rowOf(key: RouteKey): Row | undefined {
  return Object.hasOwn(SCREENS, key) ? SCREENS[key] : undefined;
}

function insteadOf(row: Row, params: RouteParams): RouteKey | undefined {
  if ('forward' in row) return row.forward;
  return row.tells && params[row.tells.of] === undefined ? row.tells.otherwise : undefined;
}

function Forwarding({ to }: { to: () => void }) {
  useWhen(true, to);
  return null;
}

interface LiveProps {
  Screen: ComponentType<object>;
  useLive: NonNullable<ScreenRow['useLive']>;
  props: object;
}

function Live({ Screen, useLive, props }: LiveProps) {
  return <Screen {...props} {...useLive()} />;
}

/** Fetches the screen of a key before its first visit. */
export async function fetchAhead(key: RouteKey): Promise<void> {
  const row = rowOf(key);
  if (row && 'screen' in row) await row.screen?.load();
}
