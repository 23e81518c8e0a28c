import type { ReactNode } from 'react';

/** On the phone there are no pages but the app itself. */
export const devPage: ReactNode = undefined;
