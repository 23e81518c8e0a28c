/*
 * Loads a task and the member's diamonds separately, then picks one view by how far the
 * application has come. The order of the returns matters: unsent answers come first, even before
 * the task is loaded, then a missing task, a running quiz, a place or queue, and last the task
 * with its button to apply. `useApplying` holds the progress and gets the means to refresh the
 * task and the diamonds.
 */
import { StyleSheet, Text } from 'react-native';
import { UnsentAnswers } from '@/member-frame/cards/UnsentAnswers';
import { readDiamonds, readTask } from '@/member-frame/data/tasks/page';
import { ErrorState, LoadingState } from '@/member-frame/kit';
import { Column, usePageWidth } from '@/member-frame/kit/Column';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { firstFilled, toNumericId } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { ApplyBar } from './detail/ApplyBar';
import { Crumbs } from './detail/Crumbs';
import { Applied, Queued } from './detail/Joined';
import { QualificationQuiz } from './detail/QualificationQuiz';
import { TaskView, WIDE } from './detail/TaskView';
import { useApplying } from './detail/useApplying';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack' | 'onBalanceChange'>;

/**
 * Shows one task, and lets the member apply: the fee, the quiz, and then the place or the queue.
 */
export default function TaskDetailScreen({ params, onNavigate, onBack, onBalanceChange }: Props) {
  const id = toNumericId(firstFilled(params.taskId, params.id));
  // Without an id nothing is requested, and the page ends at “Task not found”.
  const detail = useAsync(async () => (id ? readTask(id) : undefined), [id]);
  const diamonds = useAsync(async () => (id ? readDiamonds() : 0), [id]);
  const isWide = usePageWidth() >= WIDE;
  const applying = useApplying({
    taskId: id,
    detail: detail.data,
    refreshTask: detail.refresh,
    onDiamonds: diamonds.refresh,
    onBalanceChange,
    onNavigate,
  });

  if (applying.unsent) return <UnsentAnswers unsent={applying.unsent} onBack={onBack} />;
  const { data } = detail;
  // Asks for data, not for the loading state, so a refresh or an error doesn't replace a task that
  // is still there.
  if (!data) {
    return (
      <MintPage onBack={onBack} title="Task">
        {detail.loading && <LoadingState />}
        {detail.error && <ErrorState code={detail.error} onRetry={detail.reload} />}
        {!detail.loading && !detail.error && <Text style={styles.none}>Task not found</Text>}
      </MintPage>
    );
  }
  const { task } = data;
  // The attempt's id is the key, so another attempt mounts a fresh quiz without the answers or
  // timers of the last one.
  if (applying.attempt) {
    return (
      <Column>
        <QualificationQuiz
          key={String(applying.attempt.attemptId)}
          attempt={applying.attempt}
          score={applying.score}
          fee={task.fee}
          onLeave={onBack}
          onEnd={applying.submitAnswers}
        />
      </Column>
    );
  }
  // The spinner shows only while no queue is known, so pulling to refresh keeps a queue on the
  // page.
  if (applying.hasJoined) {
    const { status, queue } = applying;
    return (
      <MintPage onBack={onBack} title="Task" refresh={pullToRefresh(status)}>
        {status.loading && !queue ? (
          <LoadingState />
        ) : queue ? (
          <Queued task={task} queue={queue} onNavigate={onNavigate} />
        ) : (
          <Applied task={task} state={data.state} onNavigate={onNavigate} />
        )}
      </MintPage>
    );
  }
  // The bar at the bottom is for narrow pages. It waits for the diamonds, because until then it
  // would offer to apply even to a member who has too few.
  return (
    <MintPage
      refresh={pullToRefresh(detail, diamonds)}
      footer={
        data.canApply &&
        !isWide &&
        !diamonds.loading && (
          <ApplyBar
            fee={task.fee}
            diamonds={diamonds.data}
            applying={applying}
            onEarn={() => onNavigate('explore')}
          />
        )
      }
    >
      <Crumbs topic={task.topic} onBack={onBack} onTasks={() => onNavigate('tasks-marketplace')} />
      <TaskView
        detail={data}
        diamonds={diamonds.data}
        applying={applying}
        onNavigate={onNavigate}
      />
    </MintPage>
  );
}

const styles = StyleSheet.create({
  none: { marginVertical: 'auto', fontSize: 16, textAlign: 'center', color: colors.text2 },
});
