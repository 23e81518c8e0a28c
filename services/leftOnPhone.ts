import { record } from '../utils/json';
import { isTimeKnown, serverNow } from '../utils/time';
import { lasting } from './lasting';

export interface Dated {
  /** By the server's clock. */
  at: number;
  /** The server had not told the time yet, and the phone's clock may be wrong. */
  isGuess?: boolean;
}

/** What a member asked for. Once there is an answer, only what stood there before is left of it. */
export interface Wish<Args extends readonly unknown[] = readonly unknown[]> extends Dated {
  asked?: Args;
  key: string;
  before: readonly (string | number)[];
  /** The server has said that it wasn't done. */
  isDenied?: boolean;
  /** The server doesn't show whether it was done. */
  isHidden?: boolean;
}

const MINUTE = 60_000;
/** By then no other tab waits with the same wish. */
const WAITED_MS = 5 * MINUTE;
/** By then members know from elsewhere what became of a lost answer. */
const LOST_MS = 7 * 24 * 3_600_000;

/** For what is sent or received now. */
export const dated = (): Dated => ({ at: serverNow(), isGuess: !isTimeKnown() });

/** By a clock that may be days off nothing is older than a minute, or it would be forgotten. */
export const ageOf = ({ at, isGuess }: Dated): number => {
  const age = serverNow() - at;
  return isGuess || !isTimeKnown() ? Math.min(age, MINUTE) : age;
};

/** Without the wishes of long ago: each thing that is bought or sent leaves one. */
const stillOf = (all: Readonly<Record<string, unknown>>) =>
  Object.fromEntries(
    Object.entries(all).filter(([, sent]) => {
      const wish = record(sent) as unknown as Wish;
      const longest = wish.asked === undefined ? WAITED_MS : LOST_MS;
      return !Array.isArray(wish.before) || ageOf(wish) < longest;
    }),
  );

/**
 * What members have left on this phone until it is over: what was sent and has no answer yet, rounds
 * that were paid for, messages that nobody has received, by what it is for.
 */
export const leftOnPhone = {
  ...lasting('v1.unanswered', stillOf),

  /** For what is done once: a list of the member's videos or rounds never takes it in. */
  wishOf: (what: string): string => leftOnPhone.nameOf(`wish ${what}`),
};
