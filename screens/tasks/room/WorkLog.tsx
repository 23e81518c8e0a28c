/*
 * Draws a fixed panel under a “COMING SOON” badge; it takes no props, loads nothing and holds no
 * state, so it looks the same for every task.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';

/** Time tracking doesn't exist yet, so the figures are fixed. */
export function WorkLog() {
  return (
    <>
      <View style={styles.soon}>
        <StatusPill tone={colors.orange} label="COMING SOON" dot={false} />
      </View>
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

/**
 * The badge stands in a row because a column would by default stretch it to the full width.
 */
const styles = StyleSheet.create({
  soon: { flexDirection: 'row', marginBottom: 14 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: 14 },
  text: mintType.body,
});
