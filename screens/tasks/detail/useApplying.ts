import { useRef, useState } from 'react';
import { api } from '../../../api/backend';
import type { TaskDetail } from '../../../member-frame/data/tasks/page';
import {
  judgeQuiz,
  questionsIn,
  readQueueStatus,
  type TaskAnswer,
  type TaskAttempt,
  type TaskQueueStatus,
} from '../../../member-frame/data/tasks/quiz';
import { type Action, useAction } from '../../../member-frame/kit/useAction';
import { type AsyncState, useAsync } from '../../../member-frame/kit/useAsync';
import { bvAlert } from '../../../services/alert';
import { mayBeDone, messageOf, Unanswered } from '../../../utils/failure';
import { record, text } from '../../../utils/json';
import type { ScreenProps } from '../../../utils/routes';

export interface Queue {
  position: number;
  total: number;
}

interface Given {
  detail: TaskDetail | undefined;
  /** The task may have changed. */
  onRefused: () => void;
  onDiamonds: () => void;
  onBalanceChange?: () => void;
  onNavigate: ScreenProps['onNavigate'];
}

/** What goes on without a new fee: an attempt that waits, or what was sent without an answer. */
export type Unfinished = 'quiz' | 'application' | 'answers';

export interface Applying {
  /** The quiz that is on show. */
  attempt: TaskAttempt | undefined;
  score: number;
  unfinished: Unfinished | undefined;
  joined: boolean;
  /** Where the member waits; none once they are in. */
  queue: Queue | undefined;
  status: AsyncState<TaskQueueStatus | undefined>;
  busy: boolean;
  /** Tells the fee first. */
  ask: () => void;
  finish: (answers: TaskAnswer[]) => void;
}

/** The road into a task. What it costs is paid once: an attempt goes on until it is judged. */
export function useApplying(props: Given): Applying {
  const { detail, onRefused, onDiamonds, onBalanceChange, onNavigate } = props;
  const [attempt, setAttempt] = useState<TaskAttempt>();
  const [score, setScore] = useState(0);
  const [entered, setEntered] = useState<{ queue?: Queue }>();
  const [lost, setLost] = useState<Unfinished>();
  const [isJudged, setJudged] = useState(false);
  const given = useRef<{ attempt: TaskAttempt; answers: TaskAnswer[] }>(undefined);
  const unfinished = lost ?? (detail?.isPaid && !isJudged ? 'quiz' : undefined);
  const taskId = detail?.task.id;
  const joined = Boolean(detail?.joined || entered);
  const status = useAsync(
    async () => (joined && taskId ? readQueueStatus(taskId) : undefined),
    [joined, taskId],
  );

  const starting = useAction(
    async (id: number) => {
      setLost('application');
      const reply = record(await api.applyToTask(id).finally(onDiamonds));
      const isSaid = ['success', 'auto_qualified', 'error_code', 'error'].some(
        (name) => name in reply,
      );
      // An answer that says nothing may stand for a fee that is paid.
      if (!isSaid) throw new Unanswered();
      setLost(undefined);
      const questions = questionsIn(reply);
      if (reply.success && questions) {
        onBalanceChange?.();
        setScore(0);
        setAttempt({ taskId: id, attemptId: reply.attempt_id || 0, questions });
      } else if (reply.auto_qualified) {
        onBalanceChange?.();
        setEntered({});
        bvAlert('Applied!', text(reply.message), [{ text: 'OK' }]);
      } else if (reply.error_code === 'membership_required') {
        offerMembership(text(reply.error), () => onNavigate('membership'));
      } else bvAlert('Error', text(reply.error) || 'Could not apply');
    },
    { alert: 'Error' },
  );

  const judging: Action<[]> = useAction(async () => {
    if (!given.current) return;
    const { attempt: mine, answers } = given.current;
    try {
      const verdict = await judgeQuiz(mine, answers);
      given.current = undefined;
      setLost(undefined);
      setJudged(true);
      setScore(verdict.score);
      if (verdict.passed) {
        const { queued, position } = verdict;
        setEntered(queued ? { queue: { position, total: 0 } } : {});
        setAttempt(undefined);
        return;
      }
      const total = verdict.total || mine.questions.length;
      const words = verdict.error || `Scored ${verdict.score}/${total}. Need 60%.`;
      const toTask = () => setAttempt(undefined);
      // Nobody judged the answers: the task may have been closed meanwhile.
      const title = verdict.isRefused ? 'Quiz Not Counted' : 'Quiz Not Passed';
      if (verdict.isRefused) onRefused();
      bvAlert(title, words, [{ text: 'OK', style: 'cancel', onPress: toTask }]);
    } catch (error) {
      setLost('answers');
      const title = mayBeDone(error) ? 'No answer yet' : 'Error';
      bvAlert(title, `${messageOf(error)}\n\nYour answers are kept. Send them again.`, [
        { text: 'Back to the task', style: 'cancel', onPress: () => setAttempt(undefined) },
        { text: 'Try again', onPress: () => void judging.run() },
      ]);
    }
  });

  function ask(): void {
    if (!detail) return;
    const { id, fee, isDayPaid, hasQuiz } = detail.task;
    if (unfinished || isDayPaid) {
      void (unfinished === 'answers' ? judging.run() : starting.run(id));
      return;
    }
    const quiz = hasQuiz ? '\n\nYou must pass a short quiz to qualify.' : '';
    const pay = `Pay ${fee} diamonds`;
    bvAlert('Apply to Task', `Application fee: ${fee} Diamonds${quiz}`, [
      { text: 'Cancel', style: 'cancel' },
      { text: hasQuiz ? `${pay} & Start Quiz` : pay, onPress: () => void starting.run(id) },
    ]);
  }

  function finish(answers: TaskAnswer[]): void {
    if (!attempt) return;
    given.current = { attempt, answers };
    void judging.run();
  }

  const told = status.data;
  const queue = told?.queued ? told : told?.isActive ? undefined : entered?.queue;
  const busy = starting.busy || judging.busy;
  return { attempt, score, unfinished, joined, queue, status, busy, ask, finish };
}

function offerMembership(error: string, onPlans: () => void): void {
  const message = `${error}\n\nStandard unlocks applying for merchant-funded tasks and jobs.`;
  bvAlert('Standard membership needed', message, [
    { text: 'Not now', style: 'cancel' },
    { text: 'See plans', onPress: onPlans },
  ]);
}
