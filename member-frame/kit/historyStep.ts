import { createContext } from 'react';

/** The step of the history that is on show; outside the frame there is none. */
export const HistoryStep = createContext<object | undefined>(undefined);
