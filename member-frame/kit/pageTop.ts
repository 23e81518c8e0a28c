import { createContext } from 'react';

/** Scrolls the page to its top. Its scroll view or list provides this to everything inside it. */
export const PageTop = createContext(() => {});
