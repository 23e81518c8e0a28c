import type { ReactNode } from 'react';
import { LoadingState } from '@/member-frame/kit/LoadingState';
import { type Loadable, loadable } from '@/member-frame/kit/loadable';
import type { RouteKey, RouteParams, ScreenProps } from '@/utils/routes';

type Load<Props> = () => Promise<{ default: (props: Props) => ReactNode }>;

export interface ScreenRow {
  screen: Loadable<object>;
  /** Returns props that are added to the usual ones, or replace them. */
  props?: (usualProps: ScreenProps) => object;
  /**
   * Returns what the page is about. It only starts again if this changes. By default, it starts
   * again if any of its params changes.
   */
  identity?: (params: RouteParams) => string;
  /**
   * For a page that shows a result. Notifications and links can open it without one. If the param
   * `param` is missing, the page `otherwise` opens instead.
   */
  needs?: { param: string; otherwise: RouteKey };
  /**
   * Screens before this one that are finished too. `onForward` also removes them from the history.
   */
  finishedKeys?: readonly RouteKey[];
  /** The page has a layout for wide windows. All others are shown in a column. */
  isWide?: true;
}

/** A screen, or the key of the one that opens instead. */
export type Row = ScreenRow | { forward: RouteKey };

/** A row for each screen of an area. `Params` are their params. */
export type Screens<Params> = Record<keyof Params, Row>;

type RowOptions = Omit<ScreenRow, 'screen' | 'props'>;

/** The props that a row must return: all except the usual ones. */
type OwnProps<Props> = Omit<Props, keyof ScreenProps> & Partial<Props>;

const loadables = new Map<Load<never>, Loadable<object>>();

/**
 * Makes a row. `load` imports the screen's module when it is first shown. Rows with the same `load`
 * share the screen, which keeps its state when the member goes from one key to the other. If two
 * screens have much code in common, export both from one module: otherwise that code would be part
 * of the script that all screens share.
 */
export function screen<Props extends object>(
  load: Load<Props>,
  options: RowOptions & { props: (usualProps: ScreenProps) => OwnProps<Props> },
): ScreenRow;
export function screen(load: Load<ScreenProps>, options?: RowOptions): ScreenRow;
export function screen(load: Load<never>, options: RowOptions = {}): ScreenRow {
  const component = loadables.get(load) ?? loadable(load as Load<object>, LoadingState);
  loadables.set(load, component);
  return { screen: component, ...options };
}
