/*
 * Shows one client task as a single list, with the task's card, its actions and the proof form in
 * the header above the work history. The history and the member's participation load separately,
 * and together they decide which status, button and form appear. The form is shown only if the
 * newest work was returned and the task isn't running; a running task is continued in the task
 * room instead. The list and useSubmitting share one refresh, which reloads both sources and the
 * parent's data.
 */
import { StyleSheet } from 'react-native';
import { taskLooks } from '@/member-frame/cards/task/states';
import { newestOf, readWorkHistory } from '@/member-frame/data/tasks/activities';
import {
  dueOf,
  isTaskRunning,
  readParticipation,
  toTaskParticipant,
  verdictOn,
} from '@/member-frame/data/tasks/mine';
import { Button, Card, Heading } from '@/member-frame/kit';
import { LinkedText } from '@/member-frame/kit/LinkedText';
import { List } from '@/member-frame/kit/List';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { longDate } from '@/utils/dates';
import { text, type Wire } from '@/utils/json';
import { HistoryRow, HistoryTitle } from './HistoryRow';
import type { MyTaskProps } from './Microtask';
import { ProofForm, SubmitProof } from './ProofForm';
import { useSubmitting } from './useSubmitting';

const lookOf = taskLooks('applied');

/** Shows a client's single task: its status, its pay and the submitted work. */
export function ClientTask(props: MyTaskProps & { details: Wire }) {
  const { taskId, row, details, onNavigate, onBack, onRefresh } = props;
  const { fmtWalletUSD } = useMoney();
  const history = useAsync(() => readWorkHistory(taskId), [taskId]);
  // `row` comes from a list that may be outdated.
  const place = useAsync(() => readParticipation(taskId), [taskId]);
  // The status is worked out from all three sources, so they are reloaded together. Leaving one
  // out could show a new submission beside an old state.
  const refresh = () => {
    onRefresh();
    history.refresh();
    place.refresh();
  };
  const task = toTaskParticipant(details);
  // The row's state fills in while the participation loads, if it can't be loaded, and also if its
  // own state is empty, because || skips an empty string.
  const state = place.data?.shownState || toTaskParticipant(row).shownState;
  const isActive = isTaskRunning(state);
  const submitting = useSubmitting(taskId, refresh);
  // Holds the work back until the participation has settled. Otherwise the state from the outdated
  // row could briefly bring up a form or a verdict that the fresh state rules out.
  const work = place.loading ? [] : (history.data ?? []);
  // Only the newest work counts. An older piece that was returned and then followed by a new
  // submission doesn't bring the form back.
  const newestWork = newestOf(work);
  const returnedWork = newestWork?.state === 'revision' ? newestWork : undefined;
  // The task may still be "submitted" although the work was returned.
  const workToRedo = isActive ? undefined : returnedWork;
  // Shown for returned work even while the task is running, unlike the form, which depends on
  // workToRedo.
  const deadline = returnedWork && place.data && dueOf(place.data);
  const verdict = verdictOn(state, work);
  // A verdict drawn from the work takes precedence over the usual look of the state, and is shown
  // in orange.
  const { label, tone } = verdict ? { label: verdict, tone: colors.orange } : lookOf(state);
  // The name in the parsed task comes first; the employer's name from the raw details is the
  // fallback. If both are empty, the row is left out.
  const client = task.client || text(details.employer_name);
  return (
    <MintPage
      title="Task"
      onBack={onBack}
      scroll={false}
      footer={workToRedo && <SubmitProof {...submitting} />}
    >
      <List
        load={{ ...history, refresh }}
        rows={history.data}
        keyOf={({ id }) => id}
        header={
          <>
            <Card style={styles.card}>
              {state !== '' && <StatusPill label={label} tone={tone} />}
              <Heading style={styles.name}>{task.name || 'Task'}</Heading>
              <ValueRow label="Pay" value={fmtWalletUSD(task.pay)} color={colors.greenVal} />
              {client !== '' && <ValueRow label="Client" value={client} />}
              <ValueRow label="Platform" value={task.platform} />
              {deadline && <ValueRow label="Deadline" value={deadline} color={colors.red} />}
              {task.paidOn !== '' && (
                <ValueRow label="Paid on" value={longDate(task.paidOn) || task.paidOn} />
              )}
            </Card>
            {state === 'queued' && (
              <Button
                title="View queue position"
                variant="secondary"
                onPress={() => onNavigate('task-detail', { taskId })}
              />
            )}
            {isActive && (
              <Button
                title="Continue task"
                onPress={() => onNavigate('task-room', { taskId, task: row })}
              />
            )}
            {workToRedo && (
              <>
                {workToRedo.reviewNote !== '' && (
                  <Card tone="warn">
                    <LinkedText selectable text={workToRedo.reviewNote} style={styles.note} />
                  </Card>
                )}
                <ProofForm {...submitting} />
              </>
            )}
            <HistoryTitle />
          </>
        }
        empty={{ icon: 'receipt-outline', title: 'No activities yet' }}
      >
        {(activity) => <HistoryRow activity={activity} />}
      </List>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  card: { gap: 8 },
  note: { fontSize: 15, lineHeight: 22, color: colors.text1 },
  name: { fontSize: 18, lineHeight: 24, fontWeight: '800', color: colors.text1 },
});
