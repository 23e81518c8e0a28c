export const HOUR = 3600_000;
export const DAY = 24 * HOUR;

/** Limits of a day or a month follow the Kenyan calendar, three hours ahead of UTC. */
export const kenyanDay = (ms: number): number => Math.floor((ms + 3 * HOUR) / DAY);

export const kenyanMonth = (ms: number): string =>
  new Date(ms + 3 * HOUR).toISOString().slice(0, 7);
