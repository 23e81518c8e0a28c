/** Everything that the stand-in remembers; plain data only, since it is kept as JSON. */
export interface State {
  lastId: number;
  /** How far a test has moved the clock ahead; a later run goes on from there. */
  aheadMs: number;
  /** When somebody last asked, and what had fallen due was done. */
  caughtUpAt: number;
  limits: Record<string, { count: number; until: number }>;
  // Each area declares its own part beside its code.
}

/** Everybody who has an account. The accounts' area declares what else is known about them. */
export interface Account {
  id: number;
  /** Staff of the service. */
  isSystem: boolean;
}

/** What the rules of every area stand on: the state, the clock, and a voice. */
export interface World {
  state: State;
  /** Where the pictures and videos of members lie. */
  folder: string;
  /** Milliseconds since the epoch; tests can move it forward. */
  now(): number;
  /** Ends when the state of now would survive the end of the process. */
  saved(isChanged?: boolean): Promise<void>;
  /** A line in the console: codes that a real server would send by SMS or e-mail. */
  say(line: string): void;
  /** Pushes an event to every open connection of a member. */
  push(userId: number, event: string, payload: unknown): void;
  /** Whether a member has a connection open. */
  online(userId: number): boolean;
}
