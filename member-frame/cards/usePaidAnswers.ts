import { useState } from 'react';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import type { Once } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { mayBeDone } from '@/utils/failure';
import { Refused } from '@/utils/reply';

export interface Unsent {
  /** Why the server can't mark the answers now. */
  problem: string | undefined;
  busy: boolean;
  sendAgain: () => void;
}

interface Judging<Answers, Verdict> {
  /** Returns the verdict. Throws `Refused` if there will never be one. */
  judge: (answers: Answers) => Promise<Verdict>;
  once: Once<[answers: Answers], Verdict>;
  onDone: (verdict: Verdict) => void;
  /** Closes the questions if all are answered but there is no verdict yet. */
  closeQuestions: () => void;
  onRefused: (reason: string) => void;
}

/**
 * Submits all answers of a paid attempt. They stay on the phone until the server has marked or
 * refused them, even if the app closes.
 */
export function usePaidAnswers<Answers extends object, Verdict extends object>(
  judging: Judging<Answers, Verdict>,
) {
  const { once, onDone } = judging;
  const emptyDraft = (): { given?: Answers } => ({});
  const [{ given: storedAnswers }, saveDraft, , deleteDraft] = useFormDraft(
    once.name,
    emptyDraft,
    'sent',
  );
  /** False during the first submission, so that the last question stays on the page. */
  const [isUnsent, setUnsent] = useState(storedAnswers !== undefined);
  const [isReplyLost, setReplyLost] = useState(true);

  async function judge(answers: Answers): Promise<Verdict> {
    try {
      return await judging.judge(answers);
    } catch (error) {
      if (error instanceof Refused) deleteDraft();
      throw error;
    }
  }
  const { problem, busy, run } = useAction(judge, {
    once,
    onDone,
    draft: { args: [], forget: deleteDraft },
    onFailure(error) {
      judging.closeQuestions();
      setUnsent(true);
      setReplyLost(mayBeDone(error));
      if (error instanceof Refused) judging.onRefused(error.message);
      return error instanceof Refused;
    },
  });
  const sendAgain = () => void (storedAnswers && run(storedAnswers));
  const unsent: Unsent | undefined =
    storedAnswers && isUnsent
      ? { problem: isReplyLost ? undefined : problem, busy, sendAgain }
      : undefined;
  return {
    /** If this is set, the page shows only `UnsentAnswers`. */
    unsent,
    busy,
    submit(answers: Answers): void {
      setUnsent(false);
      saveDraft({ given: answers });
      void run(answers);
    },
  };
}
