import { useState } from 'react';
import { api } from '../../api/backend';
import { toTaskGateStatus } from '../../member-frame/data/tasks/gate';
import { readTask } from '../../member-frame/data/tasks/page';
import {
  applyTo,
  type TaskAttempt,
  type TaskVerdict,
  taskEntry,
} from '../../member-frame/data/tasks/quiz';
import { useAction } from '../../member-frame/kit/useAction';
import { useAsync } from '../../member-frame/kit/useAsync';
import { bvAlert } from '../../services/alert';
import { number, record } from '../../utils/json';
import { answered } from '../../utils/reply';
import type { ScreenProps } from '../../utils/routes';
import { GateView } from './gate/GateView';
import { Result } from './gate/Result';
import { requirementsFor, toGateTask } from './gate/requirements';
import { SkillQuiz } from './gate/SkillQuiz';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack' | 'onBalanceChange'>;

/** What a task asks of a member, the fee, and the quiz that it pays for. */
export default function ApplyGateScreen(props: Props) {
  const { params, onNavigate, onBack, onBalanceChange } = props;
  const given = record(params.task);
  const taskId = number(given.id);
  const gate = useAsync(
    async () => {
      const [status, detail] = await Promise.all([
        api.getTaskGateStatus().then(answered),
        taskId ? readTask(taskId) : undefined,
      ]);
      return { ...toTaskGateStatus(status), detail };
    },
    [taskId],
    { keeps: true },
  );
  const detail = gate.data?.detail;
  // Whoever opened the page may not know the fee.
  const task = toGateTask({ ...given, ...detail?.sent });
  const [attempt, setAttempt] = useState<TaskAttempt>();
  const [verdict, setVerdict] = useState<TaskVerdict>();
  // The same attempt goes on for no new fee, so what the member has left doesn't matter. It may have
  // begun on an earlier visit.
  const [paidNow, setPaid] = useState<boolean>();
  const isPaid = paidNow ?? (detail?.isPaid || detail?.joined);
  const requirements = requirementsFor(task, gate.data);
  const toTask = () => onNavigate('task-detail', { taskId: task.id, justApplied: true });

  const showDiamonds = () => {
    gate.refresh();
    onBalanceChange();
  };
  const applying = useAction((id: number) => applyTo(id).finally(showDiamonds), {
    alert: 'Error',
    failure: 'Could not apply',
    once: {
      ...taskEntry(taskId, task.name),
      open: { title: 'See the task', lead: () => onNavigate('task-detail', { taskId }) },
    },
    done: ({ attempt: begun }) => {
      if (!begun?.questions.length) return toTask();
      setPaid(true);
      setAttempt(begun);
    },
  });
  const goesOn = Boolean(isPaid || applying.lost);
  function apply(): void {
    if (goesOn || requirements.every(({ isMet }) => isMet)) void applying.run(taskId);
    else bvAlert('Requirements', "You don't meet all requirements yet.");
  }

  if (verdict && attempt) {
    const { length } = attempt.questions;
    return <Result verdict={verdict} questions={length} onTask={toTask} onBack={onBack} />;
  }
  if (attempt) {
    const leave = () => setAttempt(undefined);
    // Nothing is left of what was paid, so the button names the fee again.
    const giveUp = () => {
      setPaid(false);
      leave();
    };
    return <SkillQuiz attempt={attempt} onJudged={setVerdict} onRefused={giveUp} onLeave={leave} />;
  }
  return (
    <GateView
      task={task}
      requirements={requirements}
      gate={gate}
      busy={applying.busy}
      isPaid={goesOn}
      onApply={apply}
      onBack={onBack}
    />
  );
}
