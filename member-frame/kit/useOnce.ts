import { useRef } from 'react';
import { account, forThisAccount } from '../../api/account';
import { lost as unsent } from '../../api/request';
import { mayBeDone, Unanswered } from '../../utils/failure';
import { pause } from '../../utils/pause';

/** The server may still be at work on a request whose answer was lost. */
export const SETTLE_MS = 3000;

const UNSURE =
  'We lost the connection and can’t tell yet whether it was done. Try again in a moment: it won’t be done twice.';

/** Given the same as a call whose answer was lost: what was made all the same, or none. */
export type Find<Given extends unknown[], Made> = (...given: Given) => Promise<Made | undefined>;

/** Where a call without an answer waits; a ref of the page, unless it must outlive that. */
export interface Waiting<Given> {
  current: Given | undefined;
}

/**
 * A call that must not be made twice and carries no key. When its answer is lost, `find` asks the
 * server for what was made; nothing is sent again before that has an answer. An `Unanswered`
 * failure, with the words of `unsure`, says that nobody knows.
 *
 * `useAction` takes a `find` by itself; this is for work around such a call.
 */
export function useOnce<Given extends unknown[], Made>(
  send: (...given: Given) => Promise<Made>,
  find?: Find<Given, Made>,
  unsure?: string,
  waiting?: Waiting<Given>,
): (...given: Given) => Promise<Made> {
  const own = useRef<Given>(undefined);
  const lost = waiting ?? own;

  async function found(given: Given): Promise<Made | undefined> {
    try {
      const made = await find?.(...given);
      // None yet: it may still arrive, and is looked for again before the next try.
      if (made !== undefined) lost.current = undefined;
      return made;
    } catch {
      throw new Unanswered(unsure ?? UNSURE);
    }
  }

  return async (...given) => {
    const earlier = lost.current && (await found(lost.current));
    if (earlier !== undefined) return earlier;
    try {
      const made = await send(...given);
      lost.current = undefined;
      return made;
    } catch (error) {
      // Whoever signs in meanwhile is neither asked about it nor told.
      if (!mayBeDone(error) || account.isLate()) throw error;
      if (!find) throw unsure ? new Unanswered(unsure) : error;
      lost.current = given;
      await forThisAccount(pause(SETTLE_MS));
      const made = await found(given);
      // Where it is still waited for, its page says so: "failed" would be too much.
      if (made === undefined) throw waiting ? new Unanswered(unsure ?? UNSURE) : unsent(true);
      return made;
    }
  };
}
