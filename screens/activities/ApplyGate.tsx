/*
 * Takes a member from a task's requirements through the paid application to its quiz and verdict.
 * The gate load supplies the requirements, applying yields an attempt, and submitting its answers
 * yields a verdict. Which of these exist decides which view is shown, so moving on means setting
 * state, not navigating. A task without questions skips the quiz and opens directly.
 */
import { useState } from 'react';
import { api } from '@/api/backend';
import { UnsentAnswers } from '@/member-frame/cards/UnsentAnswers';
import { usePaidAnswers } from '@/member-frame/cards/usePaidAnswers';
import { toTaskGateStatus } from '@/member-frame/data/tasks/gate';
import { readTask } from '@/member-frame/data/tasks/page';
import {
  applicationOnce,
  applyForTask,
  judgeQuiz,
  type TaskAnswer,
  type TaskAttempt,
  type TaskVerdict,
  taskQuizOnce,
  waitingQuizzes,
} from '@/member-frame/data/tasks/quiz';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { useUnfinished } from '@/services/unfinishedItems';
import { number, record } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { GateView } from './gate/GateView';
import { Result } from './gate/Result';
import { requirementsFor, toGateTask } from './gate/requirements';
import { SkillQuiz } from './gate/SkillQuiz';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack' | 'onBalanceChange'>;

/** Shows the requirements and fee of a task, and then its quiz. */
export default function ApplyGateScreen(props: Props) {
  const { params, onNavigate, onBack, onBalanceChange } = props;
  const paramTask = record(params.task);
  const taskId = number(paramTask.id);
  const gate = useAsync(
    async () => {
      // Both requests run at once, and if either fails the whole load fails. Without a task id
      // only the status is requested, and detail stays undefined.
      const [status, detail] = await Promise.all([
        api.getTaskGateStatus().then(requireReply),
        taskId ? readTask(taskId) : undefined,
      ]);
      return { ...toTaskGateStatus(status), detail };
    },
    [taskId],
    { staysShown: true },
  );
  const detail = gate.data?.detail;
  const hasQuiz = useUnfinished(waitingQuizzes, taskId) !== undefined;
  // The params may not contain the fee.
  const task = toGateTask({ ...paramTask, ...detail?.wire });
  const [attempt, setAttempt] = useState<TaskAttempt>();
  const [verdict, setVerdict] = useState<TaskVerdict>();
  const requirements = requirementsFor(task, gate.data);
  const openTask = () => onNavigate('task-detail', { taskId: task.id, justApplied: true });

  // Runs in finally, so also after a failed application: the fee may have been taken even though
  // the reply was lost.
  const updateBalance = () => {
    gate.refresh();
    onBalanceChange();
  };
  const applying = useAction((id: number) => applyForTask(id).finally(updateBalance), {
    alert: 'Error',
    failure: 'Could not apply',
    once: applicationOnce(taskId, task.name, onNavigate),
    // The new attempt takes the place of a quiz still waiting for this task, so the waiting one is
    // dropped before the questions open.
    onDone: ({ attempt: newAttempt }) => {
      if (!newAttempt?.questions.length) return openTask();
      void waitingQuizzes.drop(taskId);
      setAttempt(newAttempt);
    },
  });
  const leaveQuiz = () => setAttempt(undefined);
  const quiz = usePaidAnswers({
    judge: judgeQuiz,
    once: taskQuizOnce(taskId, task.name, onNavigate),
    onDone: setVerdict,
    closeQuestions: leaveQuiz,
    onRefused: (why) =>
      bvAlert('Quiz Not Counted', `${why}\n\nYou don’t have a place on this task.`),
  });
  // Once the fee may have been paid, the requirements are no longer checked. The payment itself
  // can lower a balance they depend on, which would lock the member out of what was paid for.
  const mayBePaid = Boolean(detail?.isBegun || applying.lostArgs);
  function apply(): void {
    if (mayBePaid || requirements.every(({ isMet }) => isMet)) void applying.run(taskId);
    else bvAlert('Requirements', "You don't meet all requirements yet.");
  }

  // The order matters. Attempt can still be set when a verdict or unsent answers exist, so both
  // are checked first, or the questions would stay on screen.
  if (verdict) return <Result verdict={verdict} onOpenTask={openTask} onBack={onBack} />;
  if (quiz.unsent) return <UnsentAnswers unsent={quiz.unsent} onBack={onBack} />;
  if (attempt) {
    const { attemptId, questions } = attempt;
    const { length } = questions;
    // The `questions` field takes the number of questions, not the questions themselves.
    const submit = (answers: TaskAnswer[]) =>
      quiz.submit({ attemptId, taskId, answers, questions: length });
    return <SkillQuiz questions={questions} fee={task.fee} onEnd={submit} onLeave={leaveQuiz} />;
  }
  // The task can be opened from here if the member has joined it, or has begun it and its quiz is
  // still waiting.
  return (
    <GateView
      task={task}
      requirements={requirements}
      gate={gate}
      busy={applying.busy}
      mayBePaid={mayBePaid}
      onApply={apply}
      onOpenTask={detail?.hasJoined || (detail?.isBegun && hasQuiz) ? openTask : undefined}
      onBack={onBack}
    />
  );
}
