import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { usePageWidth } from './Column';

/** The width of the design for the community screens. */
export const CANVAS = 852;

/** Converts a length of the design to a window of this width. */
export function px(units: number, width: number): number {
  return Math.round((units / CANVAS) * width);
}

/** Converts a length of the design to points that are the same on every phone. */
export function pt(units: number): number {
  return units / 2.168;
}

export function useMetrics() {
  const width = usePageWidth();
  return { width, gutter: px(37, width), card: px(184.8, width), gap: px(13, width) };
}

/** The width of the largest phones. */
export const LARGE_PHONE = 430;

/** Windows of small phones are lower than this. Their height includes Android's own bars. */
const LOW_HEIGHT = 720;

/** Whether the window is as low as on a small phone. */
export const useIsLow = (): boolean => useWindowDimensions().height < LOW_HEIGHT;

/** Returns the height of a picture across the page. On wide pages, it is higher than on phones. */
export function usePictureHeight(phoneHeight: number): number {
  return Math.round((phoneHeight * Math.max(usePageWidth(), LARGE_PHONE)) / LARGE_PHONE);
}

/** Whether there is room for texts side by side. There isn't on narrow phones or in large type. */
export function useHasRoom(neededWidth: number): boolean {
  const width = usePageWidth();
  const { fontScale } = useWindowDimensions();
  return width / fontScale >= neededWidth;
}

/** Returns the space that a page keeps free below its content. */
export function useBottomPad(extra = 24): number {
  return useSafeAreaInsets().bottom + extra;
}

/** Returns the padding of a community page, for its `Screen`. */
export function usePageSpaces() {
  const { gutter } = useMetrics();
  return { paddingHorizontal: gutter, paddingBottom: useBottomPad() };
}
