import { createContext } from 'react';
import type { ScrollView, View } from 'react-native';

/**
 * Has the methods that the type of a scroll view leaves out. That type only has an older one for the
 * content, which no longer works for `measureLayout` on Android.
 */
export type PageView = ScrollView & Pick<View, 'measure'> & { getInnerViewRef: () => View | null };

/** The scroll view or list of a page, for everything inside it. */
export const ScrollingPage = createContext({
  scrollToTop() {},
  getView: (): unknown => null,
});
