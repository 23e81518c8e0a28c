import { type ComponentType, lazy, useEffect, useEffectEvent } from 'react';
import { V1NotFound } from '../member-frame/chrome/V1NotFound';
import type { Place } from './navigator';
import { ROUTES } from './routes';
import type { Frame, Row, ScreenRow } from './routes/row';
import { SCREENS } from './screens';

const AdminStaffOnly = lazy(() => import('../screens/staff/AdminStaffOnly'));

interface ScreenHostProps {
  place: Place;
  isStaff: boolean;
  frame: Omit<Frame, 'params'>;
}

/** Chooses the one screen that the place stands for, and hands it the frame's operations. */
export function ScreenHost({ place: { key, params }, isStaff, frame }: ScreenHostProps) {
  const toHome = () => frame.go('community-home');
  if (key.startsWith('admin-') && !isStaff) return <AdminStaffOnly onHome={toHome} />;
  // Links and notifications can name anything, also what every object inherits.
  const row: Row | undefined = Object.hasOwn(ROUTES, key) ? ROUTES[key] : undefined;
  if (row && 'forward' in row) return <Forwarding to={() => frame.replace(row.forward)} />;
  const Screen = row && componentOf(row.screen);
  if (!Screen) return <V1NotFound screenKey={key} onHome={toHome} />;
  const identity = row.identity?.(params);
  const props = row.props({ ...frame, params });
  if (!row.useLive) return <Screen key={identity} {...props} />;
  return <Live key={identity} Screen={Screen} useLive={row.useLive} props={props} />;
}

function Forwarding({ to }: { to: () => void }) {
  const forward = useEffectEvent(to);
  useEffect(() => forward(), []);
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

type Load = () => Promise<{ default: ComponentType<object> }>;

const components = new Map<string, ComponentType<object>>();

function componentOf(name: string): ComponentType<object> | undefined {
  const load = (SCREENS as Record<string, Load | undefined>)[name];
  if (!load) return undefined;
  const known = components.get(name);
  if (known) return known;
  const component = lazy(() =>
    load().catch((error: unknown) => {
      // The connection may be back at the next visit.
      components.delete(name);
      throw error;
    }),
  );
  components.set(name, component);
  return component;
}

/** Loads a screen's module ahead of its first visit. */
export async function fetchAhead(key: keyof typeof ROUTES): Promise<void> {
  const row: Row = ROUTES[key];
  if ('screen' in row) await (SCREENS as Record<string, Load | undefined>)[row.screen]?.();
}
