import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '../../api/backend';
import { taskIn } from '../../member-frame/data/tasks/replies';
import { taskRoomOf } from '../../member-frame/data/tasks/room';
import { Button, Card, EmptyState, ErrorState, LoadingState } from '../../member-frame/kit';
import { ValueRow } from '../../member-frame/kit/ListRow';
import { Figure } from '../../member-frame/kit/older/Figure';
import { Page } from '../../member-frame/kit/older/Page';
import { StatusPill } from '../../member-frame/kit/StatusPill';
import { Tabs } from '../../member-frame/kit/Tabs';
import { type AsyncState, pulling, useAsync } from '../../member-frame/kit/useAsync';
import { Icon } from '../../platform/Icon';
import { colors } from '../../theme/colors';
import { useMoney } from '../../utils/currency';
import { filled, list, record, type Wire } from '../../utils/json';
import { answered } from '../../utils/reply';
import type { ScreenProps } from '../../utils/routes';
import { Overview } from './room/Overview';
import { useChecklist } from './room/useChecklist';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

const TABS = [
  { key: 'overview', label: 'Overview' },
  { key: 'worklog', label: 'Work log' },
  { key: 'contract', label: 'Contract' },
] as const;

interface Sent {
  /** None while it could not be read. */
  task: Wire | undefined;
  instructions: unknown[];
  room: Wire;
  /** The member has no place on the task any more. */
  isOver: boolean;
}

/** Where a member works on one task. It shows whatever of it could be read. */
export default function TaskRoomScreen({ params, onNavigate, onBack }: Props) {
  const { fmtWalletUSD } = useMoney();
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('overview');
  const row = record(params.task);
  const taskId = (filled(params.taskId, row.task_id, row.id) ?? 0) as number | string;
  const load: AsyncState<Sent> = useAsync(async () => {
    const [detail, sent] = await Promise.all([
      api.getTaskDetail(taskId).then(answered).catch(nothing),
      api
        .read('/api/tasks/room-data', { task_id: taskId })
        .then(record)
        .then(answered)
        .catch(nothing),
    ]);
    const before = load.data;
    return {
      task: detail ? taskIn(detail) : before?.task,
      instructions: list(detail?.instructions),
      room: sent ?? before?.room ?? {},
      isOver: !sent && detail?.already_joined === false,
    };
  }, [taskId]);
  const { task = row, instructions = [] } = load.data ?? {};
  const room = taskRoomOf(load.data?.room ?? {}, task, row);
  const checklist = useChecklist(taskId, instructions);

  if (!load.data || checklist.load.loading) {
    return (
      <Page title="Task room" onBack={onBack}>
        <LoadingState />
      </Page>
    );
  }
  // Without any word on the task the page would tell of money that nobody holds.
  if (!room.isKnown) {
    return (
      <Page title="Task room" onBack={onBack}>
        <ErrorState onRetry={load.reload} />
      </Page>
    );
  }
  if (load.data.isOver) {
    return (
      <Page title="Task room" onBack={onBack} refresh={pulling(load)}>
        <EmptyState
          icon="lock-closed-outline"
          title="You have no place on this task"
          hint="A place ends when the client has closed the task and the time for the work is over."
          action={<Button title="My tasks" onPress={() => onNavigate('my-tasks')} />}
        />
      </Page>
    );
  }
  const open = checklist.items.filter(({ done }) => !done).length;
  const submit = () =>
    onNavigate('submit-work', {
      task,
      taskId,
      reward: room.reward,
      taskName: room.name,
      participantId: filled(row.participant_id, row.id, task.participant_id),
    });
  const { employerId: partnerId, employerName: name } = room;
  const write = () => (partnerId ? onNavigate('chat', { partnerId, name }) : onNavigate('dm'));
  return (
    <Page
      title="Task room"
      onBack={onBack}
      right={
        <Pressable
          role="button"
          aria-label={`Message ${room.employerName}`}
          onPress={write}
          style={styles.chat}
        >
          <Icon name="chatbubble-ellipses-outline" size={23} color={colors.text1} />
        </Pressable>
      }
      refresh={tab === 'overview' ? pulling(load, checklist.load) : undefined}
      footer={
        <>
          <Button
            title="Submit deliverable"
            accessibilityLabel={`Submit deliverable for ${room.name}`}
            onPress={submit}
          />
          {open > 0 && (
            <Text style={styles.open}>
              {`${open} checklist ${open === 1 ? 'item' : 'items'} still open.`}
            </Text>
          )}
        </>
      }
    >
      <View style={styles.marks}>
        <StatusPill dot={false} tone="good" label={room.tierLabel.toUpperCase()} />
        <Text style={styles.category}>{room.category}</Text>
        <StatusPill dot={false} tone="warn" label={`Due in ${room.turnaround}`} />
      </View>
      <Text role="heading" style={styles.name}>
        {room.name}
      </Text>
      <Pressable
        role={room.employerId ? 'button' : undefined}
        disabled={!room.employerId}
        onPress={() => onNavigate('employer-profile', { employerId: room.employerId })}
        style={styles.employer}
      >
        <Icon name="business-outline" size={16} color={colors.greenVal} />
        <Text style={styles.employerName}>{room.employerName}</Text>
      </Pressable>
      <Tabs value={tab} options={TABS} onChange={setTab} />
      {tab === 'overview' && (
        <Overview room={room} checklist={checklist} onSubmit={submit} onWrite={write} />
      )}
      {tab === 'worklog' && <WorkLog />}
      {tab === 'contract' && (
        <Card>
          <Text style={styles.small}>CONTRACT SUMMARY</Text>
          <ValueRow label="Task type" value={room.tierLabel} />
          <ValueRow label="Reward" value={fmtWalletUSD(room.reward)} />
          <ValueRow label="Turnaround" value={room.turnaround} />
          <ValueRow label="Escrow" value="Funded by employer" />
          <ValueRow label="Category" value={room.category || 'General'} />
        </Card>
      )}
    </Page>
  );
}

const nothing = (): Wire | undefined => undefined;

function WorkLog() {
  return (
    <>
      <View style={styles.figures}>
        <Figure label="Logged today" value="0h" />
        <Figure label="This task" value="0h" />
        <Figure label="Sessions" value="0" />
        <Figure label="Since start" value="0h" />
      </View>
      <Text style={styles.text}>
        Time tracking starts when you begin working. Submit your first deliverable to log activity.
      </Text>
    </>
  );
}

const styles = StyleSheet.create({
  chat: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  marks: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  category: { flexGrow: 1, fontSize: 13, color: colors.text2 },
  name: {
    marginTop: 10,
    fontSize: 22,
    lineHeight: 28,
    fontWeight: '800',
    color: colors.text1,
  },
  employer: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 44 },
  employerName: { flexShrink: 1, fontSize: 14, fontWeight: '600', color: colors.greenVal },
  small: { marginBottom: 4, fontSize: 12, fontWeight: '700', color: colors.text3 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: 14 },
  text: { fontSize: 14, lineHeight: 20, color: colors.text2 },
  open: { marginTop: 6, fontSize: 13, textAlign: 'center', color: colors.text2 },
});
