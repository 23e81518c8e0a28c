/*
 * Renders a home section that previews open paid work. The count line, the rows and the empty
 * message are derived from the one `openTasks` prop, and nothing is stored here. Presses leave
 * through the navigate callback, either to the whole marketplace or to a single task, which is
 * passed on by its id.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { OlderHome, OpenTask } from '@/member-frame/data/olderHome';
import { TIERS } from '@/member-frame/data/tasks/tiers';
import { Card, Section } from '@/member-frame/kit';
import { More } from '@/screens/quizPlayer/More';
import { colors, mintType } from '@/theme/colors';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';

interface OpenTasksProps {
  /** The first few tasks. Undefined until they are loaded. */
  openTasks: OlderHome['openTasks'];
  onNavigate: Navigate;
}

export function OpenTasks({ openTasks, onNavigate: go }: OpenTasksProps) {
  // Unloaded and empty data must stay apart. With undefined data, `openTasks?.tasks.length` is
  // undefined, so the `=== 0` test fails and just the failure text shows. A loaded but empty list
  // shows its count and the "No tasks" line.
  return (
    <Section
      cards
      title="Paid work open now"
      action={<More title="See all →" topic="tasks" onPress={() => go('tasks-marketplace')} />}
    >
      <Text style={styles.count}>
        {openTasks
          ? pluralize(openTasks.total, 'open task')
          : 'The tasks could not be loaded. Pull down to try again.'}
      </Text>
      {openTasks?.tasks.map((task, index) => (
        <TaskRow
          key={task.id || index}
          task={task}
          onPress={() => go('task-detail', { taskId: task.id })}
        />
      ))}
      {openTasks?.tasks.length === 0 && (
        <Text style={styles.text}>No tasks available right now.</Text>
      )}
    </Section>
  );
}

function TaskRow({ task, onPress }: { task: OpenTask; onPress: () => void }) {
  // `tier` has to be a key of TIERS, since its entry is read without a fallback.
  const { name, tier, category, location, pay, entryDiamonds } = task;
  // Dropping empty parts first avoids a stray separator: an empty category with the location
  // "Nairobi" gives "Nairobi", not " · Nairobi".
  const details = [category, location].filter(Boolean).join(' · ');
  const payText = `$${pay.toFixed(2)}`;
  // The card is announced as one label made from the values on screen. It is filtered again
  // because `details` is empty when both of its parts are.
  const label = [name, TIERS[tier].name, details, payText, `${entryDiamonds} diamonds entry`];
  return (
    <Card
      onPress={onPress}
      accessibilityLabel={label.filter(Boolean).join(', ')}
      style={styles.row}
    >
      <View style={styles.words}>
        <Text style={[styles.tier, tier === 'L2' && styles.gold]}>{TIERS[tier].name}</Text>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.text}>{details}</Text>
      </View>
      <View style={styles.money}>
        <Text style={styles.pay}>{payText}</Text>
        <Text style={styles.text}>{`${entryDiamonds} ◇ entry`}</Text>
        <Text style={styles.apply}>Apply</Text>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  count: { marginTop: -8, marginBottom: 10, fontSize: 13, color: colors.text2 },
  row: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, minWidth: 0 },
  tier: { fontSize: 12, fontWeight: '700', color: colors.greenVal },
  gold: { color: colors.goldVal },
  name: { ...mintType.label, marginVertical: 2 },
  text: mintType.small,
  money: { alignItems: 'flex-end' },
  pay: { fontSize: 16, fontWeight: '800', color: colors.greenVal },
  apply: { marginTop: 2, fontSize: 14, fontWeight: '700', color: colors.greenVal },
});
