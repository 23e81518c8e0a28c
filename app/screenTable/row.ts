import type { ReactNode } from 'react';
import { LoadingState } from '../../member-frame/kit/LoadingState';
import { type Loadable, loadable } from '../../member-frame/kit/loadable';
import { armRecorder } from '../../services/recording';
import type {
  Forward as Forwards,
  Navigate,
  RouteKey,
  RouteParams,
  ScreenProps,
} from '../../utils/routes';

/** What the frame offers to the screens. */
export interface Frame extends ScreenProps {
  go: Navigate;
  back: () => void;
  /** Shows another screen in place of this one, without a step in the history. */
  replace: (key: RouteKey, params?: RouteParams) => void;
  /**
   * The same for a screen that is done; it may lead back to the one before it. The steps `past` go
   * with it where they stand right before it.
   */
  forward: (key: RouteKey, params?: RouteParams, past?: readonly RouteKey[]) => void;
  /** Reads again what the frame shows, the diamonds with it. */
  refreshFigures: () => void;
  logout: () => void;
}

type Load<Props> = () => Promise<{ default: (props: Props) => ReactNode }>;

export interface ScreenRow {
  screen: Loadable<object>;
  /** What this screen takes beyond the usual props, or in place of one. */
  props?(usual: ScreenProps): object;
  /** Props that change by themselves, such as a running clock: only this screen follows them. */
  useLive?: () => object;
  /**
   * Other params are another page, which starts afresh. This is for where they say more than which
   * thing it is about: only a change of this text is another page then.
   */
  identity?: (params: RouteParams) => string;
  /**
   * For a page that tells how something went. Notifications and links can open it without that:
   * where this param is missing, it leads on to the other page.
   */
  tells?: { of: string; otherwise: RouteKey };
  /** The steps that are done when this screen leads on: `onForward` leaves out these as well. */
  past?: readonly RouteKey[];
}

/** Another screen takes this one's place, without a step in the history. */
interface Forward {
  forward: RouteKey;
}

export type Row = ScreenRow | Forward;

/** A row for each screen of an area whose params these are. */
export type Screens<Params> = Record<keyof Params, Row>;

type Special = Omit<ScreenRow, 'screen' | 'props'>;

/** At least what is not among the usual props. */
type Own<Props> = Omit<Props, keyof ScreenProps> & Partial<Props>;

const loadables = new Map<Load<never>, Loadable<object>>();

/**
 * Names the module of a key's screen, which is loaded when it is first shown, and what is special
 * about it. Rows that are given the same function share the screen: going from one key to the
 * other keeps its state.
 */
export function screen<Props extends object>(
  load: Load<Props>,
  props: (frame: Frame) => Props,
  more?: Special,
): ScreenRow;
export function screen<Props extends object>(
  load: Load<Props>,
  special: Special & { props: (usual: ScreenProps) => Own<Props> },
): ScreenRow;
export function screen(load: Load<ScreenProps>, special?: Special): ScreenRow;
export function screen(
  load: Load<never>,
  special: Special | ((frame: Frame) => object) = {},
  more: Special = {},
): ScreenRow {
  const known = loadables.get(load) ?? loadable(load as Load<object>, LoadingState);
  loadables.set(load, known);
  const row = { screen: known, ...more };
  return typeof special === 'function'
    ? { ...row, props: special as ScreenRow['props'] }
    : { ...row, ...special };
}

/** For screens that nobody leaves by the way back. */
export const onward = ({ go }: Frame) => ({ onNavigate: go });

export const standard = ({ go, back }: Frame) => ({ onNavigate: go, onBack: back });

export const withParams = (frame: Frame) => ({
  ...standard(frame),
  params: frame.params,
  restored: frame.restored,
});

/** For screens whose opening starts something that costs money. */
export const withRestored = (frame: Frame) => ({ ...withParams(frame), restored: frame.restored });

/** For screens that lead on by themselves, as soon as they know where to. */
export const withForward = (frame: Frame) => ({
  ...withParams(frame),
  onForward: frame.forward as Forwards,
});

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
  ...withParams(frame),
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
