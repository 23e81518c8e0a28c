/*
 * Takes a member from applying for a task, through its quiz if there is one, to a place on the
 * task or in its queue. apply names any fee and sends the application; the reply either opens a
 * quiz through attempt or sets entry, which counts as joined. submitAnswers sends the answers to
 * be marked, and a pass sets entry too. Once the member has joined, the queue's status is loaded
 * and outranks what entry says.
 */
import { useState } from 'react';
import { type Unsent, usePaidAnswers } from '@/member-frame/cards/usePaidAnswers';
import type { TaskDetail } from '@/member-frame/data/tasks/page';
import {
  applicationOnce,
  applyForTask,
  judgeQuiz,
  MAY_BE_PAID,
  quitWarning,
  readQueueStatus,
  type TaskAnswer,
  type TaskAttempt,
  type TaskQueueStatus,
  taskQuizOnce,
  waitingQuizzes,
} from '@/member-frame/data/tasks/quiz';
import { useAction } from '@/member-frame/kit/useAction';
import { type AsyncState, useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { useUnfinished } from '@/services/unfinishedItems';
import { Refused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { QUESTION_SECONDS } from './QualificationQuiz';

export interface Queue {
  position: number;
  total: number;
}

interface ApplyingArgs {
  taskId: number;
  detail: TaskDetail | undefined;
  /** Called after a refusal, because the task may have changed. */
  refreshTask: () => void;
  onDiamonds: () => void;
  onBalanceChange: () => void;
  onNavigate: ScreenProps['onNavigate'];
}

export interface Applying {
  /** The quiz that is shown now. */
  attempt: TaskAttempt | undefined;
  score: number;
  /** Answers that could not be sent. The page shows these first. */
  unsent: Unsent | undefined;
  /** What the button does: apply, or start a quiz that is already paid for. */
  nextStep: 'apply' | 'quiz';
  /** The member has applied before, and may or may not have to pay again. */
  mayBePaid: boolean;
  hasJoined: boolean;
  /** The member's place in the queue. Undefined once they have a place on the task. */
  queue: Queue | undefined;
  status: AsyncState<TaskQueueStatus | undefined>;
  busy: boolean;
  /** Shows the fee, and applies after the member has confirmed it. */
  apply: () => void;
  submitAnswers: (answers: TaskAnswer[]) => void;
}

/** Handles applying for a task. Always names the cost first. */
export function useApplying(props: ApplyingArgs): Applying {
  const { taskId, detail, refreshTask, onDiamonds, onBalanceChange, onNavigate } = props;
  const waitingQuiz = useUnfinished(waitingQuizzes, taskId);
  const [attempt, setAttempt] = useState<TaskAttempt>();
  const [score, setScore] = useState(0);
  // Set when an application or a quiz succeeds here, so that hasJoined turns true without waiting
  // for a new detail. An empty object means joined with no queue known; undefined means that
  // nothing has succeeded here yet.
  const [entry, setEntry] = useState<{ queue?: Queue }>();
  const { name = '' } = detail?.task ?? {};
  const hasJoined = Boolean(detail?.hasJoined || entry);
  // There is no queue to ask about before joining. hasJoined is a dependency, so a pass in this
  // session starts the read.
  const status = useAsync(
    async () => (hasJoined && taskId ? readQueueStatus(taskId) : undefined),
    [hasJoined, taskId],
  );
  const closeQuiz = () => setAttempt(undefined);
  function showQuiz(newAttempt: TaskAttempt | undefined): void {
    // Dropped as soon as a quiz is shown, so that the same one is not offered again as the next
    // step. apply hands over the attempt it already holds, so nothing is lost for the quiz on
    // screen.
    void waitingQuizzes.drop(taskId);
    setAttempt(newAttempt);
  }

  async function sendApplication(id: number) {
    // Runs onDiamonds after a failure too, because a request that failed may still have cost the
    // fee.
    const result = await applyForTask(id).finally(onDiamonds);
    // A reply with neither a quiz nor a qualification is a refusal, although the request itself
    // went through. Throwing keeps it out of onDone, which would otherwise set entry and announce
    // "Applied!".
    if (!result.attempt && !result.isQualified) throw new Refused('', result.message);
    return result;
  }
  const starting = useAction(sendApplication, {
    alert: 'Error',
    failure: 'Could not apply',
    once: applicationOnce(taskId, name, onNavigate),
    onFailure(error) {
      // Only this refusal opens the dialog about plans, and the result is true only then.
      const needsMembership = error instanceof Refused && error.code === 'membership_required';
      if (needsMembership) offerMembership(error.message, () => onNavigate('membership'));
      return needsMembership;
    },
    onDone({ attempt: newAttempt, message }) {
      onBalanceChange();
      setScore(0);
      showQuiz(newAttempt);
      // With a quiz still to pass the member has not joined, so entry stays unset until the
      // answers are marked.
      if (newAttempt) return;
      setEntry({});
      bvAlert('Applied!', message, [{ text: 'OK' }]);
    },
  });

  const answers = usePaidAnswers({
    judge: judgeQuiz,
    once: taskQuizOnce(taskId, name, onNavigate),
    onDone({ score: newScore = 0, passed, queued, position, error, total, questions }) {
      setScore(newScore);
      if (passed) {
        // The size of the queue is not read from this reply, so total is 0 until status has
        // loaded. Queued leaves out its "of" line for that value.
        setEntry(queued ? { queue: { position, total: 0 } } : {});
        closeQuiz();
        return;
      }
      // An error text comes first. Otherwise 5 right answers of 10 give "Scored 5/10. Need 60%.",
      // with the number of questions used when total is missing or 0. The quiz closes from the OK
      // button, not before.
      const message = error || `Scored ${newScore}/${total || questions}. Need 60%.`;
      bvAlert('Quiz Not Passed', message, [{ text: 'OK', style: 'cancel', onPress: closeQuiz }]);
    },
    closeQuestions: closeQuiz,
    onRefused(reason) {
      refreshTask();
      bvAlert('Quiz Not Passed', reason);
    },
  });

  // Needs both a stored quiz and a detail that says the task is begun. If it is begun but no quiz
  // is stored, the step is "apply" with mayBePaid true, and the dialog then adds MAY_BE_PAID.
  const nextStep = waitingQuiz && detail?.isBegun ? 'quiz' : 'apply';
  const mayBePaid = nextStep === 'apply' && Boolean(detail?.isBegun || starting.lostArgs);

  function apply(): void {
    if (!detail) return;
    const { id, fee, hasQuiz } = detail.task;
    // A quiz that is paid for and a task without a fee both skip the dialog, as there is no cost
    // to confirm.
    if (nextStep === 'quiz') return void showQuiz(waitingQuiz);
    if (fee === 0) return void starting.run(id);
    const paragraphs = [
      `Application fee: ${fee} Diamonds`,
      mayBePaid && MAY_BE_PAID,
      hasQuiz &&
        `You must pass a short quiz to qualify, ${QUESTION_SECONDS} seconds a question. ${quitWarning(fee)}`,
    ];
    const payTitle = `Pay ${fee} diamonds${hasQuiz ? ' & Start Quiz' : ''}`;
    bvAlert('Apply to Task', paragraphs.filter(Boolean).join('\n\n'), [
      { text: 'Cancel', style: 'cancel' },
      { text: payTitle, onPress: () => void starting.run(id) },
    ]);
  }

  function submitAnswers(taskAnswers: TaskAnswer[]): void {
    if (!attempt) return;
    const { attemptId, questions } = attempt;
    answers.submit({ attemptId, taskId, answers: taskAnswers, questions: questions.length });
  }

  const reply = status.data;
  // The loaded reply goes before the local entry. A pass at position 3 first gives position 3 with
  // total 0; a reply that says queued then replaces it with its own numbers, and one that says
  // isActive clears the queue. entry is used only when the reply is missing or says neither.
  const queue = reply?.queued ? reply : reply?.isActive ? undefined : entry?.queue;
  const busy = starting.busy || answers.busy;
  const { unsent } = answers;
  return {
    attempt,
    unsent,
    score,
    nextStep,
    mayBePaid,
    hasJoined,
    queue,
    status,
    busy,
    apply,
    submitAnswers,
  };
}

function offerMembership(error: string, onPlans: () => void): void {
  const message = `${error}\n\nStandard unlocks applying for merchant-funded tasks and jobs.`;
  bvAlert('Standard membership needed', message, [
    { text: 'Not now', style: 'cancel' },
    { text: 'See plans', onPress: onPlans },
  ]);
}
