import { createContext } from 'react';

/** The scroll view or list of a page, for everything inside it. */
export const ScrollingPage = createContext({
  scrollToTop() {},
  getView: (): unknown => null,
});
