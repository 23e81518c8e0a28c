import type { ReactNode } from 'react';
import { LoadingState } from '../../member-frame/kit/LoadingState';
import { type Loadable, loadable } from '../../member-frame/kit/loadable';
import type { RouteKey, RouteParams, ScreenProps } from '../../utils/routes';

type Load<Props> = () => Promise<{ default: (props: Props) => ReactNode }>;

export interface ScreenRow {
  screen: Loadable<object>;
  /** What the screen takes beyond the usual props, or in place of one. */
  props?: (usual: ScreenProps) => object;
  /**
   * Other params are another page, which starts afresh. Where they say more than what the page is
   * about, this names what it is about, and only a change of that starts it afresh.
   */
  identity?: (params: RouteParams) => string;
  /**
   * For a page that tells how something went. Notifications and links can open it without that:
   * where this param is missing, it leads on to the other page.
   */
  tells?: { of: string; otherwise: RouteKey };
  /** Steps before this screen that are done with it: `onForward` leaves the history without them. */
  past?: readonly RouteKey[];
}

/** A screen, or the key of the one that opens in its place. */
export type Row = ScreenRow | { forward: RouteKey };

/** A row for each screen of an area whose params these are. */
export type Screens<Params> = Record<keyof Params, Row>;

type Special = Omit<ScreenRow, 'screen' | 'props'>;

/** What a row has to give: all that isn't among the usual props. */
type Own<Props> = Omit<Props, keyof ScreenProps> & Partial<Props>;

const loadables = new Map<Load<never>, Loadable<object>>();

/**
 * Names the module of a key's screen, which is loaded when it is first shown, and what is special
 * about it. Rows that are given the same function share the screen: going from one key to the
 * other keeps its state. A screen that has much in common with the one before it comes by that one's
 * module: by its own, all of that would burden the script that all screens share.
 */
export function screen<Props extends object>(
  load: Load<Props>,
  special: Special & { props: (usual: ScreenProps) => Own<Props> },
): ScreenRow;
export function screen(load: Load<ScreenProps>, special?: Special): ScreenRow;
export function screen(load: Load<never>, special: Special = {}): ScreenRow {
  const known = loadables.get(load) ?? loadable(load as Load<object>, LoadingState);
  loadables.set(load, known);
  return { screen: known, ...special };
}
