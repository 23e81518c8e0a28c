/*
 * Shows the member's own tasks by stage and lets them submit work on active ones. The parent owns
 * the stage, the earnings and the drafts, while this tab keeps just the task whose submit sheet is
 * open. A stage change triggers a new read; its rows fill the list, its counts go to the stage
 * cards, and its earnings go up to the parent and come back as a prop. After a submission, the
 * list is read again so that it shows the new state.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import {
  type OwnTask,
  readOwnTasks,
  type TaskEarnings,
  type TaskParticipant,
} from '@/member-frame/data/tasks/mine';
import { Button, Card, Heading } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { List } from '@/member-frame/kit/List';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useCached } from '@/member-frame/kit/useCached';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { Gates } from './Gates';
import { ApprovalClock, Beside, PaidSoFar } from './Side';
import { StageCards } from './StageCards';
import { type Drafts, SubmitSheet } from './SubmitSheet';
import { statusTone } from './status';

/**
 * The stage is 'All' or a stage name the server understands. Drafts live in the parent, so they
 * can outlast a sheet that is closed or replaced.
 */
interface PipelineTabProps extends Pick<ScreenProps, 'onNavigate'> {
  stage: string;
  onStage: (stage: string) => void;
  earnings: TaskEarnings | undefined;
  onEarnings: (earnings: TaskEarnings) => void;
  drafts: Drafts;
  onDrafts: (changes: Drafts) => void;
  onFind: () => void;
  footer: ReactNode;
}

export function PipelineTab(props: PipelineTabProps) {
  const { stage, onStage, earnings, onEarnings, onFind, onNavigate, footer } = props;
  // 'All' exists only on the screen and is sent as undefined, which asks for tasks of any stage.
  const load = useCached('task-pipeline', () => readOwnTasks(stage === 'All' ? undefined : stage), [
    stage,
  ]);
  const newEarnings = load.data?.earnings;
  // Passing earnings up changes the parent's state, which React doesn't allow during rendering, so
  // it happens in an effect. The inner check covers the time before any data has arrived.
  useEffectWhen(newEarnings, () => newEarnings && onEarnings(newEarnings));
  // Keeps the previous counts while another stage loads, so the cards don't fall back to having
  // none.
  const counts = useLastDefined(load.data?.counts);
  // Undefined means that no sheet is open.
  const [taskToSubmit, setTaskToSubmit] = useState<TaskParticipant>();
  // Serves as the sheet's key, so another task gets a fresh sheet without the state of the last
  // one. The last id is remembered after closing, because a key that changed at that moment would
  // remount the sheet as it closes.
  const sheetId = useLastDefined(taskToSubmit)?.participantId;
  // An empty array is fine for counting, but the list is given load.data?.rows itself, so that it
  // can tell "not loaded" from "no tasks".
  const rows = load.data?.rows ?? [];
  const openTask = ({ taskId }: TaskParticipant) => onNavigate('task-detail', { taskId });
  const isAll = stage === 'All';
  return (
    <Beside
      side={
        <>
          <ApprovalClock
            earnings={earnings}
            note="If a client does not review within 72 hours, the submission auto-approves and pays out."
          />
          <PaidSoFar
            earnings={earnings}
            note="Task Earnings unlock at $40.00, so this sits in the wallet until the floor is reached."
            onWallet={() => onNavigate('wallet')}
          />
        </>
      }
    >
      <List
        load={load}
        rows={load.data?.rows}
        keyOf={({ id }, index) => id || `at ${index}`}
        header={
          <>
            <StageCards
              stage={stage}
              counts={counts ?? {}}
              listedCount={isAll ? rows.length : 0}
              onStage={onStage}
            />
            <Gates diamonds={earnings?.available ?? 0} />
            <View style={styles.head}>
              <Heading style={styles.title}>
                {isAll ? 'All tasks' : stage.charAt(0).toUpperCase() + stage.slice(1)}
              </Heading>
              {load.data && <Text style={styles.small}>{pluralize(rows.length, 'task')}</Text>}
              <TextLink title="Browse open tasks →" onPress={onFind} />
            </View>
          </>
        }
        empty={{
          icon: 'briefcase-outline',
          title: 'Nothing at this stage',
          hint: isAll
            ? 'Apply to tasks in the Find tab to see them here.'
            : `No tasks are currently ${stage}. Check another stage or browse open tasks.`,
        }}
        footer={footer}
      >
        {(task) => (
          <PipelineRow
            task={task}
            onOpen={() => openTask(task)}
            onSubmit={() => setTaskToSubmit(task)}
          />
        )}
      </List>
      <SubmitSheet
        key={sheetId}
        task={taskToSubmit}
        drafts={props.drafts}
        onDrafts={props.onDrafts}
        onClose={() => setTaskToSubmit(undefined)}
        onDone={() => {
          // By now, the sheet of another task may be open.
          setTaskToSubmit((task) => (task?.participantId === sheetId ? undefined : task));
          // Runs whichever sheet is open. If task 7 finishes submitting after the member has
          // opened task 9, the handler still holds 7 as its sheetId, so 9 stays open while the
          // list is refreshed.
          load.reload();
        }}
      />
    </Beside>
  );
}

interface PipelineRowProps {
  task: OwnTask;
  onOpen: () => void;
  onSubmit: () => void;
}

/**
 * The title is the link here, not the whole card, which leaves the buttons as separate targets. An
 * 'active' task can be submitted and an 'applied' one viewed; at other stages, the title is the
 * way in. An empty deadline is left out.
 */
function PipelineRow({ task, onOpen, onSubmit }: PipelineRowProps) {
  const { fmtWalletUSD } = useMoney();
  const { stage, client, domain, deadline } = task;
  // A verdict is more specific than the stage, so it sets the pill's text and tone. The buttons
  // still go by stage: an 'active' task with a verdict shows the verdict but keeps "Submit work".
  const state = task.verdict ?? stage;
  return (
    <Card>
      <View style={styles.line}>
        <StatusPill dot={false} tone={statusTone(state)} label={state.toUpperCase()} />
        <Text style={styles.pay}>{fmtWalletUSD(task.pipelinePay)}</Text>
      </View>
      <Pressable role="link" onPress={onOpen} style={styles.link}>
        <Text numberOfLines={1} style={styles.name}>
          {task.name}
        </Text>
      </Pressable>
      <View style={styles.line}>
        <Text style={[styles.small, styles.client]}>
          {[client, domain].filter(Boolean).join(' · ')}
        </Text>
        {deadline !== '' && (
          <Text style={[styles.small, task.isUrgent && styles.urgent]}>{deadline}</Text>
        )}
      </View>
      {stage === 'active' && (
        <Button title="Submit work" onPress={onSubmit} style={styles.button} />
      )}
      {stage === 'applied' && (
        <Button title="View" variant="secondary" onPress={onOpen} style={styles.button} />
      )}
    </Card>
  );
}

/**
 * The client text takes the free width, which pushes the deadline to the right edge and makes long
 * names wrap instead of squeezing it out. The link's minimum height gives a one-line title a
 * larger touch area.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 10 },
  title: mintType.h2,
  small: { fontSize: 13, color: colors.text2 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  pay: { fontSize: 17, fontWeight: '800', color: colors.greenVal },
  link: { minHeight: 40, justifyContent: 'center' },
  name: mintType.name,
  client: { flex: 1 },
  urgent: { fontWeight: '700', color: colors.red },
  button: { marginTop: 12 },
});
