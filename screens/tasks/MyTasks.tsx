/*
 * Loads the member's tasks for one stage and lists them below the stage chips and a summary.
 * Choosing a chip changes `stage`, which decides what readOwnTasks is asked for and makes the load
 * run again. The rows and the summary come from the current load, while the numbers on the chips
 * come from the last one that had data.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { readOwnTasks, type TaskParticipant, totalOf } from '@/member-frame/data/tasks/mine';
import { Button, Card, Progress, Row } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { List } from '@/member-frame/kit/List';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { MyTaskCard } from './mine/MyTaskCard';

type Props = Pick<ScreenProps, 'onNavigate'>;

/**
 * Links each chip to the state that is passed to readOwnTasks. The key and the state aren't
 * interchangeable: `in_progress` asks for `active`, and `approved` for `completed`. The chips
 * appear in the order of these entries.
 */
const STAGES = {
  all: { label: 'All', state: '' },
  applied: { label: 'Applied', state: 'applied' },
  queued: { label: 'Queued', state: 'queued' },
  in_progress: { label: 'In progress', state: 'active' },
  submitted: { label: 'Submitted', state: 'submitted' },
  approved: { label: 'Completed', state: 'completed' },
} as const;

type Stage = keyof typeof STAGES;

/**
 * Object.keys is typed as string[], hence the cast. It returns these keys in the order they were
 * written.
 */
const STAGE_KEYS = Object.keys(STAGES) as Stage[];

/** Lists all of the member's tasks, from the application to the payment. */
export default function MyTasksScreen({ onNavigate }: Props) {
  const [stage, setStage] = useState<Stage>('all');
  // `stage` has to be a dependency because the loader reads it. Without it, another chip would
  // leave the rows of the old stage on the page.
  const load = useCached('my-tasks', () => readOwnTasks(STAGES[stage].state), [stage]);
  // Keeps the last counts while another stage loads.
  const lastData = useLastDefined(load.data);
  // Until the first reply arrives there are no totals, and each number starts at 0.
  const { applied = 0, queued = 0, active = 0, completed = 0 } = lastData?.totals ?? {};
  // The number of submitted tasks is taken from `counts`, not from the totals. If the reply
  // doesn't have it, the loaded rows can replace it only while this very stage is shown. Under
  // another chip they are different tasks, so the number is 0 and the chip shows none.
  const { submitted = stage === 'submitted' ? (load.data?.rows.length ?? 0) : 0 } =
    lastData?.counts ?? {};
  // For `all`, the reply's own counts come first. The four totals are the fallback, and submitted
  // tasks aren't part of them.
  const counts: Record<Stage, number> = {
    all: totalOf(lastData?.counts ?? { applied, queued, active, completed }),
    applied,
    queued,
    in_progress: active,
    submitted,
    approved: completed,
  };
  // A 0 is left out, also because it may just mean that nothing has loaded yet: 3 gives “Applied
  // (3)”, 0 gives “Applied”.
  const chipFor = (key: Stage) => {
    const { label } = STAGES[key];
    return { key, label: counts[key] > 0 ? `${label} (${counts[key]})` : label };
  };

  // The summary waits until loading is over, because its reward and steps are added up from the
  // rows of the current stage.
  return (
    <MintPage
      title="My tasks"
      subtitle="Track every opportunity from application to payout."
      scroll={false}
    >
      <List
        load={load}
        rows={load.data?.rows}
        keyOf={({ id }) => id}
        header={
          <>
            <Chips value={stage} onChange={setStage} options={STAGE_KEYS.map(chipFor)} />
            {load.data && !load.loading && (
              <Summary rows={load.data.rows} activeCount={active} completedCount={completed} />
            )}
          </>
        }
        empty={<NoTasks stage={stage} onFind={() => onNavigate('task-marketplace')} />}
      >
        {(task) => <MyTaskCard task={task} onNavigate={onNavigate} />}
      </List>
    </MintPage>
  );
}

/**
 * The two counts come from the totals of the reply and cover all stages. The reward and the steps
 * are worked out from `rows`, which hold just the loaded stage.
 */
interface SummaryProps {
  rows: readonly TaskParticipant[];
  activeCount: number;
  completedCount: number;
}

function Summary({ rows, activeCount, completedCount }: SummaryProps) {
  const { fmtWalletUSD } = useMoney();
  // Goes by the shown state, under which a task that the server calls `in_progress` is active too.
  const activeTasks = rows.filter(({ shownState }) => shownState === 'active');
  const sumOf = (read: (row: TaskParticipant) => number) =>
    activeTasks.reduce((total, row) => total + read(row), 0);
  const reward = sumOf(({ pay }) => pay);
  // Steps are pooled over the tasks, not averaged per task: 1 of 2 and 3 of 8 make 4 of 10, so the
  // bar stands at 40%. If no task has steps, the bar is left out, which also avoids a division by
  // 0.
  const [doneCount, stepCount] = [sumOf((row) => row.stepsDone), sumOf((row) => row.stepCount)];
  return (
    <>
      {activeTasks.length > 0 && (
        <Card tone="good">
          <Text style={styles.title}>{`${pluralize(activeTasks.length, 'task')} in progress`}</Text>
          {reward > 0 && (
            <Text style={styles.text}>
              {`Keep going — your ${fmtWalletUSD(reward)} reward is within reach.`}
            </Text>
          )}
          {stepCount > 0 && (
            <>
              <Progress pct={(doneCount / stepCount) * 100} accessibilityLabel="Steps done" />
              <Text style={styles.small}>{`${doneCount} of ${stepCount} steps done`}</Text>
            </>
          )}
        </Card>
      )}
      <Row style={styles.figures}>
        <Figure label="Active" value={activeCount} />
        <Figure label="Potential reward" value={fmtWalletUSD(reward)} color={colors.greenVal} />
        <Figure label="Completed" value={completedCount} />
      </Row>
    </>
  );
}

function NoTasks({ stage, onFind }: { stage: Stage; onFind: () => void }) {
  // An empty list under one chip says nothing about the other stages, so only `all` may say that
  // nothing is pending.
  const isAll = stage === 'all';
  return (
    <Card>
      <Text style={styles.title}>{isAll ? 'Nothing pending' : 'Nothing at this stage'}</Text>
      <Text style={styles.text}>
        {isAll
          ? 'New applications and completed tasks will appear here.'
          : 'Try another stage, or find something new to apply for.'}
      </Text>
      <Button title="Find more tasks" onPress={onFind} />
    </Card>
  );
}

const styles = StyleSheet.create({
  title: mintType.h3,
  text: { ...mintType.body, marginTop: 4, marginBottom: 12 },
  small: { marginTop: 6, fontSize: 13, color: colors.text2 },
  figures: { flexWrap: 'wrap', gap: 8, marginBottom: 14 },
});
