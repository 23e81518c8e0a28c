/** Only browsers have to be told what is on show. */
export const leadToHeading = (_question?: string): void => undefined;
