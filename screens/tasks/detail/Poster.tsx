/*
 * Draws a card about who posted the task: a sign made from the name, a line that depends on
 * whether the task is funded, and three rows of figures. It keeps no state.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { TaskPage } from '@/member-frame/data/tasks/page';
import { Card, Heading } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { colors, mintType } from '@/theme/colors';

export function Poster({ task }: { task: TaskPage }) {
  // The sign spreads the name into code points, so a first character such as a simple emoji stays
  // whole, where name[0] would cut it in half. An empty name leaves the sign blank. An
  // approvalRate of 0 shows "—", the same as a missing one.
  const { employerName: name, approvalRate, isFunded } = task;
  return (
    <Card>
      <Heading style={styles.head}>Posted by</Heading>
      <View style={styles.row}>
        <Text aria-hidden allowFontScaling={false} style={styles.sign}>
          {[...name][0]}
        </Text>
        <View style={styles.words}>
          <Text style={styles.name}>{name}</Text>
          <Text style={styles.line}>
            {isFunded ? 'Reviewed by the client' : 'Platform task · auto-verified'}
          </Text>
        </View>
      </View>
      <ValueRow label="Tasks posted" value={task.employerTasks} />
      <ValueRow label="Avg. approval" value={approvalRate ? `${approvalRate}%` : '—'} />
      <ValueRow label="Avg. payout time" value="Instant" />
    </Card>
  );
}

const styles = StyleSheet.create({
  head: mintType.h3,
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, marginVertical: 12 },
  sign: {
    width: 42,
    height: 42,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: 20,
    lineHeight: 42,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  words: { flex: 1 },
  name: mintType.name,
  line: { fontSize: 13, color: colors.text3 },
});
