/** An app runs once on a phone. */
export const inOneTab = (_name: string, work: () => Promise<void>): Promise<void> => work();
