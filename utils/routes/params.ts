/** What travels with a route key: plain data, read by the screen that it opens. */
export type RouteParams = Readonly<Record<string, unknown>>;

export type Id = number | string;

/** Opened without params. */
export type None = Readonly<Record<string, never>>;
