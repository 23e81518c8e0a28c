/** The params of a screen. They are plain data. */
export type RouteParams = Readonly<Record<string, unknown>>;

export type Id = number | string;

/** For screens without params. */
export type NoParams = Readonly<Record<string, never>>;
