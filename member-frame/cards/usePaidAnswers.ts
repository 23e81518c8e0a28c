import { useState } from 'react';
import { Refused } from '../../utils/reply';
import { useTyped } from '../kit/forms/useTyped';
import type { Once } from '../kit/once';
import { useAction } from '../kit/useAction';

export interface Unsent {
  problem: string | undefined;
  busy: boolean;
  again: () => void;
}

interface Judging<Given, Verdict> {
  /** Gives the verdict; `Refused` means that there will be none. */
  judge: (all: Given) => Promise<Verdict>;
  once: Once<[all: Given], Verdict>;
  done: (verdict: Verdict) => void;
  /** Takes the questions off the page: they are answered, and have no verdict. */
  close: () => void;
  refused: (why: string) => void;
}

/**
 * Hands in all answers of an attempt that was paid for. They are kept on the phone until the server
 * has judged or refused them, also when the app is ended meanwhile.
 */
export function usePaidAnswers<Given extends object, Verdict extends object>(
  judging: Judging<Given, Verdict>,
) {
  const { once, done } = judging;
  const atFirst = (): { given?: Given } => ({});
  const [{ given }, keep, , drop] = useTyped(once.name, atFirst, 'sent');
  /** The last question stays on show while its answers are on their way for the first time. */
  const [isUnsent, setUnsent] = useState(given !== undefined);

  async function judge(all: Given): Promise<Verdict> {
    try {
      return await judging.judge(all);
    } catch (error) {
      if (error instanceof Refused) drop();
      throw error;
    }
  }
  const { problem, busy, run } = useAction(judge, {
    once,
    done,
    typed: { now: [], forget: drop },
    refused(error) {
      judging.close();
      setUnsent(true);
      if (error instanceof Refused) judging.refused(error.message);
      return error instanceof Refused;
    },
  });
  const again = () => void (given && run(given));
  const unsent: Unsent | undefined = given && isUnsent ? { problem, busy, again } : undefined;
  return {
    /** What the page shows in place of all else. */
    unsent,
    busy,
    handIn(all: Given): void {
      setUnsent(false);
      keep({ given: all });
      void run(all);
    },
  };
}
