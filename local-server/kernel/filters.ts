/** Keyed by the names that requests use. */
export type Filters<T> = Record<string, (row: T) => boolean>;

/** Returns how many rows each filter matches. */
export const countByFilter = <T>(rows: readonly T[], filters: Filters<T>) =>
  Object.fromEntries(
    Object.entries(filters).map(([name, fits]) => [name, rows.filter(fits).length]),
  );
