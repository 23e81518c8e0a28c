import { record } from '../utils/json';
import { knownNow } from '../utils/time';
import { lasting } from './lasting';

/** What a member asked for. Once there is an answer, only what stood there before is left of it. */
export interface Wish<Args extends readonly unknown[] = readonly unknown[]> {
  asked?: Args;
  key: string;
  before: readonly (string | number)[];
  /** When it was sent, by the server's clock; `undefined` while the time isn't known. */
  at?: number;
  /** The server has said that it wasn't done. */
  isDenied?: boolean;
  /** The server doesn't show whether it was done. */
  isHidden?: boolean;
}

/** By then no other tab waits with the same wish. */
const WAITED_MS = 5 * 60_000;
/** By then members know from elsewhere what became of a lost answer. */
const LOST_MS = 7 * 24 * 3_600_000;

/** 0 while the time isn't known: by a clock that is days off, what is new would count as old. */
export const ageOf = ({ at }: Pick<Wish, 'at'>): number => {
  const now = knownNow();
  return now === undefined || at === undefined ? 0 : now - at;
};

/** Without the wishes of long ago: each thing that is bought or sent leaves one. */
const stillOf = (all: Readonly<Record<string, unknown>>) =>
  Object.fromEntries(
    Object.entries(all).filter(([, sent]) => {
      const { asked, before, at } = record(sent) as Partial<Wish>;
      const longest = asked === undefined ? WAITED_MS : LOST_MS;
      return !Array.isArray(before) || ageOf({ at }) < longest;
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
