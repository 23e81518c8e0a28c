import { createContext } from 'react';
import type { ScrollView, View } from 'react-native';

/**
 * A scroll view with the methods that its type leaves out. The type only has `getInnerViewNode`,
 * which no longer works for `measureLayout` on Android.
 */
export type PageView = ScrollView & Pick<View, 'measure'> & { getInnerViewRef: () => View | null };

/** The scroll view or list of a page, for everything inside it. */
export const ScrollingPage = createContext({
  scrollToTop() {},
  getView: (): unknown => null,
});
