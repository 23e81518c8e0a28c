import { type RefObject, useRef } from 'react';
import type { LayoutChangeEvent, ScrollView, View } from 'react-native';

/** Every view has `measure`, but the type of `ScrollView` leaves it out. */
type MeasurableScroll = ScrollView & Pick<View, 'measure'>;

/**
 * Opens a page at the part that the member came for, if the window is too short to show all of it.
 * Returns the `onLayout` of that part, which has to be a direct child of the page. The page moves
 * only once: afterwards the member scrolls it.
 */
export function useScrollToPart(page: RefObject<ScrollView | null>) {
  const isDone = useRef(false);
  return ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    if (isDone.current) return;
    isDone.current = true;
    (page.current as MeasurableScroll | null)?.measure((_x, _y, _width, visibleHeight) => {
      if (layout.y + layout.height <= visibleHeight) return;
      page.current?.scrollTo({ y: layout.y, animated: false });
    });
  };
}
