import { record } from '@/utils/json';
import { isTimeKnown, serverNow } from '@/utils/time';
import { createPersistentStore } from './createPersistentStore';

export interface Dated {
  /** By the server's clock. */
  at: number;
  /** The server's time wasn't known yet, so `at` is from the phone's clock, which may be wrong. */
  isGuess?: boolean;
}

/**
 * A request that must be done only once. After the reply, `done` replaces `asked`: another tab may
 * be waiting to send the same.
 */
export interface OnceRequest<Args extends readonly unknown[] = readonly unknown[]> extends Dated {
  asked?: Args;
  /** Identifies the arguments without storing them, as they can be private. */
  done?: number;
  key: string;
  before: readonly (string | number)[];
  /** The server has said that it wasn't done. */
  isDenied?: boolean;
  /** The server doesn't show whether it was done. */
  isHidden?: boolean;
}

const MINUTE = 60_000;
/** After this time, no other tab is still waiting to send the same request. */
const DONE_MAX_AGE_MS = 5 * MINUTE;
/**
 * After this time, members have found out in another way whether a request without a reply was
 * done.
 */
const LOST_MAX_AGE_MS = 7 * 24 * 3_600_000;

/** Returns the current time, to be stored with an entry. */
export const timestamp = (): Dated => ({ at: serverNow(), isGuess: !isTimeKnown() });

/**
 * Returns the age of an entry in milliseconds. If the clock may be wrong, returns a minute at most,
 * so that new entries aren't deleted as old ones.
 */
export const ageOf = ({ at, isGuess }: Dated): number => {
  const age = serverNow() - at;
  return isGuess || !isTimeKnown() ? Math.min(age, MINUTE) : age;
};

/** Leaves out old requests, as one is stored for everything that members buy or send. */
const keepNeeded = (entries: Readonly<Record<string, unknown>>) =>
  Object.fromEntries(
    Object.entries(entries).filter(([, entry]) => {
      const request = record(entry) as unknown as OnceRequest;
      const maxAge = request.asked === undefined ? DONE_MAX_AGE_MS : LOST_MAX_AGE_MS;
      return !Array.isArray(request.before) || ageOf(request) < maxAge;
    }),
  );

/**
 * What must not be lost when the app ends: requests without a reply, rounds that were paid for,
 * unsent messages and drafts.
 */
export const unfinishedWork = {
  ...createPersistentStore('v1.unanswered', keepNeeded),

  /**
   * Returns the name for a request that must be done only once. The prefix keeps it out of the
   * lists of videos and rounds.
   */
  requestName: (name: string): string => unfinishedWork.nameOf(`wish ${name}`),
};
