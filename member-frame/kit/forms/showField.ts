import type { ScrollView, View } from 'react-native';
import type { PageView } from '@/member-frame/kit/scrollingPage';
import { focusPart } from '@/platform/focus';

/** A field on the page. A text field also takes the focus. */
export type FieldView = Pick<View, 'measureLayout' | 'focus'>;

/** Keeps the field's label and a little of what is above it visible. */
const SPACE_ABOVE = 72;

/** Scrolls to a field and focuses it, also for screen readers. */
export function showField(field: FieldView | undefined, page: ScrollView | null): void {
  field?.focus();
  if (field) focusPart(field);
  const content = (page as PageView | null)?.getInnerViewRef();
  if (!field || !page || !content) return;
  field.measureLayout(content, (_x, y) => page.scrollTo({ y: Math.max(0, y - SPACE_ABOVE) }));
}
