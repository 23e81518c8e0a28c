/** Everything that the local server remembers. Only plain data, because it is saved as JSON. */
export interface State {
  lastId: number;
  /** How far tests have moved the clock ahead. Later runs keep it. */
  aheadMs: number;
  /** Everything that came due before this time has been done. */
  caughtUpAt: number;
  limits: Record<string, { count: number; until: number }>;
  // Each area declares its own part next to its code.
}

/** Everyone who has an account. The `accounts` area declares their other fields. */
export interface Account {
  id: number;
  /** Staff of the service. */
  isSystem: boolean;
}

/** What the rules of every area work with: the state, the clock, and ways to reach members. */
export interface World {
  state: State;
  /** Whether the state is still getting its sample data. An error then stops the start. */
  isSeeding?: boolean;
  /** The folder with the members' pictures and videos. */
  folder: string;
  /** Milliseconds since the epoch. Tests can move it forward. */
  now(): number;
  /** Resolves when the current state is on disk. */
  save(isChanged?: boolean): Promise<void>;
  /** Prints a line in the console, such as a code that a real server would send by SMS or email. */
  print(line: string): void;
  /** Sends an event to every open connection of a member. */
  push(userId: number, event: string, payload: unknown): void;
  /** Returns whether a member has a connection open. */
  isOnline(userId: number): boolean;
}
