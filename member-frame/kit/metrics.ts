import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** The width on which the community screens were drawn. */
export const CANVAS = 852;

/** A length of the drawing on a window of that width. */
export function px(units: number, width: number): number {
  return Math.round((units / CANVAS) * width);
}

/** A length of the drawing that stays the same on every phone. */
export function pt(units: number): number {
  return units / 2.168;
}

export function useMetrics() {
  const { width } = useWindowDimensions();
  return { width, gutter: px(37, width), card: px(184.8, width), gap: px(13, width) };
}

/** Whether words find room side by side: not on narrow phones or in large type. */
export function useRoom(needed: number): boolean {
  const { width, fontScale } = useWindowDimensions();
  return width / fontScale >= needed;
}

/** What a page keeps free below its content. */
export function useBottomPad(extra = 24): number {
  return useSafeAreaInsets().bottom + extra;
}

/** The spaces around the body of a community page, for its `Screen`. */
export function usePageSpaces() {
  const { gutter } = useMetrics();
  return { paddingHorizontal: gutter, paddingBottom: useBottomPad() };
}
