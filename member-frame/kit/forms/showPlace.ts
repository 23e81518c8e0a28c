import type { ScrollView, View } from 'react-native';
import { leadInto } from '../../../platform/heading';

/** Where a field stands; one that is typed into also takes the keyboard. */
export type Place = Pick<View, 'measureLayout' | 'focus'>;

/** Leaves the field's label and a little of what is before it in sight. */
const ABOVE = 72;

/** The types know only the older way to the content, which Android no longer measures against. */
type Scrolling = ScrollView & { getInnerViewRef: () => View | null };

/** Brings a field into sight and lets the member write in it, or go on there without seeing it. */
export function showPlace(place: Place | undefined, page: ScrollView | null): void {
  place?.focus();
  if (place) leadInto(place);
  const content = (page as Scrolling | null)?.getInnerViewRef();
  if (!place || !page || !content) return;
  place.measureLayout(content, (_x, y) => page.scrollTo({ y: Math.max(0, y - ABOVE) }));
}
