/** By the names under which they are asked for. */
export type Filters<T> = Record<string, (row: T) => boolean>;

/** How many there are under each filter. */
export const countsIn = <T>(rows: readonly T[], filters: Filters<T>) =>
  Object.fromEntries(
    Object.entries(filters).map(([name, fits]) => [name, rows.filter(fits).length]),
  );
