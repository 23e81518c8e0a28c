/*
 * Loads today's tasks once and hands the same list to a summary card and to one card for each
 * task. Nothing here changes a task: whether it is done and what it pays come from the loaded
 * data, and the totals are worked out from the list at each render. An empty list gets a message
 * in place of the task cards.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type DailyTask, readDailyTasks } from '@/member-frame/data/dailyReward';
import { Async, Card, EmptyState, Progress, Row } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';

/** Today's tasks, and what they still pay. */
export default function DailyTasksScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  // Async and the pull gesture share this one load, so a pull renews the list that is on the page.
  const load = useAsync(readDailyTasks, [], { staysShown: true });
  return (
    <MintPage backLabel="‹ Daily Tasks" onBack={onBack} refresh={pullToRefresh(load)}>
      <Async load={load}>
        {(tasks) => (
          <>
            <Summary tasks={tasks} />
            {tasks.map((task, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: tasks have no ids, and keep their order
              <Task key={index} task={task} />
            ))}
            {tasks.length === 0 && (
              <EmptyState
                emoji="📋"
                title="No daily tasks available today."
                hint="Check back tomorrow!"
              />
            )}
          </>
        )}
      </Async>
    </MintPage>
  );
}

/**
 * Derives its figures from the list and keeps no state of its own. For rewards of 10, 20 and 5
 * with the second task done, it shows “1 of 3 done”, “+15 Gold left” and a bar at a third.
 */
function Summary({ tasks }: { tasks: readonly DailyTask[] }) {
  const openTasks = tasks.filter(({ isDone }) => !isDone);
  const doneCount = tasks.length - openTasks.length;
  // Adds up the open tasks only, so the sum falls as tasks are done. The start value of 0 is
  // needed because reduce throws on an empty array without one.
  const goldLeft = openTasks.reduce((sum, { reward }) => sum + reward, 0);
  // An empty list has no open tasks either, so the length is checked too. Otherwise a day without
  // tasks would read “All complete!”.
  const isComplete = tasks.length > 0 && openTasks.length === 0;
  return (
    <Card>
      <Row style={styles.head}>
        <Text style={styles.count}>{`${doneCount} of ${tasks.length} done`}</Text>
        <Text style={styles.left}>{isComplete ? 'All complete!' : `+${goldLeft} Gold left`}</Text>
      </Row>
      <Progress pct={(doneCount / tasks.length) * 100} accessibilityLabel="Tasks done today" />
    </Card>
  );
}

/**
 * The right edge shows either “Done” or the reward, never both, and an open task with a reward of
 * 0 shows neither. An empty description is left out so that it takes up no line.
 */
function Task({ task: { name, about, reward, isDone } }: { task: DailyTask }) {
  return (
    <Card style={!isDone && styles.open}>
      <Row style={styles.task}>
        <View aria-hidden style={[styles.mark, isDone && styles.marked]}>
          {isDone && <Text style={styles.tick}>✓</Text>}
        </View>
        <View style={styles.words}>
          <Text style={[styles.name, isDone && styles.done]}>{name}</Text>
          {about !== '' && <Text style={styles.about}>{about}</Text>}
        </View>
        {isDone && <Text style={styles.state}>Done</Text>}
        {!isDone && reward !== 0 && <Text style={styles.reward}>{`+${reward}`}</Text>}
      </Row>
    </Card>
  );
}

/**
 * Where two styles are combined, the later one wins: “marked” recolours the rim of “mark”, and
 * “done” greys the name. The mark is a circle because its radius is half its width. The words take
 * the remaining width, which keeps the reward at the right edge.
 */
const styles = StyleSheet.create({
  head: { justifyContent: 'space-between', flexWrap: 'wrap', gap: 10, marginBottom: 10 },
  count: mintType.name,
  left: { fontSize: 15, fontWeight: '700', color: colors.goldVal },
  open: { borderWidth: 1, borderColor: colors.greenBorder },
  task: { gap: space.md },
  mark: {
    width: 26,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 13,
    borderColor: colors.border,
  },
  marked: { borderColor: colors.greenVal, backgroundColor: colors.greenVal },
  tick: { fontSize: 14, fontWeight: '800', color: colors.btnInk },
  words: { flex: 1, minWidth: 0 },
  name: mintType.label,
  done: { textDecorationLine: 'line-through', color: colors.text3 },
  about: { ...mintType.small, marginTop: 2 },
  state: { fontSize: 14, fontWeight: '700', color: colors.greenVal },
  reward: { fontSize: 16, fontWeight: '800', color: colors.goldVal },
});
