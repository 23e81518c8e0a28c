import { useRef } from 'react';
import { account, forThisAccount } from '../../api/account';
import { Unanswered } from '../../utils/failure';
import { pause } from '../../utils/pause';

/** The server may still be at work on a request whose answer was lost. */
const SETTLE_MS = 3000;

/**
 * A call that must not be made twice and carries no key, for `useAction`. When its answer is lost,
 * `find`, given the same as that call, asks the server for what was made all the same, or none;
 * nothing is sent again before that has an answer. An `Unanswered` failure, with the words of
 * `unsure`, says that nobody knows.
 */
export function useOnce<Given extends unknown[], Made>(
  send: (...given: Given) => Promise<Made>,
  find: ((...given: Given) => Promise<Made | undefined>) | undefined,
  unsure: string,
): (...given: Given) => Promise<Made> {
  const lost = useRef<Given>(undefined);

  async function found(): Promise<Made | undefined> {
    if (!lost.current) return undefined;
    try {
      const made = await find?.(...lost.current);
      // None yet: it may still arrive, and is looked for again before the next try.
      if (made !== undefined) lost.current = undefined;
      return made;
    } catch {
      throw new Unanswered(unsure);
    }
  }

  return async (...given) => {
    const earlier = await found();
    if (earlier !== undefined) return earlier;
    try {
      const made = await send(...given);
      lost.current = undefined;
      return made;
    } catch (error) {
      // Whoever signs in meanwhile is neither asked about it nor told.
      if (!(error instanceof Unanswered) || account.isLate()) throw error;
      if (!find) throw new Unanswered(unsure);
      lost.current = given;
      await forThisAccount(pause(SETTLE_MS));
      const made = await found();
      if (made === undefined) throw new Error(error.message);
      return made;
    }
  };
}
