/*
 * Loads a task's details, its room and the member's place together, and shows the room as tabs
 * with a button to submit work. A request that fails doesn't fail the page: earlier data or the
 * task from the params fills the gap. The checklist loads through its own hook, which gets the
 * steps from the details. Before the tabs come the cases that end early: still loading, nothing
 * known about the task, and no current place.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import {
  readParticipation,
  type TaskParticipant,
  toTaskParticipant,
} from '@/member-frame/data/tasks/mine';
import { taskIn } from '@/member-frame/data/tasks/page';
import { taskRoomOf } from '@/member-frame/data/tasks/room';
import { Button, ErrorState, LoadingState } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Tabs } from '@/member-frame/kit/Tabs';
import {
  type AsyncState,
  pullToRefresh,
  reloadTogether,
  useAsync,
} from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { colors } from '@/theme/colors';
import { firstFilled, list, record, toNumericId, type Wire } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { Contract } from './room/Contract';
import { Head } from './room/Head';
import { NoPlace } from './room/NoPlace';
import { Overview } from './room/Overview';
import { useChecklist } from './room/useChecklist';
import { WorkLog } from './room/WorkLog';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * `as const` keeps the keys as literal types, so the tab's state accepts only these three.
 */
const TABS = [
  { key: 'overview', label: 'Overview' },
  { key: 'worklog', label: 'Work log' },
  { key: 'contract', label: 'Contract' },
] as const;

interface RoomData {
  /** The task's details. Undefined if they could not be loaded. */
  detail: Wire | undefined;
  /**
   * An empty object if it was never loaded, so readers need no check for undefined.
   */
  room: Wire;
  /**
   * The member's current place. `null` if it could not be loaded, `undefined` if they have none.
   */
  participant: TaskParticipant | null | undefined;
}

/** The page where a member works on a task. Shows the parts that could be loaded. */
export default function TaskRoomScreen({ params, onNavigate, onBack }: Props) {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('overview');
  const paramTask = record(params.task);
  // `task_id` comes before `id`, because an entry in a member's list can have an id of its own: `{
  // id: 9, task_id: 7 }` gives 7.
  const taskId = toNumericId(firstFilled(params.taskId, paramTask.task_id, paramTask.id));
  const load: AsyncState<RoomData> = useAsync(async () => {
    // Each request catches its own failure, so `Promise.all` doesn't reject and one failure
    // doesn't discard the other replies. If the place can't be read, the last known one stays, or
    // `null`. It is never set to `undefined` here, since that would tell the member that they have
    // no place.
    const [detail, latestRoom, participant] = await Promise.all([
      api.getTaskDetail(taskId).then(requireReply).catch(ignoreFailure),
      api
        .read('/api/tasks/room-data', { task_id: taskId })
        .then(record)
        .then(requireReply)
        .catch(ignoreFailure),
      readParticipation(taskId).catch(() => load.data?.participant ?? null),
    ]);
    // Read after the requests, so a part that failed falls back to the latest data the page has.
    const previous = load.data;
    return {
      detail: detail ?? previous?.detail,
      room: latestRoom ?? previous?.room ?? {},
      participant,
    };
  }, [taskId]);
  const detail = load.data?.detail;
  const task = detail ? taskIn(detail) : paramTask;
  // The params come from a list that may be outdated.
  const participant = load.data?.participant ?? toTaskParticipant(paramTask);
  const room = taskRoomOf(load.data?.room ?? {}, task, participant.wire);
  // Stays above the returns below, because React needs the same hooks in the same order on each
  // render.
  const checklist = useChecklist(taskId, list(detail?.instructions));

  // Also waits for the checklist, so that the steps and the count of open items don't appear late.
  if (!load.data || checklist.load.loading) {
    return (
      <MintPage title="Task room" onBack={onBack}>
        <LoadingState />
      </MintPage>
    );
  }
  // If nothing is known about the task, the page must not say that its money is held.
  if (!room.isKnown) {
    return (
      <MintPage title="Task room" onBack={onBack}>
        <ErrorState onRetry={reloadTogether(load, checklist.load).reload} />
      </MintPage>
    );
  }
  // Checks the loaded value, because `participant` falls back to the params and would hide that
  // the place is gone. `null` passes: a failed look-up doesn't prove that there is no place.
  if (load.data.participant === undefined || room.isOver) {
    return (
      <MintPage title="Task room" onBack={onBack} refresh={pullToRefresh(load)}>
        <NoPlace onTasks={() => onNavigate('my-tasks')} />
      </MintPage>
    );
  }
  // Three items with one done give 2. A checklist that isn't there counts as 0, which hides the
  // note. The number only informs; open items don't block the button.
  const left = checklist.items?.filter(({ done }) => !done).length ?? 0;
  // Shared by the footer and the overview tab, so both open the form with the same task and
  // participant.
  const openSubmit = () =>
    onNavigate('submit-work', {
      task,
      taskId,
      reward: room.reward,
      taskName: room.name,
      participantId: participant.participantId,
    });
  const { employerId: partnerId, employerName: name } = room;
  // Without the employer's id no conversation can be named, so the button opens the 'dm' page
  // instead.
  const openChat = () => (partnerId ? onNavigate('chat', { partnerId, name }) : onNavigate('dm'));
  return (
    <MintPage
      title="Task room"
      onBack={onBack}
      right={
        <Pressable
          role="button"
          aria-label={`Message ${room.employerName}`}
          onPress={openChat}
          style={styles.chat}
        >
          <Icon name="chatbubble-ellipses-outline" size={23} color={colors.text1} />
        </Pressable>
      }
      refresh={pullToRefresh(load, checklist.load)}
      footer={
        room.takesWork && (
          <>
            <Button
              title="Submit deliverable"
              accessibilityLabel={`Submit deliverable for ${room.name}`}
              onPress={openSubmit}
            />
            {left > 0 && (
              <Text style={styles.open}>{`${pluralize(left, 'checklist item')} still open.`}</Text>
            )}
          </>
        )
      }
    >
      <Head
        room={room}
        onEmployer={() => onNavigate('employer-profile', { employerId: room.employerId })}
      />
      <Tabs value={tab} options={TABS} onChange={setTab} />
      {tab === 'overview' && (
        <Overview
          room={room}
          // Each change saves the whole list. Without the task's details, the first one would delete
          // the client's steps.
          checklist={detail || checklist.items?.length ? checklist : undefined}
          onSubmit={openSubmit}
          onMessage={openChat}
        />
      )}
      {tab === 'worklog' && <WorkLog />}
      {tab === 'contract' && <Contract room={room} />}
    </MintPage>
  );
}

/**
 * Turns a failure into `undefined`, the value that makes the loader keep what it had.
 */
const ignoreFailure = (): Wire | undefined => undefined;

const styles = StyleSheet.create({
  chat: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  open: { marginTop: 6, fontSize: 13, textAlign: 'center', color: colors.text2 },
});
