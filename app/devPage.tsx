import type { ReactNode } from 'react';

/** Phones have no pages for developers. Browsers do, in `devPage.web.tsx`. */
export const devPage: ReactNode = undefined;
