import { useState } from 'react';
import { api } from '../../api/backend';
import {
  questionsIn,
  type TaskAttempt,
  type TaskVerdict,
  toTaskGateStatus,
} from '../../member-frame/data/tasks';
import { useAction } from '../../member-frame/kit/useAction';
import { useAsync } from '../../member-frame/kit/useAsync';
import { bvAlert } from '../../services/alert';
import { record } from '../../utils/json';
import { answered, succeeded } from '../../utils/reply';
import type { ScreenProps } from '../../utils/routes';
import { GateView } from './gate/GateView';
import { Result } from './gate/Result';
import { requirementsFor, toGateTask } from './gate/requirements';
import { SkillQuiz } from './gate/SkillQuiz';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** What a task asks of a member, the fee, and the quiz that it pays for. */
export default function ApplyGateScreen({ params, onNavigate, onBack }: Props) {
  const task = toGateTask(record(params.task));
  const gate = useAsync(
    async () => toTaskGateStatus(await api.getTaskGateStatus().then(answered)),
    [],
  );
  const [attempt, setAttempt] = useState<TaskAttempt>();
  const [verdict, setVerdict] = useState<TaskVerdict>();
  const requirements = requirementsFor(task, gate.data);
  const toTask = () => onNavigate('task-detail', { taskId: task.id, justApplied: true });

  const applying = useAction(
    // The fee may be spent, whatever came back.
    () => api.applyToTask(task.id).then(succeeded).finally(gate.refresh),
    {
      alert: 'Error',
      failure: 'Could not apply',
      done: (reply) => {
        const questions = questionsIn(reply) ?? [];
        if (questions.length === 0) toTask();
        else setAttempt({ taskId: task.id, attemptId: reply.attempt_id || 0, questions });
      },
    },
  );
  function apply(): void {
    if (requirements.every(({ isMet }) => isMet)) void applying.run();
    else bvAlert('Requirements', "You don't meet all requirements yet.");
  }

  if (verdict && attempt) {
    const { length } = attempt.questions;
    return <Result verdict={verdict} questions={length} onTask={toTask} onBack={onBack} />;
  }
  if (attempt) {
    const leave = () => setAttempt(undefined);
    return <SkillQuiz attempt={attempt} onJudged={setVerdict} onLeave={leave} />;
  }
  return (
    <GateView
      task={task}
      requirements={requirements}
      gate={gate}
      busy={applying.busy}
      onApply={apply}
      onBack={onBack}
    />
  );
}
