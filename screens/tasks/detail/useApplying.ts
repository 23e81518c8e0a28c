import { useState } from 'react';
import type { TaskDetail } from '../../../member-frame/data/tasks/page';
import {
  applyTo,
  findVerdict,
  judgeQuiz,
  MAY_BE_PAID,
  readQueueStatus,
  type TaskAnswer,
  type TaskAttempt,
  type TaskQueueStatus,
  taskEntry,
} from '../../../member-frame/data/tasks/quiz';
import { type Action, useAction } from '../../../member-frame/kit/useAction';
import { type AsyncState, useAsync } from '../../../member-frame/kit/useAsync';
import { bvAlert } from '../../../services/alert';
import { mayBeDone, messageOf } from '../../../utils/failure';
import { Refused } from '../../../utils/reply';
import type { ScreenProps } from '../../../utils/routes';

export interface Queue {
  position: number;
  total: number;
}

interface Given {
  detail: TaskDetail | undefined;
  /** Paid for, and not begun. */
  quiz: TaskAttempt | undefined;
  /** The task may have changed. */
  onRefused: () => void;
  onDiamonds: () => void;
  onBalanceChange: () => void;
  onNavigate: ScreenProps['onNavigate'];
}

export interface Applying {
  /** The quiz that is on show. */
  attempt: TaskAttempt | undefined;
  score: number;
  /** What a press does: it applies, or begins or hands in a quiz that is paid for. */
  next: 'apply' | 'quiz' | 'answers';
  /** The member has applied before, and nobody can tell whether the fee is asked for again. */
  mayBePaid: boolean;
  joined: boolean;
  /** Where the member waits; none once they are in. */
  queue: Queue | undefined;
  status: AsyncState<TaskQueueStatus | undefined>;
  busy: boolean;
  /** Tells the fee before it applies. */
  ask: () => void;
  finish: (answers: TaskAnswer[]) => void;
}

/** The road into a task. What it costs is named before each application. */
export function useApplying(props: Given): Applying {
  const { detail, quiz, onRefused, onDiamonds, onBalanceChange, onNavigate } = props;
  const [attempt, setAttempt] = useState<TaskAttempt>();
  const [score, setScore] = useState(0);
  const [entered, setEntered] = useState<{ queue?: Queue }>();
  const [given, setGiven] = useState<[TaskAttempt, TaskAnswer[]]>();
  const { id: taskId = 0, name = '' } = detail?.task ?? {};
  const joined = Boolean(detail?.joined || entered);
  const status = useAsync(
    async () => (joined && taskId ? readQueueStatus(taskId) : undefined),
    [joined, taskId],
  );
  const toTask = () => setAttempt(undefined);
  const open = { title: 'See the task', lead: () => onNavigate('task-detail', { taskId }) };

  const starting = useAction((id: number) => applyTo(id).finally(onDiamonds), {
    alert: 'Error',
    failure: 'Could not apply',
    once: taskEntry(taskId, name, onNavigate),
    refused(error) {
      const isUnpaid = error instanceof Refused && error.code === 'membership_required';
      if (isUnpaid) offerMembership(error.message, () => onNavigate('membership'));
      return isUnpaid;
    },
    done({ attempt: begun, message }) {
      onBalanceChange();
      setScore(0);
      setAttempt(begun);
      if (begun) return;
      setEntered({});
      bvAlert('Applied!', message, [{ text: 'OK' }]);
    },
  });

  const judging: Action<[TaskAttempt, TaskAnswer[]]> = useAction(
    async (of: TaskAttempt, answers: TaskAnswer[]) => ({
      verdict: await judgeQuiz(of, answers),
      count: of.questions.length,
    }),
    {
      once: {
        name: `task quiz ${taskId}`,
        told: () => [`the quiz of “${name}”`, 'handed in'],
        ask: async (of) => {
          const verdict = await findVerdict(of);
          return verdict && { verdict, count: of.questions.length };
        },
        open,
      },
      refused(error) {
        const title = mayBeDone(error) ? 'No answer yet' : 'Error';
        bvAlert(title, `${messageOf(error)}\n\nYour answers are kept. Send them again.`, [
          { text: 'Back to the task', style: 'cancel', onPress: toTask },
          { text: 'Try again', onPress: () => given && void judging.run(...given) },
        ]);
        return true;
      },
      done({ verdict, count }) {
        setGiven(undefined);
        setScore(verdict.score ?? 0);
        if (verdict.passed) {
          const { queued, position } = verdict;
          setEntered(queued ? { queue: { position, total: 0 } } : {});
          toTask();
          return;
        }
        const words =
          verdict.error || `Scored ${verdict.score ?? 0}/${verdict.total || count}. Need 60%.`;
        // Nobody judged the answers: the task may have been closed meanwhile.
        const title = verdict.isRefused ? 'Quiz Not Counted' : 'Quiz Not Passed';
        if (verdict.isRefused) onRefused();
        bvAlert(title, words, [{ text: 'OK', style: 'cancel', onPress: toTask }]);
      },
    },
  );

  /** Kept for another try, also from an earlier page. */
  const unsent = given ?? judging.lost;
  const next = unsent ? 'answers' : quiz && detail?.isBegun ? 'quiz' : 'apply';
  const mayBePaid = next === 'apply' && Boolean(detail?.isBegun || starting.lost);

  function ask(): void {
    if (!detail) return;
    const { id, fee, isDayPaid, hasQuiz } = detail.task;
    if (unsent) return void judging.run(...unsent);
    if (next === 'quiz') return void setAttempt(quiz);
    if (isDayPaid) return void starting.run(id);
    const words = [
      `Application fee: ${fee} Diamonds`,
      mayBePaid && MAY_BE_PAID,
      hasQuiz && 'You must pass a short quiz to qualify.',
    ];
    const pay = `Pay ${fee} diamonds`;
    bvAlert('Apply to Task', words.filter(Boolean).join('\n\n'), [
      { text: 'Cancel', style: 'cancel' },
      { text: hasQuiz ? `${pay} & Start Quiz` : pay, onPress: () => void starting.run(id) },
    ]);
  }

  function finish(answers: TaskAnswer[]): void {
    if (!attempt) return;
    setGiven([attempt, answers]);
    void judging.run(attempt, answers);
  }

  const told = status.data;
  const queue = told?.queued ? told : told?.isActive ? undefined : entered?.queue;
  const busy = starting.busy || judging.busy;
  return { attempt, score, next, mayBePaid, joined, queue, status, busy, ask, finish };
}

function offerMembership(error: string, onPlans: () => void): void {
  const message = `${error}\n\nStandard unlocks applying for merchant-funded tasks and jobs.`;
  bvAlert('Standard membership needed', message, [
    { text: 'Not now', style: 'cancel' },
    { text: 'See plans', onPress: onPlans },
  ]);
}
