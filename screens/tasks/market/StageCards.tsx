/*
 * Draws a row of cards that works as tabs for choosing a stage of the member's tasks, each with
 * its count. The parent owns the selected stage: a press reports a key through `onStage`, and the
 * highlight moves when the new `stage` comes back as a prop.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { totalOf } from '@/member-frame/data/tasks/mine';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';

interface StageCardsProps {
  stage: string;
  /**
   * Keyed by the same strings as the stages below. A stage that is absent shows 0.
   */
  counts: Readonly<Record<string, number>>;
  /** The number of rows in the list. Used if the server sends no counts. */
  listedCount: number;
  /**
   * Is called only for a card that is not selected yet, so pressing the current one does nothing.
   */
  onStage: (stage: string) => void;
}

/**
 * The keys are matched against both `stage` and `counts`, so they must equal the strings used
 * there. 'All' is the exception: it takes the total instead of an entry in `counts`.
 */
const STAGES = [
  { key: 'All', label: 'All', note: 'Every task', color: colors.text1 },
  { key: 'applied', label: 'Applied', note: 'Waiting on client', color: colors.blueVal },
  { key: 'active', label: 'Active', note: 'Work in progress', color: colors.greenVal },
  { key: 'submitted', label: 'Submitted', note: 'Under review', color: colors.purpleSub },
  { key: 'completed', label: 'Completed', note: 'Paid out', color: colors.greenVal },
];

export function StageCards({ stage, counts, listedCount, onStage }: StageCardsProps) {
  // Uses `||` so that a total of 0 also falls back to the list. If the total is 0 and 4 rows are
  // listed, the 'All' card shows 4 while stages without counts show 0.
  const total = totalOf(counts) || listedCount;
  return (
    <View role="tablist" style={styles.cards}>
      {STAGES.map(({ key, label, note, color }) => {
        const isSelected = key === stage;
        const count = key === 'All' ? total : (counts[key] ?? 0);
        return (
          <Pressable
            key={key}
            role="tab"
            aria-selected={isSelected}
            aria-label={`${label}, ${count}. ${note}`}
            onPress={() => !isSelected && onStage(key)}
            style={({ pressed }) => [
              styles.card,
              isSelected && styles.selected,
              pressed && styles.pressed,
            ]}
          >
            <Text style={[styles.count, { color }]}>{count}</Text>
            <Text style={styles.label}>{label}</Text>
            <Text style={styles.note}>{note}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: 14 },
  card: {
    flexGrow: 1,
    flexBasis: 130,
    padding: 12,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: radius.sm,
    backgroundColor: colors.bg1,
  },
  selected: { borderColor: colors.green },
  pressed: { opacity: 0.75 },
  count: { fontSize: 22, fontWeight: '800' },
  label: { fontSize: 14, fontWeight: '700', color: colors.text1 },
  note: { fontSize: 12, color: colors.text3 },
});
