import type { ComponentType } from 'react';
import { armRecorder } from '../../services/recording';
import type { Navigate, RouteKey, RouteParams } from '../../utils/routes';
import type { SCREENS, ScreenName } from '../screens';

/** What the frame offers to the screens. */
export interface Frame {
  go: Navigate;
  back: () => void;
  /** Shows another screen in place of this one, without a step in the history. */
  replace: (key: RouteKey) => void;
  params: RouteParams;
  refreshFigures: () => void;
  refreshDiamonds: () => void;
  logout: () => void;
}

/** The props that a built screen asks for; of the others nothing is known yet. */
type PropsOf<Name extends ScreenName> = Name extends keyof typeof SCREENS
  ? (typeof SCREENS)[Name] extends () => Promise<{ default: ComponentType<infer Props> }>
    ? Props
    : never
  : object;

export interface ScreenRow {
  screen: ScreenName;
  props: (frame: Frame) => object;
  /** A change of this text starts the screen afresh, also under the same key. */
  identity?: (params: RouteParams) => string;
  /** Props that change by themselves, such as a running clock: only this screen follows them. */
  useLive?: () => object;
}

/** Another screen takes this one's place, without a step in the history. */
interface Forward {
  forward: RouteKey;
}

export type Row = ScreenRow | Forward;

export type Routes<Key extends RouteKey> = Record<Key, Row>;

export function screen<Name extends ScreenName>(
  name: Name,
  props: (frame: Frame) => PropsOf<Name>,
  more: Pick<ScreenRow, 'identity' | 'useLive'> = {},
): ScreenRow {
  return { screen: name, props: props as ScreenRow['props'], ...more };
}

export const standard = ({ go, back }: Frame) => ({ onNavigate: go, onBack: back });

export const withParams = (frame: Frame) => ({ ...standard(frame), params: frame.params });

export const withRecorder = (frame: Frame) => ({
  ...withParams(frame),
  onRecReady: armRecorder,
});

export const withBalance = (frame: Frame) => ({
  ...standard(frame),
  onBalanceChange: frame.refreshFigures,
});

export const withParamsAndBalance = (frame: Frame) => ({
  ...withBalance(frame),
  params: frame.params,
});

/** For screens that spend or settle diamonds. */
export const withDiamonds = (frame: Frame) => ({
  ...withParams(frame),
  onBalanceChange: () => {
    frame.refreshFigures();
    frame.refreshDiamonds();
  },
});

/** Named props taken from the params of the same names. */
export function named<Name extends string>(...names: Name[]) {
  return (frame: Frame) => ({
    ...standard(frame),
    ...(Object.fromEntries(names.map((name) => [name, frame.params[name]])) as Record<
      Name,
      unknown
    >),
  });
}
